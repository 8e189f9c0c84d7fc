/*
 * Takes the shipping locations through their life: adding, changing, deleting and reordering them
 * from the screen, plus reading incomplete answers. The tests start at the home page, act through
 * labels as a user would, and compare what is shown with the requests that sent() returns. The
 * service's rows can be changed while a test runs, which stands for other users at work.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { StoreShippingGraphQlEntityMapper } from '../src/store/shipping/StoreShipping.ts';
import { demo, idsOf, openHome, pressBack, refuse, reply, type Setup } from './openApp.tsx';

/** Goes to the shipping locations from the home page. */
async function openShipping(prepare?: (setup: Setup) => void) {
  const app = await openHome(prepare);
  await app.press('Shipping');
  return app;
}

test('a new location needs a name and a charge, is sent once, and starts inactive', async () => {
  const { button, press, type, says, sent, events } = await openShipping(({ service }) => {
    // Emptied before the app opens, so that the first load already finds no location.
    service.data.shippingLocations.rows = [];
  });
  await says("You haven't added any shipping locations.");
  await press('+ Add shipping location');
  // A lone point is no number, so the charge counts as missing just like the name. Both errors
  // must show together, and nothing may be sent.
  await type('Charge calculation', '.');
  await press('Create');
  await says('Enter a location');
  await says('Enter a charge');
  expect(sent('upsertShippingLocation')).toEqual([]);

  await type('Location', ' Lonavala ');
  await type('Charge calculation', '12.5');
  // The second click comes while the first save may still be running; the single request below
  // shows that it was ignored.
  await userEvent.dblClick(button('Create'));
  await expect.element(button('Lonavala 12.5 ₹ Inactive')).toBeVisible();
  expect(sent('upsertShippingLocation')).toEqual([
    {
      campaignId: 1,
      storeId: 11,
      id: null,
      name: 'Lonavala',
      chargeType: 'flat',
      rate: 12.5,
      maxOrderAmount: 0,
      chargeNote: '',
      status: 'inactive',
    },
  ]);
  const properties = { 'Shipping Location': 'Lonavala', 'Shipping Location Charge Calculation': 12.5 };
  expect(events).toContainEqual(['track', 'Shipping Location Created', expect.objectContaining(properties)]);
});

test('a location is changed, and the list is loaded again only for that', async () => {
  const { screen, button, press, type, has, sent } = await openShipping();
  await press(/^Aundh/);
  await has('Free shipping above', '500.0');
  await has('Charge calculation', '50.0');
  // Going back without saving must not load the list again, so the count stays at one.
  await pressBack();
  await expect.element(button(/^Aundh/)).toBeVisible();
  expect(sent('shippingLocations')).toHaveLength(1);

  await press(/^Aundh/);
  await press('Percentage');
  await has('Charge calculation', '50.0');
  await type('Charge calculation', '10');
  // An emptied limit is saved as zero, which is why the field shows 0 when the location is opened
  // again.
  await type('Free shipping above', '');
  await screen.getByRole('switch', { name: 'Status' }).click();
  await press('Save');
  await press('Aundh 10.0 % Inactive');
  await expect.element(button('Percentage')).toHaveAttribute('aria-pressed', 'true');
  await has('Free shipping above', '0');
  // One request from opening the list and one after the save.
  expect(sent('shippingLocations')).toHaveLength(2);
});

test('a deletion is asked for, and after the last one the list offers to add', async () => {
  const { service, press, confirm, says, sent } = await openShipping();
  await press(/^Aundh/);
  await press('Delete');
  await confirm('Cancel');
  expect(sent('deleteShippingLocation')).toEqual([]);
  // Removes the first seven rows and then everything but the next one, so deleting what is left
  // must give the empty list.
  service.data.shippingLocations.rows.splice(0, 7); // by someone else
  service.data.shippingLocations.rows.splice(1);
  await press('Delete');
  await confirm('Remove');
  await says("You haven't added any shipping locations.");
});

test('the rows that are loaded are put into order, and a refused order stays on screen', async () => {
  const { screen, service, button, press, has, says, sent } = await openShipping();
  await press('Reorder');
  const handles = button(/^Move /);
  await userEvent.dragAndDrop(handles.nth(2), handles.nth(0), { steps: 10 });
  // The third handle was dragged onto the first: A, B, C, D becomes C, A, B, D.
  const [first, second, third, ...others] = idsOf(demo.shippingLocations);
  const order = [third, first, second, ...others];
  // Just the 15 loaded rows are sent, yet the service is expected to keep the others behind them
  // in their old order.
  const ids = order.slice(0, 15);
  await expect.poll(() => sent('reorderShippingLocation')).toEqual([{ campaignId: 1, storeId: 11, ids }]);
  await expect.poll(() => idsOf(service.data.shippingLocations)).toEqual(order);

  service.on('reorderShippingLocation', refuse('Not today'));
  await userEvent.dragAndDrop(handles.nth(1), handles.nth(0), { steps: 10 });
  await says('Error: Not today');
  // The refused swap is still shown, and its rows can still be opened.
  await expect.element(screen.getByRole('listitem').first().getByText('Koregaon Park')).toBeVisible();
  await press(/^Koregaon Park/);
  await has('Location', 'Koregaon Park');
});

test('what the service leaves out or writes as text is understood', async () => {
  // A missing name is shown as "shipping" and a missing rate as 0.0. The second row has its id and
  // rate as text, where "40" must become 40.0.
  const location = { id: 1, name: null, chargeType: 'flat', rate: null, maxOrderAmount: null, status: 'active' };
  const data = [location, { ...location, id: '2', name: 'Pune', rate: '40' }];
  const answer = { data: { shippingLocations: { data, pagination: { hasMorePages: false } } } };
  const { button } = await openShipping(({ service }) => {
    service.on('shippingLocations', reply(200, JSON.stringify(answer)));
  });
  await expect.element(button('shipping 0.0 ₹ Active')).toBeVisible();
  await expect.element(button('Pune 40.0 ₹ Active')).toBeVisible();
});

test('without a shipping location nothing is said about one', () => {
  // Without any record the rate stays null rather than becoming zero, so it can't be taken for
  // free shipping.
  const { name, rate } = StoreShippingGraphQlEntityMapper.fromJson(null);
  expect([name, rate]).toEqual(['', null]);
});
