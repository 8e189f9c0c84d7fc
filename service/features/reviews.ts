/*
 * Holds buyers' product reviews and lets a shop answer, publish, hide or delete them. The demo
 * rows are derived from delivered demo orders, with the opinions handed out in rotation. Product
 * and writer are stored as ids and resolved through two helpers, which the search uses as well, so
 * a review can be found by its text, its product or its customer.
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { goods } from '../goods.ts';
import { demoOrders } from '../sales.ts';

type Review = Row & {
  /**
   * The product itself, even if a variant of it was ordered.
   */
  productId: number;
  /** Who has written it, unless that is a secret. */
  contactId: number | null;
  rating: number;
  review: string;
  status: string;
  /**
   * Null as long as there was no answer. Clearing an answer later leaves an empty text here and in
   * adminReplyDate.
   */
  adminReply: string | null;
  adminReplyDate: string | null;
  /**
   * Seconds since 1970 as a string, like adminReplyDate.
   */
  createdAt: string;
};

export const typeDefs = /* GraphQL */ `
  type ProductReview {
    id: ID!
    rating: Int
    review: String
    status: String
    adminReply: String
    adminReplyDate: String
    createdAt: String
    product: Product
    customer: Contact
  }
  ${pageOf('ProductReview')}
  input ProductReviewFilter {
    rating: Float
    productId: Int
    contactId: Int
  }
  input ReviewReplyInput {
    adminReply: String
    status: String
  }
  extend type Query {
    productReviews(
      campaignId: Int
      storeId: Int
      page: Int
      perPage: Int
      search: String
      filters: ProductReviewFilter
    ): ProductReviewPage!
  }
  extend type Mutation {
    updateReviewReply(id: Int, campaignId: Int, storeId: Int, input: ReviewReplyInput!): ProductReview!
    deleteReview(id: Int!, campaignId: Int!, storeId: Int!): Boolean
  }
`;

/** What people say, with the stars that go with it and perhaps an answer. */
const opinions: [rating: number, review: string, reply?: string][] = [
  [5, 'Came well packed and looks even better than in the picture.', 'Thank you! It likes a window to the east.'],
  [4, 'Good quality. The delivery took a day longer than promised.'],
  [5, 'My third order here, and again everything is perfect.'],
  [2, 'One part was damaged when it arrived.', 'We are sorry. A new one is on its way to you.'],
  [5, 'A lovely present. My mother was delighted.'],
  [3, 'All right, but smaller than I expected.'],
  [4, 'Very happy with it, and the advice on the phone was kind and helpful.', 'Call whenever you like!'],
  [1, 'Not what I ordered. I had to send it back.'],
  [5, 'Worth every rupee.'],
];

/**
 * In seconds, to match the stored dates; the orders' placedAt is in milliseconds.
 */
const day = 86_400;

/** Every third buyer has an opinion about the first thing in the order. One in five isn't published. */
export const createData = () => ({
  reviews: new Collection<Review>(
    demoOrders
      .filter(({ orderStatusId }, index) => orderStatusId === 6 && index % 3 === 0)
      .map(({ campaignId, storeId, contactId, lines, placedAt }, index, { length }) => {
        // The index counts the orders left after the filter, so the tenth review repeats the first
        // opinion. An opinion without an answer gets null.
        const [rating, review, adminReply = null] = opinions[index % opinions.length]!;
        // A variant names its product in productId. A good without one is the product itself, and
        // the default takes its own id.
        const { id, productId = id } = goods.find((good) => good.id === lines[0]!.productId)!;
        // Milliseconds become seconds, then three days are added: 1,700,000,000,000 gives
        // 1,700,259,200.
        const writtenAt = Math.floor(placedAt / 1000) + 3 * day;
        // Ids count down, so the first order in the list gets the highest. Reviews at index 5 and
        // 18 hide their writer, those at 3, 8 and 13 are unpublished, and a null answer leaves its
        // date null as well.
        return {
          id: length - index,
          campaignId,
          storeId,
          productId,
          contactId: index % 13 === 5 ? null : contactId,
          rating,
          review,
          status: index % 5 === 3 ? 'unpublished' : 'published',
          adminReply,
          adminReplyDate: adminReply && String(writtenAt + day),
          createdAt: String(writtenAt),
        };
      }),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

const productOf = ({ productId }: Review, { products }: Data) => products.rows.find(({ id }) => id === productId);
/**
 * A null contactId matches no row, so a secret writer comes out as undefined, and neither the
 * search nor the customer field reveals one.
 */
const writerOf = ({ contactId }: Review, { contacts }: Data) => contacts.rows.find(({ id }) => id === contactId);

export const operations = {
  // The search is taken out of the page arguments and handled below, because names of products and
  // customers aren't part of the review row.
  productReviews: ({ search, ...page }: PageArguments, { data }: Context) => {
    const filters = (page.filters ?? {}) as Partial<Review>;
    // An empty text is contained in any string, so without a search each review passes on its own
    // text.
    const text = search?.trim().toLowerCase() ?? '';
    // A filter that is missing or null falls back to the review's own value and so matches. The
    // rest must be equal: a rating of 4 doesn't bring up reviews with 5.
    return data.reviews.page(
      page,
      (review) =>
        [review.review, productOf(review, data)?.name, writerOf(review, data)?.name].some((part) =>
          part?.toLowerCase().includes(text),
        ) &&
        (['rating', 'productId', 'contactId'] as const).every((key) => review[key] === (filters[key] ?? review[key])),
    );
  },
  updateReviewReply: (
    { input: { adminReply, status }, ...scope }: Scope & { input: { adminReply?: string; status?: string } },
    { data }: Context,
  ) => {
    // The status has to be sent with each update, even if just the answer changes.
    if (status !== 'published' && status !== 'unpublished') throw invalid({ status: 'This is not a status.' });
    const review = data.reviews.find(scope);
    // Leaving the answer out keeps the old one, and sending the same text again keeps its date. An
    // empty text where there was no answer counts as unchanged.
    const isNew = adminReply !== undefined && adminReply !== (review.adminReply ?? '');
    const reply = isNew && { adminReply, adminReplyDate: adminReply && String(Math.floor(Date.now() / 1000)) };
    // If the answer is unchanged, reply is false; Object.assign ignores that and sets the status
    // alone.
    return Object.assign(review, { status }, reply);
  },
  deleteReview: (scope: Scope, { data }: Context) => data.reviews.delete(scope),
};

export const rights = { updateReviewReply: 'REVIEW', deleteReview: 'REVIEW' };

export const fields = {
  ProductReview: {
    product: (review: Review, _: unknown, { data }: Context) => productOf(review, data),
    customer: (review: Review, _: unknown, { data }: Context) => writerOf(review, data),
  },
};
