/*
 * Manages the stores of a business and prepares new ones for use. upsertStore checks the currency
 * and hands over to saveStore, which is exported so that other modules can create stores with the
 * same set-up. The currency is stored as an abbreviation and resolved to its full entry when read.
 */
import { Collection, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { currencies } from './places.ts';
import { firstStatuses } from './tickets.ts';

type Store = Row & {
  campaignId: number;
  name?: string | null;
  status: string;
  currency: string;
  invoiceDueAfter?: number | null;
  invoiceNotes?: string | null;
  shipping?: object;
};

/**
 * Shared by the output and input types, so a field added here can be both read and written. The
 * currency is kept apart because it is a string going in and an object coming out.
 */
const common = 'name: String status: String! invoiceDueAfter: Int invoiceNotes: String';

export const typeDefs = /* GraphQL */ `
  type Store { id: ID! ${common} currency: StoreCurrency shipping: StoreShipping }
  type Stores { data: [Store!]! }
  input StoreInput { id: Int campaignId: Int! currency: String! ${common} }
  extend type Campaign { stores: [Store!]! }
  extend type Query { stores(campaignId: Int!): Stores! }
  extend type Mutation { upsertStore(input: StoreInput!): Store! }
`;

/** The demo's store of a business. It has an id of its own, so that neither id passes for the other. */
export const storeOf = (campaignId: number) => ({ campaignId, storeId: campaignId + 10 });

/** One store of each business that is set up. */
export const createData = () => ({
  stores: new Collection<Store>(
    ['Corner Garden', 'Old Town Bakery', 'Coffee & Books'].map((name, index) => ({
      id: storeOf(index + 1).storeId,
      campaignId: index + 1,
      name,
      status: 'active',
      currency: 'INR',
      invoiceDueAfter: 14,
      invoiceNotes: 'Thank you for shopping with us.',
      shipping: {
        id: index + 1,
        name: 'City delivery',
        chargeType: 'flat',
        rate: 40,
        maxOrderAmount: 500,
        chargeNote: 'Free above 500',
        status: 'active',
      },
    })),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

/** Changes a store, or adds one. A new one asks its buyers for their names and addresses, and can have tickets. */
export function saveStore({ stores, checkoutForm, ticketStatuses }: Data, store: Partial<Store>) {
  // An existing store is saved and returned at once. Without this, each change would go on to save
  // another checkout form.
  if (store.id) return stores.save(store);
  const added = stores.save(store);
  // The ids are read from the saved row because a new store has no id before.
  const { id: storeId, campaignId } = added;
  checkoutForm.save({ campaignId, storeId, isName: true, isAddress: true });
  // Ticket statuses belong to the campaign, not the store, so a second store of the same business
  // finds them there and adds no duplicates.
  if (!ticketStatuses.in({ campaignId }).length)
    for (const [name, color, stage] of firstStatuses) ticketStatuses.save({ campaignId, name, color, stage });
  return added;
}

export const operations = {
  stores: (scope: Scope, { data }: Context) => ({ data: data.stores.in(scope) }),
  upsertStore: ({ input }: { input: Store }, { data }: Context) => {
    // Compared exactly, so 'inr' isn't taken for 'INR'. The currency field finds its entry by the
    // same comparison.
    if (!currencies.some(({ abbreviation }) => abbreviation === input.currency))
      throw invalid({ currency: 'Choose a currency.' });
    return saveStore(data, input);
  },
};

export const rights = {
  // The right depends on the input: changing a store needs STORE_SETTINGS, adding one needs
  // CAMPAIGN. The test on the id must agree with the one in saveStore.
  upsertStore: ({ input }: { input: Store }) => (input.id ? 'STORE_SETTINGS' : 'CAMPAIGN'),
};

export const fields = {
  Campaign: { stores: ({ id }: Row, _: unknown, { data }: Context) => data.stores.in({ campaignId: id }) },
  Store: { currency: (store: Store) => currencies.find(({ abbreviation }) => abbreviation === store.currency) },
};
