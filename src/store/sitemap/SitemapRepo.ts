/*
 * Reads a store's sitemap address, and whether its campaign has a custom domain, with one query.
 */
import { flag, mapper, record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { storeVariables, type StoreData } from '../Store.ts';

/**
 * Puts the two parts of the answer into one flat object with sitemapUrl and customDomainExists. A
 * field added here has to be added to the query as well.
 */
const SitemapGraphQlResponse = mapper(
  record({ store: record({ sitemapUrl: text }), campaign: record({ customDomainExists: flag }) }),
  ({ store, campaign }) => ({ ...store, ...campaign }),
);

const sitemapQuery = `
  query GetSitemap($storeId: Int!, $campaignId: Int!) {
    store(id: $storeId, campaignId: $campaignId) { sitemapUrl }
    campaign(id: $campaignId) { customDomainExists }
  }`;

export class SitemapRepo extends GraphQlSource {
  getSitemapData = (storeData: StoreData) =>
    this.queryAll(sitemapQuery, storeVariables(storeData), SitemapGraphQlResponse);
}
