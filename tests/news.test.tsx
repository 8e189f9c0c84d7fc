/*
 * Checks how fresh the app's data stays: when queries are refetched, what a save sends after
 * others have changed the same row, and what is shown when answers are late, lost or refused.
 * Tests open the home page through openLinked, change rows in the service's data directly to play
 * a colleague, and replace single answers with service.on, whose result restores the usual one.
 * The log of received operations is shared: asked() empties it, so a test waits with answered()
 * and calls asked() once before the part that it measures. Tests about pauses then hold the
 * streams' clock with holdTime.
 */
import { Subject, take } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { BaseBloc } from '../src/base/BaseBloc.ts';
import { News } from '../src/base/News.ts';
import {
  createOutside,
  delay,
  demo,
  drop,
  leaveFor,
  logIn,
  lose,
  openHome,
  outwait,
  pressBack,
  refuse,
  reply,
  wait,
  type Setup,
} from './openApp.tsx';

/** The home page, on which a link can be followed at any time. */
async function openLinked(change: (setup: Setup) => void = () => {}) {
  const { outside, prepare } = createOutside();
  const app = await openHome((setup) => {
    // The test's own change comes second, so it can build on or override what the outside needs.
    prepare(setup);
    change(setup);
  });
  // The link is offered only after the home page has asked for its user, so no test follows one
  // during the start.
  await expect.poll(() => app.sent('campaignUser')).toHaveLength(1);
  return {
    ...app,
    outside,
    follow: (place: string) => outside.link(`https://app.castova.example/corner-garden/${place}`),
    /** The operations that were asked for since the last look. */
    asked: () => app.service.received.splice(0).map(({ operation }) => operation),
  };
}

const [ticket] = demo.tickets.in({ campaignId: 1 });
/**
 * remindAt is in seconds and Date.now() in milliseconds. The search takes a reminder that is still
 * to come.
 */
const reminder = demo.reminders.in({ campaignId: 1 }).find(({ remindAt }) => Number(remindAt) * 1000 > Date.now());

test.each([
  ['Tickets', `tickets/open/${ticket!.id}`, ticket!.subject, 'Subject', 'upsertTicket'],
  ['Reminders', `reminders/${reminder!.id}`, reminder!.title, 'Title', 'upsertReminder'],
])('%s: an editor shows what a second one has saved over it, and keeps what was typed', async (...texts) => {
  const [tile, place, name, label, operation] = texts;
  const { screen, press, input, follow, sent } = await openLinked(({ service: { data } }) => {
    data.reminders.rows = [reminder!];
  });
  await press(tile);
  await screen.getByText(name, { exact: true }).first().click();
  await expect.element(input(label)).toHaveValue(name);
  await input('Description').fill('Typed below');
  // This opens a second editor of the same row above the first, whose typed description stays
  // underneath.
  follow(place);
  // The upper editor has the same labels, so only the change of the description tells that it is
  // in front.
  await expect.element(input('Description')).not.toHaveValue('Typed below');
  await input(label).fill('Changed above');
  await press('Save');
  // The save has closed the upper editor. The lower one takes over the field saved there, but not
  // the one that was typed into here.
  await expect.element(input('Description')).toHaveValue('Typed below');
  await expect.element(input(label)).toHaveValue('Changed above');
  await press('Save');
  await expect.poll(() => sent(operation)).toHaveLength(2);
  // The order of the fields in the request doesn't matter, so either may come first.
  expect(JSON.stringify(sent(operation).at(-1))).toMatch(/(Changed above.*Typed below)|(Typed below.*Changed above)/);
});

test('an editor shows what was saved from a second list above it, also when nothing can be refetched', async () => {
  const { service, press, input, follow } = await openLinked();
  await press('Tags');
  await press('Edit Wholesale');
  follow('settings/tags');
  await press('Edit Wholesale');
  await input('Name').fill('Resellers');
  await press('Save');
  await expect.element(input('Name')).not.toBeInTheDocument();
  // From here on the list can't be loaded, so the new name can only come from the answer to the
  // save.
  service.on('tags', drop());
  await pressBack();
  await expect.element(input('Name')).toHaveValue('Resellers');
  await pressBack();
  await press('Edit Resellers'); // though the list can't be loaded again
});

test('an editor that is opened again before its save is answered shows the saved value once the answer comes', async () => {
  const { service, press, field } = await openLinked();
  await press('Tags');
  await press('Edit Wholesale');
  await field('Name').fill('Resellers');
  const arrived = Promise.withResolvers<void>();
  // The handler waits before it calls answer, so the service still holds the old name when the
  // editor is opened again.
  service.on('upsertTag', async (answer) => {
    await arrived.promise;
    return answer();
  });
  // The save is still unanswered after this, yet the user can leave the editor.
  await outwait(() => press('Save'));
  await pressBack();
  await pressBack();
  await press('Tags');
  await press('Edit Wholesale');
  await expect.element(field('Name')).toHaveValue('Wholesale');
  arrived.resolve();
  await expect.element(field('Name')).toHaveValue('Resellers');
});

test('when the answer to a save is lost, every editor of the same row still shows the saved value', async () => {
  const { service, press, input, follow, says } = await openLinked();
  await press('Tags');
  await press('Edit Wholesale');
  follow('settings/tags');
  await press('Edit Wholesale');
  // The service does make the change, and only its answer gets lost, which is why the new name can
  // be found below.
  const end = service.on('upsertTag', lose());
  await input('Name').fill('Resellers');
  await press('Save');
  await says(/Try again to be sure/);
  // The upper editor stays open after a lost answer, so it takes two steps back, over the second
  // list, to reach the first editor.
  await pressBack();
  await pressBack();
  await expect.element(input('Name')).toHaveValue('Resellers');

  end();
  const arrived = Promise.withResolvers<void>();
  // The answer is held first and then lost. It brings no value to the editor, so 'Shops' has to be
  // loaded.
  service.on('upsertTag', async (answer) => {
    await arrived.promise;
    return lose()(answer);
  });
  await input('Name').fill('Shops');
  await outwait(() => press('Save'));
  await pressBack();
  // The row still has its old name here, as the second save is under way.
  await press('Edit Resellers');
  arrived.resolve();
  await expect.element(input('Name')).toHaveValue('Shops');
});

test('a stale editor saves nothing until it has been refetched', async () => {
  const { service, screen, press, input, follow, sent, says } = await openLinked();
  await press('Tickets');
  await screen.getByText(ticket!.subject, { exact: true }).first().click();
  await expect.element(input('Subject')).toHaveValue(ticket!.subject);
  follow(`tickets/open/${ticket!.id}`);
  // Each editor loads the ticket for itself. Two requests mean that the upper one is there too,
  // before anything is typed.
  await expect.poll(() => sent('ticket')).toHaveLength(2);
  const end = service.on('upsertTicket', lose());
  await input('Subject').fill('Changed above');
  await press('Save');
  await says(/No answer has come/);
  end();
  // Now the lower editor can't learn whether the lost save was made.
  const recover = service.on('ticket', drop());
  await pressBack();
  await input('Description').fill('Typed below');
  await press('Save');
  await says(/offline/);
  // The one request is that of the upper editor. The lower one has tried to refetch, failed and
  // sent nothing.
  expect(sent('upsertTicket')).toHaveLength(1);
  recover();
  await press('Save');
  // Once the ticket can be loaded, the second request carries both the subject saved above and the
  // description typed here.
  await expect.poll(() => JSON.stringify(sent('upsertTicket')[1])).toMatch(/Changed above.*Typed below/);
});

test('after a change, a visible page is refetched at once, and a covered one when the user returns to it', async () => {
  const { screen, press, field, says, asked, service, answered } = await openLinked();
  await press('Funnels');
  await press('Edit New lead');
  await expect.element(field('Name')).toHaveValue('New lead');
  await answered();
  // Empties the log, so that what the home page and the list have loaded so far doesn't count
  // below.
  asked();
  await field('Name').fill('Newcomers');
  await press('Save');
  await says('Newcomers');
  await expect.poll(() => service.received.length).toBe(2);
  // The order matters: the visible list is loaded after the save. The covered home page asks for
  // nothing yet.
  expect(asked()).toEqual(['upsertFunnel', 'funnels']);
  await pressBack();
  await expect.element(screen.getByRole('button', { name: 'Funnels', exact: true })).toBeVisible();
  await expect.poll(() => service.received.length).toBeGreaterThan(0);
  await answered();
  // Of all that the home page shows, only the checklist is affected by a change of a funnel.
  expect(asked()).toEqual(['checklist']);
});

test('the list is refetched also after a save whose answer was lost', async () => {
  const { service, press, field, says } = await openLinked();
  await press('Funnels');
  await press('Edit New lead');
  service.on('upsertFunnel', lose());
  await field('Name').fill('Newcomers');
  await press('Save');
  await says(/No answer has come/);
  await pressBack();
  // No answer has told the list the new name, so it must have been loaded again after the failure.
  await says('Newcomers');
});

/**
 * Date and Retry-After share this day, so the pause is the difference between the two headers:
 * 17:50:00 to 18:00:00 is 600 seconds, whatever the clock of the test says.
 */
const DAY = 'Sun, 03 Jan 2027';

const newOrder = { redirection_url: 'https://app.castova.example/#/store/orders' };

/** Lets the streams' time pass only when the result is called, by so many seconds. */
function holdTime(answered: () => Promise<void>) {
  // RxJS measures time with Date and waits with setInterval, so these are held. setTimeout stays
  // real, because the polling of expect and the short waits in these tests would otherwise stand
  // still.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  return async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    // Requests that the passed time has set off are answered before the test goes on, so a look at
    // the log finds them.
    await answered();
  };
}

test('the open orders and the unread notifications are counted again when the user comes back, once in half a minute', async () => {
  const { asked, answered } = await openLinked();
  // Every look of the poll empties the log. That is enough here, since the operation has to turn
  // up in one of the looks, but it would not do for counting.
  await expect.poll(asked).toContain('versions'); // the last thing that the page asks for
  await answered();
  const pass = holdTime(answered);
  const hidden = vi.spyOn(document, 'hidden', 'get');
  onTestFinished(() => hidden.mockRestore());
  asked();
  // One round takes 8 + 3 = 11 seconds, so the user returns at 8, 19, 30 and so on up to 107
  // seconds. With half a minute between two counts, three returns lead to one, such as those at
  // 30, 63 and 96, hence three of each operation.
  for (let look = 1; look <= 10; look++) {
    hidden.mockReturnValue(true);
    document.dispatchEvent(new Event('visibilitychange'));
    await pass(8);
    hidden.mockReturnValue(false);
    document.dispatchEvent(new Event('visibilitychange'));
    await pass(3);
  }
  expect(asked().toSorted()).toEqual(['notifications', 'notifications', 'notifications', 'orders', 'orders', 'orders']);
});

// The last value is the pause in seconds that the service has asked for, or 0 when it names none.
test.each([
  ['has too much to do', reply(429, '{"errors":[{"message":"Too many requests"}]}', { 'retry-after': '600' }), 600],
  [
    'is being repaired',
    reply(503, 'Back at 6', { date: `${DAY} 17:50:00 GMT`, 'retry-after': `${DAY} 18:00:00 GMT` }),
    600,
  ],
  ['is down', reply(503, 'Service Unavailable'), 0],
  ['has failed', reply(500, '{"errors":[{"message":"Internal server error"}]}'), 0],
  ["can't be reached", drop(), 0],
])('a service that %s is asked only for what the user wants, until it may be back', async (_what, fail, seconds) => {
  const { service, press, button, asked, answered } = await openLinked();
  await press('Tags');
  await expect.element(button('Edit Wholesale')).toBeVisible();
  await answered();
  const pass = holdTime(answered);
  const comeBack = () => document.dispatchEvent(new Event('visibilitychange'));
  // The new name is in the service only, so seeing it later proves that a load has succeeded.
  service.data.tags.rows.find(({ name }) => name === 'Wholesale')!.name = 'Resellers';
  const recover = service.on('tags', fail);
  // Four minutes make the list stale, so that coming back asks for it and meets the failure.
  await pass(240);
  asked();
  comeBack();
  await pass(0);
  expect(asked()).toContain('tags');

  for (const _glance of [1, 2, 3]) comeBack();
  // Stops just short of the announced end, at 599 of 600 seconds. Without an announcement, four
  // seconds must pass without a request, though the user looks three times.
  await pass(Math.max(seconds - 1, 4));
  expect(asked()).toEqual([]);
  await pressBack();
  // Opening the list is an explicit wish, and is sent even during the pause.
  await press('Tags');
  await expect.poll(asked).toContain('tags');
  recover();
  // One more minute than announced leaves room for the attempt that the app makes by itself.
  await pass(seconds + 60);
  await expect.element(button('Edit Resellers')).toBeVisible();
});

test('what alone has no answer is tried again by itself; nothing else is asked for then, and a new order is seen at once', async () => {
  const { service, outside, asked, answered } = await openLinked();
  await expect.poll(asked).toContain('versions'); // the last thing that the page asks for
  await answered();
  const pass = holdTime(answered);
  service.on('storeDashboard', reply(504, 'Gateway Timeout'));
  await pass(240);
  document.dispatchEvent(new Event('visibilitychange'));
  await pass(0);
  asked();
  // Passing the time in steps lets each attempt be answered before the next minute, so that a
  // pause counted from an answer can run out.
  for (const _minute of [1, 2, 3, 4, 5]) await pass(60);
  // The set removes repeated attempts: their number is open, but no other operation may be among
  // them.
  expect([...new Set(asked())]).toEqual(['storeDashboard']);
  outside.received(newOrder);
  await pass(0);
  expect(asked()).toContain('orders');
});

test('nothing is asked for while nobody looks, though new orders have come and a busy service may be free again', async () => {
  const { service, press, button, outside, asked, answered } = await openLinked();
  service.on('tags', reply(503, 'Service Unavailable'));
  await press('Tags');
  await expect.element(button('Try again')).toBeVisible();
  await answered();
  const pass = holdTime(answered);
  for (const _order of [1, 2]) outside.received(newOrder); // the second is shown ten seconds after the first
  await pass(0);
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  onTestFinished(() => void vi.restoreAllMocks());
  asked();
  // A minute is longer than the ten seconds until the second order is shown, so that would have
  // led to a request if the page were visible.
  await pass(60);
  expect(asked()).toEqual([]);
  hidden.mockReturnValue(false);
  document.dispatchEvent(new Event('visibilitychange'));
  await pass(0);
  // Both were put off and not dropped: they are sent as soon as the page is visible again.
  expect(asked()).toEqual(expect.arrayContaining(['orders', 'tags']));
});

test('after a time without a network, all is soon there, though the first attempt fails', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0); // pauses could be longer
  onTestFinished(() => void vi.restoreAllMocks());
  const { service, press, button, answered } = await openLinked();
  await press('Tags');
  await expect.element(button('Edit Wholesale')).toBeVisible();
  await answered();
  const pass = holdTime(answered);
  service.data.tags.rows.find(({ name }) => name === 'Wholesale')!.name = 'Resellers';
  const recover = service.on('tags', drop());
  await pass(240);
  document.dispatchEvent(new Event('visibilitychange'));
  // Eight steps of five seconds, with failing attempts, so any pause that grows with each failure
  // has had 40 seconds to do so.
  for (let seconds = 0; seconds < 40; seconds += 5) await pass(5);
  dispatchEvent(new Event('online'));
  // The service still fails during this second, which uses up the attempt made when the network
  // returns.
  await pass(1);
  recover();
  // Ten seconds must be enough for the next attempt, however long the network was away before.
  await pass(10);
  await expect.element(button('Edit Resellers')).toBeVisible();
});

test('a new order is seen at once, though the service that has announced it is busy', async () => {
  const { service, press, says, outside, asked, answered } = await openLinked();
  // The service asks for ten minutes of rest, but the orders must not wait for them.
  service.on('tags', reply(429, 'Too Many Requests', { 'retry-after': '600' }));
  await press('Tags');
  await says('Try again');
  await answered();
  asked();
  outside.received(newOrder);
  await expect.poll(asked).toContain('orders');
});

test('what is stale is refetched, though the service of the survey is busy', async () => {
  const { asked, answered } = await openLinked(({ service }) => {
    // Set before the home page opens, so that its first question about the survey already gets
    // this answer.
    service.on('formEntryExist', reply(503, 'Service Unavailable', { 'retry-after': '600' }));
  });
  await expect.poll(asked).toContain('formEntryExist');
  await answered();
  asked();
  // The argument is in minutes. Ten are enough to make the user's data stale.
  leaveFor(10);
  await expect.poll(asked).toContain('user');
});

test('the open orders are counted again when anything is refused', async () => {
  const { service, press, says, asked, answered } = await openLinked();
  await press('Tags');
  await press('Edit Wholesale');
  await answered();
  asked();
  service.on('upsertTag', refuse('Not now'));
  await press('Save');
  await says('Error: Not now');
  // Reads the log without emptying it, so operations add up from one look to the next.
  await expect.poll(() => service.received.map(({ operation }) => operation)).toContain('orders');
});

test('a service that has too much to do is not asked for everything again', async () => {
  const { service, press, says, asked, answered } = await openLinked();
  await press('Tags');
  await press('Edit Wholesale');
  await answered();
  asked();
  service.on('upsertTag', reply(429, '{"errors":[{"message":"Too many requests"}]}'));
  await press('Save');
  await says('Error: Too many requests');
  // Real time for a request that must not come. Without it the check could run before the app has
  // had a chance to send one.
  await new Promise((passed) => setTimeout(passed, 200));
  expect(asked()).toEqual(['upsertTag']);
});

test('a product is saved with what another page of it has changed since', async () => {
  const { service, screen, press, input, follow, sent, answered } = await openLinked();
  const { id } = service.data.products.rows.find(({ name }) => name === 'Snake plant')!;
  const edit = screen.getByRole('tab', { name: 'Edit', exact: true });
  // The same product is opened twice, one page above the other, and both load it before anything
  // is changed.
  for (const _page of [1, 2]) {
    follow(`products/${id}/stock`);
    await expect.element(edit).toBeVisible();
    await answered();
  }
  for (const [label, value] of [
    ['Name', 'Serpent'],
    ['Selling price', '77'],
  ] as const) {
    await edit.click();
    await input(label).fill(value);
    await press('Save');
    await answered();
  }
  // The upper page saves the name and the lower one the price. The last request must hold both, so
  // the lower page has taken over a name that was never typed there.
  expect(sent('upsertProduct').at(-1)).toMatchObject({ name: 'Serpent', price: 77 });
});

test('a product shows its new badge and stock also in a list to which the user was back before the answers', async () => {
  const { service, screen, press, sent } = await openLinked();
  const card = screen.getByRole('listitem').filter({ hasText: 'Monstera deliciosa' });
  // Makes a change on a tab of the product, holds the answer to the given operation, returns to
  // the list and only then lets the answer come. The list must be visible before that, or the test
  // would not cover a late answer.
  const change = async (tab: string, make: () => Promise<void>, operation: string) => {
    await card.getByRole('button').first().click();
    await screen.getByRole('tab', { name: tab, exact: true }).click();
    await expect.element(screen.getByRole('tabpanel').getByRole('listitem').first()).toBeVisible();
    const arrived = Promise.withResolvers<void>();
    const end = service.on(operation, delay(arrived.promise));
    // The operation may have been sent before, so the new request is recognised by the count going
    // up by one.
    const { length } = sent(operation);
    await make();
    await expect.poll(() => sent(operation)).toHaveLength(length + 1);
    // Only the request that has arrived stays held. Later ones, such as reloads of the list, are
    // answered as usual.
    end();
    await pressBack();
    await expect.element(card).toBeVisible();
    arrived.resolve();
  };
  await press('Products');
  await expect.element(card).toMatchTextContent(/Stock: 81/);
  const badge = screen.getByRole('switch', { name: 'Bestseller' });
  await change('Badges', () => badge.click(), 'product'); // which is asked for before anything is changed
  await expect.element(card).toMatchTextContent(/Bestseller/);
  const book = async () => {
    await screen.getByRole('spinbutton').first().fill('5');
    await screen.getByRole('button', { name: 'Save' }).first().click();
  };
  await change('Stock', book, 'updateStock');
  // The 81 pieces from above and the 5 booked here.
  await expect.element(card).toMatchTextContent(/Stock: 86/);
});

test('an older answer about a stock does not take the place of a newer one', async () => {
  const { service, screen, press, answered } = await openLinked();
  const stocked = service.data.products.rows.find(({ name }) => name === 'Snake plant')!;
  const before = stocked.stock!;
  const row = screen.getByRole('listitem').filter({ hasText: 'Snake plant' });
  const add = async (amount: string) => {
    await row.getByRole('spinbutton').fill(amount);
    await row.getByRole('button', { name: 'Save' }).click();
  };
  const shows = (stock: number) => expect.poll(() => row.element().textContent).toContain(`Stock${stock}`);
  await press('Inventory');
  const arrived = Promise.withResolvers<void>();
  // The service books the five pieces at once and holds only its answer, which will name the stock
  // as it was then, before + 5.
  const end = service.on('updateStock', delay(arrived.promise));
  await add('5');
  await pressBack();
  await press('Inventory');
  await expect.element(row).toBeVisible(); // it waits for the change for ten seconds
  end();
  await add('3');
  // 5 + 3 = 8: the second answer already includes the first booking.
  await shows(before + 8);
  const loads = service.received.length;
  arrived.resolve();
  // The late answer sets off another request. Waiting for it makes sure that the answer has been
  // handled before the stock is checked again.
  await expect.poll(() => service.received.length).toBeGreaterThan(loads);
  await answered();
  // Had the older answer been taken over, the row would show before + 5.
  await shows(before + 8);
});

test('when the user comes back after some minutes, each stale query is refetched once, and a save waits for that', async () => {
  const { service, press, input, asked, sent, says, answered } = await openLinked();
  await press('Tags');
  await press('Edit Wholesale');
  await input('Name').fill('Resellers');
  const tag = service.data.tags.rows.find(({ name }) => name === 'Wholesale')!;
  // A colleague's change, which the open editor doesn't know yet.
  tag.color = 'green';
  await answered();
  asked();
  leaveFor(1);
  await new Promise((passed) => setTimeout(passed, 200));
  // After one minute only these two are old enough to be asked for again. The list of tags is not.
  expect(asked().toSorted()).toEqual(['notifications', 'orders']);
  const late = Promise.withResolvers<void>();
  service.on('tags', delay(late.promise));
  leaveFor(10);
  // The look above has emptied the log, so the one request is the refetch, and the load at the
  // start doesn't count.
  await expect.poll(() => sent('tags')).toHaveLength(1);
  await press('Save'); // which waits for what is on its way
  late.resolve();
  await says('Resellers');
  // The name was typed before the refetch and the colour came with it, so the save has waited and
  // then joined the two.
  expect(sent('upsertTag')).toMatchObject([{ name: 'Resellers', color: 'green' }]);
  await new Promise((passed) => setTimeout(passed, 200));
  // The tags appear twice, once for the return and once after the save. The others are asked for
  // once, though the save came in between.
  expect(asked().toSorted()).toEqual(['campaignUser', 'notifications', 'orders', 'tags', 'tags', 'upsertTag']);
});

test('a phone that wrongly says that it has no network gets new rows all the same', async () => {
  const { service, press, button } = await openLinked();
  await press('Tags');
  await expect.element(button('Edit Wholesale')).toBeVisible();
  service.data.tags.rows.find(({ name }) => name === 'Wholesale')!.name = 'Resellers';
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  onTestFinished(() => void vi.restoreAllMocks());
  // The browser claims to be offline, but the request is sent anyway, so this claim must not hold
  // back a refetch.
  leaveFor(10);
  await expect.element(button('Edit Resellers')).toBeVisible();
});

test.each([
  ['lies open for twenty minutes', () => wait(20)],
  ['is used for something else, two minutes at a time', () => [1, 2, 3, 4, 5].forEach(() => leaveFor(2))],
])('what others change while the phone %s stays when something else is saved', async (_what, pass) => {
  const { service, press, button, input, sent } = await openLinked();
  await press('Tags');
  await expect.element(button('Edit Wholesale')).toBeVisible();
  service.data.tags.rows.find(({ name }) => name === 'Wholesale')!.color = 'green';
  pass();
  await press('Edit Wholesale');
  await input('Name').fill('Resellers');
  await press('Save');
  await expect.poll(() => sent('upsertTag')).toMatchObject([{ name: 'Resellers', color: 'green' }]);
});

// Here 'changed' is what a colleague stores while 20 is being typed, and 'saved' is the expected
// mix. For the coupon, 20 was typed as a percentage, so it must not become a flat 20, while the
// new description, which the user hasn't touched, is kept.
test.each([
  {
    tile: 'Coupons',
    kept: 'coupons',
    row: /^WELCOME10/,
    label: 'Discount',
    changed: { discountType: 'flat', discountValue: 150, description: 'For the rains' },
    saved: { discountType: 'percentage', discountValue: 20, description: 'For the rains' },
  },
  {
    tile: 'Shipping',
    kept: 'shippingLocations',
    row: /^Koregaon Park/,
    label: 'Charge calculation',
    changed: { chargeType: 'percentage', rate: 5, chargeNote: 'By bicycle' },
    saved: { chargeType: 'flat', rate: 20, chargeNote: 'By bicycle' },
  },
  {
    tile: 'Charges',
    kept: 'storeCharges',
    row: /^Gift wrapping/,
    label: 'Value',
    changed: { type: 'percentage', value: 5, name: 'Wrapping' },
    saved: { type: 'flat', value: 20, name: 'Wrapping' },
  },
] as const)('$tile: an amount is saved with the unit that it was typed for', async (editor) => {
  const { service, press, input } = await openLinked();
  // The row object of the service itself, so the colleague's change goes into it below and the
  // outcome of the save is read from it. It has to be the row that the pattern finds.
  const [stored] = service.data[editor.kept].rows;
  await press(editor.tile);
  await press(editor.row);
  await input(editor.label).fill('20');
  Object.assign(stored!, editor.changed);
  leaveFor(10);
  await press('Save');
  await expect.poll(() => stored).toMatchObject(editor.saved);
});

test('what somebody has deleted meanwhile is not saved', async () => {
  const { service, press, sent, says } = await openLinked();
  await press('Tags');
  await press('Edit Wholesale');
  service.data.tags.rows = service.data.tags.rows.filter(({ name }) => name !== 'Wholesale');
  leaveFor(10);
  await press('Save');
  await says(/no longer exists/);
  // The refetch shows that the row is gone. Sending the save regardless could bring back what was
  // deleted.
  expect(sent('upsertTag')).toEqual([]);
});

/** A link that gets another title, by a save whose answer comes only later: the user has left, and opens it again. */
async function openLink(title: string) {
  const app = await openLinked();
  const { service, press, input } = app;
  await press('Links');
  await press(/^Opening hours/);
  await input('Title').fill(title);
  const arrived = Promise.withResolvers<void>();
  const recover = service.on('upsertOtherLink', delay(arrived.promise));
  await outwait(() => press('Save'));
  // Only the first save stays held. The next one from the reopened editor is answered normally.
  recover();
  await pressBack();
  // The list still has the old title at this point, so the row is found by it, whatever the new
  // title is.
  await press(/^Opening hours/);
  return { ...app, arrived };
}

test('what is refetched for a save is refetched again when another change is sent meanwhile', async () => {
  const { login } = await logIn();
  const news = login.get(News);
  // A subject gives a value only to those subscribed at that moment, so each load waits for an
  // answer of its own.
  const answers = new Subject<string>();
  class Page extends BaseBloc {
    readonly loaded = this.keepsFresh(() => answers.pipe(take(1)));
  }
  const page = new Page(login);
  page.begin();
  const sent: string[] = [];
  page.loaded.upToDate().subscribe((data) => sent.push(data));
  // The page is closed while its save still waits for fresh data, which must not end the wait.
  page.dispose();
  // Another change goes out after the load has begun, so the answer to that load may be older than
  // the change.
  news.noteSent({});
  answers.next('old');
  // 'old' ends the first load but is not passed on. A second load has begun, and only its 'new'
  // reaches the save.
  expect(sent).toEqual([]);
  answers.next('new');
  expect(sent).toEqual(['new']);
});

test('of two saves the later one stays, also when the answer to the first comes last', async () => {
  const { press, input, button, arrived } = await openLink('Opening hours 1');
  await expect.element(input('Title')).toHaveValue('Opening hours 1'); // it was made, and is loaded behind the row
  await input('Title').fill('Opening hours 2');
  await press('Save');
  await expect.element(button(/^Opening hours 2/)).toBeVisible();
  arrived.resolve();
  // Time for the late first answer to do its work. Otherwise the check could pass before it is
  // handled.
  await new Promise((passed) => setTimeout(passed, 300));
  await expect.element(button(/^Opening hours 2/)).toBeVisible();
});

test('what took longer to save than anybody waits is not undone by the next editor', async () => {
  const { press, input, sent, arrived } = await openLink('When we are here');
  await input('Web address').fill('https://hours.example/');
  await press('Save');
  await expect
    .poll(() => sent('upsertOtherLink').at(-1))
    .toMatchObject({ title: 'When we are here', url: 'https://hours.example/' });
  arrived.resolve();
});

test('a new order raises the number above the list, and is in the list', async () => {
  const { service, press, outside, button, says } = await openLinked();
  const { orders } = service.data;
  const isOpen = ({ storeId, orderStatusId }: (typeof orders.rows)[0]) => storeId === 11 && orderStatusId === 1;
  const open = orders.rows.filter(isOpen);
  const [newest] = open;
  // The newest order is taken out before the list is opened, so the first total is one lower.
  orders.rows = orders.rows.filter((row) => row !== newest);
  await press(/Orders$/);
  await says(`Open Orders in total : ${open.length - 1}`);
  // The order must be in the service before it is announced, since the announcement makes the app
  // load the list.
  orders.rows.unshift(newest!);
  outside.received(newOrder);
  await says(`Open Orders in total : ${open.length}`);
  await expect.element(button(new RegExp(`#${newest!.orderId}`))).toBeVisible();
});

test('of many new orders, the first is shown at once and the others together, though the service is slow', async () => {
  const { service, press, outside, asked, answered, screen } = await openLinked();
  await press(/Orders$/);
  await expect.element(screen.getByRole('listitem').first()).toBeVisible();
  await answered();
  const pass = holdTime(answered);
  asked();
  const arrived = Promise.withResolvers<void>();
  const end = service.on('orders', delay(arrived.promise));
  for (const _order of [1, 2, 3, 4, 5]) outside.received(newOrder);
  // The clock is moved directly, as the function from holdTime would also wait for answers, and
  // the orders are held back. Twelve seconds cover the ten between the first order and the next.
  await vi.advanceTimersByTimeAsync(12_000);
  const once = ['notifications', 'orders', 'orders'];
  // Only one round of requests has gone out, though five orders have come: while the orders are
  // unanswered, the second round waits.
  expect(asked().toSorted()).toEqual(once);
  end();
  arrived.resolve();
  await answered();
  await pass(1);
  // This look emptied nothing of the first round, which was taken out above, so these are the
  // second round: one for the four remaining orders together.
  expect(asked().toSorted()).toEqual(once);
  await pass(60);
  expect(asked()).toEqual([]);
});

test('a new order makes no other list stale: a row shows what was saved without a refetch', async () => {
  const { service, press, input, outside, button, sent } = await openLinked();
  await press('Links');
  await press(/^Opening hours/);
  await input('Title').fill('When we are here');
  const arrived = Promise.withResolvers<void>();
  service.on('upsertOtherLink', delay(arrived.promise));
  await press('Save');
  await expect.poll(() => sent('upsertOtherLink')).toHaveLength(1);
  outside.received(newOrder);
  // The list can't be loaded again, so the new title must come from the answer to the save, even
  // though an order has come in between.
  service.on('otherLinks', drop());
  arrived.resolve();
  await expect.element(button(/^When we are here/)).toBeVisible();
});

test('the home page keeps its store when the answer to a save of the settings is lost', async () => {
  const { service, press, button, says } = await openLinked();
  service.on('upsertStore', lose());
  await press('Settings');
  // The settings are open by now. From here the user's data can't be loaded again, so the home
  // page has to go on with what it has.
  service.on('user', drop());
  await press('Save');
  await says(/No answer has come/);
  await pressBack();
  await expect.element(button('Products')).toBeVisible();
});

test('what was just made is loaded again, too, when its page is still open after some minutes', async () => {
  const { service, screen, press, input, sent } = await openLinked();
  await press('Checkout');
  await screen.getByRole('tab', { name: 'Add-ons' }).click();
  await press('New add-on');
  await input('Name').fill('Ribbon');
  await press('Create');
  // After it is created, the add-on stays open in an editor, without having been opened from the
  // list.
  await expect.element(screen.getByRole('heading', { name: 'Edit Ribbon' })).toBeVisible();
  // The new row is the last one, and is changed behind the editor's back.
  service.data.checkoutAddons.rows.at(-1)!.desc = 'By a colleague';
  leaveFor(10);
  await screen.getByRole('tab', { name: 'Details' }).click();
  await input('Name').fill('Bow');
  await press('Save');
  await expect.poll(() => sent('upsertCheckoutAddon').at(-1)).toMatchObject({ name: 'Bow', desc: 'By a colleague' });
});

test('a product that was opened for its stock is not saved with the price that it had then', async () => {
  const { service, screen, press, input, follow, sent } = await openLinked();
  const product = service.data.products.rows.find(({ name }) => name === 'Snake plant')!;
  follow(`product/${product.id}`);
  // This address opens the stock first, so the product is loaded before the user goes on to edit
  // it.
  await expect.element(screen.getByRole('tab', { name: 'Stock' })).toHaveAttribute('aria-selected', 'true');
  product.price = 999;
  leaveFor(10);
  await screen.getByRole('tab', { name: 'Edit' }).click();
  await input('Name').fill('Snake plant, small');
  await press('Save');
  // The price was 999 before the edit tab was opened, so a request with the earlier one would come
  // from the first load.
  await expect.poll(() => sent('upsertProduct')).toMatchObject([{ name: 'Snake plant, small', price: 999 }]);
});
