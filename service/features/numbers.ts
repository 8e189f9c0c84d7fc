/*
 * Keeps the phone numbers of a business together with who answers them and for what they can be
 * used. A row stores its number as one text and its picture as an id, and the fields at the end
 * resolve both when a query asks for them. Saving checks the number first, while deleting and
 * reordering go straight to the collection. The same rows are reached page by page through
 * campaignMobiles or all at once through the mobiles of a Campaign.
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context } from '../feature.ts';
import { mediaOf } from './media.ts';
import { phoneNumber } from './places.ts';

type BusinessNumber = Row & {
  campaignId: number;
  mobile: string;
  status: string;
  name?: string | null;
  designation?: string | null;
  isAvailable?: boolean | null;
  isAvailableForCallSupport?: boolean | null;
  isAvailableForWhatsappSupport?: boolean | null;
  profilePictureId?: number | null;
};

/**
 * Shared by the type and its input, so a field added here can be both read and saved.
 */
const common = `status: String! mobile: String name: String designation: String isAvailable: Boolean
  isAvailableForCallSupport: Boolean isAvailableForWhatsappSupport: Boolean`;

export const typeDefs = /* GraphQL */ `
  type CampaignMobile { id: ID! ${common} mobileNumber: PhoneNumber profilePicture: Media }
  ${pageOf('CampaignMobile')}
  input CampaignMobileInput { campaignId: Int! id: Int ${common} profilePictureId: Int }
  extend type Campaign { mobiles: [CampaignMobile!]! }
  extend type Query {
    campaignMobiles(campaignId: Int!, page: Int, perPage: Int, search: String): CampaignMobilePage!
    campaignMobile(campaignId: Int!, id: Int): CampaignMobile!
  }
  extend type Mutation {
    upsertCampaignMobile(input: CampaignMobileInput!): CampaignMobile!
    deleteCampaignMobile(campaignId: Int!, id: Int): Boolean
    reorderCampaignMobile(campaignId: Int!, ids: [Int]): CampaignMobilePage!
  }
`;

/** Twenty numbers of the first business and one of each other. */
export const createData = () => ({
  numbers: new Collection<BusinessNumber>(
    Array.from({ length: 22 }, (_, index) => ({
      id: index + 1,
      campaignId: Math.max(1, index - 18),
      mobile: `91${9_876_500_000 + index * 1357}`,
      status: index % 7 === 5 ? 'inactive' : 'active',
      name: ['Maya', 'Sam', 'Front desk', 'Deliveries', 'Wholesale', 'Garden advice'][index % 6],
      designation: ['Owner', 'Sales', 'Support', 'Driver', 'Sales', 'Gardener'][index % 6],
      isAvailable: index % 4 !== 3,
      isAvailableForCallSupport: index % 3 !== 2,
      isAvailableForWhatsappSupport: index % 2 === 0,
      profilePictureId: index < 2 ? index + 5 : null,
    })),
    'name',
    'designation',
    'mobile',
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = {
  campaignMobiles: (page: PageArguments, { data }: Context) => data.numbers.page(page),
  campaignMobile: (scope: Scope, { data }: Context) => data.numbers.find(scope),
  upsertCampaignMobile: ({ input }: { input: BusinessNumber }, { data }: Context) => {
    // The schema leaves mobile optional, so a missing one is tested as empty text. Only the parsed
    // number counts towards the five characters, but the text is saved as it came.
    if (phoneNumber(input.mobile ?? '').number.length < 5) throw invalid({ mobile: 'This is not a phone number.' });
    return data.numbers.save(input);
  },
  deleteCampaignMobile: (scope: Scope, { data }: Context) => data.numbers.delete(scope),
  // The reordering comes first, so that the page in the answer shows the new order. The schema
  // gives this mutation no page or perPage, so the answer is whatever page returns without them.
  reorderCampaignMobile: (order: Scope & { ids: number[] }, { data }: Context) => {
    data.numbers.reorder(order);
    return data.numbers.page(order);
  },
};

export const rights = {
  upsertCampaignMobile: 'CAMPAIGN_MOBILE',
  deleteCampaignMobile: 'CAMPAIGN_MOBILE',
  reorderCampaignMobile: 'CAMPAIGN_MOBILE',
};

export const fields = {
  Campaign: {
    mobiles: ({ id }: Row, _: unknown, { data }: Context) => data.numbers.in({ campaignId: id }),
  },
  CampaignMobile: {
    mobileNumber: ({ mobile }: BusinessNumber) => phoneNumber(mobile),
    // The picture is looked up among the media of the same business only. An id that isn't there,
    // or none at all, gives no picture.
    profilePicture: ({ campaignId, profilePictureId }: BusinessNumber, _: unknown, { data }: Context) =>
      mediaOf(data, campaignId, profilePictureId),
  },
};
