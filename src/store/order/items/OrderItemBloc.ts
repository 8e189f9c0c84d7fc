import type { Observable } from 'rxjs';
import { AnalyticsHelper } from '../../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../../base/AppModule.ts';
import { required, requiredNumber } from '../../../base/FormBloc.ts';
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

type Send = (qty: number) => Observable<OrderDetailsData>;
/** Sends how many of an item an order is to have when some are added. */
export type Add = (productId: string, qty: number, send: Send) => ReturnType<Send>;

/** The line of an item as it was loaded last. */
export const lineOf = ({ productId }: OrderProduct, lines: readonly OrderProduct[] | null) =>
  lines?.find((line) => line.productId === productId);

/** Puts an item into an order, or changes its line: an order has one for each product or variant. */
export class OrderItemBloc extends OrderFormBloc<ItemValues, OrderDetailsData> {
  /**
   * `getItem` gives what the form begins with, and goes on with in the fields that the user leaves as they are. The
   * quantity is all that the order then has of the item, unless `add` makes it more.
   */
  constructor(
    login: LoginModule,
    held: Pick<Held, 'order' | 'upToDate'>,
    getItem: () => Item,
    add: Add = (_id, qty, send) => send(qty),
  ) {
    const { order } = held;
    const { upsertOrderProduct } = login.get(OrderRepo);
    super(login, {
      ...held,
      values: ({ adminNote }, recalculates) => ({
        ...getItem(),
        recalculateShippingCharge: recalculates,
        note: adminNote,
      }),
      checks: {
        productId: required('order_text_variant_not_available'), // others may have changed the variants meanwhile
        unitPrice: requiredNumber('order_validation_unit_price'),
        qty: requiredNumber('order_validation_qty_size'),
      },
      send: ({ qty: typed, ...input }) =>
        add(input.productId, Number(typed), (qty) =>
          upsertOrderProduct({ ...orderVariables(order), input: { ...input, qty } }),
        ),
      onSaved: ({ id }) => login.app.get(AnalyticsHelper).track('ORDER_PRODUCT_UPDATED', { 'Order Id': id }),
    });
  }
}
