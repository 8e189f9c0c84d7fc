import { AnalyticsHelper } from '../../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../../base/AppModule.ts';
import { requiredNumber } from '../../../base/FormBloc.ts';
import { orderVariables, type OrderDetailsData, type OrderProduct } from '../Order.ts';
import { OrderRepo } from '../OrderRepo.ts';
import type { Held } from './LoadedDialog.tsx';
import { OrderFormBloc } from './OrderFormBloc.ts';

type Item = {
  /** The id of the product or variant; it is empty until a variant is chosen. */
  productId: string;
  unitPrice: string;
  qty: string;
};
type ItemValues = Item & { recalculateShippingCharge: boolean; note: string };

/** The line of an item as it was loaded last. */
export const lineOf = ({ productId }: OrderProduct, lines: readonly OrderProduct[] | null) =>
  lines?.find((line) => line.productId === productId);

/** Puts an item into an order, or changes its line: an order has one for each product or variant. */
export class OrderItemBloc extends OrderFormBloc<ItemValues, OrderDetailsData> {
  /**
   * `getItem` gives what the form begins with, and goes on with in the fields that the user leaves as they are. The quantity
   * is added to what the order has of the item, where `countOf` tells that.
   */
  constructor(
    login: LoginModule,
    held: Pick<Held, 'order' | 'upToDate'>,
    getItem: () => Item,
    countOf = (_id: string) => 0,
  ) {
    const { order } = held;
    const { upsertOrderProduct } = login.get(OrderRepo);
    super({
      ...held,
      values: ({ adminNote }, recalculates) => ({
        ...getItem(),
        recalculateShippingCharge: recalculates,
        note: adminNote,
      }),
      checks: {
        unitPrice: requiredNumber('order_validation_unit_price'),
        qty: requiredNumber('order_validation_qty_size'),
      },
      send: ({ qty, ...input }) =>
        upsertOrderProduct({
          ...orderVariables(order),
          input: { ...input, qty: countOf(input.productId) + Number(qty) },
        }),
      onSaved: ({ id }) => login.app.get(AnalyticsHelper).track('ORDER_PRODUCT_UPDATED', { 'Order Id': id }),
    });
  }
}
