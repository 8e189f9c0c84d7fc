import { numberText, record, text } from '../../base/records.ts';

/** The names of the social networks that a business can link to, by the keys of the service. */
export const socialPlatforms: Readonly<Record<string, string>> = {
  facebook: 'Facebook',
  twitter: 'Twitter',
  instagram: 'Instagram',
  snapchat: 'Snapchat',
  youtube: 'YouTube',
  linkedin: 'LinkedIn',
  tiktok: 'TikTok',
  messenger: 'Messenger',
  telegram: 'Telegram',
  whatsapp: 'WhatsApp',
  github: 'GitHub',
  dribbble: 'Dribbble',
  behance: 'Behance',
  upwork: 'Upwork',
  skype: 'Skype',
  pinterest: 'Pinterest',
  reddit: 'Reddit',
  foursquare: 'Foursquare',
  tumblr: 'Tumblr',
  soundcloud: 'SoundCloud',
  flickr: 'Flickr',
  quora: 'Quora',
  discord: 'Discord',
  tinder: 'Tinder',
  vimeo: 'Vimeo',
};

const icons = import.meta.glob<string>('../../../assets/images/socialicons/*.png', { eager: true, import: 'default' });

/** The picture of a social network; none for one that the application doesn't know. */
export const getAssetPathForPlatform = (platform: string) =>
  icons[`../../../assets/images/socialicons/${socialPlatforms[platform]}.png`];

export const SocialLinkGraphQlEntity = record({ id: numberText, url: text, platform: text });

/** The business's address in a social network. */
export type SocialLink = ReturnType<typeof SocialLinkGraphQlEntity.fromJson>;

/** What the product analytics are told about it. */
export const socialLinkProperties = ({ id, platform, url }: SocialLink) => ({
  'Social Link Id': id,
  'Social Link Platform': socialPlatforms[platform] ?? '',
  'Social Link URL': url,
});
