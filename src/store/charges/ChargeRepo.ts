import { uiStatesOf } from '../../base/BaseUiState.ts';
import { numberText, record, text } from '../../base/records.ts';
import { storeItemRepo } from '../storeItems.ts';

export const ChargeGraphQlEntity = record({ id: numberText, name: text, type: text, value: numberText });

/** What customers pay besides the products, such as for wrapping. */
export type Charge = ReturnType<typeof ChargeGraphQlEntity.fromJson>;

export class ChargeRepo extends storeItemRepo({
  list: 'storeCharges',
  item: 'StoreCharge',
  entity: ChargeGraphQlEntity,
  map: (charge): Charge => charge,
  input: { name: 'String!', type: 'String!', value: 'Float!' },
}) {}

export class ChargeUiStateManager extends uiStatesOf(ChargeRepo) {}
