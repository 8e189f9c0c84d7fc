/*
 * Sells packs of message credits through a phone's store and books a reported purchase to a
 * business. The packs are a fixed list that serves both the product listing and the booking, so
 * the number of credits follows from the product id and not from the caller. Purchase tokens are
 * remembered in a collection that starts empty, and they decide whether a report is new, repeated
 * or from another user.
 */
import { GraphQLError } from 'graphql';
import { Collection, pageOf, type PageArguments, type Row } from '../Collection.ts';
import type { Context } from '../feature.ts';

/** What was bought in a phone's store, by the token that proves it. */
type Purchase = Row & { campaignId: number; userId: number; token: string };

export const typeDefs = /* GraphQL */ `
  type CreditProduct {
    id: Int!
    name: String
    productId: String
    price: Int
    credit: Int
  }
  ${pageOf('CreditProduct')}
  extend type Query {
    creditProducts(type: String!, page: Int!, perPage: Int): CreditProductPage!
  }
  extend type Mutation {
    initialAndroidInAppPurchaseCredit(purchaseToken: String, productId: String, orderId: String): Boolean
  }
`;

/** The packs of message credits, as the phone's store sells them. */
export const packs = [100, 250, 500, 1000, 2500].map((credit, index) => ({
  id: index + 1,
  name: `${credit} credits`,
  productId: `credits_${credit}`,
  price: [99, 229, 429, 799, 1899][index]!,
  credit,
}));

export const createData = () => ({ purchases: new Collection<Purchase>([]) });

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

type Report = { purchaseToken?: string | null; productId?: string | null };

export const operations = {
  // Any type other than 'google' gets an empty page and no error.
  creditProducts: ({ type, ...page }: PageArguments & { type: string }) =>
    new Collection(type === 'google' ? packs : []).page(page),
  /** Credits a purchase to the buyer's first business, once however often it is reported. */
  initialAndroidInAppPurchaseCredit: ({ purchaseToken, productId }: Report, { data, userId }: Context) => {
    // A productId of 'credits_500' finds the pack with 500 credits.
    const pack = packs.find((other) => other.productId === productId);
    if (!pack || !purchaseToken) throw new GraphQLError('This purchase could not be verified');
    // The search covers the purchases of all users, because a token may be booked only once
    // overall.
    const known = data.purchases.rows.find(({ token }) => token === purchaseToken);
    // This has to come before the early return, or somebody else's token would be answered with
    // true.
    if (known && known.userId !== userId) throw new GraphQLError('This purchase belongs to somebody else');
    if (known) return true;
    // The first membership in the list decides which business gets the credits. A buyer without
    // any membership would make this line throw, before anything is stored.
    const { campaignId } = data.members.rows.find((member) => member.userId === userId)!;
    // The stored token is what stops a second booking. With 40 credits, a pack of 250 makes 290,
    // and reporting it again leaves 290.
    data.purchases.save({ campaignId, userId, token: purchaseToken });
    data.businesses.find({ id: campaignId }).credits += pack.credit;
    return true;
  },
};

export const rights = { initialAndroidInAppPurchaseCredit: 'none' };
