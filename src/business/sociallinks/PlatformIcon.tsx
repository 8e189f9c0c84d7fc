import icWeb from '../../../assets/images/ic_web.svg';
import { getAssetPathForPlatform } from './SocialLink.ts';

/** The mark of a social network, or a general one. */
export const PlatformIcon = ({ platform }: { platform: string }) => (
  <img src={getAssetPathForPlatform(platform) ?? icWeb} width={24} height={24} alt="" />
);
