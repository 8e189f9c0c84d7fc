/*
 * Keeps tags of four kinds in one collection, told apart by the number in type. Listing and
 * reordering both answer through pageOfKind, so they filter in the same way. The rights for saving
 * and reordering depend on whether a badge is concerned, and the count of tagged items is either
 * worked out from the contacts or read from the tag.
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';

type Tag = Row & {
  campaignId: number;
  type: number;
  name: string;
  color: string;
  /** Only badges have one. */
  status?: string | null;
  /**
   * Not used for tags of contacts, whose number is counted when it is asked for.
   */
  taggedItemsCount?: number;
};

/** The type of the tags that products carry. */
export const BADGE = 4;

export const typeDefs = /* GraphQL */ `
  type Tag {
    id: Int!
    name: String
    color: String
    status: String
    taggedItemsCount: Int
    archivedAt: String
  }
  ${pageOf('Tag')}
  input TagFilter {
    type: Int
    archived: Boolean
    status: String
  }
  input TagInput {
    campaignId: Int!
    id: Int
    name: String!
    color: String!
    type: Int
    status: String
  }
  extend type Query {
    tags(campaignId: Int, page: Int, perPage: Int, search: String, type: Int, filters: TagFilter): TagPage!
  }
  extend type Mutation {
    upsertTag(input: TagInput!): Tag!
    deleteTag(campaignId: Int!, storeId: Int, id: Int, action: String): Boolean
    reorderTag(campaignId: Int!, storeId: Int, ids: [Int], type: Int): TagPage!
  }
`;

/**
 * Each kind starts again at green and goes round after 11 colours, so the twelfth tag of a kind is
 * green, too.
 */
const colors = ['green', 'blue', 'amber', 'purple', 'red', 'cyan', 'pink', 'orange', 'indigo', 'lime', 'grey'];

/** The names of the tags by kind: of contacts, of messages, of media, of products. */
const names = [
  'Regular, Wholesale, New customer, Balcony gardener, School garden, Gift buyer, Pays on delivery, Old address, ' +
    'Newsletter, Orchid lover, Vegetable seeds, Garden tools, Workshop guest, Landscaper, Restaurant, Moved away, ' +
    'Neighbour, Spring birthday, Summer birthday',
  'Order question, Delivery, Complaint, Praise, Plant care, Return, Price request, Market day',
  'Product photo, Invoice, Customer garden, Care guide, Logo',
  'Easy care, Pet friendly, Bestseller, New, Clean air, Low light, Rare, Organic, Handmade, Gift idea, Monsoon offer, ' +
    'Fragrant, Edible, Full sun, Fast growing, Back in stock, Heirloom, Limited',
].map((kind) => kind.split(', '));

/** Tags of the first business. Every eighth of a kind is archived, or inactive if it is a badge. */
const demoTags = names
  .flatMap((kind, index) => kind.map((name, place) => ({ type: index + 1, name, place })))
  .map(({ type, name, place }, index): Tag => ({
    id: index + 1,
    campaignId: 1,
    type,
    name,
    color: colors[place % colors.length]!,
    ...(type === BADGE
      ? { status: place % 8 === 7 ? 'inactive' : 'active' }
      : {
          taggedItemsCount: (place * 7 + 8) % 12,
          archivedAt: place % 8 === 7 ? '2025-11-05T09:00:00.000Z' : null,
        }),
  }));
/**
 * The 32 tags of the other kinds come first, so the badges have the ids 33 to 50. These are the
 * templates and not the rows of the collection, which createData copies.
 */
export const demoBadges = demoTags.filter(({ type }) => type === BADGE);

/**
 * Each tag is copied, so a change to a row doesn't reach demoTags, and a second call starts from
 * the same values.
 */
export const createData = () => ({
  tags: new Collection<Tag>(
    demoTags.map((tag) => ({ ...tag })),
    'name',
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

type OfKind = { type?: number | null };

/** Tags of one kind are asked for by an argument or by the filter. */
function pageOfKind({ type, ...page }: PageArguments & OfKind, { tags }: Data) {
  // The argument wins over the filter. Without either, tags of each kind pass; a wanted status
  // leaves out the tags that have none.
  const kind = type ?? page.filters?.type;
  const status = page.filters?.status;
  return tags.page(page, (tag) => (kind == null || tag.type === kind) && (status == null || tag.status === status));
}

export const operations = {
  tags: (page: PageArguments & OfKind, { data }: Context) => pageOfKind(page, data),
  upsertTag: ({ input }: { input: Tag }, { data }: Context) => {
    // A name of blanks only is refused, but other names are passed on with the blanks around them.
    if (!input.name.trim()) throw invalid({ name: 'The name is required.' });
    return data.tags.save(input);
  },
  deleteTag: (action: Scope & { action?: string }, { data }: Context) => data.tags.act(action),
  // The order is changed before the page is taken, so the answer shows the new one. The mutation
  // has no page or perPage, only the type narrows the answer.
  reorderTag: (order: Scope & OfKind & { ids: number[] }, { data }: Context) => {
    data.tags.reorder(order);
    return pageOfKind(order, data);
  },
};

/** Deleting a badge needs the right for tags. */
export const rights = {
  upsertTag: ({ input }: { input: Tag }) => (input.type === BADGE ? 'BADGE' : 'TAG'),
  deleteTag: 'TAG',
  // The kind is found by the first id alone. An empty list or an id without a row matches no badge
  // and leads to TAG.
  reorderTag: ({ ids }: { ids: number[] }, { data }: Context) =>
    data.tags.rows.some(({ id, type }) => id === ids[0] && type === BADGE) ? 'BADGE' : 'TAG',
};

export const fields = {
  Tag: {
    // For type 1 the contacts that carry the id are counted anew with each request, so the number
    // follows changes to contacts. Other kinds show the stored number, or 0 if there is none, as
    // with the demo badges.
    taggedItemsCount: ({ id, type, taggedItemsCount = 0 }: Tag, _: unknown, { data }: Context) =>
      type === 1 ? data.contacts.rows.filter(({ tagIds }) => tagIds.includes(id)).length : taggedItemsCount,
  },
};
