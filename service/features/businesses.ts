/*
 * Keeps the businesses, which the API calls campaigns, and answers the queries and changes about
 * them. Requests reach the rows through the data in the context: operations read and save them,
 * and the resolvers in fields turn the ids and names that a row holds into countries, pictures and
 * web addresses. Setting up a business reaches furthest, as it also writes the phone number and
 * the store that share its id as campaignId. The keys of rights and businessOf repeat the names of
 * the operations, so a renamed mutation has to be renamed there too.
 */
import { Collection, pageOf, type PageArguments, type Row } from '../Collection.ts';
import { checkIds, invalid, type Context, type Data } from '../feature.ts';
import { mediaOf } from './media.ts';
import { countries, phoneNumber, timezones } from './places.ts';
import { saveStore } from './stores.ts';
import { pageAt, webPage } from '../webPages.ts';

type Details = {
  name?: string;
  desc?: string | null;
  address?: string | null;
  language?: string | null;
  subdomain?: string;
  profilePictureId?: number | null;
  coverId?: number | null;
  countryId?: number | null;
  timezoneId?: number | null;
};
export type Business = Row &
  Details & {
    isbizSetupCompleted: boolean;
    credits: number;
    /** A domain of the business's own, under which its store is found instead of the name on the service's host. */
    ownDomain?: { name: string; subdomain?: string | null } | null;
  };

/**
 * Spliced into both inputs below, so a field added here is accepted by the setup and by the later
 * edit alike, and needs a place in Details.
 */
const common = 'name: String! desc: String profilePictureId: Int coverId: Int countryId: Int';

export const typeDefs = /* GraphQL */ `
  type Campaign {
    id: ID! name: String desc: String subdomain: String subdomainUrl: String url: String isbizSetupCompleted: Boolean
    address: String profilePicture: Picture cover: Picture country: Country timezone: Timezone language: String
    credits: Float
  }
  ${pageOf('Campaign')}
  input BizSetupInput { ${common} currency: String mobileNumberWithCallingCode: String }
  input CampaignInput { ${common} id: Int! address: String language: String subdomain: String! timezoneId: Int }
  extend type User { campaigns: [Campaign!]! }
  extend type Query {
    campaigns(page: Int, perPage: Int, search: String): CampaignPage!
    campaign(id: Int!): Campaign!
  }
  extend type Mutation {
    bizSetup(id: Int!, input: BizSetupInput!): Campaign!
    upsertCampaign(input: CampaignInput!): Campaign!
  }
`;

/**
 * The state before the setup. Spread it first, as shop does, so that the keys after it can
 * override it.
 */
export const newBusiness = { isbizSetupCompleted: false, credits: 0 };

/**
 * The lookups run once, when the module loads. If the list of places lost the entry for IN or
 * Asia/Kolkata, reading the id would throw there and then.
 */
const shop = {
  ...newBusiness,
  isbizSetupCompleted: true,
  language: 'en',
  countryId: countries.find(({ iso }) => iso === 'IN')!.id,
  timezoneId: timezones.find(({ timezone }) => timezone === 'Asia/Kolkata')!.id,
};

/**
 * The row objects are built anew on each call, so two sets of data share none of them. Business 4
 * has neither a subdomain nor a finished setup and shows that state in the demo.
 */
export const createData = () => ({
  businesses: new Collection<Business>(
    [
      {
        ...shop,
        id: 1,
        name: 'Corner Garden',
        desc: 'Plants, pots and good advice, around the corner since 2009.',
        address: '14 Lake View Road, Pune 411001',
        subdomain: 'corner-garden',
        profilePictureId: 1,
        coverId: 2,
        credits: 240.5,
      },
      { ...shop, id: 2, name: 'Old Town Bakery', subdomain: 'old-town-bakery', profilePictureId: 3, credits: 80 },
      { ...shop, id: 3, name: 'Coffee & Books', subdomain: 'coffee-and-books', profilePictureId: 4, credits: 12 },
      { ...newBusiness, id: 4, name: 'My new shop' },
    ],
    'name',
  ),
});

/**
 * Merges the collections from createData into Data, which is what lets the operations use
 * data.businesses with its type.
 */
declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

/**
 * A missing, null or blank name is refused. The trimmed text serves only this test; the name is
 * saved as it came.
 */
function checkName({ name }: Details) {
  if (!name?.trim()) throw invalid({ name: 'The name is required.' });
}

/** The businesses in whose team a user is. */
const businessesOf = ({ businesses, members }: Data, userId: number) =>
  businesses.rows.filter(({ id }) => members.in({ campaignId: id }).some((member) => member.userId === userId));

export const operations = {
  campaigns: (page: PageArguments, { data, userId }: Context) => {
    const theirs = businessesOf(data, userId);
    // The list of the user's businesses is worked out once, before paging. The filter compares
    // objects, not ids, so it relies on being given the very rows of the collection.
    return data.businesses.page(page, (business) => theirs.includes(business));
  },
  campaign: ({ id }: { id: number }, { data }: Context) => data.businesses.find({ id }),
  bizSetup: (
    { id, input }: { id: number; input: Details & { currency?: string; mobileNumberWithCallingCode?: string } },
    { data }: Context,
  ) => {
    // Both checks stand before the first save, so an input that they refuse leaves number, store
    // and business as they were.
    checkName(input);
    checkIds(input, 'profilePictureId', 'coverId', 'countryId');
    // Currency and mobile number belong to other records. Taking them out here keeps them off the
    // business, which is saved from details.
    const { mobileNumberWithCallingCode: mobile = '', currency, ...details } = input;
    const [number] = data.numbers.in({ campaignId: id });
    // Spreading the old number keeps its id and other fields, and spreading undefined adds
    // nothing, so one line serves change and creation. Without a usable number in the input, the
    // existing one is removed.
    if (phoneNumber(mobile).number) data.numbers.save({ ...number, campaignId: id, mobile, status: 'active' });
    else if (number) data.numbers.delete(number);
    const [store] = data.stores.in({ campaignId: id });
    // The order of the keys matters: an existing store overrides the status 'active' and keeps its
    // own, while name and currency come after it and replace what it had.
    saveStore(data, { status: 'active', ...store, campaignId: id, name: details.name, currency });
    // Each run of other characters becomes one hyphen: 'Coffee & Books' with id 3 gives
    // 'coffee-books-3'. The id at the end keeps businesses of the same name apart.
    const subdomain = `${details.name!.toLowerCase().replaceAll(/[^a-z0-9]+/g, '-')}-${id}`;
    return data.businesses.save({ ...details, id, subdomain, isbizSetupCompleted: true });
  },
  upsertCampaign: ({ input }: { input: Details & { id: number } }, { data }: Context) => {
    checkName(input);
    // The business itself is left out of the comparison, otherwise it could not be saved again
    // with an unchanged subdomain.
    if (data.businesses.rows.some(({ id, subdomain }) => id !== input.id && subdomain === input.subdomain))
      throw invalid({ subdomain: 'This address is already taken.' });
    return data.businesses.save(input);
  },
};

export const rights = { bizSetup: 'CAMPAIGN', upsertCampaign: 'CAMPAIGN' };

/**
 * Tells from the arguments which business an operation is about; upsertCampaign carries the id
 * inside its input, the others beside it.
 */
export const businessOf = {
  campaign: ({ id }: Row) => id,
  bizSetup: ({ id }: Row) => id,
  upsertCampaign: ({ input }: { input: Row }) => input.id,
};

/**
 * Without a subdomain the empty value is passed on and no address is built.
 */
const subdomainUrlOf = ({ subdomain }: Business, context: Context) => subdomain && pageAt('shop', subdomain, context);

/**
 * A domain of its own wins over the subdomain address. Its subdomain and the dot are put in front
 * only if there is one, so null gives the bare domain.
 */
export const urlOf = (business: Business, context: Context) =>
  business.ownDomain
    ? `https://${business.ownDomain.subdomain ? `${business.ownDomain.subdomain}.` : ''}${business.ownDomain.name}`
    : subdomainUrlOf(business, context);

export const downloads = {
  shop: (path: string, { businesses }: Data) => {
    // Only the first part of the path counts: 'corner-garden/products' finds 'corner-garden'.
    const business = businesses.rows.find(({ subdomain }) => subdomain === path.split('/')[0]);
    return business?.name
      ? webPage(business.name, business.desc ?? '', 'This is where customers see the store.')
      : webPage('There is no such store');
  },
};

export const fields = {
  User: {
    // Uses the id of the user being resolved, not of the one who asks, so it also fits other users
    // in a result.
    campaigns: ({ id }: Row, _: unknown, { data }: Context) => businessesOf(data, id),
  },
  Campaign: {
    url: (business: Business, _: unknown, context: Context) => urlOf(business, context),
    subdomainUrl: (business: Business, _: unknown, context: Context) => subdomainUrlOf(business, context),
    // A business without a country finds nothing here, and the nullable field becomes null. The
    // time zone works the same way.
    country: ({ countryId }: Business) => countries.find(({ id }) => id === countryId),
    timezone: ({ timezoneId }: Business) => timezones.find(({ id }) => id === timezoneId),
    profilePicture: ({ id, profilePictureId }: Business, _: unknown, { data }: Context) =>
      mediaOf(data, id, profilePictureId),
    cover: ({ id, coverId }: Business, _: unknown, { data }: Context) => mediaOf(data, id, coverId),
  },
};
