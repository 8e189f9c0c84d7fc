/*
 * Works through the theme settings in the browser and then checks what reached the service: the
 * requests, the stored row and the tracked events. The tests of fonts, branding and product view
 * start from openTheme and share one stored theme per run of the app. The two colour tests mount
 * ColorPage directly, with a session from logInToWebApp, because the colours are edited by a web
 * application inside a frame. The last test needs no screen and calls ThemeRepo itself.
 */
import { firstValueFrom } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { ColorPage } from '../src/settings/theme/ColorPage.tsx';
import { ThemeRepo } from '../src/settings/theme/ThemeRepo.ts';
import { drop, logIn, openApp, openHome, refuse, type Setup } from './openApp.tsx';
import { logInToWebApp, webAppHost } from './webApp.ts';

/**
 * Presses Theme only after exactly one campaignUser request has gone out. What prepare changes is
 * handed on to openHome, so it applies before the settings are opened.
 */
async function openTheme(prepare?: (setup: Setup) => void) {
  const app = await openHome(prepare);
  await expect.poll(() => app.sent('campaignUser')).toHaveLength(1);
  await app.press('Theme');
  return app;
}

const saved = 'Your changes have been saved.';
/**
 * Every upsertStoreTheme request is expected to carry these two ids beside the fields of its own
 * tab.
 */
const store = { campaignId: 1, storeId: 11 };

test('fonts, branding and product view are saved without each other', async () => {
  const { service, screen, openTab, press, choose, says, sent, tracked } = await openTheme();
  await choose('Heading font', 'Willow Serif');
  await press('Save');
  await says(saved);
  await openTab('Branding');
  await screen.getByRole('switch').click();
  await press('Save');
  await expect.poll(() => tracked(/Branding/)).toHaveLength(1); // until then, the tab stays
  await openTab('View');
  await choose('View', 'List View');
  await press('Save');
  // toEqual makes this strict: a tab that also sent a field of another tab would fail. The fonts
  // go as a pair, so the untouched body font is sent along with the new heading font.
  await expect
    .poll(() => sent('upsertStoreTheme'))
    .toEqual([
      { ...store, displayFont: 'Willow Serif', bodyFont: 'Linden Sans' },
      { ...store, castovaBranding: false },
      { ...store, defaultProductsView: 'list' },
    ]);
  // None of the three requests named the colour, so it must still be there after all of them, in
  // the one row that exists.
  expect(service.data.themes.rows).toMatchObject([{ primaryColor: '#0f766e', bodyFont: 'Linden Sans' }]);
  await expect
    .poll(() => tracked(/^Theme/))
    .toMatchObject([
      ['Theme Fonts Configured', { 'Font Display Font': 'Willow Serif', 'Font Body Font': 'Linden Sans' }],
      ['Theme Branding Configured', { 'Branding Id': '1', 'Branding Enabled': false }],
      ['Theme Product View Configured', { 'Product View': 'list' }],
    ]);
});

test('a stored font that is no longer offered stays until another one is picked', async () => {
  const { screen, press, choose, sent } = await openTheme(({ service }) => {
    Object.assign(service.data.themes.rows[0]!, { displayFont: 'Gone Sans' });
  });
  // The stored name matches no option, so the field shows its placeholder, yet the save below
  // still sends 'Gone Sans' rather than a blank.
  await expect.element(screen.getByRole('combobox', { name: 'Heading font' })).toHaveTextContent('Select');
  await choose('Text font', 'Acorn Mono');
  await press('Save');
  await expect
    .poll(() => sent('upsertStoreTheme'))
    .toEqual([{ ...store, displayFont: 'Gone Sans', bodyFont: 'Acorn Mono' }]);
});

test('a long list drops down beside its field and label, also where these have little room below', async () => {
  // Registered before anything can fail, so that later tests get the usual viewport back in any
  // case.
  onTestFinished(() => page.viewport(412, 915));
  const { screen } = await openTheme();
  await page.viewport(360, 640);
  for (const name of ['Heading font', 'Text font']) {
    await expect.element(screen.getByText(name)).toBeVisible();
    const label = screen.getByText(name).element();
    const field = screen.getByRole('combobox', { name }).element() as HTMLElement;
    field.click();
    const list = screen.getByRole('listbox');
    await expect.element(list).toBeVisible();
    const { top, bottom } = list.element().getBoundingClientRect();
    // Coordinates grow downwards. With a label top of 300 and a field bottom of 360, a list from
    // 100 to 290 passes, as does one from 360 to 600, but one from 280 to 500 covers the label.
    const isAbove = bottom <= label.getBoundingClientRect().top;
    expect(isAbove || top >= field.getBoundingClientRect().bottom, name).toBe(true);
    await userEvent.keyboard('{Escape}');
    // The next round looks for a listbox by role alone, so this one has to be gone first.
    await expect.element(list).not.toBeInTheDocument();
  }
});

test('what could not be loaded cannot be saved, and is loaded when it is tried again', async () => {
  const { service, screen, button, openTab, press, says } = await openTheme((setup) => {
    setup.service.on('webfonts', drop());
  });
  await says(/You seem to be offline/);
  // The function returned by on ends the refusal. The fonts stay unreachable to the end, which
  // must not keep the other tabs from loading.
  const refusal = service.on('storeTheme', refuse('Not now'));
  for (const tab of ['Branding', 'View']) {
    await openTab(tab);
    await expect.element(screen.getByRole('tabpanel').getByText('Error: Not now')).toBeVisible();
    await expect.element(button('Save')).not.toBeInTheDocument();
  }
  refusal();
  await press('Try again');
  await expect.element(screen.getByRole('combobox', { name: 'View' })).toHaveTextContent('Grid View');
});

test('a web application that may not stand in a frame can be tried again', async () => {
  const session = await logInToWebApp();
  const { send, on } = cdp();
  const responseHeaders = [{ name: 'X-Frame-Options', value: 'DENY' }];
  // The handler has to be in place before Fetch.enable, since a paused request waits until
  // somebody answers it.
  on('Fetch.requestPaused', ({ requestId }) =>
    send('Fetch.fulfillRequest', { requestId, responseCode: 200, responseHeaders }),
  );
  await send('Fetch.enable', { patterns: [{ urlPattern: '*/mobile.html' }] });
  // Only intervals are faked, so other timers keep running. This comes before openApp because an
  // interval that already runs on the real clock would not be moved by advanceTimersByTime.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const { screen, press } = await openApp({ prepare: webAppHost }, ColorPage, { session });
  await expect.element(screen.getByTitle('Color')).toBeVisible();
  // Advancing the clock before the page has set its interval would trigger nothing.
  await expect.poll(() => vi.getTimerCount()).toBeGreaterThan(0);
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  // With interception ended, the second attempt gets the real page, and its Save button can be
  // clicked.
  await send('Fetch.disable');
  await press('Try again');
  await page.frameLocator(screen.getByTitle('Color')).getByRole('button', { name: 'Save' }).click();
});

test('the colours are set in the web application, which alone gets the session', async () => {
  const said: unknown[] = [];
  addEventListener('message', ({ data }) => said.push(data));
  const session = await logInToWebApp();
  const { screen } = await openApp({ prepare: webAppHost }, ColorPage, { session });
  const frame = screen.getByTitle('Color');
  const inside = page.frameLocator(frame);
  await inside.getByRole('button', { name: 'Save' }).click();
  await inside.getByText('Saved').click();

  // Another host name makes another origin, even with the same port.
  const elsewhere = `http://elsewhere.localhost:${location.port}/tests/framed.html`;
  // The listener is added before src changes, so the load event cannot be missed.
  const loaded = new Promise((done) => frame.element().addEventListener('load', done, { once: true }));
  (frame.element() as HTMLIFrameElement).src = elsewhere;
  await loaded;
  await expect.poll(() => said).toContainEqual(expect.objectContaining({ isShut: true }));
  // Messages arrive in order. Once the answer to 'last' is back, anything posted to this page
  // earlier has been heard too, so the absence checked below is not just a matter of being early.
  (frame.element() as HTMLIFrameElement).contentWindow!.postMessage('last', '*');
  await expect.poll(() => said).toContainEqual({ heard: 'last' });
  expect(said).not.toContainEqual({ heard: 'capturePort' });
});

test('the list of web fonts learns nothing of the session', async () => {
  const { login, service } = await logIn();
  const load = () => firstValueFrom(login.get(ThemeRepo).getGoogleFont());
  expect(await load()).toHaveLength(1900);
  expect(service.received.find(({ operation }) => operation === 'webfonts')!.token).toBeUndefined();
  service.on('webfonts', drop());
  // The first load succeeded, so a rejection here also shows that a second call asks the service
  // again.
  await expect(load()).rejects.toThrow(/offline/);
});
