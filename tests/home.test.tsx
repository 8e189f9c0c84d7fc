/*
 * Checks the home page as the place where everything meets: targets that come from the phone, the
 * shared message, the figures, roles, the push service and the verification of an address. A test
 * hands openHome a function that changes the configuration, the stored session or the service
 * before the page starts, then acts as the user or, through `outside`, as the phone. Answers are
 * held back with delay and a promise that the test resolves, which fixes the order in which things
 * happen. Pages below the topmost one stay in the document, so the number of `main` elements tells
 * how many are open.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { LoginPage } from '../src/auth/LoginPage.tsx';
import { useBaseState } from '../src/base/useBaseState.ts';
import { HomePage } from '../src/home/HomePage.tsx';
import {
  createOutside,
  delay,
  demo,
  drop,
  leaveFor,
  lose,
  openApp,
  openHome,
  pressBack,
  reply,
  type Setup,
} from './openApp.tsx';

type App = Awaited<ReturnType<typeof openHome>>;

/** The home page with a button that opens it anew. */
function Home() {
  const { pushNamedAndRemoveUntil } = useBaseState();
  return (
    <>
      <button onClick={() => pushNamedAndRemoveUntil('/homeScreen', { isFromLogin: true })}>Open anew</button>
      <HomePage isFromLogin />
    </>
  );
}

/**
 * The first row of the demo orders. Titles show its `orderId`, while the notification below
 * carries its `id`.
 */
const newest = demo.orders.rows[0]!;
const order = { order_id: newest.id, store_id: '11', campaign_id: '1' };
const poll = { screen: 'poll_voters', poll_id: demo.polls.rows[0]!.id };

// Each row names the way in, the title of the page it leads to and the call that plays it. The new
// order comes as a JSON string with its data nested in `additionalData`, the opened notification
// as an object.
test.each<[string, string, (outside: ReturnType<typeof createOutside>['outside']) => void]>([
  ['an app link', 'Tags', ({ link }) => link('https://app.castova.example/shop/settings/tags')],
  ['an opened notification', 'Poll', ({ opened }) => opened({ data: poll })],
  [
    'a new order',
    `Order ${newest.orderId}`,
    (phone) => phone.order(JSON.stringify({ additionalData: { data: order } })),
  ],
  ['an action of the icon', 'Orders', ({ tap }) => tap('action_main')],
])('%s opens its page once, whenever it comes', async (_, title, enter) => {
  // One `outside` serves both apps of the test: `prepare` connects it to the first and, after that
  // one is unmounted, to the second.
  const { outside, prepare } = createOutside();
  const expectOnce = async (app: App) => {
    await app.isAt(title);
    // A single Back has to lead home. If the target had been opened twice, a second copy would
    // still cover the page here.
    await pressBack();
    await app.isAt('Castova');
    await expect.element(app.screen.getByRole('button', { name: 'Share' })).toBeVisible();
    expect(document.querySelectorAll('main')).toHaveLength(1);
  };

  // Before the login
  const app = await openApp({ user: null, prepare }, LoginPage);
  // Nobody is logged in yet, so the target has to be kept until the login below has succeeded.
  enter(outside);
  await app.screen.getByLabelText('Email').fill('maya@castova.example');
  await app.screen.getByLabelText('Password').fill('castova-demo');
  await app.screen.getByRole('button', { name: 'Log in' }).click();
  await expectOnce(app);
  await app.screen.unmount();

  // While the home page loads, and after it was opened anew
  const other = await openApp({ prepare }, Home);
  // The answer for the user is held until resolve, so the target surely arrives while the page
  // that was opened anew is still loading.
  const late = Promise.withResolvers<void>();
  other.service.on('user', delay(late.promise));
  await other.screen.getByRole('button', { name: 'Open anew' }).click();
  enter(outside);
  late.resolve();
  await expectOnce(other);
});

test('a notification opens pages of the product inside, and others where their address is seen', async () => {
  const { outside, prepare } = createOutside();
  const app = await openHome(prepare);
  const news = (url: string) => outside.opened({ data: { screen: 'whats_new', title: 'News', url } });
  // This host only begins like the product's; its domain is elsewhere.example. A comparison of the
  // beginning would open it inside, so the test expects it to be handed to openUrl with no page
  // added.
  news('https://castova.example.elsewhere.example/login');
  await expect.poll(() => app.events).toContainEqual(['openUrl', 'https://castova.example.elsewhere.example/login']);
  expect(document.querySelectorAll('main')).toHaveLength(1);
  news('https://www.castova.example/whats-new');
  await app.isAt('News');
});

const tags = 'https://app.castova.example/shop/settings/tags';

test('all that comes at once is followed, as soon as the rights are known', async () => {
  const { outside, prepare } = createOutside();
  const late = Promise.withResolvers<void>();
  const app = await openHome((setup) => {
    prepare(setup);
    // As long as this answer is held, nobody knows what the role may do. The poll opens without
    // it, though it came last, while the link and the action of the icon wait.
    setup.service.on('campaignUser', delay(late.promise));
  }, 'sam@castova.example');
  await expect.element(app.screen.getByRole('button', { name: 'Share' })).toBeVisible();
  outside.link(tags); // which the role doesn't allow
  outside.tap('action_main');
  // Here the poll comes without the `data` around it that the other tests use, and has to be
  // understood as well.
  outside.opened(poll);
  await app.isAt('Poll');
  late.resolve();
  await app.isAt('Orders');
  // From the top the user meets Orders, then the refusal of the link, then the poll.
  await pressBack();
  await expect.element(app.screen.getByText(/^Your role doesn't allow this/)).toBeVisible();
  await pressBack();
  await app.isAt('Poll');
  // The home page and the poll; the refused link has left no page behind.
  expect(document.querySelectorAll('main')).toHaveLength(2);
});

test('a target opens over menus and dialogs, and what was typed in these is there when the user comes back', async () => {
  const { outside, prepare } = createOutside();
  const app = await openHome(prepare);
  const { screen } = app;
  await screen.getByRole('button', { name: 'Edit message' }).click();
  await screen.getByLabelText('Message').fill('Spring is here');
  outside.link(tags);
  await app.isAt('Tags');
  // The dialog was covered and not closed, so the text typed into it, which was not saved, is
  // still there.
  await pressBack();
  await expect.element(screen.getByLabelText('Message')).toHaveValue('Spring is here');
  await pressBack();

  await screen.getByRole('button', { name: 'Products', exact: true }).click();
  await screen.getByRole('button', { name: 'Menu' }).click();
  await expect.element(screen.getByRole('menu')).toBeVisible();
  // A menu is treated differently from the dialog above: it closes when the target opens, and Back
  // leads to the page it belonged to.
  outside.link(tags);
  await app.isAt('Tags');
  await expect.element(screen.getByRole('menu')).not.toBeInTheDocument();
  await pressBack();
  await app.isAt('Products');
});

test('a page that closes after a save does not take along what was opened over it', async () => {
  const { outside, prepare } = createOutside();
  const app = await openHome(prepare);
  const { screen, service } = app;
  await screen.getByRole('button', { name: 'Tags' }).click();
  await screen.getByRole('button', { name: 'Add tag' }).click();
  await screen.getByLabelText('Name').fill('Spring');
  await screen.getByRole('radio', { name: 'cyan' }).click();
  const late = Promise.withResolvers<void>();
  // Holding the answer leaves time to open Orders over the page that is still saving.
  service.on('upsertTag', delay(late.promise));
  await screen.getByRole('button', { name: 'Create' }).click();
  outside.tap('action_main');
  await app.isAt('Orders');
  late.resolve();
  // Four pages are open before the answer: home, Tags, the new tag and Orders. Only the saving
  // page may go, from beneath Orders, which leaves three.
  await expect.poll(() => document.querySelectorAll('main').length).toBe(3);
  await app.isAt('Orders');
  await pressBack();
  await app.isAt('Tags');
});

test('what is opened after the login has expired is followed after the next one', async () => {
  const { outside, prepare } = createOutside();
  const app = await openHome(prepare);
  const { screen, service } = app;
  await expect.poll(() => app.sent('versions')).toHaveLength(1); // the last thing that the page asks for
  await app.answered(); // else what is refused covers the page before the tap
  // The service forgets the sessions while the app still believes itself logged in. It learns of
  // this with its next request, which the tap on the notifications causes.
  service.data.sessions.clear();
  await screen
    .getByRole('button', { name: /^Notifications/ })
    .first()
    .click();
  await expect.element(screen.getByRole('dialog')).toBeVisible();
  // The link arrives while the dialog already asks for a new login, and has to outlast that login.
  outside.link(tags);
  await screen.getByRole('dialog').getByRole('button', { name: 'Log in' }).click();
  await screen.getByLabelText('Email').fill('maya@castova.example');
  await screen.getByLabelText('Password').fill('castova-demo');
  await screen.getByRole('button', { name: 'Log in' }).click();
  await app.isAt('Tags');
});

test('the store is shared with one message, which the user can change', async () => {
  const shared: string[] = [];
  const app = await openHome(({ config }) => {
    // The comma expression records the text and then reports 'shared', so the list holds the texts
    // in the order of the taps.
    const shareText = async (text: string) => (shared.push(text), 'shared' as const);
    config.phone = { ...config.phone, shareText };
  });
  const { screen, service, button } = app;
  const message = screen.getByLabelText('Message');
  // A function, as the rows have to be read anew after each save.
  const stored = () => service.data.quickReplies.rows.filter(({ type }) => type === 'share');
  const text = 'Hello! Have a look at our online store: https://shop.castova.example/corner-garden\n\nThank you!';
  await button('Share').click();
  await expect.poll(() => shared).toEqual([text]);

  // Without a network nothing is made that might be there already.
  await button('Edit message').click();
  await expect.element(message).toHaveValue(text);
  // `on` gives back a function that takes the handler away again. The dialog already shows its
  // text, so what fails now is the question that Save asks before it writes.
  const reconnect = service.on('quickReplies', drop());
  await message.fill('Come and see!');
  await button('Save').click();
  await expect.element(screen.getByText(/offline/)).toBeVisible();
  // If what is stored cannot be read, nothing is written, since a second message could come into
  // being beside the first.
  expect(app.sent('upsertQuickReply')).toEqual([]);
  reconnect();
  await button('Save').click();
  await expect.element(message).not.toBeInTheDocument();
  await button('Share').click();
  await expect.poll(() => shared).toHaveLength(2);

  await button('Edit message').click();
  await expect.element(message).toHaveValue('Come and see!');
  // Somebody else changes the message while the dialog is open with the former text. Saving
  // without having typed anything must not put that text back over the new one.
  Object.assign(stored()[0]!, { name: '', message: 'By a colleague' });
  await button('Save').click();
  await expect.element(message).not.toBeInTheDocument();
  expect(stored()).toMatchObject([{ message: 'By a colleague' }]);

  await button('Edit message').click();
  // Blanks alone count as no message. The dialog stays open and can be corrected.
  await message.fill('  ');
  await button('Save').click();
  await expect.element(screen.getByText('Enter a message')).toBeVisible();
  await message.fill('Spring is here');
  await button('Save').click();
  await expect.element(message).not.toBeInTheDocument();
  await button('Share').click();
  await expect.poll(() => shared).toEqual([text, 'Come and see!', 'Spring is here']);

  // In contrast to drop, the change does reach the service here and just its answer is missing, as
  // the stored row shows at the end.
  service.on('upsertQuickReply', lose());
  await button('Edit message').click();
  await message.fill('Summer is here');
  await button('Save').click();
  await expect.element(screen.getByText(/No answer has come/)).toBeVisible();
  await button('Close').click();
  await button('Share').click();
  // Although the save seemed to fail, sharing uses the text that the service now has, not the one
  // known before.
  await expect.poll(() => shared.at(-1)).toBe('Summer is here');
  // There is still a single row, so the saves changed it instead of adding others. The name
  // emptied above has also been filled again.
  expect(stored()).toMatchObject([{ name: 'Hello', message: 'Summer is here' }]);
});

test('as long as the message is unknown, it is neither changed nor shared as another one', async () => {
  const shared: string[] = [];
  const { screen, service, press } = await openHome((setup) => {
    setup.config.phone.shareText = async (text) => (shared.push(text), 'shared');
    // There is a message, but the question for it fails. Sharing a standard text now would pass
    // over the one that the user once wrote.
    setup.service.data.quickReplies.save({ campaignId: 1, name: 'Hello', message: 'Come and see!', type: 'share' });
    setup.service.on('quickReplies', drop());
  });
  await press('Share');
  await expect.element(screen.getByText(/offline/).first()).toBeVisible();
  await press('Edit message');
  const dialog = screen.getByRole('dialog');
  await expect.element(dialog.getByText(/offline/)).toBeVisible();
  // Without a Save button the unknown message cannot be overwritten by accident.
  expect(dialog.getByRole('button', { name: 'Save' }).elements()).toEqual([]);

  // This handler lets the service answer as usual and takes the place of the one that dropped the
  // request.
  service.on('quickReplies', (answer) => answer());
  await press('Try again');
  await expect.element(screen.getByLabelText('Message')).toHaveValue('Come and see!');
  await press('Close');
  await press('Share');
  // One entry for two taps on Share: the first, without a network, shared nothing.
  await expect.poll(() => shared).toEqual(['Come and see!']);
});

test('a message that comes late is shared with nobody when the user has gone on', async () => {
  const shared: string[] = [];
  const late = Promise.withResolvers<void>();
  const app = await openHome(({ config, service }) => {
    config.phone.shareText = async (text) => (shared.push(text), 'shared');
    service.on('quickReplies', delay(late.promise));
  });
  const { press } = app;
  await press('Share');
  // The pattern is open at the front because the button can carry a number before its name.
  await press(/Orders$/);
  await app.isAt('Orders');
  late.resolve();
  // The page below is inert while Orders covers it. Once its button has stopped loading, the late
  // answer has been dealt with; checking earlier would find an empty list whatever happens next.
  await expect.poll(() => document.querySelector('[inert] .MuiButton-loading')).toBeNull();
  await press('Back');
  expect(shared).toEqual([]);
  await press('Share');
  // The abandoned tap is forgotten and does not block the button: a new one shares exactly once.
  await expect.poll(() => shared).toHaveLength(1);
});

test('what a role does not allow is said, and nothing is sent', async () => {
  const denied = { read: false, upsert: false, delete: false, reorder: false };
  const permissions = ['STORE_DASHBOARD', 'PRODUCT', 'TICKET'].map((key) => ({ ...denied, feature: { key } }));
  const app = await openHome(({ service }) => {
    // The handler takes the service's own answer and adds refusals to it, so all other rights of
    // the role stay as they are.
    service.on('campaignUser', async (answer) => {
      const { data } = await (await answer()).json();
      data.campaignUser.permissions.push(...permissions);
      return Response.json({ data });
    });
  }, 'sam@castova.example');
  const { screen, service } = app;
  await expect.element(screen.getByText("Your role doesn't allow this", { exact: false })).toBeVisible();
  await expect.poll(() => app.sent('versions')).toHaveLength(1); // the last thing that the page asks for
  await app.answered();
  // Taken when the page has come to rest, so that whatever is received from here on is due to the
  // taps.
  const before = service.received.length;
  for (const name of ['Edit message', 'Checkout', 'Inventory', 'Ticket status']) {
    await screen.getByRole('button', { name }).click();
    await screen.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
    // The dialog has to stand for the page: had one opened behind it, there would be a second
    // `main`.
    expect(document.querySelectorAll('main')).toHaveLength(1);
  }
  expect(service.received.slice(before)).toEqual([]);
  // The figures are not even asked for at the start when the role may not see them.
  expect(app.sent('storeDashboard')).toEqual([]);
  // Shipping is not among the refused features and shows that the other buttons still work.
  await screen.getByRole('button', { name: 'Shipping' }).click();
  await app.isAt('Shipping');
});

test('the page is there when only the business can be loaded', async () => {
  const app = await openHome(({ service }) => {
    // The request for the user, which brings the business, is missing from this list on purpose
    // and is answered as usual.
    const others = ['campaignUser', 'orders', 'quickReplies', 'storeDashboard', 'documentLinks', 'notifications'];
    for (const operation of [...others, 'appVersionUpdateType', 'checklist']) service.on(operation, drop());
  });
  await app.screen.getByRole('button', { name: 'Store help' }).click();
  await expect
    .element(app.screen.getByTitle('Store help'))
    .toHaveAttribute('src', 'https://www.castova.example/help/store');
});

test('without the business the menu still leads on', async () => {
  // The status 500 is told apart from a missing network, which the other tests recognise by the
  // word offline.
  const app = await openHome(({ service }) => void service.on('user', reply(500, '')));
  await expect.element(app.screen.getByText('Error: Failed to load data, try again')).toBeVisible();
  await app.screen.getByRole('button', { name: 'Account' }).click();
  await app.screen.getByRole('button', { name: 'My profile' }).click();
  await expect.element(app.screen.getByRole('button', { name: 'Log out' })).toBeVisible();
});

test.each([
  ['on demand', (app: App) => app.press('Try again')],
  ['when the user comes back', () => document.dispatchEvent(new Event('visibilitychange'))],
])('after a start without a network, all is loaded again %s', async (_, again) => {
  // Looked up at each request, so one assignment brings the network back for an app that is
  // already running.
  let isOnline = false;
  const app = await openHome(({ config, service }) => {
    service.data.products.rows = [];
    config.fetch = async (...request) => {
      if (isOnline) return service.fetch(...request);
      // fetch itself rejects with a TypeError when there is no network, so the app meets the same
      // kind of error as in a browser.
      throw new TypeError('Failed to fetch');
    };
  });
  await expect.element(app.button('Try again')).toBeVisible();
  isOnline = true;
  await again(app);
  await expect.element(app.button(/Add your first product/)).toBeVisible();
  await expect.element(app.screen.getByText('Net revenue')).toBeVisible();
  // The failed requests did not get as far as the service and are not counted. One request
  // therefore means that the reload asked once, not twice.
  await expect.poll(() => app.sent('campaignUser')).toHaveLength(1);

  // Emptying the array in place keeps it the one that the service writes to, and lets the counts
  // below start at zero.
  app.service.received.length = 0;
  leaveFor(10);
  await expect.poll(() => app.sent('user')).toHaveLength(1);
  await app.answered();
  // Counted again after everything has been answered, because a repeated request could come after
  // the first check.
  expect(app.sent('user')).toHaveLength(1);
});

test.each<[string, (setup: Setup) => void]>([
  [
    'a full phone',
    ({ config }) => (config.phone.preferences.set = () => Promise.reject(new Error('The disk is full'))),
  ],
  [
    'a session without a business',
    ({ keyValues }) => {
      // openHome has already stored the session when this runs, so it can be read, stripped of its
      // business and written back.
      const { token, user } = JSON.parse(keyValues.get('session')!);
      keyValues.set('session', JSON.stringify({ token, user, business: null }));
    },
  ],
])('%s does not keep the page from the user', async (_, prepare) => {
  const { screen } = await openHome(prepare);
  await expect.element(screen.getByText('Corner Garden')).toBeVisible();
});

test('for a business that may not be set up yet, nothing is done by itself', async () => {
  const { outside, prepare } = createOutside();
  const app = await openHome((setup) => {
    prepare(setup);
    const { businesses, products } = setup.service.data;
    // Null is neither yes nor no: it is not known whether the setup was completed, and the app has
    // to hold back as if it were not.
    Object.assign(businesses.find({ id: 1 }), { isbizSetupCompleted: null });
    products.rows = [];
  }, 'asha@castova.example');
  outside.link(tags);
  await expect.element(app.button(/Add your first product/)).toBeVisible();
  // Something that must not happen gives no signal to wait for, so the test allows it a tenth of a
  // second.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(document.querySelectorAll('main')).toHaveLength(1); // neither a link nor the survey was opened
  expect(app.sent('storeDashboard')).toEqual([]);
  // Events are arrays such as ['track', name, properties]; flat puts their parts into one list, in
  // which 'Open' would show up at any place.
  expect(app.events.flat()).not.toContain('Open');
});

test('the push service starts once the figures are there', async () => {
  const start = vi.fn(async () => {});
  // The timers are replaced before the page opens, else the one that starts the push service would
  // be a real one. Just these two functions are faked.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // Registered at once, so that the real timers come back even if a check below fails.
  onTestFinished(() => void vi.useRealTimers());
  const { press, says, answered } = await openHome(({ config }) => void (config.phone.push.start = start));
  await says('Total Views');
  await answered();
  await press('Tags');
  await says('Regular');
  expect(start).not.toHaveBeenCalled();
  // The start hangs on a timer that is still pending after the figures have come and another page
  // has opened. Running it leads to exactly one start.
  vi.runOnlyPendingTimers();
  expect(start).toHaveBeenCalledOnce();
});

// In each of these cases the figures do not come. A start that waited for them alone would leave
// the user without notifications.
test.each<[string, string, (setup: Setup) => void]>([
  ['the figures fail', 'maya', ({ service }) => void service.on('storeDashboard', drop())],
  ['there is no store', 'maya', ({ service }) => void (service.data.stores.rows = [])],
  ['the business is being set up', 'new', () => {}],
  ['nothing can be loaded', 'maya', ({ service }) => void service.on('user', reply(500, ''))],
  [
    'the role does not show them',
    'sam',
    ({ service }) =>
      void service.on('campaignUser', async (answer) => {
        const { data } = await (await answer()).json();
        data.campaignUser.permissions.push({ read: false, feature: { key: 'STORE_DASHBOARD' } });
        return Response.json({ data });
      }),
  ],
])('the push service starts also when %s', async (_, user, prepare) => {
  const start = vi.fn(async () => {});
  await openHome((setup) => {
    // Set before the row's own changes, which leave it in place, so that the start is counted
    // whatever else fails.
    setup.config.phone.push.start = start;
    prepare(setup);
  }, `${user}@castova.example`);
  await expect.poll(() => start).toHaveBeenCalledOnce();
});

/** How much lighter the ground is than a text on white, as people who see little measure it. */
function contrastOf(element: Element) {
  // The computed colour reads like rgb(118, 118, 118), and each part becomes a share between 0 and
  // 1. This holds for opaque colours, since just the first three numbers are used.
  const shares = getComputedStyle(element)
    .color.match(/\d+/g)!
    .map((part) => Number(part) / 255);
  // Undoes the gamma curve, as brightness can be weighted and added only on a linear scale. A grey
  // of 118 becomes about 0.181, and 1.05 / (0.181 + 0.05) gives about 4.54, just enough for the
  // test; a grey of 119 gives about 4.48 and fails. White on white gives 1.
  const [red, green, blue] = shares.map((share) => ((share + 0.055) / 1.055) ** 2.4);
  return 1.05 / (0.2126 * red! + 0.7152 * green! + 0.0722 * blue! + 0.05);
}

test('small texts can be read', async () => {
  const { screen } = await openHome(({ service }) => void (service.data.products.rows = []));
  for (const text of ['Total Views', 'Add your first product', 'See the latest updates']) {
    const found = screen.getByText(text, { exact: true });
    await expect.element(found).toBeInTheDocument();
    // The text is passed along as the message, so a failure says which of the three is too pale.
    expect(contrastOf(found.element()), text).toBeGreaterThan(4.5);
  }
});

test.each(['has open steps', 'had none last time'])(
  'the figures of a shop that %s come where they had room',
  async (shop) => {
    const late = Promise.withResolvers<void>();
    const { screen } = await openHome(({ service, keyValues }) => {
      // The two shops differ in what stands above the figures. The first has steps left to do; for
      // the second the page finds a note from last time that there were none, and can leave their
      // room out from the start.
      if (shop === 'has open steps') service.data.products.rows = [];
      else keyValues.set('open_steps_1', '{"storeCheckList":false}');
      for (const operation of ['user', 'checklist']) service.on(operation, delay(late.promise));
    });
    // A busy part inside a busy page is what stands in for the figures while they load.
    const room = () => document.querySelector('[aria-busy] [aria-busy]');
    await expect.poll(room).toBeTruthy();
    // Measured while both answers are still held. The heading's section has to start at exactly
    // the same height later, so that nothing jumps under the user's finger.
    const { top } = room()!.getBoundingClientRect();
    late.resolve();
    const title = screen.getByRole('heading', { name: 'Store analytics' });
    await expect.element(title).toBeVisible();
    expect(title.element().closest('section')!.getBoundingClientRect().top).toBe(top);
  },
);

test('new orders change the figures, also those that come while they are loaded', async () => {
  const { outside, prepare } = createOutside();
  const app = await openHome(prepare);
  const { screen, service } = app;
  await expect.element(screen.getByText('Net revenue')).toBeVisible();
  // The period is sent as seconds in a string, hence the conversion and the factor 1000 for Date.
  const [{ start, end }] = app.sent('storeDashboard') as [{ start: string; end: string }];
  // toTimeString begins with the local time as HH:MM:SS, so the first eight characters are enough
  // to see that whole days are asked for.
  const [first, last] = [start, end].map((time) => new Date(Number(time) * 1000).toTimeString().slice(0, 8));
  expect([first, last]).toEqual(['00:00:00', '23:59:59']);

  const late = Promise.withResolvers<void>();
  // The first reload gets stuck here, and the handler is taken away only after that request has
  // surely arrived. The next notification then gets its answer at once.
  const end1 = service.on('storeDashboard', delay(late.promise));
  const news = { redirection_url: 'https://app.castova.example/#/store/orders' };
  outside.received(news);
  await expect.poll(() => app.sent('storeDashboard')).toHaveLength(2);
  end1();
  // From now on the service has no orders, so ₹0.00 can come only from a request made after this
  // point.
  service.data.orders.rows = [];
  outside.received(news);
  await expect.element(screen.getByText('₹0.00').first()).toBeVisible();
  await expect.element(screen.getByRole('button', { name: 'Orders', exact: true })).toBeVisible(); // without a number
  // The older request is answered last. Its figures must not replace the newer ones, which the
  // check at the end repeats.
  late.resolve();
  await app.answered();
  // One request at the start, the one that was held and the one that overtook it.
  expect(app.sent('storeDashboard')).toHaveLength(3);
  await expect.element(screen.getByText('₹0.00').first()).toBeVisible();
});

test('the figures are of the month that stands over them, and follow what is done to an order', async () => {
  let now = new Date('2026-12-31T23:59');
  // The clock given to the app reads the variable at each call, so assigning `now` moves the time
  // of the running page.
  const { screen, press, confirm, sent, answered } = await openHome(({ config }) => (config.now = () => now));
  await expect.element(screen.getByText('Dec 1-31')).toBeVisible();
  // Two minutes later both the month and the year are others. The page notices when the user comes
  // back to it.
  now = new Date('2027-01-01T00:01');
  document.dispatchEvent(new Event('visibilitychange'));
  await expect.element(screen.getByText('Jan 1-31')).toBeVisible();
  await answered();
  const { length } = sent('storeDashboard');
  // Coming back within the same month asks for nothing, which is why the count is unchanged
  // further down.
  document.dispatchEvent(new Event('visibilitychange'));
  await press(/Orders$/);
  await press(new RegExp(`#${newest.orderId}`));
  await press('Delete order');
  await confirm('Delete order');
  await expect.element(screen.getByRole('heading', { name: 'Orders' })).toBeVisible();
  // The deletion alone does not load the figures, as they are out of sight. They follow once the
  // user is back on the home page, with one request.
  expect(sent('storeDashboard')).toHaveLength(length);
  await pressBack();
  await expect.poll(() => sent('storeDashboard')).toHaveLength(length + 1);
});

test('an address is verified by its link, and only by a page of the product', async () => {
  const { outside, prepare } = createOutside();
  const app = await openHome((setup) => {
    prepare(setup);
    setup.service.data.users.rows[0]!.verifiedAt = undefined;
  });
  const { screen, service } = app;
  const dialog = screen.getByRole('dialog', { name: 'Email not verified' });
  const frames = () => [...document.querySelectorAll('iframe')].map(({ src }) => src);
  await expect.element(dialog).toBeVisible();
  // The first link has the right host but not https, the second has https but another host.
  // Neither may be loaded into a frame.
  for (const link of ['http://app.castova.example/shop/verify/1', 'https://dev.example/shop/verify/1'])
    outside.link(link);
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(frames()).toEqual([]);

  // The page of a wrong link is loaded three times.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  outside.link('https://app.castova.example/shop/verify/1');
  // After each load the user is asked for again to see whether the address is verified. With the
  // request of the start that makes 2, 3 and 4; the repeated 3 lets another minute pass and
  // expects no fifth request.
  for (const tries of [1, 2, 3, 3]) {
    await expect.poll(() => app.sent('user')).toHaveLength(1 + tries);
    await vi.advanceTimersByTimeAsync(60_000);
  }
  vi.useRealTimers();
  // The frame is still there after the last attempt and holds the link as it came.
  expect(frames()).toEqual(['https://app.castova.example/shop/verify/1']);

  // The service now considers the address verified, but the app learns of it only through another
  // link, whose frame is removed once that is known.
  service.data.users.rows[0]!.verifiedAt = '1700000000';
  outside.link('https://app.castova.example/shop/verify/2');
  await expect.element(screen.getByText('Your email address has been verified.')).toBeVisible();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(frames()).toEqual([]);
});

test('whoever follows the link of the mail in another application finds the address verified', async () => {
  const { screen, service, press, says } = await openHome(({ service: { data } }) => {
    data.users.rows[0]!.verifiedAt = undefined;
  });
  await press('Resend');
  await says('Verification email sent');
  // The link of the mail goes straight to the service, past the app, which gets no sign of it.
  await service.fetch(service.data.mails.at(-1)!.code);
  // The return to the page is the occasion to ask again, and the dialog closes without another
  // tap.
  document.dispatchEvent(new Event('visibilitychange'));
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
});

test('a business without a store is offered one, and a new one is set up first', async () => {
  const app = await openHome(({ service }) => void (service.data.stores.rows = []));
  await app.screen.getByRole('button', { name: /You don't have a store yet/ }).click();
  await app.isAt('Add store');
  // The first app has to go before the second one opens, or the queries would find the elements of
  // both.
  await app.screen.unmount();
  // This user's business is still to be set up, so the page for it opens by itself, whereas the
  // missing store above waits for a tap.
  const other = await openHome(undefined, 'new@castova.example');
  await other.isAt('Tell us about your business');
});
