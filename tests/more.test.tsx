/*
 * Drives the page through a browser with the phone's native functions replaced by ones whose
 * answers each test chooses. Every test starts in openMore, which hands these answers and the kept
 * value to openApp and returns once the version is on the screen. From there a test clicks as a
 * user would and compares what is shown with two records: the key-value store, where the switch is
 * kept as text, and the list of native requests, which stays empty when the user is asked nothing.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { MorePage } from '../src/more/MorePage.tsx';
import { openApp, pressBack } from './openApp.tsx';

type Phone = {
  /** Whether the phone allows orders that fill the screen, and what the user answers when it asks. */
  isAllowed?: boolean;
  isGranted?: boolean;
  /** What the phone remembers of the switch. */
  kept?: string;
  manufacturer?: string;
  /** There is no answer without the native side. */
  isMiASeries?: boolean | null;
};

async function openMore({ isAllowed = false, isGranted = false, kept, manufacturer = '', isMiASeries = false }: Phone) {
  const asked: string[] = [];
  const app = await openApp(
    {
      prepare: ({ config, keyValues }) => {
        // Without a kept value the key stays unset, which stands for a user who has never touched
        // the switch.
        if (kept) keyValues.set('full_screen_permission_allow', kept);
        // The name is noted before the answer is given, so the list also holds requests that the
        // phone turns down.
        const ask = (name: string, answer: boolean) => async () => {
          asked.push(name);
          return answer;
        };
        // The functions are put into the existing phone object, so others such as openUrl stay as
        // openApp made them.
        Object.assign(config.phone, {
          device: async () => ({ model: '', manufacturer, osVersion: '13', appVersion: '2.0.0' }),
          fullScreen: {
            isAllowed: async () => isAllowed,
            isMiASeries: async () => isMiASeries,
            askPermission: ask('permission', isGranted),
            openSettings: ask('settings', true),
          },
        });
      },
    },
    MorePage,
  );
  // The version comes from the device function above, so seeing it means that the page has read
  // the phone.
  await expect.element(app.screen.getByText('v2.0.0')).toBeVisible();
  return {
    ...app,
    asked,
    toggle: app.screen.getByRole('switch', { name: 'Full-screen notifications' }),
    kept: () => app.keyValues.get('full_screen_permission_allow'),
  };
}

test('the entries lead to the pages on the user and the product', async () => {
  const { screen, events } = await openMore({});
  for (const [entry, heading, address] of [
    ['My profile', 'My profile'],
    ['Language', 'Choose your language'],
    ['Privacy policy', 'Privacy policy', 'https://www.castova.example/privacy-policy/'],
    ['Terms of use', 'Terms of use', 'https://www.castova.example/terms/'],
  ]) {
    await screen.getByRole('button', { name: entry, exact: true }).click();
    await expect.element(screen.getByRole('heading', { name: heading, level: 1 })).toBeVisible();
    // Without an iframe this is undefined, which is what the two entries without an address
    // expect.
    expect(document.querySelector('iframe')?.src).toBe(address);
    await pressBack();
  }
  await screen.getByRole('button', { name: 'Contact us' }).click();
  // The log mixes plain entries with arrays of a name and its arguments, hence the check before
  // the name is compared.
  const [, address] = events.find((event) => Array.isArray(event) && event[0] === 'openUrl') as string[];
  const { pathname, searchParams } = new URL(address!);
  expect([pathname, ...searchParams.values()]).toEqual([
    'support@castova.example',
    'Query regarding Castova',
    '[Enter your query here]',
  ]);
});

test('without an e-mail application, the user is told so', async () => {
  const { screen, config } = await openMore({});
  // Replaced after the page is open, which works because the function is looked up on this object
  // only at the click.
  config.phone.openUrl = async () => false;
  await screen.getByRole('button', { name: 'Contact us' }).click();
  await expect.element(screen.getByText(/No email app found/)).toBeVisible();
});

test.each([
  { isAllowed: true, kept: 'true', isOn: true },
  { isAllowed: true, kept: undefined, isOn: false },
  { isAllowed: false, kept: 'true', isOn: false },
])('the switch starts as the phone and the user allow: %o', async ({ isOn, ...phone }) => {
  const { toggle, kept } = await openMore(phone);
  expect((toggle.element() as HTMLInputElement).checked).toBe(isOn);
  // The state is also written back at the start: a kept 'true' becomes 'false' on a phone that no
  // longer allows it.
  expect(kept()).toBe(String(isOn));
});

test('with the permission, the switch is turned on and off at once', async () => {
  const { screen, toggle, kept, asked } = await openMore({ isAllowed: true });
  await toggle.click();
  await expect.element(screen.getByText('Full-screen notifications are on.')).toBeVisible();
  await expect.element(toggle).toBeChecked();
  expect(kept()).toBe('true');
  await toggle.click();
  await expect.element(screen.getByText('Full-screen notifications are off.')).toBeVisible();
  expect(kept()).toBe('false');
  expect(asked).toEqual([]);
});

test.each([
  { answer: 'Cancel', isGranted: true, asks: [], isOn: false },
  { answer: 'Open settings', isGranted: false, asks: ['permission'], isOn: false },
  { answer: 'Open settings', isGranted: true, asks: ['permission'], isOn: true },
])('without the permission, the user is asked once: %o', async ({ answer, isGranted, asks, isOn }) => {
  const { screen, toggle, kept, asked } = await openMore({ isGranted });
  // The second click comes before the first is dealt with, and must lead neither to a second
  // dialog nor to a second request.
  await userEvent.dblClick(toggle);
  await screen.getByRole('dialog').getByRole('button', { name: answer }).click();
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  await expect.poll(() => (toggle.element() as HTMLInputElement).checked).toBe(isOn);
  expect([asked, kept()]).toEqual([asks, String(isOn)]);
});

// A maker alone is not enough, and null counts like a yes: only a definite false for that maker
// brings up the button.
test.each([
  ['Xiaomi', false, true],
  ['xiaomi', true, false],
  ['xiaomi', null, false],
  ['Maker', false, false],
])('a phone by %s (Mi A: %s) is said to need its own setting: %s', async (manufacturer, isMiASeries, isNeeded) => {
  const { screen, asked } = await openMore({ manufacturer, isMiASeries });
  const settings = screen.getByRole('button', { name: 'Open settings' });
  await expect.poll(() => settings.elements().length).toBe(Number(isNeeded));
  if (isNeeded) await settings.click();
  expect(asked).toEqual(isNeeded ? ['settings'] : []);
});
