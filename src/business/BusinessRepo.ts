import countryToCurrency from 'country-to-currency';
import { defer, forkJoin, map, of, shareReplay, switchMap, tap, type Observable } from 'rxjs';
import { list, mapper, needed, part, record, type Reader } from '../base/records.ts';
import { getDefaultCountry } from '../common/AppUtils.ts';
import { MediaRepo } from '../common/MediaRepo.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { SessionRepo } from '../session/SessionRepo.ts';
import { UserRepo } from '../user/UserRepo.ts';
import { BusinessGraphQlEntity, BusinessGraphQlEntityMapper, type Business } from './Business.ts';
import {
  CountryGraphQlEntityMapper,
  CurrencyGraphQlEntity,
  TimezoneGraphQlEntity,
  type Country,
  type Currency,
} from './places.ts';

/** The business as its new owner describes it. */
export type CreateBusinessRequest = Pick<Business, 'id' | 'name' | 'details' | 'logo' | 'cover'> & {
  country: Country | null | undefined;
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

/** What the service tells of a business that has just been set up. */
const SET_UP = part(BusinessGraphQlEntity, 'id', 'name', 'desc', 'subdomain', 'country', 'mobiles');

/** All records of a kind, or those in which a text is found. */
const ALL = { page: '= 1', perPage: '= -1' } as const;
const FOUND = { ...ALL, search: 'String' } as const;
const listOf = <Entity>(entity: Reader<Entity>) => mapper(needed(record({ data: list(entity) })), ({ data }) => data);

/** Everything of a kind that can be chosen, and what of it belongs to the country where the phone is used. */
export type Offer<Item> = { readonly all: readonly Item[]; readonly local: Item | undefined };

/** The currency of the country with a two-letter code. */
const currencyOf = (code: string) => (countryToCurrency as Record<string, string>)[code.toUpperCase()];

export class BusinessRepo extends GraphQlSource {
  override readonly changes = this.login.get(UserRepo).changes;
  readonly #create = this.sends(
    'bizSetup',
    { id: 'Int!', input: { ...DETAILS, currency: 'String', mobileNumberWithCallingCode: 'String' } },
    { ...BusinessGraphQlEntityMapper, selection: SET_UP.selection },
  );
  readonly #update = this.sends(
    'upsertCampaign',
    {
      input: { ...DETAILS, id: 'Int!', address: 'String', language: 'String', subdomain: 'String!', timezoneId: 'Int' },
    },
    BusinessGraphQlEntityMapper,
  );
  readonly #currencies = this.asks('currencies', FOUND, listOf(CurrencyGraphQlEntity));
  readonly #sessions = this.login.app.get(SessionRepo);
  readonly #media = this.login.get(MediaRepo);
  #kept: { business?: Business } = {};

  /** The businesses that the user belongs to. */
  getBusinesses = this.asks('campaigns', ALL, listOf<Business>(BusinessGraphQlEntityMapper));

  /** The same when the current one is no longer among them. */
  getOthers = () =>
    this.#sessions.loadCurrent(({ business }) =>
      this.getBusinesses({}).pipe(map((all) => (all.some(({ id }) => id === business.id) ? [] : all))),
    );

  /** The current business. The kept copy may answer once the business is set up. */
  getCampaignInfo = ({ useCache = true } = {}) =>
    this.#sessions.loadCurrent((session) => {
      const kept = this.#kept; // replaced when the business changes before its details arrive
      const { business } = kept;
      const isUsable = useCache && business?.isBizSetupCompleted === true && business.id === session.business.id;
      if (isUsable) return of(business);
      return this.#load().pipe(tap((loaded) => (kept.business = loaded)));
    });

  /** Completes the first setup; this may be done again with other data. */
  createBusiness = (request: CreateBusinessRequest) =>
    this.withPictures(request).pipe(
      switchMap(this.#send),
      tap(() => this.#forget()),
    );

  /** Gives the business as it was saved, with the pictures as the service keeps them. */
  updateBusiness = (changed: Business) =>
    this.withPictures(changed).pipe(
      switchMap((business) => this.#sendChanged(business).pipe(map(() => business))),
      tap(() => this.#forget()),
    );

  /** What a search finds among all countries, currencies and time zones; without a text it is all of them. */
  getCountries = this.asks('countries', FOUND, listOf(CountryGraphQlEntityMapper));
  getCurrency = ({ search }: { search: string }) => this.#currencies({ search: search || null });
  getTimezones = this.openAsks('timezones', FOUND, listOf(TimezoneGraphQlEntity));

  /** A field offers these. A form that is sent before they have come waits for the same answer, which is kept for later. */
  readonly countries = this.#offer(this.getCountries, ({ iso }, code) => iso === code);
  readonly currencies = this.#offer(this.getCurrency, ({ abbreviation }, code) => abbreviation === currencyOf(code));

  #offer<Item>(
    find: (request: { search: string }) => Observable<readonly Item[]>,
    isOf: (item: Item, code: string) => boolean,
  ): Observable<Offer<Item>> {
    return defer(() => forkJoin([find({ search: '' }), getDefaultCountry(this.login.app.config)])).pipe(
      map(([all, code]) => ({ all, local: all.find((item) => isOf(item, code)) })),
      shareReplay({ bufferSize: 1, refCount: true }), // one that hangs ends with the page that waits for it
    );
  }

  #load = () =>
    this.query(
      `query GetCampaignDetails($campaignId: Int!) {
        campaign(id: $campaignId) { ${BusinessGraphQlEntityMapper.selection} }
      }`,
      {},
      needed<Business>(BusinessGraphQlEntityMapper),
    );

  #send = ({ id, name, details, logo, cover, country, ...business }: CreateBusinessRequest) =>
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

  #sendChanged = ({ id, name, address, details, subDomain, language, ...business }: Business) =>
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

  /** A business with its pictures as the service keeps them: new ones are uploaded. */
  withPictures<Changed extends Pick<Business, 'logo' | 'cover'>>(business: Changed) {
    const logo = this.#media.uploadPicture(business.logo, 'biz_profile_picture');
    const cover = this.#media.uploadPicture(business.cover, 'biz_cover');
    return forkJoin({ logo, cover }).pipe(map((pictures) => ({ ...business, ...pictures })));
  }

  /** Whoever asks next gets the business as it is now. */
  #forget() {
    this.#kept = {};
    this.login.get(UserRepo).forgetFullData();
  }
}
