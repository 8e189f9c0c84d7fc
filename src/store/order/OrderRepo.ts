import { uiStatesOf } from '../../base/BaseUiState.ts';
import { total } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { STORE, storeVariables, type StoreData } from '../Store.ts';

/** The orders of a store. */
export class OrderRepo extends GraphQlSource {
  readonly #count = this.asks('orders', { ...STORE, filters: { orderStatusId: 'Int' } }, total);

  /** The orders with status 1 are open. */
  getOrdersCount = (storeData: StoreData) =>
    this.#count({ ...storeVariables(storeData), filters: { orderStatusId: 1 } });
}

export class OrderUiStateManager extends uiStatesOf(OrderRepo) {}
