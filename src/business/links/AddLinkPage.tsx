import type { Business } from '../Business.ts';
import type { Link } from './Link.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const AddLinkPage = (_props: { business: Business; link?: Link; close: Close<boolean> }) => (
  <PlaceholderPage title="add_link" />
);
