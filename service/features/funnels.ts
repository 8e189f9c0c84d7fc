/*
 * Keeps the funnels, the steps a contact can be at, and lets a business list, edit, archive and
 * reorder them. Most of the work is left to the shared collection; what is added here is the check
 * of the name and the number of contacts at each step. Contacts point to a funnel by its id, so
 * the count is taken from the contacts when it is asked for.
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context } from '../feature.ts';

type Funnel = Row & { campaignId: number; name: string; color: string };

export const typeDefs = /* GraphQL */ `
  type Funnel {
    id: Int!
    name: String
    color: String
    contactCount: Int
    archivedAt: String
  }
  ${pageOf('Funnel')}
  input FunnelFilter {
    archived: Boolean
  }
  input FunnelInput {
    name: String!
    color: String!
  }
  extend type Query {
    funnels(campaignId: Int, page: Int, perPage: Int, search: String, filters: FunnelFilter): FunnelPage!
  }
  extend type Mutation {
    upsertFunnel(campaignId: Int!, id: Int, input: FunnelInput!): Funnel!
    moveFunnel(campaignId: Int!, id: Int, action: String): Boolean
    reorderFunnel(campaignId: Int!, ids: [Int]): FunnelPage!
  }
`;

/**
 * The position in this list gives the id, so 'New lead' is 1. The entries at index 17 and 18 start
 * out archived, and so would anything added after them; a step put in earlier shifts the ids that
 * follow.
 */
const steps = [
  ['New lead', 'grey'],
  ['First answer sent', 'blue'],
  ['Waiting for photos', 'cyan'],
  ['Advice given', 'indigo'],
  ['Offer sent', 'purple'],
  ['Offer accepted', 'lime'],
  ['Garden visit planned', 'amber'],
  ['First order', 'green'],
  ['Second order', 'green'],
  ['Subscriber', 'pink'],
  ['Workshop planned', 'orange'],
  ['Workshop visited', 'orange'],
  ['Wholesale talks', 'indigo'],
  ['Wholesale partner', 'purple'],
  ['Asked to come back', 'amber'],
  ['Quiet for a year', 'red'],
  ['Not interested', 'grey'],
  ['Market day 2024', 'red'],
  ['Opening week', 'pink'],
] as const;

/** Funnels of the first business; the last two are archived. */
export const createData = () => ({
  funnels: new Collection<Funnel>(
    steps.map(([name, color], index) => ({
      id: index + 1,
      campaignId: 1,
      name,
      color,
      archivedAt: index > 16 ? '2025-11-05T09:00:00.000Z' : null,
    })),
    'name',
  ),
});

/**
 * Makes data.funnels known by type to the contacts, which look funnels up, and to the CRM
 * dashboard.
 */
declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = {
  funnels: (page: PageArguments, { data }: Context) => data.funnels.page(page),
  upsertFunnel: ({ input, ...scope }: Scope & { input: Funnel }, { data }: Context) => {
    // Trimming is only for the test: a name of spaces is refused, but spaces around a real name
    // are stored.
    if (!input.name.trim()) throw invalid({ name: 'The name is required.' });
    return data.funnels.save({ ...scope, ...input });
  },
  // The action goes to the collection unread, so the collection decides which words it
  // understands.
  moveFunnel: (action: Scope & { action?: string }, { data }: Context) => data.funnels.act(action),
  reorderFunnel: (order: Scope & { ids: number[] }, { data }: Context) => {
    // Reordering comes first so that the page returned below is read from the collection
    // afterwards.
    data.funnels.reorder(order);
    return data.funnels.page(order);
  },
};

export const rights = { upsertFunnel: 'FUNNEL', moveFunnel: 'FUNNEL', reorderFunnel: 'FUNNEL' };

export const fields = {
  Funnel: {
    // Contacts of all businesses are searched by funnelId alone, which works as long as a funnel
    // id is unique across businesses.
    contactCount: ({ id }: Funnel, _: unknown, { data }: Context) =>
      data.contacts.rows.filter(({ funnelId }) => funnelId === id).length,
  },
};
