/*
 * These tests go through the tabs of the checkout, where each tab loads and saves a setting of its
 * own. `openCheckout` starts the app, lets a test change the service's data or answers beforehand,
 * and opens the wanted tab. The tests then compare the form, the variables that were sent, the
 * stored rows and the tracked events. Several hold an answer back or refuse it, to see what the
 * page does in between. The last test calls the repository directly, without a screen.
 */
import { firstValueFrom } from 'rxjs';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CheckoutRepo } from '../src/store/checkout/CheckoutRepo.ts';
import {
  delay,
  demo,
  idOf,
  idsOf,
  logIn,
  openHome,
  outwait,
  pressBack,
  refuse,
  reply,
  scroller,
  type Setup,
} from './openApp.tsx';

/** Goes to the checkout from the home page. */
async function openCheckout(tab?: string, prepare?: (setup: Setup) => void) {
  const app = await openHome(prepare);
  const { screen, press, sent } = app;
  // The checkout is opened only after the app has asked for `campaignUser`, the operation that
  // carries the role's permissions.
  await expect.poll(() => sent('campaignUser')).toHaveLength(1);
  await press('Checkout');
  /** While something is saved, the open tab stays. */
  const openTab = async (name: string) => {
    const wanted = screen.getByRole('tab', { name });
    // The poll calls this again until the tab is selected, so a click that had no effect is simply
    // repeated.
    const open = async () => {
      await wanted.click();
      return wanted.element().ariaSelected;
    };
    await expect.poll(open).toBe('true');
  };
  if (tab) await openTab(tab);
  return { ...app, openTab };
}

const saved = 'Your changes have been saved.';
/**
 * These are the variables that the expected saves below have in common.
 */
const store = { campaignId: 1, storeId: 11 };

test('each setting is saved by itself, as it was typed, and found again', async () => {
  const { service, events, openTab, press, field, toggle, says, sent } = await openCheckout();
  await expect.element(field('Amount (optional)')).toHaveValue('250.00');
  // A lone point is stopped by the form itself: the list of sent saves further down holds only the
  // later, valid one.
  await field('Amount (optional)').fill('.');
  await press('Save');
  await says('Enter a valid number');
  // Empty is a valid amount. The service gets null for it, while the tracked event reports 0.
  await field('Amount (optional)').fill('');
  await press('Save');
  await says(saved);
  const note = 'Small orders can be picked up in the shop at any time.';
  // The id is a number here, but the settings further down send theirs as the text '1'.
  expect(sent('upsertCheckoutMinimumOrder')).toEqual([{ ...store, id: 1, amount: null, note }]);
  expect(events).toContainEqual([
    'track',
    'Checkout Minimum Order Configured',
    expect.objectContaining({ 'Minimum Order Id': '1', 'Minimum Order Note': note, 'Minimum Order Amount': 0 }),
  ]);

  await openTab('Address');
  await toggle('Email').click();
  await press('Save');
  // Only Email was switched, yet the name's flag has to survive, since the form is stored as one
  // record.
  await expect.poll(() => service.data.checkoutForm.rows).toMatchObject([{ isName: true, isEmail: true }]);
  const told = { 'Checkout Form Id': '1', 'Checkout Form Email': true, 'Checkout Form State': false };
  await expect.poll(() => events).toContainEqual(['track', 'Checkout Form Configured', expect.objectContaining(told)]);

  await openTab('Settings');
  // A note of nothing but blanks is sent as an empty text.
  await field('Checkout note (optional)').fill('  ');
  await press('Save');
  await expect.poll(() => sent('upsertCheckoutSettings')).toEqual([{ ...store, id: '1', note: '' }]);

  await openTab('Verification');
  // Each switch is saved before the next one is touched. Status goes from true to false in the
  // first save, and the second save must repeat that false while it turns the verification on.
  for (const name of ['Status', 'Verify the number']) {
    await toggle(name).click();
    await press('Save');
  }
  await expect
    .poll(() => sent('upsertCheckoutMobile'))
    .toEqual([
      { ...store, status: false, isOtpEnabled: false },
      { ...store, status: false, isOtpEnabled: true },
    ]);

  // Coming back to the first tab shows what was saved there, and the WhatsApp number has not been
  // touched by the saves of the other tabs.
  await openTab('Minimum order');
  await expect.element(field('Note (optional)')).toHaveValue(note);
  await expect.element(field('Amount (optional)')).toHaveValue('');
  expect(service.data.checkoutChannel.rows).toMatchObject([{ whatsappCustomerNumber: '919876500000' }]);
});

test('each switch of the address form is saved for what it says', async () => {
  const { screen, press, sent } = await openCheckout('Address', ({ service: { data } }) => {
    // Without a record all switches start off, so each save can be predicted from the switches
    // pressed so far.
    data.checkoutForm.rows = [];
  });
  const switches = screen.getByRole('switch');
  // `elements()` below does not wait, so the switches have to be there before their labels are
  // read.
  await expect.element(switches.first()).toBeVisible();
  // The label gives the name of the field: "Email" becomes `isEmail`, with blanks removed. A
  // switch is thus tied to the text that the user reads.
  const names = switches.elements().map((one) => `is${one.closest('label')!.textContent.replaceAll(' ', '')}`);
  for (const place of names.keys()) {
    await switches.nth(place).click();
    await press('Save');
  }
  // Each save must contain one more field than the one before: the first name, then the first two,
  // and so on. A switch wired to another one's field would break this row.
  await expect
    .poll(() => sent('upsertCheckoutForm').map((form) => names.filter((name) => form[name])))
    .toEqual(names.map((_, place) => names.slice(0, place + 1)));
});

test('what is set for the first time is changed from then on, also before it is loaded again', async () => {
  const { service, press, field, sent } = await openCheckout('Settings', (setup) => {
    setup.service.data.checkoutSettings.rows = [];
  });
  for (const note of ['First', 'Second']) {
    await field('Checkout note (optional)').fill(note);
    // This load never ends, so the id for the second save cannot come from it and has to be taken
    // from the answer to the first save.
    service.on('checkoutSettings', delay(new Promise(() => {})));
    await press('Save');
    await expect.poll(() => service.data.checkoutSettings.rows).toMatchObject([{ note }]);
  }
  const id = String(service.data.checkoutSettings.rows[0]!.id);
  expect(sent('upsertCheckoutSettings')).toEqual([
    { ...store, note: 'First', id: null },
    { ...store, note: 'Second', id },
  ]);
});

test('while a setting is saved nothing can be changed or left, and a late refusal is told in the next tab', async () => {
  const { screen, service, openTab, press, field, says } = await openCheckout();
  const answer = Promise.withResolvers<void>();
  // The handler waits for the test and then refuses. `refuse` gives a function that expects the
  // usual answer as its argument, so an empty response is passed to it.
  service.on('upsertCheckoutMinimumOrder', async () => {
    await answer.promise;
    return refuse('Too low')(async () => new Response());
  });
  await field('Amount (optional)').fill('1');
  await outwait(async () => {
    await press('Save');
    // An `inert` ancestor keeps the browser from focusing or clicking anything inside the form.
    await expect.poll(() => field('Amount (optional)').element().closest('[inert]')).toBeTruthy();
    // Neither the tab nor the step back may lead away while the save is running, so the amount
    // stays in view.
    await screen.getByRole('tab', { name: 'Settings' }).click();
    await pressBack();
    await expect.element(field('Amount (optional)')).toBeVisible();
  });
  await openTab('Settings');
  await expect.element(screen.getByLabelText('Checkout note (optional)')).toBeVisible();
  // The answer is released only after the other tab is open, so the message has to appear there
  // and not in the form it belongs to.
  answer.resolve();
  await says('Error: Too low');
});

/**
 * Choosing this radio button sends the channel other than `customer`.
 */
const official = "Castova's official number";

test('the stored number stays chosen, listed or not, until another one is', async () => {
  const { service, screen, press, toggle, says, sent } = await openCheckout('WhatsApp', (setup) => {
    // The number is missing from the list, and the list itself cannot be loaded. The stored value
    // is therefore shown as its plain digits and saved unchanged.
    setup.service.data.checkoutChannel.rows[0]!.whatsappCustomerNumber = '4915112345678';
    setup.service.on('campaignMobiles', refuse('Not now'));
  });
  const numbers = screen.getByRole('combobox', { name: 'Contact numbers' });
  await says('Error: Not now');
  await expect.element(numbers).toHaveTextContent('4915112345678');
  await press('Save');
  await says(saved);
  await screen.getByRole('radio', { name: official }).click();
  await toggle('Status').click();
  await press('Save');
  // Both saves carry the stored number, also the one that selects the other channel.
  const number = { whatsappCustomerNumber: '4915112345678' };
  await expect
    .poll(() => sent('upsertCheckoutChannel'))
    .toEqual([
      { ...store, ...number, status: true, channel: 'customer' },
      { ...store, ...number, status: false, channel: 'dravik' },
    ]);
  await expect.poll(() => service.data.checkoutChannel.rows).toMatchObject([{ channel: 'dravik' }]);
});

test('a number is chosen among those of the business, and kept while one is added, but not once it is deleted', async () => {
  const { screen, press, confirm, button, field, says, sent, events } = await openCheckout('WhatsApp', (setup) => {
    // Everything from the fourth row on is removed, which leaves three numbers.
    setup.service.data.numbers.rows.splice(3);
  });
  const numbers = screen.getByRole('combobox', { name: 'Contact numbers' });
  const back = () => screen.getByRole('button', { name: 'Back' }).click();
  await expect.element(numbers).toHaveTextContent('+91 98765 00000');
  await numbers.click();
  await screen.getByRole('option', { name: '+91 98765 02714' }).click();
  await press('+ Add number');
  await press('Add number');
  await expect.element(button('Country code IN +91')).toBeVisible();
  // The number is typed without its country code; the code chosen beside it is put in front, so
  // the event reports 919876512345.
  await field('WhatsApp number').fill('9876512345');
  await press('Create');
  await expect.element(screen.getByText('+91 98765 12345')).toBeInTheDocument();
  await back();
  // The choice was not saved before the detour, but it survives, and the added number does not
  // take its place by itself.
  await expect.element(numbers).toHaveTextContent('+91 98765 02714');
  await numbers.click();
  await screen.getByRole('option', { name: '+91 98765 12345' }).click();
  await press('Save');
  await says(saved);
  const properties = { 'WhatsApp Checkout Channel': 'customer', 'WhatsApp Checkout Mobile': '919876512345' };
  expect(events).toContainEqual(['track', 'Checkout WhatsApp Configured', expect.objectContaining(properties)]);

  // This choice is left unsaved and then its number is deleted. The field falls back to the last
  // saved one, ending in 12345, without sending another save.
  await numbers.click();
  await screen.getByRole('option', { name: '+91 98765 02714' }).click();
  await press('+ Add number');
  await press(/^Front desk/);
  await press('Delete');
  await confirm('Remove');
  await expect.element(button('Add number')).toBeVisible();
  await expect.element(button(/^Front desk/)).not.toBeInTheDocument();
  await back();
  await expect.element(numbers).toHaveTextContent('+91 98765 12345');
  expect(sent('upsertCheckoutChannel')).toHaveLength(1);
});

// With 20 numbers the list is known to be complete, so a stored number that is not in it is
// dropped. With 120 it may be among those not loaded, so it is kept and sent. The third column is
// the number that the save should carry.
test.each([
  ['gone from the business', 20, undefined],
  ['perhaps among those that were not loaded', 120, '4915112345678'],
])('a stored number that is %s', async (_, count, sentNumber) => {
  const { screen, press, says, sent } = await openCheckout('WhatsApp', ({ service: { data } }) => {
    data.checkoutChannel.rows[0]!.whatsappCustomerNumber = '4915112345678';
    const [number] = data.numbers.rows;
    // The null id makes `save` add a row; with the copied id the count would not grow and the loop
    // would not end.
    while (data.numbers.in({ campaignId: 1 }).length < count) data.numbers.save({ ...number!, id: null });
  });
  const numbers = screen.getByRole('combobox', { name: 'Contact numbers' });
  await expect.element(numbers).toHaveTextContent(sentNumber ?? 'Select');
  await press('Save');
  // A dropped number leaves the choice empty. Saving is refused until the official number is
  // chosen, which needs no number of one's own and sends null.
  if (!sentNumber) {
    await says('Choose a number');
    await screen.getByRole('radio', { name: official }).click();
    await press('Save');
  }
  await says(saved);
  expect(sent('upsertCheckoutChannel')).toMatchObject([{ whatsappCustomerNumber: sentNumber ?? null }]);
});

test('a missing number is told where the user looks', async () => {
  const { screen, press, toggle, says, sent } = await openCheckout('WhatsApp', ({ service: { data } }) => {
    data.checkoutChannel.rows = [];
  });
  await press('Save');
  await says('Choose a number');
  await toggle('Status').click();
  await screen.getByRole('radio', { name: 'Your WhatsApp number' }).click();
  await expect.element(screen.getByRole('radio', { name: 'Your WhatsApp number' })).toBeChecked();
  // The message is looked for inside the tab panel, so one shown elsewhere on the page does not
  // count.
  await expect.element(screen.getByRole('tabpanel').getByText('Choose a number')).toBeVisible();
  await screen.getByRole('radio', { name: official }).click();
  await press('Save');
  await expect
    .poll(() => sent('upsertCheckoutChannel'))
    .toMatchObject([{ channel: 'dravik', whatsappCustomerNumber: null }]);
});

test('a role without rights for add-ons can use all other tabs, in any order', async () => {
  const { screen, openTab, press, says, sent } = await openCheckout(undefined, ({ service }) => {
    // The two features are refused in the answer about the user, before any tab asks for them.
    const permissions = ['CHECKOUT_ADDON', 'CAMPAIGN_MOBILE'].map((key) => ({
      read: false,
      upsert: false,
      reorder: false,
      feature: { key },
    }));
    service.on('campaignUser', reply(200, JSON.stringify({ data: { campaignUser: { permissions } } })));
  });
  await openTab('Add-ons');
  await says("You don't have access");
  // Without the right, Reorder leads to a message that is closed with OK. The tabs after it must
  // still open and save.
  await press('Reorder');
  await press('OK');
  // This pairs each tab with the end of its operation's name, so Address stands for
  // `upsertCheckoutForm`. WhatsApp has to remain last: the checks after the loop look at the tab
  // that it leaves open.
  const saves = { Address: 'Form', Settings: 'Settings', Verification: 'Mobile', WhatsApp: 'Channel' };
  for (const [tab, name] of Object.entries(saves)) {
    await openTab(tab);
    await press('Save');
    await expect.poll(() => sent(`upsertCheckout${name}`)).toHaveLength(1);
  }
  // The tab was opened, yet no add-ons were asked for, and the choice of numbers is absent from
  // the WhatsApp tab.
  expect(sent('checkoutAddons')).toEqual([]);
  expect(screen.getByRole('combobox').elements()).toEqual([]);
  await press('+ Add number');
  await says(/^Your role doesn't allow this/);
});

test('25 add-ons come ten at a time, and keep the order into which they are dragged', async () => {
  const { screen, service, openTab, press, button, sent } = await openCheckout('Add-ons');
  await expect
    .poll(() => {
      // The browser limits this to the end of the list. Repeating it in the poll reaches the new
      // end after each page, until the last add-on appears.
      scroller().scrollTop = 1e6;
      return screen.getByText('Donation').elements();
    })
    .toHaveLength(1);
  // The 25 add-ons fill pages of 10, 10 and 5. Then one request for 3 × 10 = 30 loads them again
  // in one piece.
  expect(sent('checkoutAddons').map(({ page, perPage }) => [page, perPage])).toEqual([
    [1, 10],
    [2, 10],
    [3, 10],
    [1, 30], // nobody has told whether some have moved from one page to another
  ]);
  // Only now: a page that is on its way while the order is saved is asked for again.
  scroller().scrollTop = 0;
  await press('Reorder');
  await userEvent.dragAndDrop(button('Move Greeting card'), button('Move Gift wrapping'), { steps: 10 });
  // The second add-on is dragged above the first, so only these two ids change places.
  const [first, second, ...others] = idsOf(demo.checkoutAddons);
  const order = [second, first, ...others];
  await expect.poll(() => idsOf(service.data.checkoutAddons)).toEqual(order);
  // Leaving the tab and returning shows that the order is kept beyond the list in which it was
  // dragged.
  await openTab('Settings');
  await openTab('Add-ons');
  await expect.element(button(/^Move /).first()).toHaveAccessibleName('Move Greeting card');
});

test('the last add-ons stay though they could not be loaded together with the others', async () => {
  const { screen, service, says, sent } = await openCheckout('Add-ons');
  // Only the combined load of 30 is refused; the pages of ten get their usual answer. This relies
  // on the request being in `sent` before its handler runs.
  service.on('checkoutAddons', (answer) =>
    sent('checkoutAddons').at(-1)!.perPage === 30 ? refuse('Not now')(answer) : answer(),
  );
  await expect
    .poll(() => {
      scroller().scrollTop = 1e6;
      return screen.getByText('Donation').elements();
    })
    .toHaveLength(1);
  // The check of the list comes after the message, when the refusal has already been dealt with.
  await says('Error: Not now');
  expect(screen.getByText('Donation').elements()).toHaveLength(1);
});

test('a new add-on leads on to its options, and what is typed in it survives a look at them', async () => {
  const { screen, openTab, press, confirm, button, field, sent, events, service } = await openCheckout('Add-ons');
  await press('New add-on');
  await press('Create');
  await expect.element(screen.getByText('Enter a name')).toBeVisible();
  await field('Name').fill(' Ribbon ');
  await press('Create');
  await expect.element(screen.getByRole('heading', { name: 'Edit Ribbon' })).toBeVisible();
  expect(sent('upsertCheckoutAddon')).toEqual([{ ...store, id: null, name: 'Ribbon', desc: '', status: 'active' }]);
  expect(events).toContainEqual([
    'track',
    'Checkout Addon Created',
    expect.objectContaining({
      'Checkout Addon Id': idOf(service.data.checkoutAddons, 'Ribbon'),
      'Checkout Addon Name': 'Ribbon',
    }),
  ]);
  await press('+ Add option');
  await screen.getByRole('textbox', { name: 'Name' }).fill('Silk');
  await field('Charge').fill('12');
  await press('Create');
  // No status was chosen for the option, and it starts as inactive, whereas the new add-on was
  // sent as active.
  await expect.element(button('Silk Inactive')).toBeVisible();

  await openTab('Details');
  // "Bow" is not saved yet when the tabs are changed, so the two tabs must share what has been
  // typed.
  await field('Name').fill('Bow');
  await openTab('Options');
  await openTab('Details');
  await expect.element(field('Name')).toHaveValue('Bow');
  await press('Save');
  await expect.poll(() => service.data.checkoutAddons.rows.at(-1)).toMatchObject({ name: 'Bow' });
  await press('Gift wrapping Active');
  await press('Delete');
  await confirm('Remove');
  await expect.element(screen.getByText('Greeting card')).toBeVisible();
  expect(screen.getByText('Gift wrapping').elements()).toEqual([]);
  const deleted = {
    'Checkout Addon Id': idOf(demo.checkoutAddons, 'Gift wrapping'),
    'Checkout Addon Name': 'Gift wrapping',
  };
  expect(events).toContainEqual(['track', 'Checkout Addon Deleted', expect.objectContaining(deleted)]);
});

test('an option with a broken price can be renamed, and get a whole one', async () => {
  const { screen, openTab, press, button, field, sent, confirm } = await openCheckout('Add-ons');
  const name = screen.getByRole('textbox', { name: 'Name' });
  await press('Greeting card Active');
  await openTab('Options');
  await press('Small card Active');
  await name.fill('Tiny card');
  await press('Save');
  await press('Tiny card Active');
  // The price has a fraction. Renaming the option must send 15.5 again, neither rounded nor cut to
  // 15, before a whole 150 replaces it.
  await expect.element(field('Charge')).toHaveValue('15.5');
  await field('Charge').fill('150');
  await press('Save');
  await expect.poll(() => sent('upsertCheckoutAddonOption').map(({ rate }) => rate)).toEqual([15.5, 150]);
  await press('Tiny card Active');
  await press('Delete');
  await confirm('Remove');
  await expect.poll(() => screen.getByRole('listitem').elements()).toHaveLength(1);
  await expect.element(button('Tiny card Active')).not.toBeInTheDocument();
});

test('a checkout setting without a record is empty, and a silent failure is told in the words of a load', async () => {
  const { login, service } = await logIn();
  const checkout = login.get(CheckoutRepo);
  service.data.checkoutMinimumOrder.rows = [];
  // Each call asks the repository anew, so the load after the save reads what has been stored. A
  // missing record gives an empty id and note, and null only for the amount.
  const load = () => firstValueFrom(checkout.getMinOrderDetails({ storeId: 11 }));
  expect(await load()).toEqual({ id: '', amount: null, note: '' });
  const save = () =>
    firstValueFrom(checkout.updateMinOrderDetails({ input: { storeId: 11, id: '', amount: '12.5', note: '' } }));
  await save();
  expect(await load()).toMatchObject({ amount: 12.5, note: '' });
  // The body is not an answer in the service's JSON form, so it holds no message to show. The
  // general text for a failed load is used, though this is a save.
  service.on('upsertCheckoutMinimumOrder', reply(400, 'Proxy'));
  await expect(save()).rejects.toThrow('Failed to load data, try again');
});
