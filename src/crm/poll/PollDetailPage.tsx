import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const PollDetailPage = (_props: { pollId: string; close: Close<boolean> }) => <PlaceholderPage title="polls" />;
