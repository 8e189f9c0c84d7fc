import { list, needed, record, type Reader } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { UserRepo } from '../user/UserRepo.ts';
import { BusinessGraphQlEntity, type Business } from './Business.ts';
import {
  CountryGraphQlEntity,
  CurrencyGraphQlEntity,
  TimezoneGraphQlEntity,
  type Country,
  type Currency,
} from './places.ts';

/** The business as its new owner describes it. */
export type CreateBusinessRequest = Pick<Business, 'id' | 'name' | 'details' | 'logo' | 'cover'> & {
  country: Country | null;
  currency: Currency | null;
  /** With the calling code in front. */
  whatsAppNumber: string;
};

const DETAILS = {
  name: 'String!',
  desc: 'String',
  profilePictureId: 'Int',
  coverId: 'Int',
  countryId: 'Int',
} as const;

/** All records of a kind, or those in which a text is found. */
const ALL = { page: '= 1', perPage: '= -1' } as const;
const FOUND = { ...ALL, search: 'String' } as const;
const listOf = <Entity>(entity: Reader<Entity>) => needed(record({ data: list(entity) }));

export class BusinessGraphQlSource extends GraphQlSource {
  override readonly changes = this.login.get(UserRepo).changes;
  readonly #create = this.sends(
    'bizSetup',
    { id: 'Int!', input: { ...DETAILS, currency: 'String', mobileNumberWithCallingCode: 'String' } },
    BusinessGraphQlEntity,
  );
  readonly #update = this.sends(
    'upsertCampaign',
    {
      input: { ...DETAILS, id: 'Int!', address: 'String', language: 'String', subdomain: 'String!', timezoneId: 'Int' },
    },
    BusinessGraphQlEntity,
  );
  getBusinesses = this.asks('campaigns', ALL, listOf(BusinessGraphQlEntity));
  getBusinessInfo = () =>
    this.query(
      `query GetCampaignDetails($campaignId: Int!) {
        campaign(id: $campaignId) { ${BusinessGraphQlEntity.selection} }
      }`,
      {},
      needed(BusinessGraphQlEntity),
    );

  createBusinessInfo = ({ id, name, details, logo, cover, country, ...business }: CreateBusinessRequest) =>
    this.#create({
      id,
      input: {
        name,
        desc: details,
        // here the service takes 0 for none
        profilePictureId: logo?.id || 0,
        coverId: cover?.id || 0,
        countryId: country?.id || 0,
        currency: business.currency?.abbreviation ?? '',
        mobileNumberWithCallingCode: business.whatsAppNumber,
      },
    });

  updateBusinessInfo = ({ id, name, address, details, subDomain, language, ...business }: Business) =>
    this.#update({
      input: {
        id,
        name,
        address,
        desc: details,
        subdomain: subDomain,
        language: language === 'automatic' ? null : language || null,
        profilePictureId: business.logo?.id,
        coverId: business.cover?.id,
        countryId: business.country.id,
        timezoneId: business.timezone.id,
      },
    });

  getCountries = this.asks('countries', FOUND, listOf(CountryGraphQlEntity));
  getCurrency = this.asks('currencies', FOUND, listOf(CurrencyGraphQlEntity));
  getTimezones = this.openAsks('timezones', FOUND, listOf(TimezoneGraphQlEntity));
}
