import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const PollPage = (_props: { close: Close<boolean> }) => <PlaceholderPage title="polls" />;
