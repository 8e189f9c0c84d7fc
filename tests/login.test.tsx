/*
 * Drives login, choice of business and session handling through rendered pages, and checks the
 * outcome on the screen, in the requests the service received, in the recorded events and in the
 * stored session. Tests replace the answer to one operation with `service.on`, and often tie it to
 * a promise they hold, so that an old answer arrives after the user has moved on. The order is
 * what matters there: the handler is set before the click, the newer action happens next, and then
 * the promise is resolved. What is stored under `session` finally tells whose login and which
 * business won.
 */
import { Button } from '@mui/material';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { LoginPage } from '../src/auth/LoginPage.tsx';
import { useShared } from '../src/base/useLogin.ts';
import { SessionRepo } from '../src/session/SessionRepo.ts';
import { SplashPage } from '../src/splash/SplashPage.tsx';
import { UserRepo } from '../src/user/UserRepo.ts';
import { delay, drop, logIn, mayUnload, openApp, openHome, outwait, pressBack, refuse, reply } from './openApp.tsx';

/**
 * Fills the form but does not send it, so that a test can still install a fault before it calls
 * `submit`. Without arguments the credentials are ones the service accepts.
 */
const openLogin = async (email = 'maya@castova.example', password = 'castova-demo') => {
  const app = await openApp({ user: null }, LoginPage);
  await app.screen.getByLabelText('Email').fill(email);
  await app.screen.getByLabelText('Password').fill(password);
  return { ...app, submit: () => app.screen.getByRole('button', { name: 'Log in' }).click() };
};

test('an incomplete login is not sent', async () => {
  // The address has no dot after the @ and the password is nothing but blanks. The empty list of
  // requests below shows that the form stopped this before anything went out.
  const { screen, service, submit } = await openLogin('maya@castova', '  ');
  await submit();
  await expect.element(screen.getByText('Enter a valid email address')).toBeVisible();
  expect(service.received).toEqual([]);
});

test.each([
  ['a wrong password', undefined, 'The e-mail address or the password is wrong.'],
  ['no network', drop(), 'Connectivity issue, Please try again.'],
  ['the page of a proxy', reply(502, '<html>'), 'Failed to update data, try again'],
  ['an answer that is no GraphQL', reply(200, '{"status":"ok"}'), 'Failed to update data, try again'],
  ['a message for what has no field', refuse('Invalid', { device: ['No such phone'] }), 'No such phone'],
  ['an unknown kind of details', refuse('Closed for today', { code: 'X' } as never), 'Closed for today'],
])('%s is said, and what was typed stays', async (_, fault, message) => {
  // The row without a fault sends a really wrong password and gets the service's own refusal. The
  // other rows pass undefined, which selects the default password, so the installed fault is the
  // sole reason for the error.
  const { screen, service, keyValues, submit } = await openLogin(undefined, fault ? undefined : 'wrong');
  if (fault) service.on('login', fault);
  await submit();
  await expect.element(screen.getByText(`Error: ${message}`)).toBeVisible();
  await expect.element(screen.getByLabelText('Email')).toHaveValue('maya@castova.example');
  expect(keyValues.has('session')).toBe(false);
});

test('a server that never answers is given up after a minute', async () => {
  const { screen, service, submit } = await openLogin();
  service.on('login', delay(Promise.withResolvers().promise));
  // The clock is replaced before the submit, because an interval that was started on the real one
  // would not move with `advanceTimersByTime`. `setTimeout` is not in the list and stays real.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  await submit();
  // The minute may pass once the request is out; time advanced earlier would not count as waiting
  // for the answer.
  await expect.poll(() => service.received).toHaveLength(1);
  vi.advanceTimersByTime(60_000);
  vi.useRealTimers();
  await expect.element(screen.getByText('Error: Server not responding please go back and try again.')).toBeVisible();
});

test('a double tap logs in once, and the outside services learn who it is', async () => {
  const { screen, service, sent, events } = await openLogin();
  const answered = Promise.withResolvers<void>();
  service.on('login', delay(answered.promise));
  // The clicks go to the DOM element itself because its `click()` runs synchronously. Two in a row
  // leave no room for a promise callback between them, so a guard that takes effect later than the
  // first click would let the second through. The third click comes while the answer is still held
  // back.
  const button = screen.getByRole('button', { name: 'Log in' }).element() as HTMLElement;
  button.click();
  button.click();
  await expect.poll(() => service.received).toHaveLength(1);
  button.click();
  answered.resolve();
  await expect.element(screen.getByRole('heading', { name: 'Castova' })).toBeVisible();
  expect(sent('login')).toMatchObject([{ appVersion: '2.0.0', appDetails: 'Model 1', deviceVersion: '13' }]);
  await expect.poll(() => events).toContainEqual(['track', 'Login', expect.anything()]);
  // Each recorded array shrinks to its first two entries, so `['track', 'Login', {...}]` becomes
  // `track Login`; events that are no arrays fall out. The Set keeps the first occurrence of each
  // text, so the comparison checks the order in which they first appear and tolerates repeats.
  const tracked = events.flatMap((event) => (Array.isArray(event) ? [event.slice(0, 2).join(' ')] : []));
  expect([...new Set(tracked)]).toEqual([
    expect.stringMatching('push login'),
    expect.stringMatching('identify'),
    'group 1',
    'track Open',
    'track Login',
  ]);
});

test('a login that was given up for a new account, or for another password, changes nothing any more', async () => {
  const { screen, service, field, sent, keyValues, submit } = await openLogin();
  const late = Promise.withResolvers<void>();
  // `service.on` returns a function that takes the handler away again. Calling it further down
  // lets the second login be answered at once, while the first still hangs on `late`.
  const answered = service.on('login', delay(late.promise));
  await outwait(submit);
  await field('Password').fill('wrong');
  answered();
  await submit();
  await expect.element(screen.getByText(/the password is wrong/)).toBeVisible();

  service.on('login', delay(late.promise));
  await field('Password').fill('castova-demo');
  await outwait(submit);
  // Three requests by now: the held one, the refused one and another held one. The first and the
  // third wait for the same promise, so resolving it later releases both.
  await expect.poll(() => sent('login')).toHaveLength(3);
  await screen.getByText('Create account').click();
  for (const [label, text] of [
    ['Name', 'Ada'],
    ['Email', 'ada@castova.example'],
    ['Password', '1234'],
  ] as const)
    await screen.getByRole('main').last().getByLabelText(label).fill(text);
  await screen.getByRole('button', { name: 'Create account' }).last().click();
  await expect.element(screen.getByRole('heading', { name: 'Tell us about your business' })).toBeVisible();
  late.resolve();
  // That nothing happens cannot be polled for, so the late answers get a fixed time to do damage
  // before the session is read. Had one of them been accepted, Maya's address would stand there
  // instead of Ada's.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(keyValues.get('session')).toContain('ada@castova.example');
  await expect.element(screen.getByRole('heading', { name: 'Tell us about your business' })).toBeVisible();
});

test('a user with several businesses chooses one, and everything after that is about it', async () => {
  const { screen, service, keyValues, submit } = await openLogin('omar@castova.example');
  const late = Promise.withResolvers<void>();
  // Holds back the user's data, first requested for business 2, until business 3 has been chosen
  // and its home page is open.
  service.on('user', delay(late.promise));
  await submit();
  await screen.getByRole('button', { name: 'Coffee & Books' }).click();
  await screen.getByRole('button', { name: 'Continue' }).click();
  await expect.element(screen.getByRole('heading', { name: 'Castova' })).toBeVisible();
  late.resolve(); // the user's data as they were for the first business
  // Collects the business of each `user` request in the order received. The expected `[2, 3, 3]`
  // means that one went out before the choice, and that none after it still asks about business 2.
  const asked = () =>
    service.received.flatMap(({ operation, variables }) => (operation === 'user' ? [variables.campaignId] : []));
  await expect.poll(asked).toEqual([2, 3, 3]);
  expect(JSON.parse(keyValues.get('session')!)).toMatchObject({ business: { id: '3' } });
});

test.each([
  ['the only other one opens', 0, 3],
  ['the choice comes back, with all others', 11, 15],
])('who was taken out of the business that was open last goes on without it: %s', async (_, more, expected) => {
  const { screen, keyValues, press } = await openApp(
    {
      user: 'omar@castova.example',
      prepare: ({ service: { data } }) => {
        const { id: userId } = data.users.rows.find(({ name }) => name === 'Omar')!;
        // Removes all members of business 2, not just Omar, which leaves him with business 3 and
        // whatever the loop adds.
        data.members.rows = data.members.rows.filter((member) => member.campaignId !== 2);
        for (let place = 1; place <= more; place++) {
          // A null id makes `save` assign a new one, so each copy of business 3 is a separate row.
          // With eleven copies, `Shop 11` ends up with id 15, the value expected in that row.
          const { id } = data.businesses.save({ ...data.businesses.find({ id: 3 }), id: null, name: `Shop ${place}` });
          data.members.save({ campaignId: id, userId, roles: ['Owner'] });
        }
      },
    },
    SplashPage,
  );
  await press('Continue'); // the language
  // With no extra business there is one left, and it must open without a question. Otherwise the
  // last of the eleven shops is picked, which works only if the choice lists it.
  if (more) {
    await press(`Shop ${more}`);
    await press('Continue');
  }
  await expect.element(screen.getByRole('heading', { name: 'Castova' })).toBeVisible();
  await expect.element(screen.getByRole('button', { name: 'Share' })).toBeVisible();
  expect(JSON.parse(keyValues.get('session')!)).toMatchObject({ business: { id: String(expected) } });
});

/** A page that asks the service for something whenever it is told to. */
function Asker() {
  const users = useShared(UserRepo);
  // Without the cache each click becomes a request of its own. The empty error handler is needed
  // because RxJS rethrows an error that no subscriber handles, which would fail the test for a
  // refusal it provokes on purpose.
  const ask = () => void users.getUserFullData({ useCache: false }).subscribe({ error: () => {} });
  return <Button onClick={ask}>Ask</Button>;
}

test.each([
  ['in words of its own', reply(401, '{"error":"User not found"}')],
  ['as GraphQL', reply(401, '{"errors":[{"message":"Token expired"}]}')],
])('an expired session that is refused %s is said once, and only a new login leads on', async (_, refusal) => {
  const { screen, service, keyValues } = await openApp({}, Asker);
  service.on('user', refusal);
  const ask = screen.getByRole('button', { name: 'Ask' }).element() as HTMLElement;
  for (const _ of [1, 2, 3]) ask.click();
  await expect.element(screen.getByRole('dialog')).toBeVisible();
  await expect.poll(() => service.received).toHaveLength(3);
  // Neither going back nor Escape may close the dialog: the click that follows needs it still
  // open. It also needs exactly one, since a locator that matches several elements fails, so three
  // refusals must not have opened three dialogs.
  await pressBack();
  await userEvent.keyboard('{Escape}');
  await screen.getByRole('dialog').getByRole('button', { name: 'Log in' }).click();
  await expect.element(screen.getByRole('heading', { name: 'Log in' })).toBeVisible();
  expect(screen.getByRole('dialog').elements()).toEqual([]);
  expect(keyValues.has('session')).toBe(false);
});

test('a late refusal of an earlier login does not end this one', async () => {
  const { screen, service, login, answered } = await logIn();
  const late = Promise.withResolvers<void>();
  service.on('user', delay(late.promise));
  // The service forgets its sessions, so the token this request was sent with is no longer valid
  // when the delayed answer is made.
  service.data.sessions.clear();
  login
    .get(UserRepo)
    .getUserFullData()
    .subscribe({ error: () => {} });
  await expect.poll(() => service.received).toHaveLength(1);
  const sessions = login.app.get(SessionRepo);
  // The new token has to be stored before `late` is resolved. The refusal then concerns a token
  // that is no longer the current one, and must not raise the dialog that ends a session.
  await sessions.saveSession({ ...(await sessions.getSession())!, token: service.logIn() });
  late.resolve();
  await answered();
  expect(screen.getByRole('dialog').elements()).toEqual([]);
});

test('a late login does not take the place of an account that is being made', async () => {
  const { screen, service, submit, sent, keyValues } = await openLogin();
  const [login, signup] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
  service.on('login', delay(login.promise));
  service.on('signup', delay(signup.promise));
  await outwait(submit);
  await expect.poll(() => sent('login')).toHaveLength(1);
  await screen.getByText('Create account').click();
  const form = screen.getByRole('main').last();
  await form.getByLabelText('Name').fill('Ada');
  await form.getByLabelText('Email').fill('ada@castova.example');
  await form.getByLabelText('Password').fill('1234');
  await screen.getByRole('button', { name: 'Create account' }).last().click();
  await expect.poll(() => sent('signup')).toHaveLength(1); // the service has made the account by now
  // The login is answered while the signup is still pending, so no session of the new account is
  // stored yet that could hold it off.
  login.resolve();
  await new Promise((passed) => setTimeout(passed, 300));
  signup.resolve();
  await new Promise((passed) => setTimeout(passed, 300));
  expect(keyValues.get('session')).toContain('ada@castova.example');
});

test.each([
  ['logs out', () => null],
  ['logs in as somebody else', (_: object, token: string) => ({ token, user: { id: 2 }, business: { id: 2 } })],
  ['chooses another business', (session: object) => ({ ...session, business: { id: 3 } })],
])('when another tab %s, a save still concerns what is shown, and the application starts anew', async (_, change) => {
  const { screen, service, keyValues, events, press, type, sent } = await openHome();
  const session = JSON.parse(keyValues.get('session')!);
  keyValues.set('session', JSON.stringify({ ...session, business: { ...session.business, credits: 5 } }));
  // Browsers send storage events to the other tabs, not to the one that wrote, so the test
  // dispatches it by hand. A change of credits alone must not restart the application, which is
  // checked further down.
  dispatchEvent(new StorageEvent('storage')); // only the credits have changed
  await press('Tags');
  await press('Add tag');
  await type('Name', 'Regular');
  await screen.getByRole('radio', { name: 'cyan' }).click();
  // For the logout `change` returns null, so the stored value is the text `null` and not a missing
  // key.
  const other = JSON.stringify(change(session, service.logIn('omar@castova.example')));
  // No event is sent yet, so this tab still shows business 1 while the store already holds
  // something else. The tag must be saved for what is on the screen, hence `campaignId: 1`.
  keyValues.set('session', other);
  await press('Create');
  await press('Add tag');
  // Leaves a half-filled form open. The restart must go through all the same, which is why
  // `mayUnload` has to be true at the end.
  await type('Name', 'Half-');
  expect(sent('upsertTag')).toMatchObject([{ campaignId: 1 }]);
  expect(events).not.toContainEqual(['restart']);
  dispatchEvent(new StorageEvent('storage'));
  await expect.poll(() => events).toContainEqual(['restart']);
  expect(mayUnload()).toBe(true);
  // The text must be exactly what the other tab wrote; saving this tab's older session on the way
  // out would undo the change.
  expect(keyValues.get('session')).toBe(other);
});
