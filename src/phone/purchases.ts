import { NativePurchases, PURCHASE_TYPE, type Transaction } from '@capgo/native-purchases';
import type { Bought, Phone } from './Phone.ts';
import { queue } from './queue.ts';

const productType = PURCHASE_TYPE.INAPP;
const PURCHASED = '1';

/** The plugin has one connection to the store, which each call takes from the one before it. */
const inTurn = queue();

const purchaseOf = ({ productIdentifier, purchaseToken = '', orderId = '' }: Transaction) => ({
  productId: productIdentifier,
  token: purchaseToken,
  orderId,
});

/** Why nothing was bought, as the plugin says it. */
function refusalOf({ code = '', message = '' }: { code?: string; message?: string }): Bought {
  if (code === 'USER_CANCELED') return { state: 'canceled' };
  if (code === 'ITEM_ALREADY_OWNED') return { state: 'owned' };
  return message === 'Purchase is pending' ? { state: 'pending' } : { state: 'error', code, message };
}

export const store: Phone['store'] = {
  sells: (productId) =>
    inTurn(() => NativePurchases.getProducts({ productIdentifiers: [productId], productType })).then(
      ({ products }) => products.length > 0,
      () => false,
    ),
  buy: (productId, buyer) =>
    inTurn(() =>
      NativePurchases.purchaseProduct({
        productIdentifier: productId,
        productType,
        appAccountToken: buyer,
        // Else the plugin would do at once what only `consume` may do.
        isConsumable: false,
        autoAcknowledgePurchases: false,
      }),
    ).then((transaction) => ({ state: 'purchased', purchase: purchaseOf(transaction) }), refusalOf),
  getPurchases: async (buyer) => {
    const { purchases } = await inTurn(() => NativePurchases.getPurchases({ productType, appAccountToken: buyer }));
    return purchases.filter(({ purchaseState }) => purchaseState === PURCHASED).map(purchaseOf);
  },
  consume: (purchaseToken) => inTurn(() => NativePurchases.consumePurchase({ purchaseToken })),
};
