import { Collection, type PageArguments, type Row } from '../Collection.ts';
import type { Context } from '../feature.ts';

type PaymentMode = Row & { providerId: number; name: string; isPostpaid: boolean; isEnabled: boolean };

export const typeDefs = /* GraphQL */ `
  type StorePaymentMode {
    providerId: Int
    name: String
    isPostpaid: Boolean
    isEnabled: Boolean
  }
  type StorePaymentModes {
    data: [StorePaymentMode!]!
  }
  input paymentModeFilter {
    isEnabled: Boolean
  }
  extend type Query {
    storePaymentModes(campaignId: Int!, storeId: Int!, filters: paymentModeFilter): StorePaymentModes!
  }
`;

/** How stores can let their buyers pay. The service knows each way by this number. */
export const providers: Record<number, string> = {
  5: 'Stripe',
  6: 'Pay later',
  7: 'Razorpay',
  8: 'Paystack',
  9: 'Flutterwave',
  10: 'PayPal',
  11: 'Paytm',
  13: 'Midtrans',
  14: 'POLi',
};

const enabled = [5, 6, 7, 11];

export const createData = () => ({
  paymentModes: new Collection<PaymentMode>(
    [1, 2, 3].flatMap((storeId) =>
      Object.entries(providers).map(([providerId, name]) => ({
        id: storeId * 100 + Number(providerId),
        campaignId: storeId,
        storeId,
        providerId: Number(providerId),
        name,
        isPostpaid: name === 'Pay later',
        isEnabled: enabled.includes(Number(providerId)),
      })),
    ),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = {
  storePaymentModes: (scope: PageArguments, { data }: Context) => ({
    data: data.paymentModes.in(scope).filter(({ isEnabled }) => isEnabled === (scope.filters?.isEnabled ?? isEnabled)),
  }),
};
