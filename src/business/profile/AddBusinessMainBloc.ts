/*
 * Turns a business into the values of a form and, on saving, back into a business. The constructor
 * hands EditorBloc all it needs for that: where the business comes from, its checks, the
 * preparation of pictures and the save itself. Creating and changing share this path, but differ
 * in the source, the checks and what is recorded.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { passes, required } from '../../base/FormBloc.ts';
import type { Media } from '../../common/Media.ts';
import type { Business } from '../Business.ts';
import { BusinessRepo } from '../BusinessRepo.ts';
import type { Mobile } from '../Mobile.ts';
import { languageOf, type Country, type Timezone } from '../places.ts';

/** What the editor changes of a business. */
export type BusinessValues = {
  logo: Media | null;
  cover: Media | null;
  name: string;
  details: string;
  /** A code; what isn't among the languages to choose from stays as it is. */
  language: string;
  subDomain: string;
  address: string;
  country: Country | null;
  timezone: Timezone | null;
  mobiles: readonly Mobile[];
};

/**
 * A country or time zone without an id becomes null, which stands for none chosen. The check then
 * asks for a country, while a missing time zone is let through.
 */
const valuesOf = (business: Business): BusinessValues => ({
  logo: business.logo,
  cover: business.cover,
  name: business.name,
  details: business.details,
  language: business.language,
  subDomain: business.subDomain,
  address: business.address,
  country: business.country.id ? business.country : null,
  timezone: business.timezone.id ? business.timezone : null,
  mobiles: business.mobiles,
});

/** Changes the profile of the current business. A business that is being created also needs a web address and a number. */
export class AddBusinessMainBloc extends EditorBloc<Business, BusinessValues> {
  constructor(login: LoginModule, business: Business, isCreateMode: boolean) {
    const businesses = login.get(BusinessRepo);
    // A new business is edited as it was given. An existing one is loaded past the cache, because
    // a save sends the whole business and would otherwise put old data back into fields that the
    // form doesn't show.
    super(login, {
      ...(isCreateMode ? { item: business } : { load: () => businesses.getCampaignInfo({ useCache: false }) }),
      values: (edited = business) => valuesOf(edited),
      checks: {
        name: required('business_validation_name'),
        // A check gives the key of a message, or undefined when the value is fine.
        country: (country) => (country ? undefined : 'common_text_select_option'),
        ...(isCreateMode && {
          subDomain: passes((text) => text.trim().length >= 5, 'business_validation_subdomain'),
          mobiles: (mobiles) => (mobiles.length ? undefined : 'common_validation_whatsapp_number'),
        }),
      },
      prepares: (values) => businesses.withPictures(values),
      // The form's values are laid over the edited business, so what the form doesn't have is
      // kept. Country and time zone are taken out first: spread along with the others, a null
      // would wipe out the one that the business has.
      save: ({ country, timezone, ...values }, edited = business) =>
        businesses.updateBusiness({
          ...edited,
          ...values,
          country: country ?? edited.country,
          timezone: timezone ?? edited.timezone,
        }),
      ...(!isCreateMode && {
        kind: 'BIZ_PROFILE',
        properties: ({ logo, cover, name, details, language, address, country }) => ({
          'Biz Logo Image 200': logo?.thumbnail.size200x200 ?? '',
          'Biz Cover Image 200': cover?.thumbnail.size200x200 ?? '',
          'Biz Name': name,
          'Biz About': details,
          'Biz Page Language': languageOf(language).name,
          'Biz Address': address,
          'Biz Country': country.name,
        }),
      }),
    });
  }

  /**
   * The answer spells the field "subdomain", the form "subDomain". Without the new key, the
   * message wouldn't match a field: { subdomain: "taken" } becomes { subDomain: "taken" }.
   */
  override refuse({ subdomain, ...others }: Readonly<Record<string, string>>) {
    return super.refuse(subdomain ? { ...others, subDomain: subdomain } : others);
  }
}
