import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const AddTicketPage = (_props: { ticketId?: string; close: Close<boolean> }) => (
  <PlaceholderPage title="tickets" />
);
