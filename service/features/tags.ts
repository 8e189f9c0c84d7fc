import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';

type Tag = Row & { campaignId: number; type: number; name: string; color: string; taggedItemsCount?: number };

export const typeDefs = /* GraphQL */ `
  type Tag {
    id: Int!
    name: String
    color: String
    taggedItemsCount: Int
    archivedAt: String
  }
  ${pageOf('Tag')}
  input TagFilter {
    type: Int
    archived: Boolean
  }
  input TagInput {
    campaignId: Int!
    id: Int
    name: String!
    color: String!
    type: Int
  }
  extend type Query {
    tags(campaignId: Int, page: Int, perPage: Int, search: String, type: Int, filters: TagFilter): TagPage!
  }
  extend type Mutation {
    upsertTag(input: TagInput!): Tag!
    deleteTag(campaignId: Int!, id: Int, action: String): Boolean
    reorderTag(campaignId: Int!, ids: [Int], type: Int): TagPage!
  }
`;

const colors = ['green', 'blue', 'amber', 'purple', 'red', 'cyan', 'pink', 'orange', 'indigo', 'lime', 'grey'];

/** The names of the tags by kind: of contacts, of messages, of media. */
const names = [
  'Regular, Wholesale, New customer, Balcony gardener, School garden, Gift buyer, Pays on delivery, Old address, ' +
    'Newsletter, Orchid lover, Vegetable seeds, Garden tools, Workshop guest, Landscaper, Restaurant, Moved away, ' +
    'Neighbour, Spring birthday, Summer birthday',
  'Order question, Delivery, Complaint, Praise, Plant care, Return, Price request, Market day',
  'Product photo, Invoice, Customer garden, Care guide, Logo',
].map((kind) => kind.split(', '));

/** Tags of the first business. Every eighth of a kind is archived. */
export const createData = () => ({
  tags: new Collection<Tag>(
    names
      .flatMap((kind, index) => kind.map((name, place) => ({ type: index + 1, name, place })))
      .map(({ type, name, place }, index) => ({
        id: index + 1,
        campaignId: 1,
        type,
        name,
        color: colors[place % colors.length]!,
        taggedItemsCount: (place * 7 + 8) % 12,
        archivedAt: place % 8 === 7 ? '2025-11-05T09:00:00.000Z' : null,
      })),
    'name',
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

type OfKind = { type?: number | null };

/** Tags of one kind are asked for by an argument or by the filter. */
function pageOfKind({ type, ...page }: PageArguments & OfKind, { tags }: Data) {
  const kind = type ?? page.filters?.type;
  return tags.page(page, (tag) => kind == null || tag.type === kind);
}

export const operations = {
  tags: (page: PageArguments & OfKind, { data }: Context) => pageOfKind(page, data),
  upsertTag: ({ input }: { input: Tag }, { data }: Context) => {
    if (!input.name.trim()) throw invalid({ name: 'The name is required.' });
    return data.tags.save(input);
  },
  deleteTag: (action: Scope & { action?: string }, { data }: Context) => data.tags.act(action),
  reorderTag: (order: Scope & OfKind & { ids: number[] }, { data }: Context) => {
    data.tags.reorder(order);
    return pageOfKind(order, data);
  },
};

export const rights = { upsertTag: 'TAG', deleteTag: 'TAG', reorderTag: 'TAG' };

export const fields = { Tag: { taggedItemsCount: (tag: Tag) => tag.taggedItemsCount ?? 0 } };
