/*
 * Drives the sign-up page, the dialog for a forgotten password and the dialog that sends the
 * verification e-mail again, against a service whose answers a test can hold back, refuse or lose.
 * A test opens a form through `openSignUp` or `openReset`, fills it by the labels of its fields,
 * and compares what is shown with what `sent` and `service.received` have recorded. `service.on`
 * puts a fault on one operation and returns the function that takes it off. The order counts: a
 * fault must be set before the tap it is meant for, and ended before a try that should succeed.
 */
import { Button } from '@mui/material';
import { expect, test, vi } from 'vitest';
import { userEvent, type Locator } from 'vitest/browser';
import { LoginPage } from '../src/auth/LoginPage.tsx';
import { ResendVerificationEmailDialog } from '../src/auth/ResendVerificationEmailDialog.tsx';
import { useBaseState } from '../src/base/useBaseState.ts';
import { delay, drop, expectErrors, lose, openApp, pressBack, refuse, reply, type Setup } from './openApp.tsx';

/** Taps three times before the page can answer. */
const tapWildly = (button: Locator) => {
  // The DOM's own `click()` runs at once, so the three taps fall into one task and no answer can
  // be handled between them. Awaiting the click of the locator would give the page time to react
  // after the first tap.
  const element = button.element() as HTMLElement;
  for (const _ of [1, 2, 3]) element.click();
};

/** What stands in front: the dialog, if there is one, or else the last page. */
const openForm = async (link: string, place: 'main' | 'dialog', prepare?: (setup: Setup) => void) => {
  const app = await openApp({ user: null, prepare }, LoginPage);
  const { screen } = app;
  await screen.getByText(link).click();
  // A locator is looked up again at each use, so `form` can later also show that the dialog has
  // gone.
  const form = screen.getByRole(place).last();
  return {
    ...app,
    form,
    // The helpers stand after `...app` and so win over any of the same name there: they look
    // inside the form, not at a page behind it.
    button: (name: string) => form.getByRole('button', { name }),
    field: (label: string) => form.getByLabelText(label),
    // Fields that are not named keep what they hold, which lets a test correct a single one.
    fill: async (values: Record<string, string>) => {
      for (const [label, value] of Object.entries(values)) await form.getByLabelText(label).fill(value);
    },
  };
};

const openSignUp = (prepare?: (setup: Setup) => void) => openForm('Create account', 'main', prepare);
const openReset = () => openForm('Reset', 'dialog');

/**
 * The spaces stay in the fields but must not reach the service: ' 1234 ' is sent as '1234', just
 * the 4 characters a password needs.
 */
const ada = { Name: ' Ada Lane ', Email: ' ada@castova.example ', Password: ' 1234 ' };

test('a new account is made once, and leads to the setup of its business', async () => {
  const hidden: boolean[] = [];
  const app = await openSignUp(({ config }) => {
    config.flavor = 'prod';
    config.phone.recording.hideScreen = async (isHidden) => void hidden.push(isHidden);
  });
  const { screen, service, events, keyValues, files, button, fill, sent, tracked } = app;
  await fill(ada);
  // Only intervals are faked, and before the taps: one started earlier would run on real time and
  // not follow `advanceTimersByTime`. `setTimeout` stays real, so whatever waits on it goes on.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  tapWildly(button('Create account'));
  await expect.element(screen.getByRole('heading', { name: 'Tell us about your business' })).toBeVisible();
  expect(document.querySelectorAll('main')).toHaveLength(1);
  // Counts how often the screen was hidden and shown again. [true, false, true, false] gives 2 and
  // 2 and passes; [true, true, false] gives 2 against 1 and fails, because one field left without
  // undoing its call.
  const [comes, goes] = [true, false].map((isHidden) => hidden.filter((other) => other === isHidden).length);
  expect([hidden[0], hidden.at(-1), comes], 'the fields for passwords come and go').toEqual([true, false, goes]);
  // One entry after three taps: the second and third were ignored.
  expect(sent('signup')).toEqual([{ name: 'Ada Lane', email: 'ada@castova.example', password: '1234' }]);
  const user = service.data.users.rows.at(-1)!;
  expect(user).toMatchObject({ email: 'ada@castova.example', password: '1234' });

  // Entries are plain strings or lists, and `flat()` opens the lists, so 'group' is found inside
  // one as well. This must have come before the clock is moved on.
  await expect.poll(() => events.flat()).toContain('group');
  vi.advanceTimersByTime(3500);
  vi.useRealTimers();
  expect(events).toContainEqual(['registration']);
  expect(events).toContainEqual(['push login', String(user.id), 'ada@castova.example']);
  expect(tracked().map(([name]) => name)).toEqual(['Open', 'User Signup', 'Login']);
  // `tracked()` gives pairs of a name and its properties, so this looks at the properties of 'User
  // Signup', the second of the three.
  expect(tracked()[1]![1]).toMatchObject({
    'User Name': 'Ada Lane',
    'User Email': 'ada@castova.example',
    'User Created At': expect.stringMatching(/^20\d\d-\d\d-\d\d \d\d:\d\d:\d\d\.000$/),
    'User UUID': user.uuid,
  });
  expect(JSON.stringify([events, ...keyValues, ...files])).not.toContain('1234"');
});

// Each row spoils one field and leaves the other two valid. ' 123  ' has six characters, but only
// three once it is trimmed, and so falls short of four.
test.each([
  ['Name', '  ', 'Enter your name'],
  ['Email', 'ada@castova', 'Enter a valid email address'],
  ['Password', ' 123  ', 'Enter a password of at least 4 characters'],
])('a wrong %s is said at once, and not sent', async (label, value, message) => {
  const { service, fill, says } = await openSignUp();
  await fill({ ...ada, [label]: value });
  // Enter goes to the field filled last. That is Password in each row, since overwriting a key of
  // `ada` keeps its place in the order.
  await userEvent.keyboard('{Enter}');
  await says(message);
  expect(service.received).toEqual([]);
});

test('what is refused can be corrected, and nothing secret is logged', async () => {
  // Belongs to the third answer below, in which `signup` holds a list.
  expectErrors('Expected a record, got a list');
  // The console is watched before the app opens, so that what is logged at the start is caught
  // too.
  const logs = (['log', 'info', 'warn', 'error', 'debug'] as const).map((name) =>
    vi.spyOn(console, name).mockImplementation(() => {}),
  );
  const { screen, service, field, button, fill, says } = await openSignUp();
  await fill({ ...ada, Email: 'maya@castova.example' });
  await button('Create account').click();
  await says('This e-mail address is already taken.');
  await fill({ Email: ada.Email });
  // The message must go as soon as the field is corrected, without another tap on the button.
  await expect.element(screen.getByText('This e-mail address is already taken.')).not.toBeInTheDocument();

  const sentence = 'New accounts are closed until Monday, while we move to larger servers. Your shop will wait.';
  // A refusal shows the service's own sentence in full, while a dropped connection and an answer
  // of the wrong shape get fixed texts. The last comes with status 200, so the status alone must
  // not count as success.
  for (const [fault, message] of [
    [refuse(sentence), `Error: ${sentence}`],
    [drop(), 'Error: Connectivity issue, Please try again.'],
    [reply(200, '{"data":{"signup":["a token"]}}'), 'Error: Failed to update data, try again'],
  ] as const) {
    const end = service.on('signup', fault);
    await button('Create account').click();
    // The three messages differ, so one left over from the round before can't pass for this one.
    await says(message);
    end();
  }
  // After three failures the fields still hold what was typed, with the spaces around it.
  for (const [label, value] of Object.entries(ada)) await expect.element(field(label)).toHaveValue(value);
  // `String` keeps the message of an Error, which `JSON.stringify` alone would turn into {}.
  expect(JSON.stringify(logs.map(({ mock }) => mock.calls.flat().map(String)))).not.toMatch(/a token|1234/);
  vi.restoreAllMocks();
});

test('whoever goes back while the account is made stays at the login', async () => {
  const { screen, service, events, keyValues, form, button, fill, sent, answered } = await openSignUp();
  const answer = Promise.withResolvers<void>();
  service.on('signup', delay(answer.promise));
  await fill(ada);
  await button('Create account').click();
  // The request has to be out before the user goes back; otherwise there would be no late answer
  // to ignore.
  await expect.poll(() => sent('signup')).toHaveLength(1);
  // `force` skips the check that the link can be reached. The tap must have no effect: no
  // 'openUrl' turns up in the events below.
  await form.getByText('Get help').click({ force: true });
  await pressBack();
  answer.resolve();
  // That nothing has changed proves something only once the answer has come in.
  await answered();
  await expect.element(screen.getByRole('heading', { name: 'Log in' })).toBeVisible();
  expect(service.received).toHaveLength(1);
  expect(events).toEqual(['login', 'sign-up', 'login']);
  expect(keyValues.has('session')).toBe(false);
});

test('an account whose making had no answer is not refused as taken: the next try leads into it', async () => {
  const { screen, service, button, fill, says, sent } = await openSignUp();
  // With `lose()` the service makes the account and only its answer goes missing, so the address
  // is taken at the second try.
  const end = service.on('signup', lose());
  await fill(ada);
  await button('Create account').click();
  await says('Error: Failed to update data, try again');
  end();
  await button('Create account').click();
  await expect.element(screen.getByRole('heading', { name: 'Tell us about your business' })).toBeVisible();
  // Still one after two taps: the second gets into the account without sending `signup` again.
  expect(sent('signup')).toHaveLength(1);
});

test('who has gone back hears that the account was refused, and can log in to one that was made', async () => {
  const { screen, service, button, fill, says, sent } = await openSignUp();
  const answered = Promise.withResolvers<void>();
  // The answer is only late, not replaced: the service itself refuses the address, which already
  // has an account.
  service.on('signup', delay(answered.promise));
  await fill({ ...ada, Email: 'maya@castova.example' });
  await button('Create account').click();
  await expect.poll(() => sent('signup')).toHaveLength(1);
  await pressBack();
  await expect.element(screen.getByRole('heading', { name: 'Log in' })).toBeVisible();
  answered.resolve();
  await says(/This e-mail address is already taken/);
});

test('a sign-up that was given up says nothing any more once the next one has led in', async () => {
  const { screen, service, button, fill, sent } = await openSignUp();
  const answered = Promise.withResolvers<void>();
  // Holds the first answer until the second sign-up is through, and loses it then, which would
  // normally bring up an error.
  const end = service.on('signup', async (answer) => {
    await answered.promise;
    return lose()(answer);
  });
  await fill(ada);
  await button('Create account').click();
  await expect.poll(() => sent('signup')).toHaveLength(1);
  await pressBack();
  // Frees the operation for the next sign-up, while the first request goes on waiting inside its
  // handler.
  end();
  await screen.getByText('Create account').click();
  await fill(ada);
  await button('Create account').click();
  await expect.element(screen.getByRole('heading', { name: 'Tell us about your business' })).toBeVisible();
  answered.resolve();
  // A message that must not come can't be waited for, so it gets 200 ms of real time to appear.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(screen.getByText(/^Error/).elements()).toEqual([]);
});

test('the links of the sign-up page lead to the terms, to help and back', async () => {
  // Both ways of opening an address now lead to the same function, so the events show them alike
  // as 'openUrl'.
  const { screen, config, events, form, says } = await openSignUp(({ config }) => {
    config.phone.openInside = config.phone.openUrl;
  });
  await form.getByRole('button', { name: 'Terms of use' }).click();
  await form.getByRole('button', { name: 'Privacy policy' }).click();
  await form.getByText('Get help').click();
  // Pages are noted as plain strings and calls as lists; the filter leaves the calls.
  expect(events.filter(Array.isArray)).toEqual([
    ['openUrl', 'https://www.castova.example/terms/'],
    ['openUrl', 'https://www.castova.example/privacy-policy/'],
    ['openUrl', expect.stringMatching(/^whatsapp:.*15555550100/)],
  ]);
  // Works on the open page because the function is looked up at the tap. `false` means that the
  // phone could not open the address.
  config.phone.openUrl = async () => false;
  await form.getByText('Get help').click();
  await says('No email app found. Install one and try again.');
  await form.getByText('Log in').click();
  await expect.element(screen.getByRole('heading', { name: 'Log in' })).toBeVisible();
});

test('after a reset the new password logs in, and the old one does not', async () => {
  const { screen, service, button, field, fill, says, sent } = await openReset();
  const answered = Promise.withResolvers<void>();
  service.on('forgotPassword', delay(answered.promise));
  await fill({ 'Account email': ' maya@castova.example ' });
  tapWildly(button('Reset password'));
  await expect.poll(() => sent('forgotPassword')).toEqual([{ email: 'maya@castova.example' }]);
  // While the answer is held back, taps on the dialog's last button must do nothing either;
  // `forgotPassword` is still counted as 1 further down.
  tapWildly(screen.getByRole('dialog').getByRole('button').last());
  answered.resolve();
  await says('maya@castova.example');
  await expect.element(field('Code')).toHaveValue('');

  // Both fields are one character short, the password after trimming. Both messages must show
  // together, and nothing may be sent.
  await fill({ Code: '123', 'New password': ' abc ' });
  await button('Change password').click();
  await says('Enter the code from the email');
  await says('Enter a password of at least 4 characters');
  expect(sent('resetPassword')).toEqual([]);
  expect(sent('forgotPassword')).toHaveLength(1);

  // Long enough to be sent now, so this time it is the service that refuses the code.
  await fill({ Code: '1234', 'New password': ' a new secret ' });
  await button('Change password').click();
  await says('The pass code is wrong or has expired.');
  await expect.element(field('New password')).toHaveValue(' a new secret ');
  // The message given for a field is shown in place of the general 'Invalid'.
  const unlock = service.on('resetPassword', refuse('Invalid', { email: ['This account is locked.'] }));
  await button('Change password').click();
  await expect.element(screen.getByRole('alert')).toHaveTextContent('*Error: This account is locked.');
  await expect.element(button('Change password')).toHaveFocus();
  unlock();
  // The right code is known only from the mail that the service has written.
  const { code } = service.data.mails.at(-1)!;
  await fill({ Code: ` ${code} ` });
  tapWildly(button('Change password'));
  await says('Password changed');
  // `slice(2)` skips the wrong code and the locked account. What remains is one request for three
  // taps, with code and password trimmed.
  expect(sent('resetPassword').slice(2)).toEqual([{ email: 'maya@castova.example', code, password: 'a new secret' }]);

  await button('Close').click();
  await screen.getByLabelText('Email').fill('maya@castova.example');
  // The old password, which must have stopped working.
  await screen.getByLabelText('Password').fill('castova-demo');
  await userEvent.keyboard('{Enter}');
  await says('Error: The e-mail address or the password is wrong.');
  await expect.element(screen.getByRole('button', { name: 'Log in' })).toHaveFocus(); // not the field: the keyboard stays closed
  await screen.getByLabelText('Password').fill('a new secret');
  await userEvent.keyboard('{Enter}');
  await expect.element(screen.getByRole('heading', { name: 'Castova' })).toBeVisible();
});

test('a new password whose answer was lost lets the user in at the next try', async () => {
  const { screen, service, button, fill, says, sent } = await openReset();
  await fill({ 'Account email': 'omar@castova.example' });
  await button('Reset password').click();
  await says('omar@castova.example');
  const { code } = service.data.mails.at(-1)!;
  const end = service.on('resetPassword', lose());
  await fill({ Code: code, 'New password': 'a new secret' });
  await button('Change password').click();
  await says('*Error: Failed to update data, try again');
  end();
  await button('Change password').click();
  await expect.element(screen.getByRole('button', { name: 'Coffee & Books' })).toBeVisible();
  expect(screen.getByRole('dialog').elements()).toEqual([]);
  // The service had changed the password at the first try, so the second tap leads in without
  // sending `resetPassword` again.
  expect(sent('resetPassword')).toHaveLength(1);
});

test('a reset that fails says why until the next try, and only a tap outside does not end it', async () => {
  const { screen, service, form, button, field, fill, says, sent } = await openReset();
  const sentence = 'We have sent you three codes already. Please wait an hour before you ask for another one.';
  const end = service.on('forgotPassword', refuse(sentence));
  await fill({ 'Account email': 'maya@castova.example' });
  await button('Reset password').click();
  await says(`*Error: ${sentence}`);
  end();
  const answered = Promise.withResolvers<void>();
  service.on('forgotPassword', delay(answered.promise));
  await button('Reset password').click();
  // The next answer is still held back here, so it is the new try itself that removes the old
  // message.
  await expect.element(screen.getByText(`*Error: ${sentence}`)).not.toBeInTheDocument();
  // The container fills the window, and a click goes to its middle by default, which would hit the
  // dialog. The corner lies outside it.
  await userEvent.click(document.querySelector('.MuiDialog-container')!, { position: { x: 5, y: 5 } });
  await expect.element(form).toBeVisible();
  await pressBack();
  answered.resolve();
  await expect.element(form).not.toBeInTheDocument();
  await screen.getByText('Reset').click();
  await expect.element(field('Account email')).toHaveValue('');
  // The refused request and the one given up by going back; opening the dialog again sends
  // nothing.
  expect(sent('forgotPassword')).toHaveLength(2);
});

test('the verification e-mail is sent again, once for each tap that counts', async () => {
  const email = 'new@castova.example';
  // The dialog is opened through a hook, which needs a component inside the app to call it.
  const Opener = () => {
    const { showDialog } = useBaseState();
    return <Button onClick={() => void showDialog(ResendVerificationEmailDialog, { email })}>Open</Button>;
  };
  const { screen, service } = await openApp({ user: email }, Opener);
  await screen.getByRole('button', { name: 'Open' }).click();
  await expect.element(screen.getByText(email)).toBeVisible();
  const end = service.on('resendVerificationEmail', refuse('Try again tomorrow.'));
  const resend = screen.getByRole('button', { name: 'Resend' });
  await resend.click();
  await expect.element(screen.getByText('Error: Try again tomorrow.')).toBeVisible();
  end();
  tapWildly(resend);
  await expect.element(screen.getByText('Verification email sent')).toBeVisible();
  // One request was refused and one came from the three taps. Only the latter wrote a mail.
  expect(service.received).toHaveLength(2);
  expect(service.data.mails).toMatchObject([{ to: email }]);
  await screen.getByRole('dialog').getByRole('button').click();
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
});
