/*
 * Checks the notification switches of a store when the service is slow, refuses a change or gives
 * no answer. `openNotifications` goes from the home page to the switches and returns the helpers
 * of the app. A switch moves at the tap, but the changes are sent one after the other, and each
 * request carries the values of both channels. The tests therefore hold answers back, tap on, and
 * compare the switches with what was sent.
 */
import { expect, test } from 'vitest';
import { delay, lose, openHome, refuse, reply, type Setup } from './openApp.tsx';

async function openNotifications(prepare?: (setup: Setup) => void) {
  const app = await openHome(prepare);
  await expect.element(app.button(/^Notifications \(/)).toBeVisible(); // until then, the bell is called like the tile
  await app.press('Notifications');
  await expect.element(app.toggle('WhatsApp Order packed')).toBeVisible();
  return app;
}

test('of two switches tapped quickly only the refused one goes back, and the service agrees', async () => {
  const { service, toggle, press, says, sent } = await openNotifications();
  const answer = Promise.withResolvers<void>();
  // Refuses one change only: the handler takes itself off after the wait, so the next request gets
  // the service's usual answer.
  const refusal = service.on('updateNotificationSetting', async () => {
    await answer.promise;
    refusal();
    return refuse('Not now')(async () => new Response());
  });
  await toggle('WhatsApp Order packed').click();
  await toggle('Email Order packed').click();
  answer.resolve();
  await says('Error: Not now');
  // Used twice, on the open page and after coming back to it, since both must show the same.
  const shown = async () => {
    await expect.element(toggle('WhatsApp Order packed')).not.toBeChecked();
    await expect.element(toggle('Email Order packed')).not.toBeChecked();
  };
  await shown();
  const order = { campaignId: 1, storeId: 11, key: 'order_packed' };
  // WhatsApp starts off and Email on. The second request is built after the refusal: it has Email
  // off, as tapped, and WhatsApp off again. Built at the tap, it would have carried the refused
  // `true` along and switched WhatsApp on.
  await expect
    .poll(() => sent('updateNotificationSetting'))
    .toEqual([
      { ...order, isWhatsappEnabled: true, isEmailEnabled: true },
      { ...order, isWhatsappEnabled: false, isEmailEnabled: false },
    ]);
  await press('Back');
  await press('Notifications');
  await shown();
  await expect.element(toggle('Email New order')).not.toBeInTheDocument();
});

// In both cases the app can't know whether the change was made. `lose()` lets the service save it,
// while the 504 comes without it having been saved.
test.each([
  ['was made', lose(), true],
  ['got lost', reply(504, 'Gateway Timeout'), false],
])('a switch without an answer ends as the service has it: the change %s', async (_, fault, isOn) => {
  const { service, toggle, says, sent } = await openNotifications();
  const recover = service.on('updateNotificationSetting', fault);
  await toggle('WhatsApp Order packed').click();
  await says(/No answer has come/);
  recover();
  // The second reading of the settings decides how the switch ends up.
  await expect.poll(() => sent('notificationSettings')).toHaveLength(2);
  await expect.element(toggle('WhatsApp Order packed')).toHaveProperty('checked', isOn);
  await toggle('Email Order packed').click();
  // The next change must start from the value just read, not from the one that was tapped.
  await expect.poll(() => sent('updateNotificationSetting').at(-1)).toMatchObject({ isWhatsappEnabled: isOn });
});

test('whoever comes back before the service has answered finds the switches as they were left', async () => {
  const { service, toggle, press, says, sent } = await openNotifications();
  const [first, second] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
  const ends = [first, second].map(({ promise }) => promise);
  service.on('updateNotificationSetting', async (answer) => {
    // Each request takes one promise from the list. `ends.length` is read after the wait: 1 for
    // the first request, which is answered, and 0 for the second, which is refused. This relies on
    // the second being sent only after the first is answered.
    const end = ends.shift();
    await end;
    return ends.length ? answer() : refuse('Not now')(answer);
  });
  await toggle('WhatsApp Order packed').click();
  await toggle('Email Order packed').click();
  await press('Back');
  await press('Notifications');
  // Nothing has been answered yet, so the service still has the old values; the page must show the
  // tapped ones.
  await expect.element(toggle('WhatsApp Order packed')).toBeChecked();
  await expect.element(toggle('Email Order packed')).not.toBeChecked();
  await press('Back');
  first.resolve();
  await expect.poll(() => sent('updateNotificationSetting')).toHaveLength(2);
  second.resolve();
  await says('Error: Not now');
  await press('Notifications');
  await expect.element(toggle('WhatsApp Order packed')).toBeChecked();
  // Only Email goes back to on. The WhatsApp change was accepted before and stays.
  await expect.element(toggle('Email Order packed')).toBeChecked();
});

test('a channel for which the service has no value stays without one', async () => {
  const { toggle, sent } = await openNotifications(({ service: { data } }) => {
    // The missing value must be sent back as `null`; `false` would switch off a channel that
    // nobody has touched.
    data.storeNotifications.save({ campaignId: 1, storeId: 11, key: 'order_packed', email: null, whatsapp: null });
  });
  await toggle('WhatsApp Order packed').click();
  await expect
    .poll(() => sent('updateNotificationSetting'))
    .toMatchObject([{ isWhatsappEnabled: true, isEmailEnabled: null }]);
});

test('the card about missing credits comes when they are known, and goes when some were bought', async () => {
  const known = Promise.withResolvers<void>();
  const { service, screen, press } = await openNotifications((setup) => {
    setup.service.data.businesses.find({ id: 1 }).credits = 0;
  });
  const card = screen.getByText('You have no message credits left');
  await expect.element(card).toBeVisible();
  // Holds back the next reading of the user, so that the purchase is made but not yet known to the
  // app.
  service.on('user', delay(known.promise));
  await press('Buy now');
  await expect.element(screen.getByRole('heading', { name: 'Credits' })).toBeVisible();
  service.data.businesses.find({ id: 1 }).credits = 100;
  await press('Back');
  // Still there, because the card follows what the app has read and not what the service holds.
  await expect.element(card).toBeVisible();
  known.resolve();
  await expect.element(card).not.toBeInTheDocument();
});

test('what is refused after the logout is not said to the next user', async () => {
  const { screen, service, toggle, press, confirm, sent } = await openNotifications();
  const answered = Promise.withResolvers<void>();
  service.on('updateNotificationSetting', async (answer) => {
    await answered.promise;
    return refuse('Not now')(answer);
  });
  await toggle('WhatsApp Order packed').click();
  // The change has to be under way before the logout, or there would be no refusal to come late.
  await expect.poll(() => sent('updateNotificationSetting')).toHaveLength(1);
  for (const name of ['Back', 'Account', 'My profile', 'Log out']) await press(name);
  await confirm('Yes');
  await expect.element(screen.getByRole('heading', { name: 'Log in' })).toBeVisible();
  answered.resolve();
  // Gives an unwanted message 200 ms to appear before the page is searched for it.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(screen.getByText('Error: Not now').elements()).toEqual([]);
});
