import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const TicketStatusPage = (_props: { close: Close<boolean> }) => <PlaceholderPage title="ticket_status" />;
