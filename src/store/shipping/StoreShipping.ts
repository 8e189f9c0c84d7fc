import { mapper, number, numberText, orElse, record, text } from '../../base/records.ts';

type Fee = { readonly chargeType: string; readonly maxOrderAmount: number | null };

/** What the service calls `maxOrderAmount` is the order amount above which the delivery is free. */
const toShipping = <Entity extends Fee>({ chargeType, maxOrderAmount, ...shipping }: Entity) => ({
  ...shipping,
  feeType: chargeType,
  minOrderAmount: maxOrderAmount,
});

const ShippingSettingsGraphQlEntity = record({
  id: numberText,
  chargeType: text,
  rate: number,
  maxOrderAmount: number,
  chargeNote: text,
  status: text,
});

/** How a store delivers where no location says otherwise. */
export const ShippingGraphQlSettingsEntityMapper = mapper(ShippingSettingsGraphQlEntity, toShipping);

const fields = { ...ShippingSettingsGraphQlEntity.fields, name: text };
const missing = record(fields);
const existing = record({ ...fields, name: orElse(text, 'shipping'), rate: orElse(number, 0) });

/** Only a location that is there gets a name and a rate where the service leaves them out. */
const StoreShippingGraphQlEntity = {
  ...existing,
  fromJson: (json: unknown) => (json === null || json === undefined ? missing : existing).fromJson(json),
};

export const StoreShippingGraphQlEntityMapper = mapper(StoreShippingGraphQlEntity, toShipping);

/** A place that the store delivers to, and for how much. */
export type StoreShipping = ReturnType<typeof StoreShippingGraphQlEntityMapper.map>;
