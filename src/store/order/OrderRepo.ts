/*
 * Declares what can be asked of the service about orders, and how its answers are read. Most
 * members are functions made by GraphQlSource from an operation's name, the types of its variables
 * and a mapper: `asks` for reading, `sends` for changes. Two queries are written out by hand,
 * because one looks an order up by its hash and the other fetches two things in one request. Among
 * the changes, upsertOrderProduct reads the order back, while the rest expect only `done`.
 */
import { map } from 'rxjs';
import { placeOf } from '../../base/ListRequest.ts';
import {
  done,
  flag,
  list,
  mapper,
  needed,
  numberText,
  pagedRecord,
  record,
  text,
  total,
  uncountedRecord,
} from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE, storeVariables, type StoreData } from '../Store.ts';
import {
  ActivityGraphQlEntityMapper,
  OrderDetailsGraphQlEntityMapper,
  OrderGraphQlEntity,
  OrderProductGraphQlEntity,
  orderVariables,
  type Activity,
  type OrderDetailsData,
  type OrderPartialData,
  type OrderPaymentMode,
} from './Order.ts';

/**
 * The variables of a change to one order. Deleting is the exception: there the service calls the
 * order `id`, so deleteOrder and deleteOrderBatch don't build on this.
 */
const ORDER = { ...STORE, orderId: 'Int!' } as const;
/**
 * Has the same key as ORDER but takes a list, for changes that set one value on many orders.
 */
const ORDERS = { ...STORE, orderId: '[Int]!' } as const;
/**
 * The name of the input type, then its fields. The list and the export share it, so both can be
 * narrowed in the same ways, and OrdersBloc fills both from one function.
 */
const FILTERS = [
  'OrderFilter',
  { contactId: 'Int?', orderStatusId: 'Int?', paymentStatusId: 'Int?', orderDate: 'String?' },
] as const;

/**
 * Used wherever a whole order is read. The handwritten queries insert its `selection`, so the
 * fields that are asked for and the fields that are parsed come from one place.
 */
const OrderDetails = needed(OrderDetailsGraphQlEntityMapper);

const PaymentModesGraphQlResponse = record({ data: list(record({ providerId: numberText, name: text })) });

const IntegrationsGraphQlResponse = record({
  data: list(record({ name: text, isConfigured: flag, status: text })),
});

/**
 * The keys must match the two root fields of the query in getOrderItemProducts.
 */
const OrderProductsGraphQlResponse = record({
  orderProducts: needed(record({ data: list(OrderProductGraphQlEntity) })),
  order: OrderDetails,
});

/** The orders of a store. */
export class OrderRepo extends GraphQlSource {
  /**
   * The filter is fixed in the operation, so callers give only the store. Status 1 is "Open" in
   * orderStatuses.
   */
  readonly #count = this.asks('orders', { ...STORE, filters: '= { orderStatusId: 1 }' }, total, { isTimed: false });
  /**
   * The service calls the order `id` here, so getOrderDetails copies orderId into it. Orders with
   * a shareHash don't come this way.
   */
  readonly #details = this.asks('order', { ...STORE, id: 'Int!' }, OrderDetails, { isTimed: false });

  getOrders = this.asks(
    'orders',
    { ...STORE, ...PAGE, search: 'String', filters: FILTERS },
    pagedRecord(OrderGraphQlEntity),
  );
  /** How many orders are open. */
  getOrdersCount = (storeData: StoreData) => this.#count(storeVariables(storeData));
  /** Has the service make a file of them, which it delivers by itself. */
  orderExport = this.asksOnce(
    'ordersExport',
    { ...STORE, search: 'String', filters: FILTERS, mimetype: '= "excel"' },
    done,
  );

  /** An order that was shared can be seen without a login. */
  getOrderDetails = (order: OrderPartialData) =>
    'shareHash' in order
      ? this.openQuery(
          `query GetOrderDetails($hash: String!) { order(hash: $hash) { ${OrderDetails.selection} } }`,
          { hash: order.shareHash },
          OrderDetails,
        )
      : this.#details({ ...order, id: order.orderId });

  /** What an order holds, and the order itself. */
  getOrderItemProducts = (order: OrderDetailsData) =>
    this.queryAll(
      `query GetOrderProducts($campaignId: Int!, $storeId: Int!, $orderId: Int!) {
        orderProducts(campaignId: $campaignId, storeId: $storeId, orderId: $orderId, page: 1, perPage: -1) {
          data { ${OrderProductGraphQlEntity.selection} }
        }
        order(campaignId: $campaignId, storeId: $storeId, id: $orderId) { ${OrderDetails.selection} }
      }`,
      orderVariables(order),
      mapper(OrderProductsGraphQlResponse, ({ orderProducts, order }) => ({ products: orderProducts.data, order })),
    );
  /** Adds a product, or changes its line. */
  upsertOrderProduct = this.sends(
    'upsertOrderProduct',
    {
      ...ORDER,
      input: {
        productId: 'Int',
        qty: 'Int',
        unitPrice: 'Float',
        recalculateShippingCharge: 'Boolean',
        note: 'String',
      },
    },
    OrderDetails,
  );
  deleteOrderItem = this.sends('deleteOrderProduct', { ...ORDER, productId: 'Int!' }, done);
  /** The chosen options take the place of all that there are. For none, the service takes a list with one null. */
  updateAddonOptions = this.sends('upsertOrderCheckoutAddon', { ...ORDER, checkoutAddonOptionId: '[Int]!' }, done);
  /**
   * The value is required and the type may be left out, as the exclamation marks tell. The same
   * holds below, where a shipping charge needs its rate but not its note.
   */
  updateOrderDiscountAmount = this.sends(
    'updateOrderDiscount',
    { ...ORDER, input: { discountValue: 'Float!', discountType: 'String', recalculateShippingCharge: 'Boolean' } },
    done,
  );
  updateOrderAdjustment = this.sends('updateOrderAdjustment', { ...ORDER, input: { adjustment: 'Float!' } }, done);
  updateOrderShippingCharge = this.sends(
    'updateOrderShippingCharge',
    { ...ORDER, input: { note: 'String', rate: 'Float!' } },
    done,
  );

  /**
   * The ids are those of orderStatuses: 4, for example, stands for "Delivered".
   */
  updateOrderStatusMode = this.sends('updateOrderStatus', { ...ORDER, input: { orderStatusId: 'Int' } }, done);
  /**
   * These ids are counted separately, in paymentStatuses: 2 is "Paid" here, but "Processing" as
   * the status of an order.
   */
  updateOrderPaymentStatus = this.sends(
    'updateOrderPaymentStatus',
    { ...ORDER, input: { paymentStatusId: 'Int' } },
    done,
  );
  updateOrderPaymentMode = this.sends('updateOrderPaymentMode', { ...ORDER, input: { paymentModeId: 'Int' } }, done);
  deleteOrder = this.sends('deleteOrder', { ...STORE, id: 'Int!' }, done);

  /**
   * All orders in the list get the same status. A note can go along, which the change of a single
   * order has no field for.
   */
  updateOrderStatusBatch = this.sends(
    'updateOrderStatusBatch',
    { ...ORDERS, input: { orderStatusId: 'Int', note: 'String' } },
    done,
  );
  updateOrderStatusPaymentBatch = this.sends(
    'updateOrderPaymentStatusBatch',
    { ...ORDERS, input: { paymentStatusId: 'Int' } },
    done,
  );
  deleteOrderBatch = this.sends('deleteOrderBatch', { ...STORE, id: '[Int]!' }, done);

  /**
   * The model is fixed to "order", so `id` is taken as that of an order. The answer carries no
   * total; whether more pages follow is told by isEndReached.
   */
  readonly #activities = this.asks(
    'activity',
    { page: 'Int!', perPage: 'Int!', model: '= "order"', id: 'Int!' },
    uncountedRecord(ActivityGraphQlEntityMapper),
    { isTimed: false },
  );
  /**
   * Each activity gets its id from its place, worked out from the request and its index on the
   * page. It is spread first and the id set after it, so the place wins over an id that the
   * activity may bring. Such an id tells rows apart but can't be sent back to the service.
   */
  getActivities = (request: { page: number; perPage: number; id: string }) =>
    this.#activities(request).pipe(
      map(({ items, isEndReached }) => ({
        items: items.map((activity, index): Activity => ({ ...activity, id: placeOf(request, index) })),
        isEndReached,
      })),
    );
  addOrderNote = this.sends('addOrderNote', { id: 'Int!', note: 'String!' }, done);

  /** How the store lets its buyers pay. */
  getOrderPaymentModes = this.asks(
    'storePaymentModes',
    { ...STORE, filters: '= { isEnabled: true }' },
    mapper(PaymentModesGraphQlResponse, ({ data }) =>
      data.map(({ providerId, name }): OrderPaymentMode => ({ id: providerId, name })),
    ),
  );
  /** Whether the business's accounting makes invoices, too. */
  isZohoInvoiceEnabled = this.asks(
    'integrations',
    { campaignId: 'Int!' },
    mapper(IntegrationsGraphQlResponse, ({ data }) => {
      // Any name that contains "zoho" counts, in upper or lower case. If there are several, the
      // last one decides, even if an earlier one is active.
      const zoho = data.findLast(({ name }) => name.toLowerCase().includes('zoho'));
      // Both conditions must hold: configured with status "Active" gives true, configured with
      // "Inactive" gives false. Without a match, `zoho?.isConfigured` is undefined and the answer
      // is false, so the status is never read from nothing.
      return zoho?.isConfigured === true && zoho.status.toLowerCase() === 'active';
    }),
  );
}
