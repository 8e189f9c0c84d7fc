import { numberText, number, record, text, toInt } from '../base/records.ts';
import type { Business } from '../business/Business.ts';
import { CurrencyGraphQlEntity } from '../business/places.ts';
import { ShippingGraphQlSettingsEntityMapper } from './shipping/StoreShipping.ts';

export const StoreGraphQlEntity = record({
  id: numberText,
  name: text,
  status: text,
  invoiceDueAfter: number,
  invoiceNotes: text,
  currency: CurrencyGraphQlEntity,
  shipping: ShippingGraphQlSettingsEntityMapper,
});

export type Store = ReturnType<typeof StoreGraphQlEntity.fromJson>;

/** Stands for the store of a business that has none yet. */
export const noStore = StoreGraphQlEntity.fromJson(null);

/** The business and the store that a store page works on. */
export type StoreData = { readonly business: Business; readonly store: Store };

/** The arguments by which the service finds a store, and their values. */
export const STORE = { campaignId: 'Int!', storeId: 'Int!' } as const;
export const storeVariables = ({ business, store }: StoreData) => ({
  campaignId: toInt(business.id),
  storeId: toInt(store.id),
});

/** What customers pay for something: an amount in the store's currency, or a part of their order. */
export const feeText = (feeType: string, amount: string, { currency }: Store) =>
  `${amount} ${feeType === 'flat' ? currency.symbol : '%'}`;
