/*
 * Declares the records for checkout add-ons and their options, and the GraphQL operations to list,
 * save, delete and reorder both. The add-on operations need the store's variables, and the option
 * operations need the add-on's id as well.
 */
import { done, list, needed, numberText, part, record, text, uncountedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE } from '../Store.ts';

const CheckoutAddonOptionDataGraphQlEntity = record({
  id: numberText,
  label: text,
  rate: numberText,
  status: text,
});

/**
 * Includes the options, so this shape fits the list query; saving reads back a smaller part of it.
 */
const CheckoutAddonsListDataGraphQlEntity = record({
  id: numberText,
  name: text,
  desc: text,
  status: text,
  options: list(CheckoutAddonOptionDataGraphQlEntity),
});

/** One of the choices of an add-on, with what it costs. */
export type CheckoutAddonOptionData = ReturnType<typeof CheckoutAddonOptionDataGraphQlEntity.fromJson>;

/** What a buyer can add to an order at the checkout, such as wrapping. */
export type CheckoutAddonsData = ReturnType<typeof CheckoutAddonsListDataGraphQlEntity.fromJson>;
/** An add-on by itself, as it is edited. */
export type CheckoutAddon = Omit<CheckoutAddonsData, 'options'>;

/**
 * The add-on's id is required in each of the four option operations. `as const` keeps the type
 * strings literal, instead of widening them to string.
 */
const OF_ADDON = { ...STORE, checkoutAddonId: 'Int!' } as const;

export class CheckoutAddonRepo extends GraphQlSource {
  getCheckoutAddonsList = this.asks(
    'checkoutAddons',
    { ...STORE, ...PAGE },
    uncountedRecord(CheckoutAddonsListDataGraphQlEntity),
  );
  /**
   * The four fields picked here match `CheckoutAddon`, so the result has no `options`; the two
   * have to change together.
   */
  addAddon = this.sends(
    'upsertCheckoutAddon',
    { ...STORE, id: 'Int', input: { name: 'String', desc: 'String', status: 'String' } },
    needed(part(CheckoutAddonsListDataGraphQlEntity, 'id', 'name', 'desc', 'status')),
  );
  deleteAddon = this.sends('deleteCheckoutAddon', { ...STORE, id: 'Int' }, done);
  reorderAddon = this.sends('reorderCheckoutAddon', { ...STORE, ids: '[Int]' }, done);

  getCheckoutAddonOptions = this.asks(
    'checkoutAddonOptions',
    { ...OF_ADDON, ...PAGE },
    uncountedRecord(CheckoutAddonOptionDataGraphQlEntity),
  );
  /**
   * `id` is the option's and may be missing for a new one, unlike `checkoutAddonId`.
   */
  addAddonOption = this.sends(
    'upsertCheckoutAddonOption',
    { ...OF_ADDON, id: 'Int', input: { label: 'String!', rate: 'Float!', status: 'String!' } },
    needed(CheckoutAddonOptionDataGraphQlEntity),
  );
  deleteAddonOption = this.sends('deleteCheckoutAddonOption', { ...OF_ADDON, id: 'Int' }, done);
  reorderAddonOption = this.sends('reorderCheckoutAddonOption', { ...OF_ADDON, ids: '[Int]' }, done);
}
