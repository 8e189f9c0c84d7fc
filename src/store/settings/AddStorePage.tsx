import type { Business } from '../../business/Business.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const AddStorePage = (_props: { business: Business; close: Close<boolean> }) => (
  <PlaceholderPage title="add_store" />
);
