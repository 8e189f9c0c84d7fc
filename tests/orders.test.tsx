/*
 * Runs the order list, the order page and the receipt screen in a browser against a demo service,
 * and checks what they show along with the requests they send. openPhone starts at the home page
 * and exposes the badge and the notification and link handlers, openOrders mounts the list by
 * itself, and openOrder mounts the page of the newest order, on which openReceipts builds. Through
 * a prepare callback a test changes the configuration or the demo data, and through service.on it
 * delays, drops or refuses an answer. Time, absence and late answers are set by the tests
 * themselves, so the order of their steps matters.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { Order } from '../service/amounts.ts';
import type { FileName, PushData } from '../src/phone/Phone.ts';
import { OrderDetailsPage } from '../src/store/order/OrderDetailsPage.tsx';
import { OrdersPage } from '../src/store/order/OrdersPage.tsx';
import { ViewOrderReceiptScreen } from '../src/store/order/ViewOrderReceiptScreen.tsx';
import type { StoreData } from '../src/store/Store.ts';
import {
  delay,
  demo,
  drop,
  leaveFor,
  openApp,
  openHome,
  outwait,
  pressBack,
  refuse,
  scroller,
  type Setup,
} from './openApp.tsx';

/**
 * Several tests change service.data.orders.rows[0] and then look for newest, so the first row of
 * the demo data has to be the first order of this store.
 */
const ours = demo.orders.in({ campaignId: 1, storeId: 11 });
const [newest, second] = ours as [Order, Order];
/**
 * Not anchored, because the number stands within the longer name of a row or button.
 */
const numberOf = ({ orderId }: Order) => new RegExp(`#${orderId}`);

/** Opens the home page, on a phone that can be told of an opened notification or link. */
async function openPhone(change?: (setup: Setup) => void, user?: string) {
  // Starts with handlers that do nothing; the app puts its own in their place when it registers
  // them. Tests must therefore call phone.opened and phone.link through this object at the time of
  // use, as a copy taken early could still be the empty one.
  const phone = {
    badge: 0,
    opened: (_data: PushData) => {},
    link: (_address: string) => {},
  };
  const prepare = (setup: Setup) => {
    const { config } = setup;
    config.phone = {
      ...config.phone,
      setBadge: async (count) => void (phone.badge = count),
      onLink: (handler) => (phone.link = handler),
      push: { ...config.phone.push, onOpened: (handler) => (phone.opened = handler) },
    };
    // Runs last, so a test builds on the phone set up above and can still replace parts of it.
    change?.(setup);
  };
  const app = await openHome(prepare, user);
  const { screen, press, sent } = app;
  // Waits for the home page to be there, so that a test can press Orders or raise a notification
  // straight away.
  await expect.element(screen.getByRole('button', { name: /Orders$/ })).toBeVisible();
  return {
    ...app,
    phone,
    /** The pages of the list that were asked for; the count asks for none. */
    pages: () => sent('orders').filter(({ page }) => page),
    // Needs a dialog with a single combobox to be open already, usually by a press on the status.
    // The option is sought on the whole screen, since MUI renders the menu of a select outside the
    // dialog.
    setTo: async (name: RegExp) => {
      await screen.getByRole('dialog').getByRole('combobox').click();
      await screen.getByRole('option', { name }).click();
      await press('Save');
    },
  };
}

type App = Awaited<ReturnType<typeof openPhone>>;

test('only the loading of the list is timed, not that of its counts or of a single order', async () => {
  const timed: string[] = [];
  const { screen, press, sent, answered } = await openPhone(({ config }) => {
    // Notes the name of each trace and returns an empty function for the caller to end it with.
    config.phone.screens = { ...config.phone.screens, startTrace: async (name) => (timed.push(name), () => {}) };
  });
  await press(/Orders$/);
  await press(numberOf(newest));
  await screen.getByRole('tab', { name: 'Activity' }).click();
  // The activity has to be asked for and answered before the names are compared; otherwise a trace
  // begun late would go unnoticed.
  await expect.poll(() => sent('activity')).toHaveLength(1);
  await answered();
  // Other screens may be timed as well, so only the three names in question are kept. A second
  // 'orders' would fail this too.
  expect(timed.filter((name) => /^(orders?|activity)$/.test(name))).toEqual(['orders']);
});

test('a changed order is new in its place in the list, and the open orders are counted wherever they stand', async () => {
  const { screen, phone, press, pressInMenu, button, confirm, setTo, pages, isAt, events, answered } =
    await openPhone();
  const open = ours.filter(({ orderStatusId }) => orderStatusId === 1).length;
  // Checks the total in the list and the badge of the phone together, as both have to follow each
  // change.
  const expectCount = async (count: number) => {
    await expect.element(screen.getByText(`Open Orders in total : ${count}`)).toBeInTheDocument();
    await expect.poll(() => phone.badge).toBe(count);
  };
  await press(/Orders$/);
  await expectCount(open);
  const chat = button(/^WhatsApp/).first();
  await chat.click();
  const { mobile } = demo.contacts.find({ campaignId: 1, id: newest.contactId });
  await expect.poll(() => events).toContainEqual(['openUrl', `whatsapp://send?text=&phone=+${mobile}`]);
  // An order that is closed and paid: reopening it must raise the count by one, and its row must
  // then read Open next to Paid.
  const closed = ours.find(({ orderStatusId, paymentStatusId }) => orderStatusId === 6 && paymentStatusId === 2)!;
  const order = screen.getByRole('button', { name: numberOf(closed) });
  // The row may not be in the document yet. Until it is, each try scrolls the last row into view,
  // which brings on more of the list; once found, the row itself is centred. A main that is inert
  // is passed over, so the rows come from the page in use.
  await expect
    .poll(() => {
      const row = order.query();
      const last = document.querySelector('main:not([inert]) [role=listitem]:last-child');
      (row ?? last)!.scrollIntoView({ block: 'center' });
      return row;
    })
    .toBeTruthy();
  await expect.element(order).toMatchTextContent(/Closed/);
  await answered(); // the next page may come in sight, too
  // Taken after the answers are in, since a page still loading would change the number and make
  // the comparison below fail for the wrong reason.
  const [before, { length }] = [scroller().scrollTop, pages()];
  await order.click();
  await press(/Closed$/);
  await setTo(/Open$/);
  await expect.element(screen.getByRole('button', { name: /Open$/ })).toBeVisible();
  await pressBack();
  await expect.element(order).toMatchTextContent(/OpenPaid/);
  // Going back must neither move the list nor ask for its pages again, although the row has
  // changed.
  expect([scroller().scrollTop, pages().length]).toEqual([before, length]);
  // Back to the top, where the newest orders and the total are in view.
  scroller().scrollTop = 0;
  await expectCount(open + 1);
  await expect.element(screen.getByText(numberOf(newest))).toBeVisible();

  await pressInMenu('Select orders');
  // Leaves out row 1, the second order, which is deleted further down. Three open orders become
  // delivered, so the count goes from open + 1 to open - 2.
  for (const row of [0, 2, 3]) await screen.getByRole('checkbox').nth(row).click();
  await press('Bulk actions');
  await press(/Delivered$/);
  await press('Update');
  await expectCount(open - 2);

  await press(numberOf(second));
  await press('Delete order');
  await confirm('Delete order');
  await isAt('Orders');
  await expectCount(open - 3);
  expect(screen.getByText(numberOf(second)).elements()).toEqual([]);
  await press('Back');
  // The button on the home page has its count directly before the word: with 7 left its text
  // begins with "7O".
  await expect.element(screen.getByRole('button', { name: /Orders$/ })).toMatchTextContent(new RegExp(`^${open - 3}O`));
});

/** Adds a store with another currency, and puts the newest order into it. */
function moveOrder({ service }: Setup) {
  // Copies a store and a payment mode without their ids, so that save gives new ones. The new
  // store needs a payment mode of its own, or the order would have no "Pay later" to choose there.
  const { stores, orders, paymentModes } = service.data;
  const { id } = stores.save({ ...stores.rows[0]!, id: undefined, currency: 'EUR' });
  paymentModes.save({ ...paymentModes.rows.find(({ providerId }) => providerId === 6)!, id: undefined, storeId: id });
  // Changes the row in place and returns that same object, so a test can watch it for changes and
  // later look for it among the rows.
  return Object.assign(orders.rows[0]!, { storeId: id });
}

test.each<[string, string | undefined, (app: App) => Order]>([
  [
    'a notification from another business',
    'omar@castova.example',
    ({ phone, service }) => {
      const order = service.data.orders.in({ campaignId: 3, storeId: 13 })[1]!;
      phone.opened({ data: { screen: 'order_details', order_id: order.id, store_id: 13, campaign_id: 3 } });
      return order;
    },
  ],
  [
    'a link by which an order of another store was shared',
    undefined,
    (app) => {
      // The store is added only once the app is running, so it can't have been among the stores
      // loaded at the start.
      const order = moveOrder(app);
      app.phone.link(`https://app.castova.example/${order.hash}/order`);
      return order;
    },
  ],
])('%s opens an order that can be worked on like any other', async (_, user, enter) => {
  // Puts euros on a demo store for the notification; the link gets its euro store from moveOrder.
  // The € expected below then shows that the page goes by the store of the order and not by the
  // one open before.
  const app = await openPhone(({ service }) => void (service.data.stores.rows[2]!.currency = 'EUR'), user);
  const { screen, service, phone, press, setTo, confirm, isAt, tracked } = app;
  // The badge starts at 0, so its value may be noted only after the count has arrived.
  await expect.poll(() => phone.badge).toBeGreaterThan(0);
  const { badge } = phone;
  const order = enter(app);
  await expect.element(screen.getByText(/^€ \d+/).first()).toBeVisible();
  await press(/Open$/);
  await setTo(/Shipped/);
  await press(/Paid$/);
  await setTo(/Refund/);
  await press('Update payment method');
  await setTo(/Pay later/);
  // Polls the row of the service itself, which works because the row is changed in place and not
  // replaced.
  await expect.poll(() => order).toMatchObject({ orderStatusId: 3, paymentStatusId: 3, paymentModeId: 6 });
  await press('Delete order');
  await confirm('Delete order');
  // The order was opened from the home page, so its deletion leads back there and not to a list.
  await isAt('Castova');
  expect(service.data.orders.rows).not.toContain(order);
  const told = { 'Order Id': String(order.id) };
  expect(tracked(/^Order /)).toMatchObject([
    ['Order Status Updated', { ...told, 'Order Status Id': '3' }],
    ['Order Payment Status Updated', { ...told, 'Order Payment Status Id': '3' }],
    ['Order Payment Mode Updated', { ...told, 'Order Payment Mode Id': 6 }],
    ['Order Deleted', told],
  ]);
  // Only the notification case names a user. Its order belongs to another business and leaves the
  // badge as it was, while the order from the link had been counted and takes one off.
  await expect.poll(() => phone.badge).toBe(user ? badge : badge - 1);
});

test('an answer that comes late brings back no older status, and closes the page of a deleted order', async () => {
  const { screen, service, button, press, setTo, confirm, isAt, sent } = await openPhone();
  const [status, deletion] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
  const isRunning = () => expect.element(screen.getByRole('progressbar').first()).toBeVisible();
  await press(/Orders$/);
  await press(numberOf(newest));
  // Holds back the answer to the first change. The function returned takes the delay away again,
  // which has to happen before the second change, or that one would wait too.
  const answer = service.on('updateOrderStatus', delay(status.promise));
  await press(/Open$/);
  await outwait(async () => {
    await setTo(/Delivered$/);
    await isRunning();
  });
  answer();
  // Closes the dialog while the first change is still running, so that Cancelled can be chosen
  // after Delivered but answered before it.
  await pressBack();
  await press(/Open$/);
  await setTo(/Cancelled$/);
  await expect.element(button(/Cancelled$/)).toBeVisible();
  // With reading the order made to fail, the page can't get the right status from the service; it
  // has to hold on to Cancelled by itself when the answer for Delivered comes in.
  const fail = service.on('order', drop());
  const { length } = sent('order');
  status.resolve();
  // A further request for the order shows that the late answer has been dealt with; checking the
  // status sooner would prove nothing.
  await expect.poll(() => sent('order').length).toBeGreaterThan(length);
  await expect.element(button(/Cancelled$/)).toBeVisible();
  fail();

  service.on('deleteOrder', delay(deletion.promise));
  await press('Delete order');
  await outwait(async () => {
    await confirm('Delete order');
    await isRunning();
  });
  // Changes the tab while the deletion runs, so the page must still close itself when the answer
  // finds it on another tab.
  await screen.getByRole('tab', { name: 'Items' }).click();
  deletion.resolve();
  await isAt('Orders');
  expect(button(numberOf(newest)).elements()).toEqual([]);
});

test('an order that is open already is opened again by its notification, and both pages show what changes', async () => {
  const { screen, phone, press, setTo, isAt } = await openPhone();
  const data = { screen: 'order_details', order_id: newest.id, store_id: 11, campaign_id: 1 };
  phone.opened({ data });
  await isAt(`Order ${newest.orderId}`);
  phone.opened({ data });
  // A depth of 2 means that the second notification put another page on top of the first, though
  // both show the same order.
  await expect.poll(() => history.state.depth).toBe(2);
  await press(/Open$/);
  await setTo(/Shipped/);
  await expect.element(screen.getByRole('button', { name: /Shipped$/ })).toBeVisible();
  // Uncovers the page opened first, which was not the one used for the change and must show
  // Shipped all the same.
  await pressBack();
  await expect.element(screen.getByRole('button', { name: /Shipped$/ })).toBeVisible();
  await pressBack();
  await isAt('Castova');
});

/**
 * Holds just the fields the list needs here, hence the cast. The ids are texts, while the requests
 * carry them as numbers.
 */
const storeData = { business: { id: '1' }, store: { id: '11', currency: { symbol: '₹' } } } as StoreData;
const openOrders = (prepare?: (setup: Setup) => void, user?: string) =>
  openApp({ prepare, user }, OrdersPage, { storeData });
type Opened = Awaited<ReturnType<typeof openOrders>>;

test('a ticked order is changed with the others though somebody has paid it, but not once it is gone', async () => {
  const { service, screen, press, pressInMenu, sent, answered } = await openOrders();
  await press('Filter');
  await press(/Unpaid$/);
  await press('Apply');
  await pressInMenu('Select orders');
  for (const row of [0, 1, 2]) await screen.getByRole('checkbox').nth(row).click();
  const { orders } = service.data;
  // The filter leaves the unpaid orders in the same sequence, so these three are the rows ticked
  // above.
  const [paid, left, gone] = ours.filter(({ paymentStatusId }) => paymentStatusId === 1);
  // Changed directly in the data, as if by somebody else: the app learns of it only when it reads
  // the list again after the absence.
  orders.find(paid!).paymentStatusId = 2;
  orders.delete(gone!);
  leaveFor(10);
  await expect.element(screen.getByRole('heading', { name: '(2) selected' })).toBeVisible();
  await answered();
  await press('Bulk actions');
  await press(/Shipped$/);
  await press('Update');
  // The paid order no longer fits the filter but stays ticked and is sent; only the deleted one
  // drops out, which makes two of three.
  await expect.poll(() => sent('updateOrderStatusBatch')).toMatchObject([{ orderId: [paid!.id, left!.id] }]);
});

test('a refusal says why where it was made, and keeps what was chosen, written and ticked', async () => {
  const { screen, service, press, sent } = await openOrders();
  // Each entry is a function that lifts its refusal, in the sequence of the names: accept[0] for
  // the status of one order, accept[1] for the batch.
  const accept = ['updateOrderStatus', 'updateOrderStatusBatch', 'addOrderNote'].map((change) =>
    service.on(change, refuse('Not on Sundays')),
  );
  const refusal = screen.getByRole('dialog').getByText(/Not on Sundays/);
  await press('Menu');
  await screen.getByRole('menuitem', { name: 'Select orders' }).dblClick(); // ticks nothing that is under it
  await screen.getByRole('checkbox').nth(1).click();
  await press('Bulk actions');
  await press(/Paid$/);
  const statuses = screen.getByRole('group', { name: 'Change order status' });
  await statuses.getByRole('button', { name: /Returned$/ }).click();
  const note = screen.getByLabelText(/^Notes/);
  await note.fill('Broken');
  // Clicks near the corner, beside the dialog, which must stay open because something has been
  // written in it.
  await userEvent.click(document.querySelector('.MuiBackdrop-root')!, { position: { x: 9, y: 9 } });
  await press('Update');
  await expect.element(refusal).toBeVisible();
  expect(sent('updateOrderStatusBatch')).toMatchObject([{ note: 'Broken' }]);
  await expect.element(note).toHaveValue('Broken');
  await note.fill('');
  accept[1]!();
  await press('Update');
  await expect.element(screen.getByText('Returned')).toBeVisible();
  const { orderId, orderStatusId } = sent('updateOrderStatusBatch').at(-1)!;
  // orderId and orderStatusId are compared with themselves here and checked below; the point is
  // the set of fields. Paid was pressed before Returned, yet no payment status is sent, and the
  // emptied note goes out as null.
  expect(sent('updateOrderStatusBatch').at(-1)).toEqual({
    campaignId: 1,
    storeId: 11,
    orderId,
    orderStatusId,
    note: null,
  });
  expect([orderId, orderStatusId]).toEqual([[second.id], 5]);

  await press(numberOf(newest));
  await press(/Open$/);
  await screen.getByRole('combobox').click();
  await screen.getByRole('option', { name: /Shipped/ }).click();
  await press('Save');
  await expect.element(refusal).toBeVisible();
  await expect.element(screen.getByRole('combobox')).toMatchTextContent(/Shipped/);
  accept[0]!();
  // The order can't be read again after the change, so the list must take Shipped from the change
  // itself.
  service.on('order', drop());
  await press('Save');
  await press('Back');
  await expect.element(screen.getByRole('button', { name: numberOf(newest) })).toMatchTextContent(/Shipped/);
});

// Each case prepares its dialog and returns the last step, so that the test can send the change at
// the moment it chooses. The third value is the status expected in the list, or null where the
// order has to vanish.
test.each([
  [
    'updateOrderStatus',
    async ({ screen, press }: Opened) => {
      await press(/Open$/);
      await screen.getByRole('combobox').click();
      await screen.getByRole('option', { name: /Shipped/ }).click();
      return () => press('Save');
    },
    'Shipped',
  ],
  [
    'deleteOrder',
    async ({ press, confirm }: Opened) => {
      await press('Delete order');
      return () => confirm('Delete order');
    },
    null,
  ],
])('a change that is answered after its order was closed is in the list: %s', async (operation, prepare, status) => {
  const app = await openOrders();
  const { screen, service, press } = app;
  const late = Promise.withResolvers();
  service.on(operation, delay(late.promise));
  await press(numberOf(newest));
  const send = await prepare(app);
  await outwait(async () => {
    await send();
    // Makes sure the request is under way before the page is left. The two dialogs may show this
    // differently, by inert content or by a loading button, so either will do.
    await expect.poll(() => document.querySelector('[role=dialog] [inert], .MuiButton-loading')).toBeTruthy();
  });
  if (status) await press('Close');
  await press('Back');
  // The answer arrives when the page that asked for it is gone already, so the list has to be
  // updated without it.
  late.resolve(null);
  const order = screen.getByRole('button', { name: numberOf(newest) });
  if (status) await expect.element(order).toMatchTextContent(status);
  else await expect.poll(() => order.elements()).toEqual([]);
});

test('the orders are exported that the user looks for, and a period keeps its days until the list starts again', async () => {
  // One minute before midnight; the clock is moved past it later to see which day "Today" stands
  // for.
  let now = new Date('2026-11-30T23:59');
  const { screen, press, pressInMenu, sent } = await openOrders(({ config, service }) => {
    config.now = () => now;
    // Dates the orders to the present, so that Today leaves enough of them for a second page.
    for (const order of service.data.orders.rows) order.placedAt = now.getTime();
  });
  // Gives the first and the last second of a local day as seconds since 1970, joined by a comma.
  // Both belong to the day, so on these dates they are 86399 apart.
  const orderDate = (day: string) =>
    ['00:00:00', '23:59:59'].map((time) => new Date(`${day}T${time}`).getTime() / 1000).join();
  await press('Filter');
  await press(/^Today/);
  await screen.getByRole('group', { name: 'Payment status' }).getByRole('button', { name: /Paid$/ }).click();
  await press('Apply');
  await press('Search');
  await screen.getByRole('searchbox').fill(' a ');
  await expect.poll(() => sent('orders').at(-1)).toMatchObject({ search: 'a', page: 1 });
  now = new Date('2026-12-01T00:01');
  const sought = { search: 'a', filters: { paymentStatusId: 2, orderDate: orderDate('2026-11-30') } };
  await expect.element(screen.getByRole('listitem').first()).toBeVisible();
  // Far more than the height of the list; the browser stops at the end, which calls for page 2.
  scroller().scrollTop = 1e6;
  await expect.poll(() => sent('orders').at(-1)).toMatchObject({ ...sought, page: 2 });

  await pressInMenu('Export');
  await press('Generate file');
  await expect.element(screen.getByText('Request sent')).toBeVisible();
  // The export gets the same search and filters as the list but no page, and still the day before
  // midnight.
  expect(sent('ordersExport')).toEqual([{ campaignId: 1, storeId: 11, ...sought }]);
  await press('Close');
  await press('Back');
  // Leaving the search starts the list again, and only now does Today move on to the first of
  // December.
  await expect
    .poll(() => sent('orders').at(-1))
    .toMatchObject({ search: '', filters: { orderDate: orderDate('2026-12-01') } });
});

const openOrder = (prepare?: (setup: Setup) => void, user?: string) =>
  openApp({ prepare, user }, OrderDetailsPage, {
    orderPartialData: { orderId: String(newest.id), campaignId: '1', storeId: '11' },
  });

// The last value says whether the payment method is fixed. Only a gateway still on offer can't be
// changed; in the other cases there is a combobox to pick a new one.
test.each([
  ['a gateway that is offered', 7, true],
  ['a gateway that is no longer offered', 5, false],
  ['another way', 6, false],
])('an order that was paid through %s', async (_, paymentModeId, isFixed) => {
  const { screen, press, sent } = await openOrder(({ service }) => {
    Object.assign(service.data.orders.rows[0]!, { paymentModeId });
  });
  await press('Update payment method');
  const dialog = screen.getByRole('dialog');
  await expect.element(dialog.getByText(isFixed ? 'Razorpay' : /Select|Pay later/)).toBeVisible();
  expect(dialog.getByRole('combobox').elements()).toHaveLength(isFixed ? 0 : 1);
  if (isFixed) return;
  await dialog.getByRole('combobox').click();
  await screen.getByRole('option', { name: 'Razorpay' }).click();
  await expect.element(dialog.getByRole('combobox')).toMatchTextContent(/Razorpay/);
  await press('Save');
  await expect.poll(() => sent('updateOrderPaymentMode')).toMatchObject([{ orderId: newest.id, paymentModeId: 7 }]);
});

// Subtotal is 500 each time. First case: 10% is 50, and 500 - 50 - 20.50 = 429.50. Second: 500 -
// 50 - 12.50 + 20 = 457.50, where the positive adjustment has no minus. Third: nothing is taken
// off, so zeros appear without a minus.
test.each([
  [
    { discount: { type: 'percentage', value: 10 }, coupon: null, adjustment: -20.5 },
    { Discount: '- ₹ 50 (10.0%)', Adjustment: '- ₹ 20.50', Total: '₹ 429.50' },
  ],
  [
    { discount: { type: 'flat', value: 50 }, coupon: { code: 'MAY', type: 'flat', value: 12.5 }, adjustment: 20 },
    { Discount: '-  ₹ 50', 'Coupon discount\n(MAY)': '-  ₹ 12.50', Adjustment: '₹ 20', Total: '₹ 457.50' },
  ],
  [
    { discount: null, coupon: { code: 'OLD', type: 'percentage', value: 0 }, adjustment: null },
    { Discount: '₹ 0', 'Coupon discount\n(OLD)': '₹ 0 (0.0%)', Adjustment: '₹ 0', Total: '₹ 500' },
  ],
])('what is taken off an order has a minus: %j', async (changes, expected) => {
  const { screen } = await openOrder(({ service }) => {
    const line = { productId: 1, name: 'Fern', qty: 1, unitPrice: 500, charges: [] };
    // Replaces whatever else could add to the total, so that the sums depend on the single line
    // and the changes of the case.
    Object.assign(service.data.orders.rows[0]!, { lines: [line], addons: [], shippingCharge: null, ...changes });
  });
  await expect.element(screen.getByText('Subtotal')).toBeInTheDocument();
  expect(valuesUnder('Amount')).toMatchObject({ Subtotal: '₹ 500', 'Shipping charge': '₹', ...expected });
});

/** The values in a section by their names. */
function valuesUnder(title: string) {
  // Finds the section by the text of its first child, its heading; a title that isn't on the page
  // makes the next line throw.
  const section = [...document.querySelectorAll('section')].find((one) => one.firstChild?.textContent === title);
  // Names and values are paired by position, so a section must have one dd for each dt, in the
  // same sequence.
  const [names, values] = ['dt', 'dd'].map((tag) => [...section!.querySelectorAll(tag)].map((one) => one.textContent));
  return Object.fromEntries(names!.map((name, place) => [name, values![place]]));
}

test('the answers of a buyer are read by their type, and a place on the map only where there is one', async () => {
  // Name, type, stored value and the text expected for it. A date that can't be read is shown as
  // it was written, and a map answer without coordinates stays empty.
  const fields = [
    ['Day', 'date', '2024/01/31', '31/01/2024'],
    ['Call', 'datetime', '2024-01-31T17:30:00', '31/01/2024 05:30 PM'],
    ['Some day', 'date', 'soon', 'soon'],
    ['Agreed', 'text', true, 'true'],
    ['Nowhere', 'map', 'Pune', ''],
    ['Home', 'map', { lat: 18.5, lng: 73.9 }, 'View on Map'],
  ] as const;
  // Labels with the fields they show. Each field is filled with its own name below, so this object
  // is also the expected content of the section, and a mixed-up label would be noticed.
  const parts = {
    Name: 'name',
    Address: 'address',
    'Address line 1': 'addressLine1',
    'Address line 2': 'addressLine2',
    Landmark: 'landmark',
    Neighborhood: 'locality',
    City: 'city',
    State: 'state',
    Country: 'country',
    'Postal code': 'pincode',
    'GST number': 'gstNumber',
    'VAT number': 'taxNumber',
  };
  const { button, events } = await openOrder(({ service }) => {
    const address = Object.fromEntries(Object.values(parts).map((part) => [part, part]));
    const checkoutForm = { email: 'email', customerNote: 'note', address };
    const customFields = fields.map(([name, inputType, value], id) => ({ id, name, inputType, value }));
    const choice = {
      id: 9,
      name: 'Colors',
      inputType: 'checkbox',
      selectedOptions: [{ label: 'Red' }, { label: 'Blue' }],
    };
    Object.assign(service.data.orders.rows[0]!, { checkoutForm, customFields: [...customFields, choice] });
  });
  const link = button('View on Map');
  await expect.element(link).toBeInTheDocument();
  link.element().scrollIntoView();
  await expect.element(button('Back')).not.toBeInViewport(); // the header makes room, which moves the link
  await link.click();
  await expect.poll(() => events).toContainEqual(['openUrl', expect.stringMatching(/\?q=18.5,73.9$/)]);
  const answers = Object.fromEntries(fields.map(([name, , , text]) => [name, text]));
  expect(valuesUnder('Additional information')).toEqual({ ...answers, Colors: 'Red,Blue' });
  expect(valuesUnder('Address')).toEqual({ Email: 'email', "Customer's note": 'note', ...parts });
});

/** Opens an order on a phone that notes what it is to send, share and save. */
async function openReceipts(change = (_setup: Setup) => {}) {
  const done: unknown[] = [];
  const network = { isBroken: false };
  // Makes a phone function that notes its name and arguments and then gives a fixed answer.
  const does =
    <T,>(what: string, answer: T) =>
    async (...told: unknown[]) => {
      done.push([what, ...told]);
      return answer;
    };
  const brings = (what: string) => async (url: string, name: FileName) => {
    // Keeps only the query of the address: "x/y?size=a4" is noted as "?size=a4". The attempt is
    // noted before the answer is chosen, so a broken download is in the list as well.
    done.push([what, url.replace(/.*(?=[?])/s, ''), name]);
    return network.isBroken ? null : { name: String(name), uri: '' };
  };
  const app = await openOrder((setup) => {
    setup.config.phone = {
      ...setup.config.phone,
      copy: does('copy', true),
      canOpenUrl: async () => true,
      openUrl: does('open', true),
      fetchFile: brings('fetch'),
      download: brings('save'),
      shareFiles: does('share', 'shared'),
      shareImageOnWhatsApp: does('whatsApp', true),
    };
    change(setup);
  });
  return {
    ...app,
    network,
    // Compares everything done since the last call, in sequence, then empties the list. An
    // unexpected extra step therefore fails at the next check.
    expectDone: async (...expected: unknown[]) => {
      await expect.poll(() => done).toEqual(expected);
      done.length = 0;
    },
  };
}

/**
 * Equal to what fetchFile answers, so finding it in a later step shows that the fetched file was
 * passed on.
 */
const file = { name: `${newest.orderId}.pdf`, uri: '' };
const a4 = ['fetch', '?size=a4', file.name];

test('the receipt is handed out as a text, and the invoice as a file for its use', async () => {
  const { press, pressInMenu, expectDone } = await openReceipts();
  await pressInMenu('Copy receipt');
  await expectDone(['copy', expect.stringContaining(`*Corner Garden*\nOrder #${newest.orderId}`)]);
  await pressInMenu('Send invoice');
  await press('Send receipt as text');
  await expectDone(['open', expect.stringMatching(/^whatsapp:.*text=\*Corner\+Garden.*&phone=\+91\d+$/)]);
  await pressInMenu('Send invoice');
  await press('Send invoice');
  // WhatsApp gets the A4 invoice together with the number of the buyer, whereas sharing with
  // another app fetches the 80 mm one and names nobody.
  await expectDone(a4, ['whatsApp', '', file, expect.stringMatching(/^\+91\d+$/)]);
  await press('Share invoice in another app');
  await expectDone(['fetch', '?size=80mm', file.name], ['share', [file], '']);
  await press('Close');
  // The Zoho invoice is asked for by integration instead of size. It has no kind, so its file name
  // ends in "_.pdf".
  for (const [choice, query, kind] of [
    ['A4 invoice', '?size=a4', 'a4'],
    ['80 mm invoice', '?size=80mm', '80mm'],
    ['58 mm invoice', '?size=58mm', '58mm'],
    ['Zoho invoice', '?integration=zoho', ''],
  ] as const) {
    await pressInMenu('Download invoice');
    await press(choice);
    await expectDone(['save', query, `corner-garden_order_${newest.orderId}_${kind}.pdf`]);
  }
});

test('a broken download is tried again, and the user picks who gets the invoice of a buyer without a number', async () => {
  const { screen, press, pressInMenu, network, expectDone } = await openReceipts(({ service: { data } }) => {
    data.contacts.rows.find(({ id }) => id === data.orders.rows[0]!.contactId)!.mobile = '';
  });
  network.isBroken = true;
  await pressInMenu('Send invoice');
  await press('Send invoice');
  await expect.element(screen.getByText("The document couldn't be downloaded.")).toBeVisible();
  network.isBroken = false;
  await press('Try again');
  // The A4 file is fetched twice, once in vain and once on the second try. Without a number the
  // file goes to the share dialog of the phone and not to WhatsApp.
  await expectDone(a4, a4, ['share', [file], '']);
});

test('a saved invoice is read in the application', async () => {
  const { screen, press, pressInMenu } = await openOrder(({ config }) => {
    config.phone = { ...config.phone, download: async () => ({ name: '', uri: '' }) };
  });
  await pressInMenu('Download invoice');
  await press('A4 invoice');
  await press(/^Invoice #\d+ has been saved/);
  await expect.element(screen.getByRole('img', { name: /Invoice #\d+ .* Total in INR/ })).toBeVisible();
});

/** A document with a page for each text. */
const pdfOf = (...texts: string[]) => {
  // Objects 1 to 3 are the catalogue, the list of pages and the font. The first page is object 10
  // with its content in 20, the second 11 with 21, so the numbers don't clash.
  const page = (text: string, place: number) => `
    1${place} 0 obj <</Type /Page /Parent 2 0 R /MediaBox [0 0 200 100] /Contents 2${place} 0 R>> endobj
    2${place} 0 obj <</Length ${text.length + 24}>> stream\nBT /F 12 Tf (${text}) Tj ET \nendstream endobj`;
  const kids = texts.map((_, place) => `1${place} 0 R`).join(' ');
  return `%PDF-1.4
    1 0 obj <</Type /Catalog /Pages 2 0 R>> endobj
    2 0 obj <</Type /Pages /Kids [${kids}] /Count ${texts.length} /Resources <</Font <</F 3 0 R>>>>>> endobj
    3 0 obj <</Type /Font /Subtype /Type1 /BaseFont /Helvetica>> endobj
    ${texts.map(page).join('')}
    trailer <</Root 1 0 R>>`;
};

test('an invoice that could not be loaded is loaded again, and read page by page', async () => {
  // Handed out one by one: the first attempt finds nothing, the second gets three pages.
  const files = [null, pdfOf('Begin', 'Middle', 'End')];
  const prepare = ({ config }: Setup) => {
    const fetchFile = async () => {
      const file = files.shift();
      return file ? { name: '', uri: file } : null;
    };
    // The text of the document travels in the uri, and readFile turns it into a Blob, so no real
    // file is needed.
    config.phone = { ...config.phone, fetchFile, readFile: async ({ uri }) => new Blob([uri]) };
  };
  const { screen, press } = await openApp({ prepare }, ViewOrderReceiptScreen, { url: '', orderNumber: '7' });
  // A page is shown as an image named by the text on it, which tells the pages apart.
  const expectPage = (text: string) => expect.element(screen.getByRole('img', { name: text })).toBeVisible();
  await press('Try again');
  await expectPage('Begin');
  await press('Next');
  await expectPage('Middle');
  await press('Last');
  await expectPage('End');
  await screen.getByRole('combobox', { name: 'Pick a page' }).click();
  await screen.getByRole('option', { name: '1 / 3' }).click();
  await expectPage('Begin');
});

test('an order is shown before the accounting has answered, whose invoice is offered once it has, if only later', async () => {
  const accounting = Promise.withResolvers();
  const { screen, service, pressInMenu, answered } = await openOrder((setup) => {
    setup.service.on('integrations', drop());
  });
  // The first, failed question to the accounting must be over before the answer is put on hold;
  // the absence that follows makes the app ask again.
  await answered();
  service.on('integrations', delay(accounting.promise));
  leaveFor(4);
  await pressInMenu('Download invoice');
  await expect.element(screen.getByText('58 mm invoice')).toBeVisible();
  // The menu is usable while the accounting is still silent, and the Zoho entry then joins it
  // without the menu being opened anew.
  expect(screen.getByText('Zoho invoice').elements()).toEqual([]);
  accounting.resolve(null);
  await expect.element(screen.getByText('Zoho invoice')).toBeVisible();
});

test('who may only look is refused every change, whichever tab was open before', async () => {
  const { screen, press, confirm } = await openPhone(undefined, 'sam@castova.example');
  await press(/Orders$/);
  await press(numberOf(newest));
  // Each tab with the changes found only there; the status of the order and of its payment can be
  // pressed on every tab.
  for (const [tab, ...own] of [
    ['Items'],
    ['Activity', 'Add note'],
    ['Details', 'Update payment method', 'Delete order'],
  ]) {
    await screen.getByRole('tab', { name: tab }).click();
    for (const change of [/Open$/, /Paid$/, ...own]) {
      await press(change);
      await expect.element(screen.getByRole('dialog', { name: 'Oops' })).toBeVisible();
      // The refusal has to be closed first, or it would cover the next button.
      await confirm('OK');
    }
  }
});

test('what happens to an order is written down, also where the time is missing, and notes can be added', async () => {
  const { screen, press, choose, confirm, sent } = await openOrder(({ service }) => {
    // The same entry twice and without a time, so that neither the time nor the content can tell
    // them apart; both still have to be shown.
    const imported = { at: NaN, description: 'Imported', value: '' };
    service.data.orders.rows[0]!.log = [imported, imported];
  });
  await screen.getByRole('tab', { name: 'Activity' }).click();
  await expect.element(screen.getByText('Imported').nth(1)).toBeVisible();
  await press('Add note');
  await screen.getByLabelText('Notes').fill('  ');
  await press('Create');
  await expect.element(screen.getByText('Enter a note')).toBeVisible();
  await screen.getByLabelText('Notes').fill(' Call first ');
  await press('Create');
  await expect.element(screen.getByRole('listitem').first()).toMatchTextContent(/^Maya added a noteCall first/);
  // One request in all: the note of mere spaces was stopped in the dialog, and the other was sent
  // without the spaces around it.
  expect(sent('addOrderNote')).toEqual([{ id: newest.id, note: 'Call first' }]);
  await press(/Open$/);
  await choose('Update order status', '📦 Delivered');
  await confirm('Save');
  // The latest event stands first, so the change of status is now above the note.
  await expect.element(screen.getByRole('listitem').first()).toMatchTextContent(/changed the status/);
});
