import type { QuickReply } from './QuickReply.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const AddQuickReplyPage = (_props: {
  quickReply?: QuickReply;
  isFilesTabOpen?: boolean;
  close: Close<QuickReply>;
}) => <PlaceholderPage title="quick_replies" />;
