/*
 * Exercises settings repositories without going through their pages: the first three tests log in,
 * take a repository from that login and turn its streams into promises with firstValueFrom. The
 * service that comes with the login lets a test empty its rows, replace an answer or look at what
 * was received. The last test works from the outside instead, playing the host of a framed page
 * and talking to it over a message channel.
 */
import { firstValueFrom } from 'rxjs';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { ThemeRepo } from '../src/settings/theme/ThemeRepo.ts';
import { CheckoutRepo } from '../src/store/checkout/CheckoutRepo.ts';
import { PaymentRepo, providers, type ProviderId } from '../src/store/payment/PaymentRepo.ts';
import { drop, logIn, reply } from './openApp.tsx';

/**
 * Object keys come back as strings, so they are turned into numbers again before they serve as
 * provider ids.
 */
const ids = Object.keys(providers).map(Number) as ProviderId[];

test.each(ids)('way to pay %i keeps exactly what is set for it', async (providerId) => {
  const { login } = await logIn();
  const payments = login.get(PaymentRepo);
  const load = (id = providerId) => firstValueFrom(payments.getPaymentDetails({ storeId: '11', providerId: id }));
  const loadOthers = () => Promise.all(ids.filter((id) => id !== providerId).map(load));
  const [before, others] = [await load(), await loadOthers()];

  // Each field gets a text of its own, such as "new displayName", so that two swapped fields would
  // show up. Fields foreign to this provider are sent too, but the comparison below covers just
  // its own.
  const everything = Object.fromEntries(Object.keys(before).map((name) => [name, `new ${name}`]));
  const changed = { ...before, ...everything, isEnabled: true, isTestMode: true };
  await firstValueFrom(payments.addPayment({ ...changed, storeId: '11', providerId }));
  const after = await load();
  const { input } = providers[providerId];
  const own = ['displayName', 'description', 'isEnabled', ...Object.keys(input)] as (keyof typeof after)[];
  for (const name of own) expect(after[name], name).toBe(changed[name]);
  expect(await loadOthers()).toEqual(others);

  // Switching the provider off must keep the rest of its details, hence the comparison with the
  // whole record.
  await firstValueFrom(payments.addPayment({ ...after, isEnabled: false, storeId: '11', providerId }));
  expect(await load()).toEqual({ ...after, isEnabled: false });
});

test('a checkout setting without a record is empty, and a silent failure is told in the words of a load', async () => {
  const { login, service } = await logIn();
  const checkout = login.get(CheckoutRepo);
  service.data.checkoutMinimumOrder.rows = [];
  const load = () => firstValueFrom(checkout.getMinOrderDetails({ storeId: 11 }));
  expect(await load()).toEqual({ id: '', amount: null, note: '' });
  // The amount goes in as the text 12.5 and is expected back as a number.
  const save = () =>
    firstValueFrom(checkout.updateMinOrderDetails({ input: { storeId: 11, id: '', amount: '12.5', note: '' } }));
  await save();
  expect(await load()).toMatchObject({ amount: 12.5, note: '' });
  service.on('upsertCheckoutMinimumOrder', reply(400, 'Proxy'));
  await expect(save()).rejects.toThrow('Failed to load data, try again');
});

test('the list of web fonts learns nothing of the session', async () => {
  const { login, service } = await logIn();
  const load = () => firstValueFrom(login.get(ThemeRepo).getGoogleFont());
  expect(await load()).toHaveLength(1900);
  expect(service.received.find(({ operation }) => operation === 'webfonts')!.token).toBeUndefined();
  service.on('webfonts', drop());
  await expect(load()).rejects.toThrow(/offline/);
});

test('the credits page of the web application asks for the session, then for what the user picks', async () => {
  const origin = `http://web.localhost:${location.port}`;
  const frame = Object.assign(document.createElement('iframe'), {
    title: 'Credits',
    src: `${origin}/mobile.html#/credits`,
  });
  const said: unknown[] = [];
  // The port is handed over after the framed page has loaded; a message posted earlier could find
  // no listener there.
  frame.onload = () => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = ({ data }) => {
      said.push(JSON.parse(data));
      // The token answers the first message alone; the purchase that follows gets no reply.
      if (said.length === 1)
        port1.postMessage('{"action":"castova-mobile","payload":{"token":"T","platform":"android"}}');
    };
    frame.contentWindow!.postMessage('capturePort', origin, [port2]);
  };
  document.body.append(frame);
  await page
    .frameLocator(page.getByTitle('Credits'))
    .getByRole('button', { name: /^500 credits/ })
    .click();
  await expect
    .poll(() => said)
    .toEqual([
      { action: 'get-castova-mobile', payload: {} },
      { action: 'credit-add', payload: { productId: 'credits_500' } },
    ]);
  frame.remove();
});
