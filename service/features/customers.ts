/*
 * Lists the contacts who have ordered from a store and adds to a contact what was bought. Figures
 * for a chosen period and store are worked out in the listing and travel with the contact, where
 * the field resolver picks them up. A contact that comes from any other query gets its figures on
 * demand, over all time and all stores of the business.
 */
import { Collection, type PageArguments } from '../Collection.ts';
import type { Context, Data } from '../feature.ts';
import type { Contact } from '../people.ts';
import { ordersIn, revenueOf } from './dashboards.ts';

export const typeDefs = /* GraphQL */ `
  type StoreAnalytics {
    orders: Int
    revenue: Float
  }
  input CustomerSort {
    by: String
  }
  extend type Contact {
    storeAnalytics: StoreAnalytics!
  }
  extend type Query {
    storeCustomers(
      campaignId: Int!
      storeId: Int!
      page: Int
      perPage: Int
      search: String
      duration: Duration
      sort: CustomerSort
    ): ContactPage!
  }
`;

type Period = Parameters<typeof ordersIn>[0]['duration'];
/**
 * The bounds are texts in seconds, as isIn expects, and reach from 1970 to beyond any order.
 */
const always = { start: '0', end: String(Number.MAX_SAFE_INTEGER) };

/** What a contact has bought in a period. */
function boughtBy({ id, campaignId }: Contact, data: Data, duration: Period = always, storeId?: number | null) {
  // Without a storeId, ordersIn takes the orders of every store of the business.
  const found = ordersIn({ campaignId, storeId, duration }, data).filter(({ contactId }) => contactId === id);
  return { orders: found.length, revenue: revenueOf(found) };
}

export const operations = {
  /** The contacts who have bought something; those who have spent most come first when they are sorted. */
  storeCustomers: (
    { search, duration, sort, ...page }: PageArguments & { duration?: Period; sort?: { by?: string } },
    { data }: Context,
  ) => {
    // The first call to page is there for the search and asks for perPage -1; the page the client
    // wants is cut at the end. Cutting it first would leave gaps, because contacts without orders
    // are removed afterwards.
    const all = data.contacts
      .page({ ...page, search, page: 1, perPage: -1 })
      .data.map((contact) => ({ ...contact, storeAnalytics: boughtBy(contact, data, duration, page.storeId) }))
      .filter(({ storeAnalytics }) => storeAnalytics.orders);
    // The presence of sort is what counts: it puts the highest revenue in the period first. The
    // list holds fresh copies, so the stored order stays.
    if (sort) all.sort((one, other) => other.storeAnalytics.revenue - one.storeAnalytics.revenue);
    return new Collection(all).page(page);
  },
};

export const fields = {
  Contact: {
    // Figures that are already attached must win, or the listing would show all-time values beside
    // a chosen period.
    storeAnalytics: (
      contact: Contact & { storeAnalytics?: ReturnType<typeof boughtBy> },
      _: unknown,
      { data }: Context,
    ) => contact.storeAnalytics ?? boughtBy(contact, data),
  },
};
