import { list, needed, record, toInt, type Reader } from '../base/records.ts';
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

const GetBusinessesGraphQlResponse = record({ data: list(BusinessGraphQlEntity) });

const BusinessGraphQlRequests = {
  businesses: `
    query GetCampaigns { campaigns(perPage: -1, page: 1) { ${GetBusinessesGraphQlResponse.selection} } }`,
  businessInfo: `
    query GetCampaignDetails($campaignId: Int!) {
      campaign(id: $campaignId) { ${BusinessGraphQlEntity.selection} }
    }`,
  createBusiness: `
    mutation bizSetup($id: Int!, $name: String!, $desc: String, $profilePictureId: Int, $countryId: Int,
                      $currency: String, $coverId: Int, $mobileNumberWithCallingCode: String) {
      bizSetup(id: $id, input: { name: $name, desc: $desc, profilePictureId: $profilePictureId, countryId: $countryId,
                                 currency: $currency, coverId: $coverId,
                                 mobileNumberWithCallingCode: $mobileNumberWithCallingCode }) {
        ${BusinessGraphQlEntity.selection}
      }
    }`,
  updateBusiness: `
    mutation UpdateCampaign($id: Int!, $name: String!, $address: String, $desc: String, $language: String,
                            $subdomain: String!, $profilePictureId: Int, $countryId: Int, $timezoneId: Int,
                            $coverId: Int) {
      upsertCampaign(input: { id: $id, name: $name, address: $address, desc: $desc, language: $language,
                              subdomain: $subdomain, profilePictureId: $profilePictureId, countryId: $countryId,
                              timezoneId: $timezoneId, coverId: $coverId }) {
        ${BusinessGraphQlEntity.selection}
      }
    }`,
};

/** The query for all records of a kind in which a text is found: document, variables and answer. */
const lookup = <Entity>(kind: string, entity: Reader<Entity>, search: string) => {
  const answer = needed(record({ data: list(entity) }));
  const document = `
    query ${kind}($page: Int, $perPage: Int, $search: String) {
      ${kind}(page: $page, perPage: $perPage, search: $search) { ${answer.selection} }
    }`;
  return [document, { page: 1, perPage: -1, search }, answer] as const;
};

export class BusinessGraphQlSource extends GraphQlSource {
  override readonly changes = this.login.get(UserRepo).changes;
  getBusinesses = () => this.query(BusinessGraphQlRequests.businesses, {}, GetBusinessesGraphQlResponse);
  getBusinessInfo = () => this.query(BusinessGraphQlRequests.businessInfo, {}, needed(BusinessGraphQlEntity));

  createBusinessInfo = ({ id, name, details, logo, cover, country, ...business }: CreateBusinessRequest) =>
    this.mutate(
      BusinessGraphQlRequests.createBusiness,
      {
        id: toInt(id),
        name,
        desc: details,
        // here the service takes 0 for none
        profilePictureId: toInt(logo?.id) ?? 0,
        coverId: toInt(cover?.id) ?? 0,
        countryId: toInt(country?.id) ?? 0,
        currency: business.currency?.abbreviation ?? '',
        mobileNumberWithCallingCode: business.whatsAppNumber,
      },
      BusinessGraphQlEntity,
    );

  updateBusinessInfo = ({ id, name, address, details, subDomain, language, ...business }: Business) =>
    this.mutate(
      BusinessGraphQlRequests.updateBusiness,
      {
        id: toInt(id),
        name,
        address,
        desc: details,
        subdomain: subDomain,
        language: language === 'automatic' ? null : language || null,
        profilePictureId: toInt(business.logo?.id),
        coverId: toInt(business.cover?.id),
        countryId: toInt(business.country.id),
        timezoneId: toInt(business.timezone.id),
      },
      BusinessGraphQlEntity,
    );

  getCountries = (search: string) => this.query(...lookup('countries', CountryGraphQlEntity, search));
  getCurrency = (search: string) => this.query(...lookup('currencies', CurrencyGraphQlEntity, search));
  getTimezones = (search: string) => this.openQuery(...lookup('timezones', TimezoneGraphQlEntity, search));
}
