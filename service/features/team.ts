/*
 * Records which user belongs to which business with which roles, and works out permissions from
 * them. A member holds only the names of roles; the table of roles decides for each module, and
 * may joins these decisions. The permissions that clients see are made with the same function, so
 * they agree with it.
 */
import { Collection, uncountedPageOf, type PageArguments, type Row } from '../Collection.ts';
import type { Context } from '../feature.ts';

export type Member = Row & { campaignId: number; userId: number; roles: string[] };

/**
 * The text is split at blanks and line breaks alike. It must not begin or end with one, or an
 * empty key would arise.
 */
export const modules =
  `ACCOUNT BADGE CAMPAIGN CAMPAIGN_MOBILE CHECKOUT_ADDON CHECKOUT_SETTINGS CONTACT CONTACT_EXPORT COUPON
  DOMAIN FUNNEL INTEGRATION_FACEBOOK_PIXEL INTEGRATION_GOOGLE_ANALYTICS INTEGRATION_GOOGLE_ANALYTICS_4 INVENTORY
  INVITE_USER NOTIFICATION_SETTINGS ORDER ORDER_EXPORT ORDER_INVOICE ORDER_ITEM OTHER_LINK
  PAYMENT_GATEWAY POLL POLL_VOTER_EXPORT PRODUCT PRODUCT_ATTRIBUTE PRODUCT_CATEGORY PRODUCT_CHARGE PRODUCT_CONTENT
  PRODUCT_VARIANT QUICK_REPLY REMINDER REVIEW SHIPPING_LOCATION SOCIAL_LINK STORE_BANNER STORE_DASHBOARD
  STORE_SETTINGS STORE_THEME TAG TICKET`.split(/\s+/);

/** The modules that each role may change; every role may read. */
const roles: Record<string, (module: string) => boolean> = {
  Owner: () => true,
  // This lists what is forbidden, so a module added above is open to managers at once.
  Manager: (module) => !['ACCOUNT', 'DOMAIN', 'INVITE_USER', 'PAYMENT_GATEWAY'].includes(module),
  // Only the beginning is compared: ORDER also covers ORDER_EXPORT, ORDER_INVOICE and ORDER_ITEM.
  Sales: (module) => /^(CONTACT|FUNNEL|ORDER|REMINDER|TICKET)/.test(module),
  Stock: (module) => /^(INVENTORY|PRODUCT)/.test(module),
  Staff: () => false,
};

/**
 * One role that allows the module is enough, and actions other than reading are treated alike. A
 * member without roles can only read. Each name must be a key of the table, or the call fails.
 */
export const may = (member: Member, module: string, action: string) =>
  action === 'read' || member.roles.some((role) => roles[role]!(module));

export const typeDefs = /* GraphQL */ `
  type Role {
    id: ID!
    name: String
  }
  type Module {
    key: String
    title: String
  }
  type Permission {
    read: Boolean
    upsert: Boolean
    delete: Boolean
    reorder: Boolean
    feature: Module
  }
  type CampaignUser {
    id: Int!
    roles: [Role!]!
    permissions: [Permission!]!
  }
  ${uncountedPageOf('CampaignUser')}
  extend type Query {
    campaignUsers(campaignId: Int!, page: Int, perPage: Int): CampaignUserPage!
    campaignUser(campaignId: Int!): CampaignUser!
  }
`;

/**
 * Member 1 is the owner and the next ones take turns: index 1 gives Staff, 2 Manager, 5 Stock.
 * User 32 has two rows, in campaigns 2 and 3, so the id of a member is not that of the user.
 */
export const createData = () => ({
  members: new Collection<Member>([
    ...Array.from({ length: 31 }, (_, index) => ({
      id: index + 1,
      campaignId: 1,
      userId: index + 1,
      roles: index ? [['Stock'], ['Staff'], ['Manager'], ['Sales'], ['Sales', 'Stock']][index % 5]! : ['Owner'],
    })),
    { id: 32, campaignId: 2, userId: 32, roles: ['Owner'] },
    { id: 33, campaignId: 3, userId: 32, roles: ['Owner'] },
    { id: 34, campaignId: 4, userId: 33, roles: ['Owner'] },
  ]),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = {
  campaignUsers: (page: PageArguments, { data }: Context) => data.members.page(page),
  // The user comes from the context, not from an argument. Somebody who isn't a member gets
  // undefined, which GraphQL reports as an error because the field can't be null.
  campaignUser: ({ campaignId }: { campaignId: number }, { data, userId }: Context) =>
    data.members.in({ campaignId }).find((member) => member.userId === userId),
};

export const fields = {
  CampaignUser: {
    // The id is the place in the table of roles, from Owner with 1 to Staff with 5, so moving
    // entries there changes the ids.
    roles: (member: Member) => member.roles.map((name) => ({ id: Object.keys(roles).indexOf(name) + 1, name })),
    // Gives one entry per module. The title is made from the key: STORE_THEME becomes "Store
    // theme".
    permissions: (member: Member) =>
      modules.map((key) => ({
        ...Object.fromEntries(
          ['read', 'upsert', 'delete', 'reorder'].map((action) => [action, may(member, key, action)]),
        ),
        feature: { key, title: key[0] + key.slice(1).toLowerCase().replaceAll('_', ' ') },
      })),
  },
};
