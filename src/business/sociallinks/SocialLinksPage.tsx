import type { Business } from '../Business.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const SocialLinksPage = (_props: { business: Business; close: Close<boolean> }) => (
  <PlaceholderPage title="social_links" />
);
