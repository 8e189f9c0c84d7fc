/*
 * Declares the shape of a charge and the four GraphQL operations on a store's charges, each of
 * which takes the store's variables.
 */
import { done, needed, numberText, pagedRecord, record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE } from '../Store.ts';

const ChargeGraphQlEntity = record({
  id: numberText,
  name: text,
  type: text,
  value: numberText,
});

/** What customers pay besides the products, such as for wrapping. */
export type Charge = ReturnType<typeof ChargeGraphQlEntity.fromJson>;

export class ChargeRepo extends GraphQlSource {
  getCharges = this.asks('storeCharges', { ...STORE, ...PAGE }, pagedRecord(ChargeGraphQlEntity));
  /**
   * One mutation serves both cases: the id may be missing for a new charge, while name, type and
   * value must be present.
   */
  addCharge = this.sends(
    'upsertStoreCharge',
    { ...STORE, id: 'Int', input: { name: 'String!', type: 'String!', value: 'Float!' } },
    needed(ChargeGraphQlEntity),
  );
  deleteStoreCharge = this.sends('deleteStoreCharge', { ...STORE, id: 'Int' }, done);
  reorderCharge = this.sends('reorderStoreCharge', { ...STORE, ids: '[Int]' }, done);
}
