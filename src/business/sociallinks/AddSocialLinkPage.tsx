import type { Business } from '../Business.ts';
import type { SocialLink } from './SocialLink.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const AddSocialLinkPage = (_props: { business: Business; socialLink?: SocialLink; close: Close<boolean> }) => (
  <PlaceholderPage title="add_social_link" />
);
