/*
 * Tests the order and contact data without a page: repositories are taken from the app's modules
 * and talk to the test service, and mappers are fed with raw answers. In the first test, changes
 * go through the order repository one after the other, and the order is read again after each to
 * compare its amounts, its item list and finally its activity log. The other tests check which
 * filters are sent, how a buyer is named, and what mappers make of missing or oddly typed values.
 */
import { firstValueFrom } from 'rxjs';
import { expect, test } from 'vitest';
import { AppModule, LoginModule } from '../src/base/AppModule.ts';
import { ContactsRepo } from '../src/contacts/ContactsRepo.ts';
import {
  ActivityGraphQlEntityMapper,
  getCustomerName,
  getMobileNumber,
  OrderDetailsGraphQlEntityMapper,
  orderVariables,
  type OrderDetailsData,
} from '../src/store/order/Order.ts';
import { OrderRepo } from '../src/store/order/OrderRepo.ts';
import { openApp } from './openApp.tsx';

async function openData() {
  // The component draws nothing; the app is opened for its service and its config, from which the
  // modules are built.
  const app = await openApp({}, () => null);
  const login = new LoginModule(new AppModule(app.config));
  return { ...app, orders: login.get(OrderRepo), contacts: login.get(ContactsRepo) };
}

/** What the rows of its details come to. */
const totalOf = (order: OrderDetailsData) =>
  order.subTotal! +
  order.additionalCharge! +
  (order.shippingCharge ?? 0) +
  (order.adjustment ?? 0) -
  order.discountAmount! -
  (order.appliedCoupon.discountedAmount ?? 0);

test('an order adds up after each change, wherever it is read, and keeps what the change is not about', async () => {
  const { service, orders } = await openData();
  const { rows } = service.data.orders;
  const { id, hash } = rows.find(({ adminNote, coupon }) => adminNote && coupon)!;
  // A function, so that the order is fetched anew at each call instead of being compared with an
  // older answer.
  const load = () => firstValueFrom(orders.getOrderDetails({ shareHash: hash }));
  const before = await load();
  const order = orderVariables(before);
  expect(order).toEqual({ campaignId: 1, storeId: 11, orderId: id });
  const { id: productId } = service.data.products.rows.find(({ type, price }) => type === 'variant' && price > 200)!;

  const extras = service.data.checkoutAddonOptions.rows.slice(3, 5).map((option) => option.id);
  // The unit price of 99.5 differs from the product's own, which is above 200.
  const input = { productId, qty: 3, unitPrice: 99.5, recalculateShippingCharge: true, note: null };
  // Kept as functions because each change has to start only when its turn comes: they build on
  // each other, and the last one removes the item that the first two put in.
  const changes = [
    () => orders.upsertOrderProduct({ ...order, input }),
    () => orders.upsertOrderProduct({ ...order, input: { ...input, qty: 1 } }),
    () =>
      orders.updateOrderDiscountAmount({
        ...order,
        input: { discountValue: 12.5, discountType: 'percentage', recalculateShippingCharge: false },
      }),
    () => orders.updateAddonOptions({ ...order, checkoutAddonOptionId: extras }),
    () => orders.updateOrderShippingCharge({ ...order, input: { rate: 33.3, note: null } }),
    () => orders.updateOrderAdjustment({ ...order, input: { adjustment: -7.25 } }),
    () => orders.deleteOrderItem({ ...order, productId }),
  ];
  for (const change of changes) {
    await firstValueFrom<unknown>(change());
    const changed = await load();
    expect(changed.total).toBeCloseTo(totalOf(changed), 2);
    expect(changed.adminNote).toBe(before.adminNote);
    // The item list is a query of its own that brings the order's amounts along, so both answers
    // have to agree. The price of a row is that of the whole line, since the prices add up to the
    // subtotal without a quantity.
    const { products, order: amounts } = await firstValueFrom(orders.getOrderItemProducts(changed));
    expect(changed).toMatchObject(amounts);
    expect(products.reduce((sum, { price }) => sum + price!, 0)).toBeCloseTo(changed.subTotal!, 2);
  }
  // With the item gone, the subtotal is back where it began, while the shipping charge and the
  // adjustment stay as they were set.
  const after = await load();
  expect(after).toMatchObject({ subTotal: before.subTotal, shippingCharge: 33.3, adjustment: -7.25 });
  // The log has the newest entry first, so the seven changes come back in reverse.
  const log = await firstValueFrom(orders.getActivities({ id: String(id), page: 1, perPage: 15 }));
  expect(log.items.slice(0, 7).map(({ description }) => description)).toEqual([
    'Maya removed a product',
    'Maya adjusted the amount',
    'Maya changed the shipping charge',
    'Maya changed the add-ons',
    'Maya changed the discount',
    'Maya changed a product',
    'Maya added a product',
  ]);
});

test('a filter goes out with what is chosen in it, or not at all', async () => {
  const { contacts, orders, sent } = await openData();
  const store = { campaignId: 1, storeId: 11, search: '', page: 1 };
  await firstValueFrom(contacts.getContacts({ page: 1, search: '', filters: { funnelId: '', tagIds: [] } }));
  await firstValueFrom(contacts.getContacts({ page: 1, search: '', filters: { funnelId: '3', tagIds: ['2', '5'] } }));
  await firstValueFrom(orders.getOrders({ ...store, filters: { orderStatusId: '2', orderDate: '' } }));
  // A filter in which nothing is chosen is left out altogether; otherwise the ids, which are
  // strings in the form, go out as numbers.
  expect(sent('contacts').map(({ filters }) => filters)).toEqual([undefined, { funnelId: 3, tagIds: [2, 5] }]);
  expect(sent('orders')).toMatchObject([{ filters: { orderStatusId: 2 } }]);
});

const customer = (name?: string, whatsApp?: string, internationalFormat?: string) => ({
  name,
  whatsapp: { name: whatsApp },
  mobileNumber: { internationalFormat },
});

// The name is the trimmed own name, else the WhatsApp name, else the number. Where the number
// already serves as the name, as in the third row, "Contact" takes its place, so that it isn't
// shown twice.
test.each([
  [customer(' Asha ', 'Ash', '+91 98'), 'Asha', '+91 98'],
  [customer('', 'Ash', '+91 98'), 'Ash', '+91 98'],
  [customer(' ', undefined, '+91 98'), '+91 98', 'Contact'],
  [customer('Asha'), 'Asha', 'N/A'],
  [null, 'N/A', 'Contact'],
])('a buyer is called by what is known: %j', (known, name, number) => {
  const order = OrderDetailsGraphQlEntityMapper.fromJson({ id: 1, customer: known });
  expect([getCustomerName(order), getMobileNumber(order)]).toEqual([name, number]);
});

test('answers with gaps are read as far as they go', () => {
  // Seconds become a date: 1,700,000,000 turns into 1,700,000,000,000 milliseconds. A status
  // without a name gets an empty one and neutral looks, and a map value goes into the place, which
  // is null without coordinates.
  const order = OrderDetailsGraphQlEntityMapper.fromJson({
    id: 7,
    total: '150.5',
    placedAt: 1_700_000_000,
    orderStatus: { id: 9 },
    paymentStatus: { id: '2', name: 'Paid' },
    customFields: [
      { id: 1, inputType: 'map', value: { lat: 18.5, lng: '73.9' } },
      { id: 2, inputType: 'map', value: {} },
      { id: 3, inputType: 'text', value: 4711 },
    ],
  });
  expect(order).toMatchObject({
    id: '7',
    total: 150.5,
    placedAt: new Date(1_700_000_000_000),
    orderStatus: { id: '9', name: '', color: 'var(--accent-light)', emoji: '' },
    paymentStatus: { id: '2', color: 'var(--success)', emoji: '💰' },
    shipping: { name: '' },
    appliedCoupon: { code: '' },
    checkoutAddon: [],
    customFields: [
      { value: '', place: { lat: 18.5, lng: 73.9 } },
      { value: '', place: null },
      { value: '4711', place: null },
    ],
  });
  // What isn't a list counts as an empty one, and an empty time gives null instead of an invalid
  // date.
  expect(OrderDetailsGraphQlEntityMapper.fromJson({ id: 7, checkoutAddon: 'Gift wrap' }).checkoutAddon).toEqual([]);
  expect(ActivityGraphQlEntityMapper.fromJson({ description: 'Opened', datetime: '' }).time).toBeNull();
});
