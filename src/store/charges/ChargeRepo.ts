import { done, needed, numberText, pagedRecord, part, record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE } from '../Store.ts';

const ChargeGraphQlEntity = record({
  id: numberText,
  name: text,
  type: text,
  value: numberText,
  amount: numberText,
});

/** A charge by itself, without what it came to on an order. */
const storeCharge = part(ChargeGraphQlEntity, 'id', 'name', 'type', 'value');

/** What customers pay besides the products, such as for wrapping. */
export type Charge = ReturnType<typeof storeCharge.fromJson> & {
  /** What it came to on a line of an order. */
  readonly amount?: string;
};

export class ChargeRepo extends GraphQlSource {
  getCharges = this.asks('storeCharges', { ...STORE, ...PAGE }, pagedRecord<Charge>(storeCharge));
  addCharge = this.sends(
    'upsertStoreCharge',
    { ...STORE, id: 'Int', input: { name: 'String!', type: 'String!', value: 'Float!' } },
    needed<Charge>(storeCharge),
  );
  deleteStoreCharge = this.sends('deleteStoreCharge', { ...STORE, id: 'Int' }, done);
  reorderCharge = this.sends('reorderStoreCharge', { ...STORE, ids: '[Int]' }, done);
}
