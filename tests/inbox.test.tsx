/*
 * Plays a user of the home page against a service whose data and answers can be changed, and looks
 * at the bell, the list of notifications and the checklists of the setup. Tests go through
 * openBell, whose preparation runs with the setup before the page is used. To fix the order of a
 * tap and its answer, some tests hold the answer back with a promise and resolve it once the state
 * in between has been checked.
 */
import { expect, test } from 'vitest';
import { demo, drop, openHome, pressBack, refuse, type Setup } from './openApp.tsx';

/** The titles of the unread notifications: an order is the first. */
const titles = demo.notifications.rows.slice(0, 3).map(({ title }) => title);

/**
 * Adds readers to what openHome returns. They query the page or the received requests anew at each
 * call, so a test can poll them or call them again after a step.
 */
const openBell = async (prepare?: (setup: Setup) => void) => {
  const app = await openHome(prepare);
  const { screen, service } = app;
  // The pattern is open at its end because the label carries a count while something is unread: it
  // fits "Notifications" as well as "Notifications (3)".
  const bell = screen.getByRole('button', { name: /^Notifications/ }).first();
  return {
    ...app,
    /** Whether the bell has a dot, which can also be seen while the inbox covers it. */
    rings: () => !!document.querySelector('[aria-label^="Notifications ("]'),
    /** The titles of the notifications that are shown as unread. */
    unread: () =>
      [...document.querySelectorAll<HTMLElement>('[role=listitem] [style*="background: white"]')].map(
        (row) => row.querySelector('.list-row-title')!.textContent,
      ),
    // The prefix fits both updateNotification and updateNotifications, so marking one and marking
    // the rest are counted together.
    changes: () => service.received.filter(({ operation }) => operation.startsWith('updateNotification')),
    openInbox: () => bell.click(),
  };
};

test('what is tapped is followed at once and read as soon as the service knows; the rest is marked together', async () => {
  const { service, button, press, isAt, rings, unread, changes, openInbox } = await openBell();
  await expect.poll(rings).toBe(true);
  await openInbox();
  await isAt('Notifications (3)');
  await expect.poll(unread).toEqual(titles);

  // Until this promise is resolved the service neither applies nor answers the change, which
  // leaves time to visit the order and come back.
  const applied = Promise.withResolvers<void>();
  service.on('updateNotification', async (answer) => {
    await applied.promise;
    return answer();
  });
  await button(/New order/)
    .first()
    .click();
  // The order opens although the answer is still held back: following a notification must not wait
  // for the service.
  await isAt(/^Order \d+$/);
  await pressBack();
  await isAt('Notifications (3)');
  // The count was still 3 just before this. Now the service applies the change, and the count
  // falls to 2.
  applied.resolve();
  await isAt('Notifications (2)');
  await expect.poll(unread).toEqual(titles.slice(1));
  expect(rings()).toBe(true);

  await press('Mark all as read');
  await press('No');
  // The list must have exactly this one entry, which also shows that "No" sent nothing.
  expect(changes()).toMatchObject([
    { variables: { campaignId: 1, userId: 1, id: String(demo.notifications.rows[0]!.id) } },
  ]);
  await press('Mark all as read');
  await press('Yes');
  await isAt('Notifications');
  await expect.poll(unread).toEqual([]);
  expect(rings()).toBe(false);
});

test('the bell agrees also when the inbox was left before the service had answered', async () => {
  const { service, press, isAt, rings, openInbox } = await openBell(({ service }) => {
    // All but the first are read beforehand, so the count starts at 1 and one marking is enough to
    // silence the bell.
    for (const notification of service.data.notifications.rows.slice(1)) notification.readDateTime = '1';
  });
  await openInbox();
  await isAt('Notifications (1)');
  const applied = Promise.withResolvers<void>();
  service.on('updateNotifications', async (answer) => {
    await applied.promise;
    return answer();
  });
  await press('Mark all as read');
  await press('Yes');
  // The inbox is closed while its request is under way. The bell must still learn of the result,
  // though the page that asked is gone.
  await pressBack();
  await isAt('Castova');
  // Nothing has been applied yet, so the dot has to be there still.
  expect(rings()).toBe(true);
  applied.resolve();
  await expect.poll(rings).toBe(false);
});

test('what cannot be marked stays unread, and the user is told when it was everything', async () => {
  const { screen, service, button, press, isAt, unread, openInbox } = await openBell();
  // Both ways of marking fail here: the single one by a lost answer, the common one by a refusal
  // whose text the user must get to read.
  service.on('updateNotification', drop());
  service.on('updateNotifications', refuse('Try again later.'));
  await openInbox();
  await button(/New order/)
    .first()
    .click();
  await isAt(/^Order \d+$/);
  await pressBack();
  await press('Mark all as read');
  await press('Yes');
  await expect.element(screen.getByText('Error: Try again later.')).toBeVisible();
  // Neither failure may lower the count, so it is 3 as at the start.
  await isAt('Notifications (3)');
  expect(unread()).toHaveLength(3);
});

test('a notification is marked as read in its place in a long list', async () => {
  const { screen, isAt, unread, openInbox } = await openBell(({ service: { data } }) => {
    // The last row of this user is far down the list. Unread, it raises the count from 3 to 4, and
    // without an address to lead to, a tap on it stays in the inbox.
    const first = data.notifications.rows.findLast(({ userId }) => userId === 1)!;
    Object.assign(first, { title: 'The first one', redirectionUrl: '', readDateTime: undefined });
  });
  await openInbox();
  await isAt('Notifications (4)');
  const first = screen.getByText('The first one');
  await expect
    .poll(() => {
      // Scrolls again at each try, since the row may not be in the page until more of the list is
      // there. The browser cuts 1e6 down to the real end, and the selector passes over a page that
      // is inert under another.
      document.querySelector('main:not([inert]) [role=list]')?.parentElement!.scrollTo(0, 1e6);
      return first.elements();
    })
    .toHaveLength(1);
  const place = () => first.element().getBoundingClientRect().top;
  const before = place();
  await first.click();
  await expect.poll(unread).not.toContain('The first one');
  // The row may neither move in the list nor may the list jump, so its distance from the top of
  // the window is the same to the pixel.
  expect(place()).toBe(before);
});

test('a notification of which little is known is shown like any other', async () => {
  const { screen, press, isAt, openInbox } = await openBell(({ service }) => {
    Object.assign(service.data.notifications.rows[0]!, {
      title: 'Hello',
      description: null,
      createdAt: null,
      redirectionUrl: null,
      modelType: null,
    });
  });
  await openInbox();
  await isAt('Notifications (3)');
  await press('Hello');
  await isAt('Notifications (2)');
  // Another row is looked for as well, because a null in one notification must not keep the rest
  // from being drawn.
  await expect.element(screen.getByText('Rosemary is running low')).toBeVisible();
});

test('a step of the setup leads to its page, and is gone once it is done', async () => {
  const { screen, events, press, isAt } = await openBell(({ service: { data } }) => {
    // Without tags, and with cash as the one payment mode left on, the two steps that this test
    // taps are still to be done.
    data.tags.rows = [];
    for (const mode of data.paymentModes.rows) mode.isEnabled = mode.displayName === 'Pay on delivery';
  });
  const tag = screen.getByRole('button', { name: /Create a tag/ });
  await tag.click();
  await isAt('Tags');
  const properties = { 'Checklist Id': 'CRM_ONBOARDING', 'Checklist Item Id': 'ADD_TAG' };
  expect(events).toContainEqual(['track', 'Checklist Item Clicked', expect.objectContaining(properties)]);
  await press(/Add tag$/);
  await screen.getByLabelText('Name').fill('Video');
  await screen.getByRole('radio', { name: 'cyan' }).click();
  await press(/^Create$/);
  await isAt('Tags');
  await pressBack();
  // The locator searches again each time, so it notices that the step has gone after the tag was
  // created.
  await expect.element(tag).not.toBeInTheDocument();
  expect(screen.getByText('Add your first product').elements()).toEqual([]);
  await press(/Accept online payments/); // not done by whoever takes cash
  await isAt('Payments');
});

test('steps that a phone cannot do are left out, and failed checklists can be loaded again', async () => {
  const { screen, service, button } = await openBell(({ service }) => {
    service.data.quickReplies.rows = [];
    service.on('checklist', drop());
  });
  await expect.element(screen.getByText(/offline/).first()).toBeVisible();
  // This handler passes the request through, so the next try gets the real answer in place of the
  // lost one.
  service.on('checklist', (answer) => answer());
  await button('Try again').first().click();
  await expect.element(screen.getByRole('button', { name: /Write a quick reply/ })).toBeVisible();
  // Checked after another step has appeared, as a list that is still empty would lack this one
  // too.
  expect(screen.getByText('Work in your browser').elements()).toEqual([]);
});
