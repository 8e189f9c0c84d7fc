import { LoginSingleton } from '../../base/AppModule.ts';
import { mapped, uiStatesOf } from '../../base/BaseUiState.ts';
import { number, record } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { storeVariables, type StoreData } from '../Store.ts';

const OrdersCountGraphQlResponse = record({ pagination: record({ total: number }) });

class OrderGraphQlSource extends GraphQlSource {
  /** The orders with status 1 are open. */
  getOrderCount = (storeData: StoreData) =>
    this.query(
      `query GetOrders($campaignId: Int!, $storeId: Int!, $filters: OrderFilter) {
        orders(campaignId: $campaignId, storeId: $storeId, filters: $filters) {
          ${OrdersCountGraphQlResponse.selection}
        }
      }`,
      { ...storeVariables(storeData), filters: { orderStatusId: 1 } },
      OrdersCountGraphQlResponse,
    );
}

/** The orders of a store. */
export class OrderRepo extends LoginSingleton {
  getOrdersCount = mapped(this.login.get(OrderGraphQlSource).getOrderCount, ({ pagination }) => pagination.total ?? 0);
}

export class OrderUiStateManager extends uiStatesOf(OrderRepo) {}
