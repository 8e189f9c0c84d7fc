/*
 * Manages the discount codes of a store and counts how often they were used. Sample coupons are
 * worked out from their codes and positions. A coupon that is saved passes the checks on its code,
 * its percentage and its expiry date before the collection is touched, so a refused one changes
 * nothing. The number of uses is not stored but counted from the orders whenever it is asked for.
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context } from '../feature.ts';
import { storeOf } from './stores.ts';

type Coupon = Row & {
  code?: string | null;
  description?: string | null;
  discountType?: string | null;
  discountValue?: number | null;
  status?: string | null;
  visibleOnStore?: boolean | null;
  expiryDate?: string | null;
  minCartValue?: number | null;
  maxDiscount?: number | null;
  maxUses?: number | null;
  usesPerCustomer?: number | null;
};

const common = `code: String description: String discountType: String discountValue: Float status: String
  visibleOnStore: Boolean expiryDate: String minCartValue: Float maxDiscount: Float maxUses: Int usesPerCustomer: Int`;

export const typeDefs = /* GraphQL */ `
  type Coupon { id: ID! ${common} uses: Int }
  ${pageOf('Coupon')}
  input CouponInput { ${common} }
  extend type Query {
    coupons(campaignId: Int!, storeId: Int!, search: String, page: Int, perPage: Int): CouponPage!
    coupon(campaignId: Int!, storeId: Int!, id: ID): Coupon!
  }
  extend type Mutation {
    upsertCoupon(campaignId: Int!, storeId: Int!, id: Int, input: CouponInput!): Coupon!
    moveCoupon(campaignId: Int!, storeId: Int!, id: Int): Boolean
  }
`;

/**
 * The digits in a code are its discount, so a code without digits would make createData fail. The
 * split takes any run of white space, which covers the line break.
 */
const codes = `WELCOME10 MONSOON15 GREEN50 DIWALI20 FERN100 BALCONY5 HERBS25 ROSES15 REPOT50 SUMMER10 CACTUS20 BONSAI200
  WINTER15 ORCHID75 FRIENDS10 SEEDS30 PALM150 TERRACE12 LOYAL25 SPRING20 COMPOST40 NEWYEAR18`.split(/\s+/);

/**
 * Gives the UTC date as year, month and day. At 20:00 UTC on 31 January, inDays(1) is 1 February.
 */
const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);

/** The first store's coupons; up to 30 is a percentage, more an amount. Some have expired, some never do. */
export const createData = () => ({
  coupons: new Collection<Coupon>(
    codes.map((code, index) => {
      // MONSOON15 gives 15.
      const discountValue = Number(/\d+/.exec(code)![0]);
      // SEEDS30 is still 30%, while COMPOST40 takes off ₹40 and needs a cart of at least 40 * 5 =
      // 200.
      const isAmount = discountValue > 30;
      // The remainders of the index spread the variants over the list. BALCONY5 has index 5: it is
      // active, visible, limited to 100 uses and expires in 5 * 9 - 30 = 15 days. MONSOON15 at
      // index 1 expired 21 days ago, and indexes divisible by 4 have no expiry date.
      return {
        id: index + 1,
        ...storeOf(1),
        code,
        description: `${isAmount ? `₹${discountValue}` : `${discountValue}%`} off your order.`,
        discountType: isAmount ? 'flat' : 'percentage',
        discountValue,
        status: index % 5 === 3 ? 'inactive' : 'active',
        visibleOnStore: index % 3 !== 1,
        expiryDate: index % 4 ? `${inDays(index * 9 - 30)} 18:30:00` : null,
        minCartValue: isAmount ? discountValue * 5 : null,
        maxDiscount: isAmount ? null : 500,
        maxUses: index % 2 ? 100 : null,
        usesPerCustomer: 1,
      };
    }),
    'code',
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

/** A time may come without leading zeros; it is kept with them. */
function readTime(text?: string | null) {
  // Puts a zero before a digit that stands alone: '2025-3-7 9:05:00' becomes '2025-03-07
  // 09:05:00'. Digits that are already in pairs have no word boundary between them and stay.
  const time = text?.replaceAll(/\b\d\b/g, '0$&');
  if (time && Number.isNaN(Date.parse(time))) throw invalid({ expiryDate: 'This is not a date.' });
  // Missing or empty text becomes null, which stands for a coupon without an expiry date.
  return time || null;
}

export const operations = {
  coupons: (page: PageArguments, { data }: Context) => data.coupons.page(page),
  coupon: (scope: Scope, { data }: Context) => data.coupons.find(scope),
  upsertCoupon: ({ input, ...scope }: Scope & { input: Partial<Coupon> }, { data }: Context) => {
    // The schema lets the code be left out, but it is then tested as an empty text and refused.
    if (!/^[A-Z\d]+$/.test(input.code ?? '')) throw invalid({ code: 'Use capital letters and numbers only.' });
    // Exactly 100 is accepted. Flat amounts have no upper limit here.
    if (input.discountType === 'percentage' && input.discountValue! > 100)
      throw invalid({ discountValue: 'A discount is at most 100%.' });
    // Comparing ids lets a coupon keep its own code when it is edited; without an id, any coupon
    // with the same code counts as a clash.
    if (data.coupons.in(scope).some(({ id, code }) => code === input.code && id !== scope.id))
      throw invalid({ code: 'This code is already taken.' });
    // The scope comes after the input so that the ids from the arguments win, and the padded
    // expiry date comes last to replace the raw text.
    return data.coupons.save({ ...input, ...scope, expiryDate: readTime(input.expiryDate) });
  },
  moveCoupon: (scope: Scope, { data }: Context) => data.coupons.delete(scope),
};

export const rights = { upsertCoupon: 'COUPON', moveCoupon: 'COUPON' };

export const fields = {
  Coupon: {
    // Orders are matched by store and by the text of the code, not by the coupon's id.
    uses: ({ storeId, code }: Coupon, _: unknown, { data }: Context) =>
      data.orders.rows.filter((order) => order.storeId === storeId && order.coupon?.code === code).length,
  },
};
