/*
 * Shows which outside services a store can be connected to and keeps the ids for three of them.
 * The catalogue is fixed, while the connections of a business are rows in the shared data, matched
 * to a catalogue entry by its route. Whether an entry is active is not stored: it follows from the
 * existence of a connection. The three update mutations all go through connect, which creates,
 * changes or removes that row.
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import type { Context, Data } from '../feature.ts';
import { logo } from '../logos.ts';
import { pageAt } from '../webPages.ts';

/** What a store can work with: the key, the name, a colour and what it is for. The first three are set up on a phone. */
const catalogue = [
  ['facebook-pixel', 'Facebook Pixel', '#1d4ed8', 'See which of your advertisements bring customers.'],
  ['google-analytics', 'Google Analytics', '#ea580c', 'Count the visitors of your store.'],
  ['google-analytics-4', 'Google Analytics 4', '#c2410c', 'Follow visitors from their first look to the order.'],
  ['salesforce', 'Salesforce', '#0284c7', 'Bring your customers into your sales team’s lists.'],
  ['zoho-invoice', 'Zoho Invoice', '#b91c1c', 'Write the invoices of your orders there.'],
  ['quickbooks', 'QuickBooks', '#15803d', 'Take your orders into your books.'],
  ['mailchimp', 'Mailchimp', '#a16207', 'Send newsletters to your customers.'],
  ['google-merchant', 'Google Merchant Center', '#0369a1', 'Show your products in searches.'],
  ['google-sheets', 'Google Sheets', '#166534', 'Keep a table of all orders.'],
  ['shiprocket', 'Shiprocket', '#6d28d9', 'Have your parcels picked up.'],
  ['delhivery', 'Delhivery', '#991b1b', 'Print labels and follow parcels.'],
  ['slack', 'Slack', '#86198f', 'Tell your team about new orders.'],
  ['zapier', 'Zapier', '#dd4b14', 'Connect your store with anything else.'],
  ['hotjar', 'Hotjar', '#be123c', 'See how visitors move through your store.'],
  ['tiktok-pixel', 'TikTok Pixel', '#0f172a', 'Measure what your videos bring.'],
  ['pinterest-tag', 'Pinterest Tag', '#b91c1c', 'Measure what your pins bring.'],
  ['freshdesk', 'Freshdesk', '#047857', 'Answer questions in one place.'],
] as const;

/**
 * 'google-analytics-4' becomes 'INTEGRATION_GOOGLE_ANALYTICS_4'. The listing and the rights both
 * use this function, so their names agree.
 */
const moduleOf = (route: string) => `INTEGRATION_${route.toUpperCase().replaceAll('-', '_')}`;
/**
 * The order matters: the integration query reads the keys by position, with the pixel first and
 * the two analytics after it. The list also marks the entries that can be set up on a phone.
 */
const trackers = ['facebook-pixel', 'google-analytics', 'google-analytics-4'];

/** What a business is known by to one of them. */
type Connection = Row & { campaignId: number; route: string; key: string };

export const typeDefs = /* GraphQL */ `
  type Integration {
    id: ID!
    name: String
    route: String
    logoUrl: String
    desc: String
    isConfigured: Boolean
    isConfigurationAvailableOnMobile: Boolean
    documentation: String
    status: String
    feature: String
  }
  ${pageOf('Integration')}
  type FacebookPixel {
    pixelId: String
  }
  type GoogleAnalytics {
    trackingId: String
  }
  type IntegrationDetails {
    facebookPixel: FacebookPixel
    googleAnalytics: GoogleAnalytics
    googleAnalytics4: GoogleAnalytics
  }
  extend type Query {
    integrations(campaignId: Int!, page: Int, perPage: Int): IntegrationPage!
    integration(campaignId: Int!): IntegrationDetails!
  }
  extend type Mutation {
    updateFacebookPixel(campaignId: Int!, pixelId: String): FacebookPixel!
    updateGoogleAnalytics(campaignId: Int!, trackingId: String): GoogleAnalytics!
    updateGoogleAnalytics4(campaignId: Int!, trackingId: String): GoogleAnalytics!
  }
`;

/**
 * The first business starts with two connections, so those two entries are listed as active from
 * the beginning. Their ids follow the order of the object's keys.
 */
export const createData = () => ({
  connections: new Collection<Connection>(
    Object.entries({ 'google-analytics-4': 'G-C0RNERGRDN', 'zoho-invoice': 'corner-garden' }).map(
      ([route, key], index) => ({ id: index + 1, campaignId: 1, route, key }),
    ),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

/**
 * Only campaignId is handed to the collection, because callers pass whole argument objects that
 * may also hold page and perPage. Without a connection the result is undefined.
 */
const connectionOf = ({ campaignId }: Scope, route: string, { connections }: Data) =>
  connections.in({ campaignId }).find((connection) => connection.route === route);

/** Keeps the id by which a business is known; an empty one ends the connection. */
function connect({ campaignId }: Scope, route: string, key: string | null | undefined, data: Data) {
  // Looking for an existing row first keeps a business to one connection for each route.
  const old = connectionOf({ campaignId }, route, data);
  // Spreading the old row carries its id into save, so the row is replaced and not added a second
  // time. With no old row the spread adds nothing and a new connection is made. An empty key
  // without an old row changes nothing.
  if (key) data.connections.save({ ...old, campaignId, route, key });
  else if (old) data.connections.delete(old);
  // The caller gets back what it sent, so ending a connection answers with the empty value.
  return key;
}

type Tracker = Scope & { trackingId?: string | null };

export const operations = {
  // The whole catalogue is built for each request and paged afterwards. Ids and logos follow the
  // position in the catalogue, so an entry put in the middle changes those of the entries after
  // it.
  integrations: (page: PageArguments, context: Context) =>
    new Collection(
      catalogue.map(([route, name, color, desc], index) => {
        // Any connection of this business under the route counts, including one for a service that
        // has no mutation here, such as 'zoho-invoice'.
        const isConfigured = Boolean(connectionOf(page, route, context.data));
        return {
          id: index + 1,
          name,
          route,
          logoUrl: logo(index, color),
          desc,
          isConfigured,
          isConfigurationAvailableOnMobile: trackers.includes(route),
          documentation: pageAt('help', `integrations/${route}`, context),
          status: isConfigured ? 'Active' : 'Inactive',
          feature: moduleOf(route),
        };
      }),
    ).page(page),
  integration: (scope: Scope, { data }: Context) => {
    // A tracker without a connection gives undefined in its place, so the later ones don't move
    // up.
    const [pixelId, ...trackingIds] = trackers.map((route) => connectionOf(scope, route, data)?.key);
    // The id is wrapped even when it is missing, so clients get an object with a null trackingId
    // and not null for the whole service.
    const [googleAnalytics, googleAnalytics4] = trackingIds.map((trackingId) => ({ trackingId }));
    return { facebookPixel: { pixelId }, googleAnalytics, googleAnalytics4 };
  },
  // Taking pixelId out leaves the scope, and the answer has the shape of the FacebookPixel type.
  updateFacebookPixel: ({ pixelId, ...scope }: Scope & { pixelId?: string | null }, { data }: Context) => ({
    pixelId: connect(scope, 'facebook-pixel', pixelId, data),
  }),
  updateGoogleAnalytics: ({ trackingId, ...scope }: Tracker, { data }: Context) => ({
    trackingId: connect(scope, 'google-analytics', trackingId, data),
  }),
  // Version 4 has its own route and so its own row; changing it leaves the older Google Analytics
  // connection alone.
  updateGoogleAnalytics4: ({ trackingId, ...scope }: Tracker, { data }: Context) => ({
    trackingId: connect(scope, 'google-analytics-4', trackingId, data),
  }),
};

/**
 * Each tracker has a right of its own, built from the same route that its mutation passes to
 * connect.
 */
export const rights = {
  updateFacebookPixel: moduleOf('facebook-pixel'),
  updateGoogleAnalytics: moduleOf('google-analytics'),
  updateGoogleAnalytics4: moduleOf('google-analytics-4'),
};
