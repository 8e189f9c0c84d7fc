/*
 * Adds a sitemap address to stores, a custom-domain flag to campaigns and a query for a single
 * store.
 */
import type { Row, Scope } from '../Collection.ts';
import type { Context } from '../feature.ts';
import { urlOf, type Business } from './businesses.ts';

export const typeDefs = /* GraphQL */ `
  extend type Store {
    sitemapUrl: String
  }
  extend type Campaign {
    customDomainExists: Boolean
  }
  extend type Query {
    store(id: Int!, campaignId: Int!): Store
  }
`;

export const operations = {
  store: (scope: Scope, { data }: Context) => data.stores.find(scope),
};

export const fields = {
  Store: {
    sitemapUrl: ({ campaignId }: Row & { campaignId: number }, _: unknown, context: Context) => {
      const url = urlOf(context.data.businesses.find({ id: campaignId }), context);
      // The address hangs on the business that owns the store. Without one, the empty result is
      // passed on instead of a broken path.
      return url && `${url}/sitemap.xml`;
    },
  },
  Campaign: { customDomainExists: ({ ownDomain }: Business) => !!ownDomain },
};
