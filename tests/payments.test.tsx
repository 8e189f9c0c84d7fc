/*
 * Checks the settings of the ways to pay, from the fields on the page to what is sent and stored.
 * Most tests go through openPayments, which prepares the service's data before the pages are used,
 * then type, save and compare the request with what was typed. The last test works on PaymentRepo
 * without pages, saving and loading one provider after another. The shared state is
 * service.data.paymentModes, whose rows are found by provider id: a test that changes them decides
 * what the next load brings.
 */
import { firstValueFrom } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { PaymentRepo, providers, type ProviderId } from '../src/store/payment/PaymentRepo.ts';
import { logIn, openHome, pressBack, wait, type Setup } from './openApp.tsx';

/** Goes to the ways to pay from the home page, and to the settings of one. All take the store's currency. */
async function openPayments(method?: string, prepare?: (setup: Setup) => void) {
  const app = await openHome((setup) => {
    // An empty list puts no limit on a provider. It is emptied before prepare runs, so that a test
    // can still limit one, as is done with POLi further down.
    for (const provider of setup.service.data.paymentProviders) provider.currencies = [];
    prepare?.(setup);
  });
  await app.press('Payments');
  if (method) await app.press(`Settings ${method}`);
  return app;
}

/** What the store has set for a way to pay. */
const settingsOf = ({ service }: Pick<Setup, 'service'>, id: number) =>
  service.data.paymentModes.rows.find(({ providerId }) => providerId === id)!;

/**
 * Labels on the page, each with the variable that its value is sent as.
 */
const name = { 'Display name': 'displayName', 'Description (optional)': 'description' };
/**
 * Shared by the methods that use just these labels. Flutterwave adds two of its own, and the
 * others bring a complete set.
 */
const keys = {
  'Publishable key': 'livePublishableKey',
  'Secret key': 'liveSecretKey',
  'Test publishable key': 'testPublishableKey',
  'Test secret key': 'testSecretKey',
};

// A row gives the method, the operation that has to be sent and the variable behind each label.
// Spellings such as liveMerchentKey are those of the request, and the pattern for masked fields
// below relies on them too, so they cannot be changed here alone.
test.each<[method: string, operation: string, fields: Record<string, string>]>([
  ['Stripe', 'upsertStripe', keys],
  ['Razorpay', 'upsertRazorpay', keys],
  ['Paystack', 'upsertPaystack', keys],
  [
    'Flutterwave',
    'upsertFlutterwave',
    { ...keys, 'Encryption key': 'liveEncryptionKey', 'Test encryption key': 'testEncryptionKey' },
  ],
  [
    'PayPal',
    'upsertPayPal',
    {
      'Client key': 'livePublishableKey',
      'Secret key': 'liveSecretKey',
      'Test client key': 'testPublishableKey',
      'Test secret key': 'testSecretKey',
    },
  ],
  [
    'Midtrans',
    'upsertMidtrans',
    {
      'Client key': 'liveClientKey',
      'Server key': 'liveServerKey',
      'Test client key': 'testClientKey',
      'Test server key': 'testServerKey',
    },
  ],
  [
    'Paytm',
    'upsertPaytm',
    {
      'Merchant ID': 'liveMerchentId',
      'Merchant key': 'liveMerchentKey',
      'Test merchant ID': 'testMerchentId',
      'Test merchant key': 'testMerchentKey',
    },
  ],
])('%s has exactly its fields, and its secrets are nowhere else', async (method, operation, fields) => {
  // Spied on before the app opens, so that what is logged on the way is searched for secrets as
  // well.
  const log = vi.spyOn(console, 'error');
  const { screen, events, keyValues, press, field, toggle, says, sent } = await openPayments(method, ({ service }) => {
    // With nothing set, both switches start off, and one tap each turns them on. Only then are the
    // live and the test keys on the page together.
    service.data.paymentModes.rows = [];
  });
  await toggle('Enabled').click();
  await toggle('Test mode').click();
  const all = { ...name, ...fields };
  const inputs = screen.getByRole('textbox').elements() as HTMLInputElement[];
  // Takes aria-label where there is one, otherwise the first label element. An input with neither
  // would throw here.
  const labels = inputs.map((input) => input.ariaLabel ?? input.labels![0]!.textContent);
  // Sorted on both sides, because the set of fields counts and not their order. The webhook
  // address is added by hand, as it is shown but not sent.
  expect(labels.toSorted()).toEqual([...Object.keys(all), 'Webhook address'].toSorted());

  await press('Save');
  // Two fields bring no message: the optional description and the webhook address. Stripe, for
  // one, has 2 names, 4 keys and the webhook, so 7 labels and 5 messages.
  expect(screen.getByText(/^Enter /).elements()).toHaveLength(labels.length - 2);
  // The spaces around each value have to be gone from the request. As a value contains the name of
  // its variable, one that is sent under another name is found out.
  for (const [label, variable] of Object.entries(all)) await field(label).fill(` my ${variable} `);
  // Secrets are text fields drawn as dots, which is why they were found by the role textbox; an
  // input of type password has no such role.
  const masked = inputs.filter((input) => getComputedStyle(input).getPropertyValue('-webkit-text-security') === 'disc');
  expect(
    masked.map(({ value }) => value).filter((value) => !/(Secret|Server|Encryption|Merchent)Key/.test(value)),
  ).toEqual([]);
  // The check above finds fields that are masked needlessly, this one secrets left readable: one
  // live and one test secret, and for Flutterwave two encryption keys more.
  expect(masked).toHaveLength(method === 'Flutterwave' ? 4 : 2);

  await press('Save');
  const typed = Object.fromEntries(Object.values(all).map((variable) => [variable, `my ${variable}`]));
  // toEqual also fails on a value that does not belong to this method. A single request shows that
  // the first tap on Save, with the fields still empty, sent nothing.
  await expect
    .poll(() => sent(operation))
    .toEqual([{ campaignId: 1, storeId: 11, isEnabled: true, isTestMode: true, ...typed }]);
  await expect.element(screen.getByRole('heading', { name: 'Payments' })).toBeVisible();
  await says(/^Enabled$/);
  expect(events).toContainEqual(['track', 'Payment Gateway Configured', expect.anything()]);
  // Gathers the places where a typed key could linger. The pattern looks for values such as "my
  // liveSecretKey"; "my displayName" may be kept.
  const kept = JSON.stringify([events, [...keyValues], localStorage, log.mock.calls]);
  expect(kept).not.toMatch(/my (live|test)/);
});

test('who corrects a test key changes neither the mode nor the live keys that others have set since', async () => {
  const app = await openPayments('Razorpay', (setup) => void (settingsOf(setup, 7).isTestMode = true));
  const { field, press, sent } = app;
  await expect.element(field('Test secret key')).toBeVisible();
  const set = { isTestMode: false, livePublishableKey: 'new key', liveSecretKey: 'new secret' };
  // Plays a change made elsewhere: the page has already shown the old settings and is not told of
  // the new ones.
  Object.assign(settingsOf(app, 7), set);
  wait(20);
  await field('Test secret key').fill('corrected');
  await press('Save');
  // Only the test secret may come from this page. Sending the form as it was loaded would switch
  // test mode on again and bring back the old live keys.
  await expect.poll(() => sent('upsertRazorpay')).toMatchObject([{ ...set, testSecretKey: 'corrected' }]);
});

test('stored keys are shown at once, and survive switching test mode and the method itself off and on', async () => {
  const { press, field, toggle, sent, events } = await openPayments('PayPal', ({ service: { data } }) => {
    Object.assign(
      data.paymentModes.rows.find(({ providerId }) => providerId === 10)!,
      { displayName: '', description: null },
    );
  });
  // PayPal starts off and in test mode. Two taps on Enabled bring it back to off and one on Test
  // mode ends that, so both are false in the request.
  await toggle('Enabled').click();
  await expect.element(field('Test client key')).toHaveValue('demo-paypal-testPublishableKey');
  await toggle('Test mode').click();
  await toggle('Enabled').click();
  await press('Save');
  const stored = { testPublishableKey: 'demo-paypal-testPublishableKey', testSecretKey: 'demo-paypal-testSecretKey' };
  // The test keys have to go along although test mode is off, or saving would erase them. The live
  // key may be null, as a method that is off can be saved without its keys.
  await expect
    .poll(() => sent('upsertPayPal'))
    .toMatchObject([
      { ...stored, displayName: '', description: null, isEnabled: false, isTestMode: false, livePublishableKey: null },
    ]);
  await press('Settings PayPal');
  await toggle('Enabled').click();
  await toggle('Test mode').click();
  await expect.element(field('Test client key')).toHaveValue(stored.testPublishableKey);
  const told = { 'Payment Mode Provider Id': 10, 'Payment Mode Provider': 'paypal', 'Payment Mode In Test': false };
  expect(events).toContainEqual(['track', 'Payment Gateway Configured', expect.objectContaining(told)]);
});

test('only a webhook that is there can be copied', async () => {
  const copied: string[] = [];
  const app = await openPayments('Razorpay', ({ config }) => {
    // push returns the new length, which is at least 1, so this reports that the copy worked.
    config.phone.copy = async (text) => copied.push(text) > 0;
  });
  const { screen, button, press, toggle, says } = app;
  await press('Copy');
  await says('Copied to the clipboard');
  expect(copied).toEqual([settingsOf(app, 7).webhook]);
  await pressBack();
  await press('Settings Paystack');
  await toggle('Enabled').click();
  // Waits for the page before looking for the button, because elements() does not retry and finds
  // nothing on a page that is not there yet.
  await expect.element(screen.getByLabelText('Webhook address')).toHaveValue('');
  expect(button('Copy').elements()).toEqual([]);
});

test('POLi keeps an unknown currency until another one is chosen, and needs one', async () => {
  const { service, screen, press, field, toggle, says, sent } = await openPayments('POLi', (setup) => {
    settingsOf(setup, 14).merchantCurrencyCode = 'FJD';
  });
  const currency = screen.getByRole('combobox', { name: 'Currency' });
  await expect.element(currency).toHaveTextContent('FJD');
  // Saved without touching the currency: FJD has to go out as it came, although it is not one of
  // those on offer.
  await press('Save');
  await press('Settings POLi');
  await currency.click();
  await screen.getByRole('option', { name: 'New Zealand dollar' }).click();
  await field('Merchant code').fill('SS64');
  await field('Authentication code').fill('our secret');
  await press('Save');
  await expect
    .poll(() => sent('upsertPoliPay'))
    .toMatchObject([
      { merchantCurrencyCode: 'FJD' },
      { merchantCurrencyCode: 'NZD', merchantCode: 'SS64', authenticationCode: 'our secret' },
    ]);
  await expect.element(screen.getByRole('heading', { name: 'Payments' })).toBeVisible();
  // With nothing stored, POLi starts off and without a currency, so turning it on leaves a choice
  // to be made.
  service.data.paymentModes.rows = [];
  await press('Settings POLi');
  await toggle('Enabled').click();
  await press('Save');
  await says('Choose a currency');
  // Still the two requests from before, so the message held the third save back.
  expect(sent('upsertPoliPay')).toHaveLength(2);
});

test('paying later needs only a name', async () => {
  const { screen, press, field, toggle, says, sent, events } = await openPayments('Pay later');
  // A space is no name: the text is trimmed before it is checked.
  await field('Display name').fill(' ');
  await press('Save');
  await says('Enter a display name');
  await field('Display name').fill('On delivery');
  await field('Description (optional)').fill('');
  // Pay later was on until here, so the name was asked for while the method was in use. This tap
  // is what makes isEnabled false below.
  await toggle('Enabled').click();
  await press('Save');
  await expect.element(screen.getByRole('heading', { name: 'Payments' })).toBeVisible();
  const values = { displayName: 'On delivery', description: '', isEnabled: false };
  // toEqual leaves no room for a mode or for keys, which this method does not have.
  expect(sent('upsertPayLater')).toEqual([{ campaignId: 1, storeId: 11, ...values }]);
  const id = expect.any(Number);
  const told = { 'Payment Mode Id': id, 'Payment Mode Display Name': 'On delivery', 'Payment Mode Enabled': false };
  expect(events).toContainEqual(['track', 'Payment Gateway Configured', expect.objectContaining(told)]);
});

test('each way to pay says by its colour, too, whether it can be used', async () => {
  const { screen } = await openPayments();
  const colors = { Enabled: 'rgb(34, 197, 94)', Disabled: 'rgb(246, 127, 41)', 'Not set up': 'rgb(129, 136, 177)' };
  // Needs at least one method in each of the three states. Without exact, a longer text that
  // contains the word would match as well.
  for (const [state, color] of Object.entries(colors))
    await expect.element(screen.getByText(state, { exact: true }).first()).toHaveStyle({ color });
});

test('after a save the list stands where it was, and the home page asks for its steps again', async () => {
  const { screen, button, press, toggle, sent } = await openPayments(undefined, ({ service: { data } }) => {
    const [first] = data.paymentProviders;
    // Limited to AUD, POLi is listed only while it is switched on. The save below turns it off,
    // and its button goes.
    data.paymentProviders.find(({ name: poli }) => poli === 'POLi')!.currencies = ['AUD'];
    // A copy of the first provider under an id that the app has no settings for. It has to be
    // listed all the same, just without a Settings button.
    data.paymentProviders.push({ ...first!, providerId: 99, name: 'Newcomer', logoUrl: '', more: '' });
  });
  await expect.element(screen.getByText('Newcomer')).toBeInTheDocument();
  await expect.element(button('Learn more Newcomer')).toBeDisabled();
  expect(button('Settings Newcomer').elements()).toEqual([]);
  const list = button('Settings POLi').element().closest('main > div')!;
  // More than the list can scroll, so the browser stops at the lowest place, and that is read
  // back. If it were 0, the comparison after the save would prove nothing.
  list.scrollTop = 1e6;
  const place = list.scrollTop;
  await press('Settings POLi');
  await toggle('Enabled').click();
  await press('Save');
  await expect.element(screen.getByRole('heading', { name: 'Payments' })).toBeVisible();
  await expect.element(button('Settings POLi')).not.toBeInTheDocument();
  expect(place).toBeGreaterThan(0);
  expect(list.scrollTop).toBe(place);
  // The home page has asked for its steps before, so only a greater number shows that it asked
  // again.
  const before = sent('checklist').length;
  await pressBack();
  await expect.poll(() => sent('checklist').length).toBeGreaterThan(before);
});

/**
 * Object.keys gives strings, while the providers are addressed by number.
 */
const ids = Object.keys(providers).map(Number) as ProviderId[];

test.each(ids)('way to pay %i keeps exactly what is set for it', async (providerId) => {
  const { login } = await logIn();
  const payments = login.get(PaymentRepo);
  const load = (id = providerId) => firstValueFrom(payments.getPaymentDetails({ storeId: '11', providerId: id }));
  // map also passes the index, which load ignores. A second parameter added to load would receive
  // it.
  const loadOthers = () => Promise.all(ids.filter((id) => id !== providerId).map(load));
  const [before, others] = [await load(), await loadOthers()];

  // Each field gets a value that bears its own name, such as "new displayName", also fields that
  // this provider does not use. A value stored under a wrong name or for another provider is thus
  // found out. The two switches are then set to real booleans.
  const everything = Object.fromEntries(Object.keys(before).map((name) => [name, `new ${name}`]));
  const changed = { ...before, ...everything, isEnabled: true, isTestMode: true };
  await firstValueFrom(payments.addPayment({ ...changed, storeId: '11', providerId }));
  const after = await load();
  const { input } = providers[providerId];
  // Only the fields listed for this provider and the three common ones have to come back; the
  // others are not compared.
  const own = ['displayName', 'description', 'isEnabled', ...Object.keys(input)] as (keyof typeof after)[];
  for (const name of own) expect(after[name], name).toBe(changed[name]);
  expect(await loadOthers()).toEqual(others);

  // Saves what was loaded with one switch changed, and nothing else may change with it.
  await firstValueFrom(payments.addPayment({ ...after, isEnabled: false, storeId: '11', providerId }));
  expect(await load()).toEqual({ ...after, isEnabled: false });
});
