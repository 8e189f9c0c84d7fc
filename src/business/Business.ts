import { flag, list, mapper, number, numberText, record, text } from '../base/records.ts';
import { PictureGraphQlEntityMapper, type Media } from '../common/Media.ts';
import { MobileGraphQlEntityMapper, type Mobile } from './Mobile.ts';
import { CountryGraphQlEntityMapper, TimezoneGraphQlEntity } from './places.ts';

export const BusinessGraphQlEntity = record({
  id: numberText,
  name: text,
  desc: text,
  subdomain: text,
  url: text,
  isbizSetupCompleted: flag,
  address: text,
  profilePicture: PictureGraphQlEntityMapper,
  cover: PictureGraphQlEntityMapper,
  country: CountryGraphQlEntityMapper,
  timezone: TimezoneGraphQlEntity,
  language: text,
  credits: number,
  mobiles: list(MobileGraphQlEntityMapper),
});

export const BusinessGraphQlEntityMapper = mapper(
  BusinessGraphQlEntity,
  ({ desc, subdomain, isbizSetupCompleted, profilePicture, ...business }) => ({
    ...business,
    details: desc,
    subDomain: subdomain,
    isBizSetupCompleted: isbizSetupCompleted,
    logo: profilePicture,
  }),
);

type Changeable = {
  readonly logo: Media | null;
  readonly cover: Media | null;
  readonly mobiles: readonly Mobile[];
};

/** What every feature works in; the service calls it a campaign. Its pictures are null once the user has removed them. */
export type Business = Omit<ReturnType<typeof BusinessGraphQlEntityMapper.map>, keyof Changeable> & Changeable;
