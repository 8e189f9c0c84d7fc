/*
 * Checks that a pack of credits is paid, credited and ended in the phone's store once, also when
 * the report fails, the store is busy or the payment takes days. A click in the web application's
 * frame leads to a purchase in the store plugin, then to a report to the service, and last to the
 * call that consumes the purchase. The plugin is replaced by play, whose list owned holds what was
 * bought and not yet consumed. It is shared by the whole file, so it is reset before each test and
 * must be empty again after it. The last test speaks to the frame directly through a message port.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CreditsUIPage } from '../src/credits/CreditsUIPage.tsx';
import { phone as browser } from '../src/phone/facilities.ts';
import { store } from '../src/phone/purchases.ts';
import { drop, openApp, openHome, pressBack, refuse, type Setup } from './openApp.tsx';
import { logInToWebApp, webAppHost } from './webApp.ts';

/** The phone's store as its plugin shows it: a call that comes too early ends the one before it without an answer. */
const play = vi.hoisted(() => {
  type Request = { productIdentifier: string; appAccountToken: string };
  type Owned = { productIdentifier: string; purchaseToken: string; appAccountToken: string; purchaseState: string };
  const refusal = (message: string, code = '') => Object.assign(new Error(message), { code });
  let calls = 0;
  // Each call takes a number and answers after 20 ms only if no other call has started since. If
  // call 2 starts 10 ms after call 1, call 1 never settles, so code that does not wait for one
  // call before making the next hangs here.
  const answer = async <T,>(run: () => T) => {
    const call = ++calls;
    await new Promise((done) => setTimeout(done, 20));
    return call === calls ? run() : new Promise<never>(() => {});
  };
  const play = {
    owned: [] as Owned[],
    /** What comes of the next purchase: it is paid, paid later, or refused with this code. */
    next: 'paid',
    plugin: {
      getProducts: () => answer(() => ({ products: [{}] })),
      purchaseProduct: ({ productIdentifier, appAccountToken }: Request) => {
        // Read when the purchase starts, not when it is answered, so a test can set the outcome of
        // the following one in the meantime.
        const { next } = play;
        return answer(() => {
          const isOwned = play.owned.some((other) => other.productIdentifier === productIdentifier);
          // A pack that was not consumed blocks another purchase of the same product, whoever
          // bought it.
          if (isOwned) throw refusal('Purchase is not purchased', 'ITEM_ALREADY_OWNED');
          if (next !== 'paid' && next !== 'pending') throw refusal('Purchase is not purchased', next);
          const purchaseState = next === 'paid' ? '1' : '2';
          const bought = { productIdentifier, appAccountToken, purchaseToken: crypto.randomUUID(), purchaseState };
          // The purchase is recorded before the pending case throws. The caller gets an error, yet
          // the purchase stays in owned with state 2 until a test marks it as paid.
          play.owned.push(bought);
          if (next === 'pending') throw refusal('Purchase is pending');
          return bought;
        });
      },
      getPurchases: ({ appAccountToken }: Request) =>
        answer(() => ({ purchases: play.owned.filter((other) => other.appAccountToken === appAccountToken) })),
      // Puts a new array in place of the old one, so tests have to read play.owned afresh at each
      // poll.
      consumePurchase: ({ purchaseToken }: { purchaseToken: string }) =>
        answer(() => void (play.owned = play.owned.filter((other) => other.purchaseToken !== purchaseToken))),
    },
  };
  return play;
});
// Vitest moves this call above the imports. That is why play is made in vi.hoisted: an ordinary
// constant would not be ready when the factory runs.
vi.mock('@capgo/native-purchases', () => ({ NativePurchases: play.plugin, PURCHASE_TYPE: { INAPP: 'inapp' } }));

beforeEach(() => void Object.assign(play, { owned: [], next: 'paid' }));
afterEach(() => expect.poll(() => play.owned).toEqual([])); // what is still being ended would reach the next test

const REPORT = 'initialAndroidInAppPurchaseCredit';
const cameToFront = () => document.dispatchEvent(new Event('visibilitychange'));
const thanks = 'Thank you! The credits are yours.';
const sorry = 'Something went wrong, Please try again';

async function openCredits(prepare?: (setup: Setup) => void) {
  const session = await logInToWebApp();
  const app = await openApp(
    {
      // The test's own preparation comes last, so it can replace the store that is set here.
      prepare: (setup) => {
        webAppHost(setup);
        setup.config.phone.store = store;
        prepare?.(setup);
      },
    },
    CreditsUIPage,
    { session },
  );
  const inside = page.frameLocator(app.screen.getByTitle('Credits'));
  // Copies the number at the start, so credited gives only what was added during the test.
  const { credits } = app.service.data.businesses.find({ id: 1 });
  return {
    ...app,
    buy: (count: number) => inside.getByRole('button', { name: new RegExp(`^${count} credits`) }).click(),
    /** A text in the frame can be tapped as soon as it is there. */
    hears: (text: string) => inside.getByText(text).click(),
    credited: () => app.service.data.businesses.find({ id: 1 }).credits - credits,
  };
}

test('a pack is credited once, and only then ended in the store', async () => {
  const { service, events, buy, hears, credited, sent } = await openCredits();
  // When the report arrives the store must still own the pack. Consumed earlier, it would be lost
  // if the report failed.
  service.on(REPORT, async (answer) => {
    expect(play.owned).toHaveLength(1);
    return answer();
  });
  await buy(250);
  // Coming to the front makes the app look for open purchases. A store call made for that now
  // would leave the running purchase without an answer.
  cameToFront();
  await hears(thanks);
  await expect.poll(() => play.owned).toEqual([]);
  cameToFront();
  await buy(250);
  await expect.poll(credited).toBe(500);
  expect(sent(REPORT)).toHaveLength(2);
  const pack = { Amount: '229.0', Credit: '250.0', 'Provider Product ID': 'credits_250' };
  for (const event of ['Android Credit Purchase Initiated', 'Android Credit Purchased'])
    expect(events).toContainEqual(['track', event, expect.objectContaining(pack)]);
});

test('nothing is said of a purchase that the user leaves, but one that the store refuses is told', async () => {
  const { events, buy, hears, sent } = await openCredits();
  play.next = 'USER_CANCELED';
  await buy(100);
  await expect.poll(() => events.flat()).toContain('Android Credit Purchase Initiated');
  play.next = 'ITEM_UNAVAILABLE';
  await buy(500);
  await hears(sorry);
  // The one error belongs to the second pack, so the purchase that the user cancelled is not
  // tracked as an error.
  const errors = events.filter((event) => String(event).includes('Purchase Error'));
  expect(errors).toEqual([
    ['track', 'Android Credit Purchase Error', expect.objectContaining({ Amount: '429.0', Code: 'ITEM_UNAVAILABLE' })],
  ]);
  expect(sent(REPORT)).toEqual([]);
});

test('what was paid and refused is credited when the user tries again, and not paid twice', async () => {
  const { service, buy, hears, credited } = await openCredits();
  const refusal = service.on(REPORT, refuse('Not now'));
  await buy(250);
  await hears(sorry);
  // The refused report leaves the purchase in the store, which is what lets the next try credit it
  // without a new payment.
  expect(play.owned).toHaveLength(1);
  refusal();
  await buy(250);
  await hears(thanks);
  await expect.poll(() => play.owned).toEqual([]);
  expect(credited()).toBe(250);
});

test('a pack that the store has not ended can be bought again at the second try', async () => {
  const { buy, hears, credited } = await openCredits();
  // Only the first attempt to consume fails. The pack is credited by then but still owned, so the
  // second try ends in an apology and clears it, and the third buys anew.
  vi.spyOn(play.plugin, 'consumePurchase').mockRejectedValueOnce(new Error('The store is busy'));
  await buy(250);
  await hears(thanks);
  await buy(250);
  await hears(sorry);
  await expect.poll(() => play.owned).toEqual([]);
  await buy(250);
  await hears(thanks);
  // Three tries make two credited packs; crediting the leftover again would give 750.
  expect(credited()).toBe(500);
});

test('a payment that takes days does not hold the user, and is credited when it has come', async () => {
  const { screen, buy, hears, credited } = await openCredits();
  play.next = 'pending';
  await buy(1000);
  await expect.element(screen.getByRole('dialog', { name: 'Please wait…' })).toBeVisible();
  await pressBack();
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  // Both events come before the store could answer a call made after the first one, which takes 20
  // ms. The second must neither cut that call off nor have the pack credited twice.
  cameToFront();
  play.owned[0]!.purchaseState = '1';
  cameToFront();
  await hears(thanks);
  expect(credited()).toBe(1000);
});

test("what was paid offline is reported at its buyer's next start, and at nobody else's", async () => {
  const { service, buy, hears, screen } = await openCredits(({ service: offline }) => void offline.on(REPORT, drop()));
  await buy(250);
  await hears(sorry);
  await screen.unmount();
  // The report never reached the service, so the purchase is now known only to play, which
  // outlives the unmounted app.
  expect(service.data.purchases.rows).toEqual([]);

  const start = (user: string) => openHome(({ config }) => void (config.phone.store = store), user);
  const other = await start('omar@castova.example');
  await expect.poll(() => other.sent('user')).toHaveLength(1);
  // Two running apps would share play and could cut off each other's calls, so this one ends
  // before the buyer's starts.
  await other.screen.unmount();
  const { sent } = await start('maya@castova.example');
  await expect.poll(() => sent(REPORT)).toMatchObject([{ productId: 'credits_250' }]);
  await expect.poll(() => play.owned).toEqual([]);
  expect(other.sent(REPORT)).toEqual([]);
});

test.for(['store', 'list of packs'])(
  'without a %s, the user hears at once that nothing can be bought',
  async (what) => {
    const { buy, hears } = await openCredits(({ config, service }) => {
      // The packs stand in the frame in both cases and can be clicked, so the apology has to come
      // from the app around it.
      if (what === 'store') config.phone.store = browser.store;
      else service.on('creditProducts', drop());
    });
    await buy(100);
    await hears(sorry);
    expect(play.owned).toEqual([]);
  },
);

test('a web application that cannot be reached can be tried again', async () => {
  let isOffline = true;
  const { press, says, buy, hears } = await openCredits(({ config }) => {
    const { fetch } = config;
    // The flag is read at each request, so clearing it is enough for the next try to go through.
    config.fetch = async (url, init) => {
      if (isOffline && url.includes('mobile.html')) throw new TypeError('Failed to fetch');
      return fetch(url, init);
    };
  });
  await says(/You seem to be offline/);
  isOffline = false;
  await press('Try again');
  await buy(100);
  await hears(thanks);
});

test('the credits page of the web application asks for the session, then for what the user picks', async () => {
  // The frame has another origin than the test page, so the two can exchange messages but not
  // reach into each other.
  const origin = `http://web.localhost:${location.port}`;
  const frame = Object.assign(document.createElement('iframe'), {
    title: 'Credits',
    src: `${origin}/mobile.html#/credits`,
  });
  const said: unknown[] = [];
  frame.onload = () => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = ({ data }) => {
      said.push(JSON.parse(data));
      // Only the first message, the request for the session, gets an answer. The choice of a pack
      // is just recorded.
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
