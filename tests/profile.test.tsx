/*
 * Checks the profile page from the outside: changing name and password, logging out, erasing the
 * business and deleting the account, and also the rows of the team list. The profile tests start
 * from one helper that opens the page and adds ways to log in, to confirm and to list the changing
 * requests. They then compare three records that the app leaves behind: the requests received by
 * the service, the tracked events and the key-value store of the phone, where the session entry
 * tells whether somebody is logged in. Answers are held back or made to fail wherever the order of
 * events matters.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { MyProfilePage } from '../src/user/MyProfilePage.tsx';
import { UserList } from '../src/user/UserList.tsx';
import { delay, drop, expectErrors, lose, openApp, pressBack, refuse, reply, type Setup } from './openApp.tsx';

const EMAIL = 'maya@castova.example';

/**
 * The optional callback gets the setup before the app opens, which is the moment to store values
 * on the phone or to make the service fail from the start.
 */
const openProfile = async (prepare?: (setup: Setup) => void) => {
  const app = await openApp({ prepare }, MyProfilePage);
  const { screen, service } = app;
  return {
    ...app,
    /** What was sent to change something. */
    changes: () => service.received.filter(({ operation }) => /^(update|wipe|delete)/.test(operation)),
    // Works only on the login page, so the tests wait for the end of a logout or deletion, or for
    // its message, as the fields are looked up when they are filled.
    logInWith: async (password: string) => {
      await screen.getByLabelText('Email').fill(EMAIL);
      await screen.getByLabelText('Password', { exact: true }).fill(password);
      await app.press('Log in');
    },
    /** Answers the open question with a double tap. */
    confirmTwice: (name: string) => userEvent.dblClick(screen.getByRole('dialog').getByRole('button', { name })),
  };
};

test('a new name is kept, and a blank one is not sent', async () => {
  const { screen, changes, events, press, says, type } = await openProfile();
  await press('Edit profile');
  await expect.element(screen.getByLabelText('Name')).toHaveValue('Maya');
  await says(EMAIL);
  // A single space has to count as no name at all: the message appears and no request goes out.
  // Below, ' Maya Rao ' is sent without its outer spaces as 'Maya Rao'.
  await type('Name', ' ');
  await press('Save');
  await says('Enter a name');
  expect(changes()).toEqual([]);

  await type('Name', ' Maya Rao ');
  await press('Save');
  await says('Your changes have been saved.');
  expect(changes().map(({ variables }) => variables)).toEqual([{ campaignId: 1, name: 'Maya Rao' }]);
  expect(events).toContainEqual([
    'track',
    'User Profile Updated',
    expect.objectContaining({ 'User Name': 'Maya Rao', 'User Email': EMAIL }),
  ]);
  // Opening the form a second time shows that the new name has reached the user data of the app
  // and not just the field it was typed into.
  await pressBack();
  await press('Edit profile');
  await expect.element(screen.getByLabelText('Name')).toHaveValue('Maya Rao');
});

test('a change of which the service gives nothing back has failed', async () => {
  expectErrors('Expected a record, got none');
  const { service, press, says } = await openProfile();
  // The status is 200 and there is no error entry, so only the null record tells that the change
  // has failed. Whoever judges by the status alone would report a success here.
  service.on('updateUser', reply(200, '{"data":{"updateUser":null}}'));
  await press('Edit profile');
  await press('Save');
  await says("Your changes couldn't be saved. Please try again.");
});

test('a refused password can be corrected, and then only the new one logs in', async () => {
  const { screen, service, changes, events, keyValues, press, says, type, logInWith, confirmTwice } =
    await openProfile();
  await press('Change password');
  await type('Current password', 'wrong one');
  await type('New password', 'a new secret');
  await press('Save');
  await says('The current password is wrong.');
  // Both fields keep their text after the refusal, so that the user can correct one of them
  // without typing the other again.
  await expect.element(screen.getByLabelText('Current password')).toHaveValue('wrong one');
  await expect.element(screen.getByLabelText('New password')).toHaveValue('a new secret');

  await type('Current password', '');
  await type('New password', '');
  await press('Save');
  await says('Enter your current password');
  await says('Enter a new password');
  // The one request is the refused attempt from above; the attempt with two empty fields has added
  // none.
  expect(changes()).toHaveLength(1);

  await type('Current password', 'castova-demo');
  await type('New password', 'a new secret');
  // The answer waits until Back has been pressed, which shows that the form stays open while a
  // password change is under way.
  const answered = Promise.withResolvers<void>();
  service.on('updateUser', delay(answered.promise));
  await press('Save');
  await pressBack();
  await expect.element(screen.getByLabelText('New password')).toBeVisible();
  answered.resolve();
  await says('Your changes have been saved.');

  await press('Log out');
  await confirmTwice('Yes');
  // The old password has to fail first. If it still worked, the login with the new one would not
  // prove that the change had reached the service.
  await logInWith('castova-demo');
  await says('Error: The e-mail address or the password is wrong.');
  await logInWith('a new secret');
  await expect.poll(() => keyValues.has('session')).toBe(true);
  // The spread turns the store into its key and value pairs, so this one search covers the events
  // and everything kept on the phone.
  expect(JSON.stringify([events, ...keyValues])).not.toContain('a new secret');
});

test('after a change without an answer, a refused password may be the old one already', async () => {
  const { screen, service, press, says, type } = await openProfile();
  await press('Change password');
  await type('Current password', 'castova-demo');
  await type('New password', 'a new secret');
  // The service carries out the change although its answer never arrives. That is why the same two
  // entries are refused at the next try, and why the new password then passes as the current one.
  const end = service.on('updateUser', lose());
  await press('Save');
  await says(/No answer has come/);
  end();
  await expect.element(screen.getByLabelText('New password')).toHaveValue('a new secret');
  await press('Save');
  await says('The current password is wrong. The new password may be valid already.');
  await type('Current password', 'a new secret');
  await press('Save');
  await says('Your changes have been saved.');
});

test.each([
  ['Log out', 'No'],
  ['Erase data', 'Cancel'],
  ['Delete account', 'Cancel'],
])('%s does nothing unless it is confirmed', async (action, no) => {
  const { screen, changes, events, keyValues, press } = await openProfile();
  if (action === 'Delete account') {
    await press(action);
    await screen.getByRole('radio', { name: 'Other' }).click();
  }
  // A locator is looked up anew at each use, so this one can be made before the dialog exists and
  // serves for all four rounds.
  const dialog = screen.getByRole('dialog');
  const ways = [() => press(no), () => press('Close'), () => userEvent.keyboard('{Escape}'), pressBack];
  for (const leave of ways) {
    // The double tap must open one dialog only. With two of them, a single way out would leave the
    // other one standing and the check after it would fail.
    await userEvent.dblClick(screen.getByRole('button', { name: action }));
    await expect.element(dialog).toBeVisible();
    await leave();
    await expect.element(dialog).not.toBeInTheDocument();
  }
  await expect.element(screen.getByRole('button', { name: action })).toBeVisible();
  expect(changes()).toEqual([]);
  // Events are lists that begin with their kind, as in 'track' followed by a name, so flattening
  // them by one level is enough to find a tracked one.
  expect(events.flat()).not.toContain('track');
  expect(keyValues.has('session')).toBe(true);
});

test('a logout ends the notifications of this phone, and nothing leads back', async () => {
  const { service, changes, events, keyValues, press, isAt, confirmTwice } = await openProfile((setup) =>
    setup.keyValues.set('onesignal_player_id', '"phone 1"'),
  );
  // This promise stays open until the test rejects it, which gives time to look at the state
  // between the request and its failure. The failure must not stop the logout: the login page
  // still appears and the store of the phone ends up empty.
  const lost = Promise.withResolvers<never>();
  service.on('deleteUserDevice', () => lost.promise);
  await press('Log out');
  await confirmTwice('Yes');
  await expect
    .poll(changes)
    .toMatchObject([{ operation: 'deleteUserDevice', variables: { onesignalPlayerId: 'phone 1' } }]);
  expect(keyValues.has('session')).toBe(true); // not before the phone is signed off
  lost.reject(new TypeError('Failed to fetch'));
  await isAt('Log in');
  expect(events).toContainEqual(['track', 'Logout', expect.anything()]);
  expect(events).toEqual(expect.arrayContaining([['push logout'], ['clear cache']]));
  expect([...keyValues.keys()]).toEqual([]);
  // A second main element would mean that a page of the old session is still there behind the
  // login page.
  expect(document.querySelectorAll('main')).toHaveLength(1);
});

test('a phone that cannot forget anything does not keep the user logged in', async () => {
  const { config, press, isAt, confirmTwice } = await openProfile();
  const fail = () => Promise.reject(new Error('Not now'));
  // Writing, removing and listing all fail, so the logout cannot clean up the phone, and the login
  // page has to come without that.
  Object.assign(config.phone.preferences, { set: fail, remove: fail, keys: fail });
  await press('Log out');
  await confirmTwice('Yes');
  await isAt('Log in');
});

test('each member of the team has a row, also without an e-mail address', async () => {
  const { screen } = await openApp(
    {
      prepare: ({ service: { data } }) => {
        data.members.rows = data.members.rows.slice(0, 3);
        // The first user keeps the address and the other two lose it, so the first row reads
        // address and role together while the others consist of the role alone.
        for (const user of data.users.rows.slice(1)) Object.assign(user, { email: null });
      },
    },
    UserList,
  );
  await expect
    .poll(() =>
      screen
        .getByRole('listitem')
        .elements()
        .map((row) => row.textContent),
    )
    .toEqual([`${EMAIL}Owner`, 'Staff', 'Manager']);
});

test('erasing empties the current business once, and cannot be left meanwhile', async () => {
  const { screen, service, changes, keyValues, press, isAt, says, logInWith, confirmTwice } = await openProfile(
    (setup) => setup.keyValues.set('onesignal_player_id', '"phone 1"'),
  );
  // While this answer is held back, neither Back nor Escape may close the waiting dialog.
  const answered = Promise.withResolvers<void>();
  service.on('wipeData', delay(answered.promise));
  await press('Erase data');
  await confirmTwice('Erase data');
  await expect.element(screen.getByRole('dialog', { name: 'Please wait…' })).toBeVisible();
  await pressBack();
  await userEvent.keyboard('{Escape}');
  await says('Please wait…');
  answered.resolve();
  await isAt('Log in');
  await says('Your business data has been erased.');
  // The list has exactly one entry although the confirmation was tapped twice.
  expect(changes()).toMatchObject([{ operation: 'wipeData', variables: { campaignId: 1 } }]);
  // Only the numbers of campaign 1 are gone; those of campaigns 2 and 3 belong to other businesses
  // and must survive.
  expect(service.data.numbers.rows.map(({ campaignId }) => campaignId)).toEqual([2, 3]);
  expect(document.querySelectorAll('main')).toHaveLength(1);
  await logInWith('castova-demo');
  await expect.poll(() => keyValues.has('session')).toBe(true);
});

test('an account is deleted with a reason only, and can no longer log in', async () => {
  const { screen, changes, events, press, isAt, says, type, logInWith, confirmTwice } = await openProfile();
  await press('Delete account');
  await says("Maya, we're sad to see you go! 😔");
  await type("Anything else you'd like to tell us (optional)", ' Bye ');
  await press('Delete account');
  await says('Choose an option');
  // Without a reason the question is not even asked, so there is nothing that could be confirmed
  // by mistake.
  expect(screen.getByRole('dialog').elements()).toEqual([]);

  await screen.getByRole('radio', { name: "It's too expensive" }).click();
  await press('Delete account');
  await confirmTwice('Delete account');
  await isAt('Log in');
  await says('Your account has been deleted.');
  expect(changes()).toMatchObject([{ operation: 'deleteAccount', variables: { campaignId: 1 } }]);
  expect(events).toContainEqual([
    'track',
    'Account Deleted',
    expect.objectContaining({ Reason: "It's too expensive.", Feedback: ' Bye ' }),
  ]);
  expect(document.querySelectorAll('main')).toHaveLength(1);
  await logInWith('castova-demo');
  await says('Error: The e-mail address or the password is wrong.');
});

test.each([
  ['Erase data', 'wipeData', "Your data couldn't be erased. Please try again."],
  ['Delete account', 'deleteAccount', "Your account couldn't be deleted. Please try again."],
])('%s: a failure is said, changes nothing, and can be tried again', async (action, operation, failure) => {
  // RxJS gives this message when a value is awaited from a stream that ends without one.
  expectErrors('no elements in sequence');
  const { screen, service, changes, events, keyValues, press, isAt, says, confirmTwice } = await openProfile(
    ({ service }) => service.on('user', drop()),
  );
  const reason = screen.getByRole('radio', { name: 'Other' });
  if (action === 'Delete account') {
    await press(action);
    await reason.click();
  }
  await press(action);
  await confirmTwice(action);
  await says(failure);
  // As long as the user cannot be read, the request that erases or deletes must not go out at all.
  expect(changes()).toEqual([]);

  // From here on the user is answered normally, so that the next failure comes from the operation
  // itself and its own sentence is shown instead of the general one.
  service.on('user', (answer) => answer());
  const sentence = 'Your subscription still runs. End it first, then come back to this page.';
  const end = service.on(operation, refuse(sentence));
  await press(action);
  await confirmTwice(action);
  await says(`Error: ${sentence}`);
  expect(events.flat()).not.toContain('Account Deleted');
  expect(keyValues.has('session')).toBe(true);
  // The chosen reason outlives both failures, which is why the last try below can go ahead without
  // choosing it again.
  if (action === 'Delete account') await expect.element(reason).toBeChecked();

  end();
  await press(action);
  await confirmTwice(action);
  await isAt('Log in');
});
