/*
 * Serves the orders of a store over GraphQL: lists and reads them, changes their status or payment
 * mode, deletes them and takes notes. The resolvers look a stored row up in the shared `orders`
 * collection, and edits go through `change`, which refuses a total below zero and puts an entry in
 * front of the order's log. The `activity` query reads that same log back. What the API answers
 * beyond the stored row, such as sums and the names of statuses, is worked out in `fields` on
 * demand.
 */
import { amountsOf, type Order } from '../amounts.ts';
import { Collection, pageOf, uncountedPageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { demoOrders, orderStatuses, paymentStatuses } from '../sales.ts';
import { providerNames } from './payments.ts';

const store = 'campaignId: Int!, storeId: Int!';

export const typeDefs = /* GraphQL */ `
  type OrderStatus { id: Int! name: String }
  type OrderPaymentMode { id: Int! displayName: String }
  type AppliedCoupon { code: String discountType: String discountValue: Float discountedAmount: Float }
  type OrderAddon { id: Int! name: String option: CheckoutAddonOption }
  type OrderAddress {
    name: String address: String addressLine1: String addressLine2: String landmark: String locality: String
    city: String state: String country: String pincode: String gstNumber: String taxNumber: String
  }
  type OrderCheckoutForm { email: String customerNote: String address: OrderAddress }
  type CustomFieldOption { id: String label: String }
  type CustomField { id: Int! inputType: String name: String value: Json selectedOptions: [CustomFieldOption!] }
  type Order {
    id: ID! orderId: String orderBy: String placedAt: Int orderStatus: OrderStatus paymentStatus: OrderStatus
    orderPaymentMode: OrderPaymentMode customer: Contact campaign: Campaign store: Store shipping: StoreShipping
    total: Float subTotal: Float shippingCharge: Float additionalCharge: Float adjustment: Float
    discountAmount: Float discountValue: Float discountType: String appliedCoupon: AppliedCoupon
    checkoutAddon: [OrderAddon!]! adminNote: String orderCheckoutForm: OrderCheckoutForm customFields: [CustomField!]!
  }
  ${pageOf('Order')}
  type Activity { description: String value: String datetime: String }
  ${uncountedPageOf('Activity')}
  input OrderFilter { contactId: Int orderStatusId: Int paymentStatusId: Int orderDate: String }
  input OrderStatusInput { orderStatusId: Int note: String }
  input PaymentStatusInput { paymentStatusId: Int }
  input PaymentModeInput { paymentModeId: Int }
  extend type Query {
    orders(${store}, page: Int, perPage: Int, search: String, filters: OrderFilter): OrderPage!
    ordersExport(${store}, search: String, filters: OrderFilter, mimetype: String): Boolean
    order(${store}, id: Int!): Order!
    activity(page: Int!, perPage: Int!, model: String!, id: Int!): ActivityPage!
  }
  extend type OpenQuery { order(hash: String!): Order! }
  extend type Mutation {
    updateOrderStatus(${store}, orderId: Int!, input: OrderStatusInput!): Boolean
    updateOrderPaymentStatus(${store}, orderId: Int!, input: PaymentStatusInput!): Boolean
    updateOrderPaymentMode(${store}, orderId: Int!, input: PaymentModeInput!): Boolean
    updateOrderStatusBatch(${store}, orderId: [Int]!, input: OrderStatusInput!): Boolean
    updateOrderPaymentStatusBatch(${store}, orderId: [Int]!, input: PaymentStatusInput!): Boolean
    deleteOrder(${store}, id: Int!): Boolean
    deleteOrderBatch(${store}, id: [Int]!): Boolean
    addOrderNote(id: Int!, note: String!): Boolean
  }
`;

/**
 * Copies the demo orders, because `change` writes into the stored row itself. The copies are
 * shallow, which is enough for the log, since `change` replaces that array instead of pushing to
 * it.
 */
export const createData = () => ({ orders: new Collection<Order>(demoOrders.map((order) => ({ ...order }))) });

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export type OfOrder = Scope & { orderId: number };

/**
 * Gives undefined when no contact has that id, so callers must cope with an order without a buyer.
 */
const buyerOf = ({ contactId }: Order, { contacts }: Data) => contacts.rows.find(({ id }) => id === contactId);

/** Changes an order, and writes down who did it. Nothing is changed when it would then cost less than nothing. */
export function change(order: Order, changed: Partial<Order>, did: string, value: string, { data, userId }: Context) {
  // The sums are worked out on a merged copy before the order is touched. A total of exactly 0
  // passes. The error is keyed by the first changed field, so it belongs to the input that caused
  // it.
  if (amountsOf({ ...order, ...changed }).total < 0)
    throw invalid({ [Object.keys(changed)[0]!]: 'The order would cost less than nothing.' });
  const description = `${data.users.find({ id: userId }).name} ${did}`;
  // Writes into the stored row and returns that same object. As `log` is in the last argument, it
  // wins over a `log` inside `changed`, and the newest entry comes first.
  return Object.assign(order, changed, { log: [{ at: Date.now(), description, value }, ...order.log] });
}

/** The order that a change is about. */
export const found = ({ orderId: id, ...scope }: OfOrder, { orders }: Data) => orders.find({ ...scope, id });

type OfOrders = Scope & { orderId: number[] };
/**
 * Covers both status inputs; `setStatus` tells them apart by the key that is present.
 */
type Status = { orderStatusId?: number | null; paymentStatusId?: number | null; note?: string | null };

/**
 * The words for the log and the list of names for either key. An id is the place in its list plus
 * one.
 */
const statuses = {
  orderStatusId: ['changed the status', orderStatuses],
  paymentStatusId: ['changed the payment status', paymentStatuses],
} as const;

/** Gives orders another status, all or none of them. */
function setStatus({ orderId, input, ...scope }: OfOrders & { input: Status }, context: Context) {
  // The presence of the key decides, not its value: `{ orderStatusId: null }` still means the
  // order status, and is then refused as id 0.
  const key = 'orderStatusId' in input ? 'orderStatusId' : 'paymentStatusId';
  const [did, names] = statuses[key];
  const id = input[key] ?? 0;
  // Ids count from 1, so 0 looks at index -1, finds undefined and is refused, just like an id past
  // the end of the list.
  if (!names[id - 1]) throw invalid({ [key]: 'Choose a status.' });
  // `map` looks up the whole list before the loop changes the first order, so a lookup that throws
  // stops the batch while the orders are still as they were.
  for (const order of orderId.map((each) => context.data.orders.find({ ...scope, id: each }))) {
    // Without a note the present one stays, while an empty string replaces it, as `??` passes over
    // null and undefined alone.
    const changed = { [key]: id, adminNote: input.note ?? order.adminNote };
    // The old name is read while the arguments are built, before `change` overwrites the id. Going
    // from id 1 to id 3 logs the first name, the arrow and the third name.
    change(order, changed, did, `${names[order[key] - 1]} → ${names[id - 1]}`, context);
  }
  return true;
}

/**
 * Wraps the one id in a list, so that single and batch updates share their checks and log texts.
 */
const one = ({ orderId, ...rest }: OfOrder & { input: Status }, context: Context) =>
  setStatus({ ...rest, orderId: [orderId] }, context);

export const operations = {
  orders: ({ search, ...page }: PageArguments, { data }: Context) => {
    const filters = (page.filters ?? {}) as Partial<Order> & { orderDate?: string };
    // `orderDate` holds a start and an end in Unix seconds. '100,200' keeps orders from 100000 ms
    // up to, but not including, 201000 ms, so the last second counts in full. '100' alone leaves
    // the end open.
    const [start = 0, end = Infinity] = filters.orderDate?.split(',').map(Number) ?? [];
    const text = search?.trim().toLowerCase() ?? '';
    // Text, ids and date must fit together. A missing id filter is replaced with the order's own
    // value and so passes, and an empty text is contained in the order's code anyway.
    return data.orders.page(page, (order) => {
      // The empty object keeps an order without a known buyer in the search, by its own `orderId`.
      const { name, whatsAppName, mobile } = buyerOf(order, data) ?? {};
      return (
        [order.orderId, name, whatsAppName, mobile].some((part) => part?.toLowerCase().includes(text)) &&
        (['contactId', 'orderStatusId', 'paymentStatusId'] as const).every(
          (key) => order[key] === (filters[key] ?? order[key]),
        ) &&
        order.placedAt >= start * 1000 &&
        order.placedAt < (end + 1) * 1000
      );
    });
  },
  ordersExport: () => true,
  /** Whoever has the code of an order may see it. */
  order: ({ hash, ...scope }: Scope & { hash?: string }, { data }: Context) =>
    data.orders.find(hash ? (data.orders.rows.find((order) => order.hash === hash) ?? {}) : scope),
  // Finds the order by its id alone, as the query takes no store. The place in the log serves as
  // the row id for a collection built just for this page; as new entries go in front, these ids
  // shift and can't be kept as references.
  activity: ({ id, page, perPage }: Row & PageArguments, { data }: Context) =>
    new Collection(
      data.orders.rows.find((order) => order.id === id)!.log.map((entry, place) => ({ id: place, ...entry })),
    ).page({ page, perPage }),
  updateOrderStatus: one,
  updateOrderPaymentStatus: one,
  updateOrderStatusBatch: setStatus,
  updateOrderPaymentStatusBatch: setStatus,
  updateOrderPaymentMode: (
    { input: { paymentModeId }, ...scope }: OfOrder & { input: { paymentModeId: number } },
    context: Context,
  ) => {
    const modes = context.data.paymentModes.in(scope);
    // Both conditions must hold for the same entry, so a provider that is set up but switched off
    // is refused too, before the order is looked up.
    if (!modes.some(({ providerId, isEnabled }) => isEnabled && providerId === paymentModeId))
      throw invalid({ paymentModeId: 'The store does not offer this.' });
    const order = found(scope, context.data);
    change(order, { paymentModeId }, 'changed the payment mode', providerNames[paymentModeId]!, context);
    return true;
  },
  deleteOrder: (scope: Scope, { data }: Context) => data.orders.delete(scope),
  deleteOrderBatch: ({ id, ...scope }: Omit<Scope, 'id'> & { id: number[] }, { data }: Context) => {
    // The orders are gathered before the first one is deleted, so a lookup that throws leaves the
    // batch undeleted.
    for (const order of id.map((each) => data.orders.find({ ...scope, id: each }))) data.orders.delete(order);
    return true;
  },
  addOrderNote: ({ id, note }: Row & { note: string }, context: Context) => {
    // Spaces alone count as no note, but a note that passes is stored untrimmed.
    if (!note.trim()) throw invalid({ note: 'Write a note.' });
    // With nothing to change, the call is there for its log entry, which carries the note as its
    // value.
    change(
      context.data.orders.rows.find((order) => order.id === id)!,
      {},
      'added a note',
      note,
      context,
    );
    return true;
  },
};

/**
 * The keys must match the names in `operations`; the queries have no entry here.
 */
export const rights = {
  updateOrderStatus: 'ORDER',
  updateOrderPaymentStatus: 'ORDER',
  updateOrderPaymentMode: 'ORDER',
  updateOrderStatusBatch: 'ORDER',
  updateOrderPaymentStatusBatch: 'ORDER',
  deleteOrder: 'ORDER',
  deleteOrderBatch: 'ORDER',
  addOrderNote: 'ORDER',
};

/**
 * For operations whose arguments carry no `campaignId`: the order itself tells its business, or
 * undefined when the id is unknown.
 */
const businessOfOrder = ({ id }: Row, { data }: Context) =>
  data.orders.rows.find((order) => order.id === id)?.campaignId;
export const businessOf = { activity: businessOfOrder, addOrderNote: businessOfOrder };

/**
 * Id 2 takes `names[1]`; an id outside the list leaves the name undefined, which the schema
 * allows.
 */
const statusOf = (names: string[], id: number) => ({ id, name: names[id - 1] });
/**
 * Makes a resolver for one figure, worked out anew on each call, so it follows a change without
 * being stored.
 */
const amount = (name: keyof ReturnType<typeof amountsOf>) => (order: Order) => amountsOf(order)[name];

export const fields = {
  Order: {
    orderBy: () => 'customer',
    // Stored in milliseconds, answered in seconds: a GraphQL `Int` has 32 bits, too few for
    // today's time in milliseconds.
    placedAt: ({ placedAt }: Order) => Math.floor(placedAt / 1000),
    orderStatus: ({ orderStatusId }: Order) => statusOf(orderStatuses, orderStatusId),
    paymentStatus: ({ paymentStatusId }: Order) => statusOf(paymentStatuses, paymentStatusId),
    orderPaymentMode: ({ paymentModeId: id }: Order) => id && { id, displayName: providerNames[id] },
    customer: (order: Order, _: unknown, { data }: Context) => buyerOf(order, data),
    campaign: ({ campaignId }: Order, _: unknown, { data }: Context) => data.businesses.find({ id: campaignId }),
    store: ({ campaignId, storeId }: Order, _: unknown, { data }: Context) =>
      data.stores.find({ campaignId, id: storeId }),
    total: amount('total'),
    subTotal: amount('subTotal'),
    additionalCharge: amount('additionalCharge'),
    discountAmount: amount('discountAmount'),
    discountValue: ({ discount }: Order) => discount?.value,
    discountType: ({ discount }: Order) => discount?.type,
    // `type` and `value` are the coupon's own terms, while `discountedAmount` comes from the sums
    // of this order.
    appliedCoupon: (order: Order) =>
      order.coupon && {
        code: order.coupon.code,
        discountType: order.coupon.type,
        discountValue: order.coupon.value,
        discountedAmount: amountsOf(order).discountedAmount,
      },
    checkoutAddon: ({ addons }: Order) => addons,
    orderCheckoutForm: ({ checkoutForm }: Order) => checkoutForm,
  },
  Activity: { datetime: ({ at }: Order['log'][number]) => String(Math.floor(at / 1000)) },
};
