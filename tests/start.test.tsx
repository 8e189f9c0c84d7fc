/*
 * Starts the app at `SplashPage` and checks where it leads: to the choice of a language, to the
 * login or to the home page. That depends on what the phone has stored, which is the locale and
 * the session in `keyValues` and the table of texts in `files`. `french` fills in the language and
 * must run in `prepare`, before the app reads it. The texts come from the operation `tl_items`,
 * which the tests delay, drop or answer wrongly.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { SplashPage } from '../src/splash/SplashPage.tsx';
import { delay, drop, openApp, pressBack, reply, type Setup } from './openApp.tsx';

/** A phone on which a language was chosen before. */
const french = ({ keyValues, files }: Setup) => {
  // Stored as JSON, hence the inner quotes. The texts of the table differ from those of the
  // service, 'Entrer' against 'Se connecter', so a test can tell a stored text from a fresh one.
  keyValues.set('user_locale', '"fr"');
  files.set(
    'localization/fr.json',
    JSON.stringify({ login: 'Entrer', share: 'Montrer', account: 'Moi', languages: 'Langue' }),
  );
};

test('the first start asks for a language, then for a login, and remembers both', async () => {
  const { screen, keyValues, files } = await openApp({ user: null }, SplashPage);
  await screen.getByRole('radio', { name: 'French (Française)' }).click();
  await screen.getByRole('button', { name: 'Continue' }).click();
  await expect.element(screen.getByRole('heading', { name: 'Se connecter' })).toBeVisible();
  // The table is kept as a file, from which a later start can take its texts.
  expect(JSON.parse(files.get('localization/fr.json')!)).toMatchObject({ login: 'Se connecter' });

  await screen.getByLabelText('E-mail').fill(' maya@castova.example ');
  await screen.getByLabelText('Mot de passe').fill('castova-demo');
  await screen.getByRole('button', { name: 'Se connecter' }).click();
  await expect.element(screen.getByRole('heading', { name: 'Castova' })).toBeVisible();
  await expect.element(screen.getByRole('button', { name: 'Partager' })).toBeVisible();
  expect(JSON.parse(keyValues.get('session')!)).toMatchObject({ user: { email: 'maya@castova.example' } });
  expect([...keyValues.values()].join()).not.toContain('castova-demo');
  expect(document.querySelectorAll('main')).toHaveLength(1);
});

test('a later start opens the home page in the chosen language, and only refreshes its texts', async () => {
  const { screen, keyValues, files } = await openApp({ prepare: french }, SplashPage);
  await expect.element(screen.getByRole('button', { name: 'Montrer' })).toBeVisible();
  await expect.element(screen.getByRole('button', { name: 'Edit message' })).toBeVisible(); // new since the last update
  // The fresh table reaches the file after the page has already opened with the stored one.
  await expect.poll(() => files.get('localization/fr.json')).toContain('Se connecter');
  expect(keyValues.get('user_locale')).toBe('"fr"');
});

test('a refresh that ends late does not undo a language chosen meanwhile', async () => {
  const late = Promise.withResolvers<void>();
  const { screen, keyValues, files, sent } = await openApp(
    {
      prepare: (setup) => {
        french(setup);
        // The handler removes itself at the first request, so only the refresh of the French texts
        // is held back and the Spanish ones load at once. No request can run before `end` is set,
        // as the app opens after `prepare`.
        const end = setup.service.on('tl_items', async (answer) => {
          end();
          return delay(late.promise)(answer);
        });
      },
    },
    SplashPage,
  );
  await expect.poll(() => sent('tl_items')).toHaveLength(1);
  await screen.getByRole('button', { name: 'Moi' }).click();
  await screen.getByRole('button', { name: 'Langue' }).click();
  await screen.getByRole('radio', { name: 'Spanish (Español)' }).click();
  await screen.getByRole('button').nth(-1).click();
  await expect.element(screen.getByRole('button', { name: 'Idioma' })).toBeVisible();
  late.resolve();
  // Shows that the late refresh has really ended; without this wait the next line would pass too
  // early.
  await expect.poll(() => files.get('localization/fr.json')).toContain('Se connecter');
  expect(keyValues.get('user_locale')).toBe('"es"');
});

// With a damaged session the language survives, so the login has its stored French title 'Entrer'.
// With a damaged table the language is asked for again.
test.each([
  ['a damaged session', 'session', '{"token":', 'Entrer'],
  ['a session of another shape', 'session', '{"token":5}', 'Entrer'],
  ['a damaged table', 'localization/fr.json', '{"login"', 'Choose your language'],
  ['a table that is a list', 'localization/fr.json', '[1]', 'Choose your language'],
])('%s counts as none', async (_, place, damage, heading) => {
  const prepare = (setup: Setup) => {
    french(setup);
    // `french` must have run first: the table is then found in `files`, and 'session', which is
    // not there, goes to `keyValues`.
    (setup.files.has(place) ? setup.files : setup.keyValues).set(place, damage);
  };
  const { screen } = await openApp({ prepare }, SplashPage);
  await expect.element(screen.getByRole('heading', { name: heading }).first()).toBeVisible();
});

test('a language that cannot be loaded is said, changes nothing, and can be tried again', async () => {
  const { screen, service, files, keyValues } = await openApp({ user: null }, SplashPage);
  const next = screen.getByRole('button', { name: 'Continue' });
  const reconnect = service.on('tl_items', drop());
  await next.click();
  await expect.element(screen.getByText(/offline/)).toBeVisible();
  reconnect();
  // Valid JSON with status 200, but a table without texts counts as a failure too.
  const repair = service.on('tl_items', reply(200, '{"data":[]}'));
  await next.click();
  await expect.element(screen.getByText(/went wrong/)).toBeVisible();
  // After two failures neither a locale nor a table is stored, so a half-loaded language can't be
  // picked up at the next start.
  expect([...files.keys(), ...keyValues.keys()]).toEqual(['user_choose_locale']);
  repair();
  await next.click();
  await expect.element(screen.getByRole('heading', { name: 'Log in' })).toBeVisible();
});

test('English texts stand in for empty ones', async () => {
  const { screen, service } = await openApp({ user: null }, SplashPage);
  // Three cases: 'login' has no French and falls back to 'Enter'; 'forgot_password' has only a
  // space in both, so the app's own 'Forgot password?' is used; 'email' keeps its French
  // 'Courriel'. A space counts as empty.
  const data = [
    { key: 'login', en: 'Enter', fr: '' },
    { key: 'forgot_password', en: ' ', fr: ' ' },
    { key: 'email', en: 'Mail', fr: 'Courriel' },
  ];
  service.on('tl_items', reply(200, JSON.stringify({ data })));
  await screen.getByRole('radio', { name: 'French (Française)' }).click();
  await screen.getByRole('button', { name: 'Continue' }).click();
  for (const text of ['Enter', 'Forgot password?', 'Courriel'])
    await expect.element(screen.getByText(text).first()).toBeVisible();
});

test('a translation service that never answers is given up after a minute', async () => {
  const { screen, service } = await openApp({ user: null }, SplashPage);
  const next = screen.getByRole('button', { name: 'Continue' });
  await expect.element(next).toBeVisible();
  service.on('tl_items', delay(Promise.withResolvers().promise));
  // `Date` is faked along with the intervals, so that the ticks and the time read from the clock
  // move together.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  // Runs even if a check fails, so the faked clock can't reach the next test.
  onTestFinished(() => void vi.useRealTimers());
  await next.click();
  // The clock may move only once the request is out, or the minute would pass before the waiting
  // has begun.
  await expect.poll(() => service.received).toHaveLength(1);
  vi.advanceTimersByTime(60_000);
  await expect.element(screen.getByText(/not responding/)).toBeVisible();
  await expect.element(next).toBeVisible();
});

test('leaving the language page by the back button leads on', async () => {
  const { screen } = await openApp({ user: null }, SplashPage);
  await expect.element(screen.getByRole('button', { name: 'Continue' })).toBeVisible();
  await pressBack();
  await expect.element(screen.getByRole('heading', { name: 'Log in' })).toBeVisible();
});
