import { expect, test } from 'vitest';
import type { RoleAction } from '../src/role_permission/RolePermissions.ts';
import { createOutside, delay, demo, drop, openHome, pressBack, type Setup } from './openApp.tsx';

type App = Awaited<ReturnType<typeof openWith>>;

const answerWith = (modules: string[], actions: RoleAction[] = ['read']) => {
  const denied = Object.fromEntries(actions.map((action) => [action, false]));
  const permissions = modules.map((key) => ({ ...denied, feature: { key } }));
  return async () => Response.json({ data: { campaignUser: { permissions } } });
};

/** The home page, and what the phone can do about it. */
async function openWith(prepare: (setup: Setup) => void, user?: string) {
  const { outside, prepare: listen } = createOutside();
  const setUp = (setup: Setup) => {
    listen(setup);
    prepare(setup);
  };
  const app = await openHome(setUp, user);
  await expect.element(app.button('Share')).toBeVisible();
  return {
    ...app,
    ...outside,
    follow: (path: string) => outside.link(`https://app.castova.example/corner-garden/${path}`),
    followShared: (orderId: number) => {
      const { hash } = app.service.data.orders.rows.find(({ id }) => id === orderId)!;
      outside.link(`https://app.castova.example/${hash}/order`);
    },
    notice: app.screen.getByText("You don't have access").last(), // other tabs may say so, too
  };
}

type Role = { user?: string; actions?: RoleAction[] };

/** The same for a role that may not do something in a module, as soon as that is known. */
async function openWithout(modules: string[], { user, actions = ['read'] }: Role = {}) {
  const app = await openWith(({ service }) => void service.on('campaignUser', answerWith(modules, actions)), user);
  await expect.poll(() => app.sent('storeDashboard')).toHaveLength(1); // it waits for the rights
  return app;
}

/** Opens the first row of a list. */
const openFirst =
  (list: string) =>
  async ({ press, screen }: App) => {
    await press(list);
    await screen.getByRole('listitem').first().getByRole('button').first().click();
  };

const [order] = demo.orders.rows;
const orderData = { screen: 'order_details', order_id: order!.id, store_id: 11, campaign_id: 1 };
const basil = demo.products.rows.find(({ name }) => name === 'Sweet basil')!;

test.each<[way: string, module: string, title: string | RegExp, loads: string, enter: (app: App) => unknown]>([
  ['the icon', 'ORDER', 'Orders', 'orders', ({ tap }) => tap('action_main')],
  ['a notification', 'ORDER', 'Order', 'order', ({ opened }) => opened({ data: orderData })],
  [
    'a notification',
    'POLL',
    'Poll',
    'poll',
    ({ opened }) => opened({ data: { screen: 'poll_voters', poll_id: demo.polls.rows[0]!.id } }),
  ],
  ['an app link', 'TICKET', 'Edit ticket', 'ticket', ({ follow }) => follow('tickets/open/1')],
  ['an app link', 'REMINDER', 'Edit reminder', 'reminder', ({ follow }) => follow('reminders/1')],
  [
    'the inbox',
    'TICKET',
    'Edit ticket',
    'ticket',
    async ({ press }) => {
      await press(/^Notifications \(/);
      await press(/^Olive tree arrived broken/);
    },
  ],
  ['a tag', 'CONTACT', 'Contacts', 'contacts', openFirst('Tags')],
  ['a funnel', 'CONTACT', 'Contacts', 'contacts', openFirst('Funnels')],
  ['an app link', 'PRODUCT', 'Sweet basil', 'product', ({ follow }) => follow(`product/${basil.id}`)],
  [
    'the best sellers',
    'PRODUCT',
    /./,
    'product',
    async ({ button, openTab }) => {
      await button('Dashboard').first().click();
      await button(/ Sales/)
        .first()
        .click();
      await openTab('Stock');
    },
  ],
  [
    'an order',
    'NOTIFICATION_SETTINGS',
    'Notifications',
    'notificationSettings',
    async ({ opened, press, screen }) => {
      opened({ data: orderData });
      await screen.getByRole('button', { name: / (Open|Processing)$/ }).click();
      await press('here');
    },
  ],
])('from %s nobody sees what the role does not let them read: %s', async (_, module, title, loads, enter) => {
  const app = await openWithout([module]);
  const before = app.sent(loads).length; // the home page counts orders
  await enter(app);
  await app.isAt(title);
  await expect.element(app.notice).toBeVisible();
  // A product itself is loaded for its other tabs.
  expect(app.sent(loads)).toHaveLength(before + (loads === 'product' ? 1 : 0));
  await pressBack();
  await expect.element(app.notice).not.toBeInTheDocument();
});

/** An order of the other business of somebody who has two. */
const elsewhere = demo.orders.rows.find(({ campaignId }) => campaignId === 3)!;

test.each<[what: string, denied: string[], use: (app: App) => Promise<unknown>, role?: Role]>([
  [
    'a category is added by a link',
    ['PRODUCT_CATEGORY'],
    async ({ follow, field, press, service }) => {
      follow('categories');
      await field('Name').fill('Bonsai');
      await press('Create');
      await expect.poll(() => service.data.categories.rows.some(({ name }) => name === 'Bonsai')).toBe(true);
    },
  ],
  [
    'a quick reply is written by a link',
    ['QUICK_REPLY'],
    async ({ follow, field }) => {
      follow('settings/quick-replies');
      await field('Name').fill('Thanks');
    },
  ],
  [
    'a contact is found for a ticket',
    ['CONTACT'],
    async ({ press, field, button }) => {
      await press('Tickets');
      await press('Add ticket');
      await field('Contact').fill('san');
      await expect.element(button(/^Sana Khan/)).toBeVisible();
    },
  ],
  [
    'a product is found for an order',
    ['PRODUCT'],
    async ({ opened, openTab, press, isAt, screen }) => {
      opened({ data: orderData });
      await openTab('Items');
      await press('Add item');
      await isAt('Add item');
      await expect.element(screen.getByRole('listitem').first()).toBeVisible();
    },
  ],
  [
    'reviews are narrowed to a product',
    ['PRODUCT'],
    async ({ press, isAt, screen }) => {
      await press('Reviews');
      await press('Filter');
      await press(/^Product/);
      await isAt('Products');
      await expect.element(screen.getByRole('listitem').first()).toBeVisible();
    },
  ],
  [
    'an order of another business is read and changed',
    ['ORDER', 'ORDER_ITEM', 'NOTIFICATION_SETTINGS'],
    async ({ opened, openTab, press, choose, isAt, screen, sent }) => {
      opened({ data: { ...orderData, order_id: elsewhere.id, store_id: 13, campaign_id: 3 } });
      for (const tab of ['Items', 'Activity', 'Details']) await openTab(tab);
      await press(/ (Open|Processing)$/);
      await choose('Update order status', '🚚 Shipped');
      await press('Save');
      await expect.poll(() => sent('updateOrderStatus')).toMatchObject([{ campaignId: 3 }]);
      await press(/ Shipped$/);
      await press('here');
      await isAt('Notifications');
      await expect.element(screen.getByRole('switch').first()).toBeVisible();
    },
    { user: 'omar@castova.example', actions: ['read', 'upsert'] },
  ],
  [
    'a shared order of another business is changed',
    ['ORDER'],
    async ({ followShared, press, screen }) => {
      followShared(elsewhere.id);
      await press(/ (Open|Processing)$/);
      await expect.element(screen.getByRole('dialog', { name: 'Update order status' })).toBeVisible();
    },
    { user: 'omar@castova.example', actions: ['read', 'upsert'] },
  ],
])('without the right to see all of them, %s', async (_, denied, use, role) => {
  const app = await openWithout(denied, role);
  await use(app);
  await expect.element(app.notice).not.toBeInTheDocument();
});

test('a link to an order of a business that the user has no access to says so', async () => {
  const { followShared, isAt, press, says, sent, answered, screen } = await openWith(() => {});
  followShared(elsewhere.id);
  await isAt(`Order ${elsewhere.orderId}`);
  await says(/You do not have access to this business/);
  await press('Back');
  followShared(order!.id);
  await isAt(`Order ${order!.orderId}`);
  await expect.poll(() => sent('order')).toHaveLength(4); // each by its link, and by its id
  await answered();
  expect(screen.getByRole('alert').elements()).toEqual([]);
});

test.each<[what: string, action: RoleAction, module: string, use: (app: App) => Promise<unknown>]>([
  [
    'change the stock',
    'upsert',
    'INVENTORY',
    async ({ press, button }) => {
      await press('Inventory');
      await button('Save').first().click();
    },
  ],
  [
    'export orders',
    'read',
    'ORDER_EXPORT',
    async ({ press, pressInMenu }) => {
      await press(/Orders$/);
      await pressInMenu('Export');
    },
  ],
  [
    'export contacts',
    'read',
    'CONTACT_EXPORT',
    async ({ press, pressInMenu }) => {
      await press('Contacts');
      await pressInMenu('Export');
    },
  ],
  [
    'save an invoice',
    'read',
    'ORDER_INVOICE',
    async ({ opened, pressInMenu }) => {
      opened({ data: orderData });
      await pressInMenu('Download invoice');
    },
  ],
  [
    'delete ticked contacts',
    'delete',
    'CONTACT',
    async ({ press, pressInMenu, screen }) => {
      await press('Contacts');
      await pressInMenu('Select contacts');
      await screen.getByRole('checkbox').first().click();
      await press('Bulk actions');
      await press('Delete contacts');
    },
  ],
  [
    'erase all data',
    'delete',
    'ACCOUNT',
    async ({ press }) => {
      await press('Account');
      await press('My profile');
      await press('Erase data');
    },
  ],
])('only who has the right to it can %s', async (_, action, module, use) => {
  const app = await openWithout([module], { actions: [action] });
  await use(app);
  await app.says(/^Your role doesn't allow this/);
});

test('rights that come late take a page away, or leave what was typed in it alone', async () => {
  const late = Promise.withResolvers<void>();
  const app = await openWith(({ service }) => {
    service.on('campaignUser', () => delay(late.promise)(answerWith(['ORDER'])));
  });
  await openFirst('Reminders')(app);
  await app.field('Title').fill('Typed');
  app.opened({ data: orderData });
  await app.isAt(/^Order \d+$/);
  late.resolve();
  await expect.element(app.notice).toBeVisible();
  await app.isAt('Order');
  await pressBack();
  await expect.element(app.field('Title')).toHaveValue('Typed');
});

test('rights that could not be loaded are asked for when the next page opens', async () => {
  const app = await openWith(({ service }) => void service.on('campaignUser', drop()));
  await expect.poll(() => app.sent('campaignUser')).toHaveLength(1);
  await app.answered();
  app.service.on('campaignUser', answerWith(['ORDER']));
  await app.press(/Orders$/);
  await expect.element(app.notice).toBeVisible();
  await pressBack();
  await app.press('Tags');
  expect(app.sent('campaignUser')).toHaveLength(2);
});

test('a business without a store is led to make one, and asks for nothing that needs it', async () => {
  const app = await openWith(({ service: { data } }) => {
    data.stores.rows = data.stores.rows.filter(({ campaignId }) => campaignId !== 2);
    for (const list of [data.products, data.paymentModes, data.storeBanners]) list.rows = [];
  }, 'omar@castova.example');
  const { button, press, field, follow, tap, isAt, openTab, opened, screen, service } = app;
  const pages = ['products', `product/${basil.id}`, 'categories', 'badges', 'banners', 'settings/payment-modes'];
  const ways: (() => unknown)[] = [
    () => tap('action_main'),
    ...[...pages, `orders/all/${order!.id}`].map((path) => () => follow(path)),
    ...['Theme', /^Add your first product/, /^Accept online payments/, /^Design a banner/].map(
      (name) => () => press(name),
    ),
  ];
  for (const enter of ways) {
    await enter();
    await isAt('Add store');
    await press('Back');
  }
  await openFirst('Contacts')(app);
  for (const tab of ['Orders', 'Reviews']) {
    await openTab(tab);
    await expect.element(screen.getByRole('tabpanel').getByText("You don't have a store yet.")).toBeVisible();
  }
  // An order that brings its own store needs no other.
  opened({ data: { ...orderData, order_id: elsewhere.id, store_id: 13, campaign_id: 3 } });
  await isAt(`Order ${elsewhere.orderId}`);
  await press('Back');
  app.followShared(elsewhere.id);
  await isAt(`Order ${elsewhere.orderId}`);
  for (const _page of ['order', 'contact', 'contacts']) await press('Back');
  await press('Theme');
  await field('Store name').fill('Patio');
  await press('Create');
  await expect.element(button('Products')).toBeVisible();
  const blind = service.received.filter(({ variables }) => 'storeId' in variables && !variables.storeId);
  expect(blind).toEqual([]);
});
