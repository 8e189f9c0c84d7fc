/*
 * Drives sheets, menus, dialogs, messages and framed web pages in a real browser, the way a
 * finger, a keyboard or the back button would. Most tests render a small component through openApp
 * that has a button to open the thing under test, and then look at what is on screen, at the
 * history depth or at what the service received. Leaving something is as important here as opening
 * it, so many tests end by checking that the page beneath is back. Some tests change the browser
 * itself, such as its viewport, timers or safe area, and that has to be undone before the next
 * one.
 */
import { Button } from '@mui/material';
import { useState } from 'react';
import { firstValueFrom } from 'rxjs';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { FormBloc } from '../src/base/FormBloc.ts';
import { useBaseState } from '../src/base/useBaseState.ts';
import { useBloc } from '../src/base/useBloc.ts';
import { useShared } from '../src/base/useLogin.ts';
import { CountryBloc } from '../src/business/LookupBloc.ts';
import type { PhoneValues } from '../src/business/phoneNumber.ts';
import { CountryBottomSheet, CurrencyBottomSheet, TimezoneBottomSheet } from '../src/business/LookupBottomSheet.tsx';
import { CommonRepo } from '../src/common/CommonRepo.ts';
import { AppUpdateDialog } from '../src/home/AppUpdateDialog.tsx';
import { useBack } from '../src/toolkit/NavigatorView.tsx';
import { useStream } from '../src/toolkit/streams.ts';
import { BaseBottomSheet } from '../src/widget/BaseBottomSheet.tsx';
import { CustomDropDown } from '../src/widget/CustomDropDown.tsx';
import { CustomPopupMenuWidget } from '../src/widget/CustomPopupMenuWidget.tsx';
import { CustomTextField } from '../src/widget/fields.tsx';
import { WebViewPage } from '../src/widget/WebViewPage.tsx';
import { delay, drop, mayUnload, openApp, openHome, pressBack, reply, type Setup } from './openApp.tsx';

// One test shrinks the viewport to imitate a keyboard, so the size is put back after each test,
// even a failed one.
afterEach(() => page.viewport(412, 915));

/**
 * The shape that Opener needs: a sheet gets the earlier choice and reports a new one through
 * close, or calls close with nothing when the user leaves without choosing.
 */
type Sheet = (props: { selected?: any; close: (chosen?: any) => void }) => React.ReactNode;

/** Opens a sheet again and again, and shows what was chosen last. */
function Opener({ sheet }: { sheet: Sheet }) {
  const { showBottomSheet } = useBaseState();
  const [selected, setSelected] = useState<{ name?: string; currency?: string }>();
  const open = async () => {
    // The last choice is handed back to the sheet, which lets a test check that its row is marked
    // on the second opening.
    const chosen = await showBottomSheet(sheet, { selected });
    // Leaving without a choice gives nothing, and then the earlier choice stays.
    if (chosen) setSelected(chosen);
  };
  return (
    <>
      <Button onClick={open}>Choose</Button>
      <p>Chosen: {selected?.name ?? selected?.currency ?? 'nothing'}</p>
    </>
  );
}

/**
 * Returns with the sheet already visible. The open function it hands out presses the same button
 * again but doesn't wait for the dialog, so callers have to wait for what they need.
 */
async function openSheet(sheet: Sheet) {
  const app = await openApp({}, Opener, { sheet });
  const { screen } = app;
  const open = () => screen.getByRole('button', { name: 'Choose' }).click();
  await open();
  await expect.element(screen.getByRole('dialog')).toBeVisible();
  return { ...app, open, search: (text: string) => screen.getByRole('searchbox').fill(text) };
}

/** Pulls with a finger, from the middle of an element. */
function pull(element: Element, distance: number) {
  const { left, top, width, height } = element.getBoundingClientRect();
  const at = (type: string, moved: number) => {
    // The finger moves straight up or down: clientX stays in the middle of the element, and a
    // positive distance means downwards.
    const clientY = top + height / 2 + moved;
    const touch = new Touch({ identifier: 1, target: element, clientX: left + width / 2, clientY });
    // When a finger is lifted it no longer counts among the touches, but it is still listed in
    // changedTouches.
    const touches = type === 'touchend' ? [] : [touch];
    element.dispatchEvent(
      new TouchEvent(type, { touches, changedTouches: [touch], bubbles: true, cancelable: true, composed: true }),
    );
  };
  at('touchstart', 0);
  // The way is split into growing steps, so that the sheet sees a movement and not one jump. A
  // distance of 500 gives moves to 50, 100, 250 and 500 pixels below the start.
  for (const part of [0.1, 0.2, 0.5, 1]) at('touchmove', distance * part);
  at('touchend', distance);
}

// Each row holds the sheet's title, the sheet, the text to search for, the full label of the row
// to press and the name that Opener shows afterwards. The last two differ where a label carries
// more than the name, as with "+91 - India" and "India".
test.each([
  ['Country', CountryBottomSheet, 'ind', '+91 - India', 'India'],
  ['Currency', CurrencyBottomSheet, 'euro', 'Euro - EUR - €', 'Euro'],
  ['Time zone', TimezoneBottomSheet, 'kolk', 'Kolkata, India', 'Kolkata, India'],
])('%s: the user searches, chooses, and finds the choice marked', async (title, sheet, text, row, name) => {
  const { screen, search, open } = await openSheet(sheet);
  await expect.element(screen.getByRole('dialog', { name: title })).toBeVisible();
  await search(text);
  await screen.getByRole('button', { name: row }).click();
  await expect.element(screen.getByText(`Chosen: ${name}`)).toBeVisible();
  await open();
  // The marked row may lie outside the visible part of the list, so it is enough that it is in the
  // document.
  await expect.element(screen.getByRole('button', { name: row, pressed: true })).toBeInTheDocument();
  // Exactly one row may be pressed; a second mark would mean that the choice was compared by
  // something that isn't unique.
  expect(screen.getByRole('dialog').getByRole('button', { pressed: true }).elements()).toHaveLength(1);
});

/**
 * These are functions because the table below is built before any sheet is open; the elements can
 * be looked up only once a test runs.
 */
const heading = () => page.getByRole('heading', { name: 'Country' }).element();
const firstRow = () => page.getByRole('button', { name: '+213 - Algeria' }).element();

test.each([
  ['the close button', () => page.getByRole('button', { name: 'Close' }).click()],
  ['Escape', () => userEvent.keyboard('{Escape}')],
  ['the back button', pressBack],
  [
    'a tap beside it',
    () => userEvent.click(document.querySelector('.MuiBackdrop-root')!, { position: { x: 9, y: 9 } }),
  ],
  ['pulling its header', async () => pull(heading(), 500)],
  ['pulling its rows', async () => pull(firstRow(), 500)],
])('%s leaves a sheet without a choice', async (_, leave) => {
  const { screen } = await openSheet(CountryBottomSheet);
  await expect.element(screen.getByRole('button', { name: '+213 - Algeria' })).toBeVisible();
  // The rows were awaited first, since pulling one of them needs it to be there.
  await leave();
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  // Focus has to return to the button that opened the sheet, or a keyboard user would lose their
  // place.
  await expect.element(screen.getByRole('button', { name: 'Choose' })).toHaveFocus();
  await expect.element(screen.getByText('Chosen: nothing')).toBeVisible();
  // Depth 0 shows that no history entry of the sheet is left behind, whichever way it was closed.
  // A leftover would make the next press of the back button seem to do nothing.
  expect(history.state).toEqual({ depth: 0 });
});

test('what was typed in an editor is lost by no tap beside its sheet, no pull, and no reload without a question', async () => {
  const { screen, press, field } = await openHome();
  await press('Badges');
  await press('Add badge');
  await expect.element(field('Badge')).toBeVisible();
  // An untouched editor doesn't hold up a reload; the question is expected from the first typed
  // text on.
  expect(mayUnload()).toBe(true);
  await field('Badge').fill('Scented');
  expect(mayUnload()).toBe(false);
  const beside = document.querySelector('.MuiBackdrop-root')!;
  // Neither the tap nor the pull may close the sheet now. The field is checked after both, so its
  // text has to survive the two together.
  await userEvent.click(beside, { position: { x: 9, y: 9 } });
  pull(screen.getByRole('dialog').getByRole('heading').element(), 500);
  await expect.element(field('Badge')).toHaveValue('Scented');
  // The close button is the deliberate way out, and it works in spite of the typed text.
  await press('Close');
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  await press('Add badge');
  // A newly opened editor has nothing to lose, so the same tap beside it closes it. The backdrop
  // is looked up again because the earlier one went away with its sheet.
  await userEvent.click(document.querySelector('.MuiBackdrop-root')!, { position: { x: 9, y: 9 } });
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
});

test('the answer to an older search does not replace that to the newest', async () => {
  const { screen, service, search, answered } = await openSheet(CountryBottomSheet);
  // Holds back the answer to the first search until the test resolves it, which makes the order of
  // the two answers certain.
  const late = Promise.withResolvers<void>();
  const end = service.on('countries', delay(late.promise));
  await search('in');
  // The request must have reached the service before end() lifts the delay; otherwise the search
  // for "in" could be answered at once and nothing would arrive late.
  await expect.poll(() => service.received.at(-1)!.variables).toMatchObject({ search: 'in' });
  end();
  await search('ind');
  const rows = screen.getByRole('button', { name: /^\+/ });
  await expect.poll(() => rows.elements()).toHaveLength(2); // India and Indonesia
  // Now the answer for "in" comes after the one for "ind". Any count other than two would show
  // that it had replaced the newer rows.
  late.resolve();
  await answered();
  expect(rows.elements()).toHaveLength(2);
});

test('offline, the sheet says so, and finds what was typed when it is tried again', async () => {
  const { screen, service, search } = await openSheet(CountryBottomSheet);
  const reconnect = service.on('countries', drop());
  await search('brazil');
  await expect.element(screen.getByText(/You seem to be offline/)).toBeVisible();
  // The search box isn't filled again: the retry has to remember "brazil" by itself.
  reconnect();
  await screen.getByRole('button', { name: 'Try again' }).click();
  await expect.element(screen.getByRole('button', { name: '+55 - Brazil' })).toBeVisible();
  // An empty result is told in other words than a failed request, so the user knows that trying
  // again won't help.
  await search('atlantis');
  await expect.element(screen.getByText(/^No results found/)).toBeVisible();
});

/** A form that can't be left, as while it saves. */
function FormSheet({ close }: { close: () => void }) {
  const [text, setText] = useState('');
  // A back handler that does nothing takes the request to leave and keeps the sheet open.
  useBack(() => {});
  return (
    <BaseBottomSheet title="Form" close={close}>
      {['First', 'Second', 'Third', 'Fourth', 'Last'].map((label) => (
        <CustomTextField key={label} label={label} lines={4} value={text} onChanged={setText} />
      ))}
    </BaseBottomSheet>
  );
}

test('a message stays where it was said, and goes when a sheet opens; an error also goes when a page does', async () => {
  // With the interval clock standing still, a message disappears here through what the test does
  // and not because time passes.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] }); // it stays until it was looked at
  const { send } = cdp();
  // Gives the screen a notch of 30 pixels, against which the place of a message in a sheet is
  // measured below.
  await send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 30 } });
  onTestFinished(async () => {
    vi.useRealTimers();
    await send('Emulation.setSafeAreaInsetsOverride', { insets: {} });
  });
  const { screen, press } = await openApp({}, function Home() {
    const { navigate, showBottomSheet, showSnackBar } = useBaseState();
    // The same button stands on the page and in the sheet, so one message can be told from either
    // place.
    const say = <Button onClick={() => showSnackBar('Not today')}>Say it</Button>;
    const open = () => void showBottomSheet(BaseBottomSheet, { title: 'Choices', isTall: true, children: say });
    return (
      <>
        {say}
        <Button onClick={() => showSnackBar('Not today', { isError: true })}>Refuse it</Button>
        <Button onClick={open}>Open</Button>
        <Button onClick={() => void navigate(() => 'Next')}>Go on</Button>
      </>
    );
  });
  const message = screen.getByText('Not today');
  const placeOf = (found: { element: () => Element }) => found.element().getBoundingClientRect();
  // True while the message begins in the lower half of the screen, which is where a page shows it.
  const isAtFoot = () => placeOf(message).top > innerHeight / 2;
  await press('Say it');
  await expect.poll(isAtFoot).toBe(true);
  await press('Open');
  await expect.element(message).not.toBeInTheDocument();
  await press('Say it');
  // In a sheet the message moves to the top: below the 30 pixels of the notch, and above the
  // button that caused it, so it covers neither.
  expect(placeOf(message).top).toBeGreaterThan(30);
  expect(placeOf(message).bottom).toBeLessThan(placeOf(screen.getByRole('button', { name: 'Say it' })).top);
  await pressBack();
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  // Closing the sheet leaves the message where it was told. It must not jump down to the foot of
  // the page.
  expect(isAtFoot()).toBe(false);
  // An error is told anew for each round, and the back button returns to the home page so that the
  // next round starts from the same place.
  for (const open of ['Open', 'Go on']) {
    await press('Refuse it');
    await press(open);
    await expect.element(message).not.toBeInTheDocument();
    await pressBack();
  }
});

test('a sheet that may not be left slides back, and its field stays above the keyboard', async () => {
  const { screen } = await openSheet(FormSheet);
  const { top } = screen.getByRole('dialog').element().getBoundingClientRect();
  pull(screen.getByRole('heading').element(), 400);
  // The sheet slides back over some time, so its top is polled until it is exactly where it was
  // before the pull.
  await expect.poll(() => screen.getByRole('dialog').element().getBoundingClientRect().top).toBe(top);

  const last = screen.getByRole('textbox', { name: 'Last' });
  await last.click();
  // A keyboard is imitated by cutting the viewport from 915 to 450 pixels. The focused field has
  // to end above that edge while the heading stays on screen.
  await page.viewport(412, 450);
  await expect.poll(() => last.element().getBoundingClientRect().bottom).toBeLessThan(450);
  expect(screen.getByRole('heading').element().getBoundingClientRect().top).toBeGreaterThan(0);
});

function Menus() {
  const [size, setSize] = useState('small');
  return (
    <>
      <CustomPopupMenuWidget label="More" entries={[{ label: 'Sort', icon: null, onTap: () => {} }]} />
      <CustomDropDown label="Size" items={['small', 'large']} idOf={(item) => item} value={size} onChanged={setSize}>
        {(item) => item}
      </CustomDropDown>
    </>
  );
}

test.each([
  ['menu', 'button', 'More'],
  ['drop-down list', 'combobox', 'Size'],
])('the back button closes a %s, and then the page', async (_, role, name) => {
  // The menus are on a second page, so that there is something to go back to: the first press of
  // the back button must close the popup alone, and the second one the page.
  const { screen } = await openApp({}, () => {
    const { navigate } = useBaseState();
    return <Button onClick={() => navigate(Menus)}>Open</Button>;
  });
  await screen.getByRole('button', { name: 'Open' }).click();
  const opener = screen.getByRole(role, { name });
  await opener.click();
  await expect.element(screen.getByRole('presentation')).toBeInTheDocument();
  await pressBack();
  await expect.element(screen.getByRole('presentation')).not.toBeInTheDocument();
  // Finding the opener focused proves two things at once: the popup gave focus back, and the page
  // is still there.
  await expect.element(opener).toHaveFocus();
  await pressBack();
  await expect.element(opener).not.toBeInTheDocument();
});

// An empty SIM country falls back on the browser's language. A code without a matching country,
// such as "aq" here, gives no first country instead of falling back too.
test.each([
  ['in', 'India'],
  ['', 'United States'], // the language of the browser
  ['aq', 'none'],
])('with a SIM card of "%s" the first country is %s', async (simCountry, name) => {
  // Set in prepare, so that the phone already gives this answer when the app starts.
  const prepare = ({ config }: Setup) => (config.phone.simCountry = async () => simCountry);
  const { screen } = await openApp({ prepare }, () => {
    const bloc = useBloc(
      (login) => new CountryBloc(login, new FormBloc<PhoneValues>(login, { country: null, mobile: '' })),
    );
    const offer = useStream(bloc.offered.state);
    // A loading state is shown as a word of its own, so "none" can't be mistaken for an answer
    // that is yet to come.
    return <p>Country: {offer.state === 'completed' ? (offer.data.local?.name ?? 'none') : 'loading'}</p>;
  });
  await expect.element(screen.getByText(`Country: ${name}`)).toBeVisible();
});

const framed = `${location.origin}/tests/framed.html`;

async function openWebPage(url: string, prepare?: (setup: Setup) => void) {
  const app = await openApp({ prepare }, () => {
    const { navigate } = useBaseState();
    return <Button onClick={() => navigate(WebViewPage, { title: 'Help', url })}>Open</Button>;
  });
  await app.screen.getByRole('button', { name: 'Open' }).click();
  return app;
}

test('a web page in a frame reaches nothing around it, and can be opened outside', async () => {
  const said: unknown[] = [];
  // The framed page reports about itself by posting messages to this window, which are gathered
  // here.
  addEventListener('message', ({ data }) => said.push(data));
  const { screen, events } = await openWebPage(framed);
  await expect.poll(() => said).toContainEqual({ isShut: true, search: '' });
  await expect.element(screen.getByRole('progressbar')).not.toBeInTheDocument();
  await screen.getByRole('button', { name: 'Open in browser' }).click();
  await expect.poll(() => events).toContainEqual(['openUrl', framed]);

  // Following a link inside the frame can add to the browser's history. One press of Back must
  // still leave the whole page and reach depth 0, rather than step back within the frame.
  await page.frameLocator(screen.getByTitle('Help')).getByRole('link', { name: 'Next' }).click();
  await expect.poll(() => said).toContainEqual({ isShut: true, search: '?next' });
  await screen.getByRole('button', { name: 'Back' }).click();
  await expect.poll(() => history.state).toEqual({ depth: 0 });
  await screen.getByRole('button', { name: 'Open' }).click();
  await expect.element(screen.getByTitle('Help')).toBeVisible();
  // The back button gets the same check on a newly opened page, where no link was followed.
  await pressBack();
  await expect.element(screen.getByTitle('Help')).not.toBeInTheDocument();
});

test('a web page that does not come can be tried again', async () => {
  const { send } = cdp();
  // Requests for this address are paused by the browser and not continued, so the page neither
  // arrives nor fails.
  await send('Fetch.enable', { patterns: [{ urlPattern: framed }] });
  // The timers have to be faked before the page opens, or its time limit would run on the real
  // clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { screen } = await openWebPage(framed);
  await expect.element(screen.getByRole('progressbar')).toBeVisible();
  // Advancing the clock has an effect only on timers that already exist, so the test waits for one
  // first.
  await expect.poll(() => vi.getTimerCount()).toBeGreaterThan(0);
  vi.advanceTimersByTime(10_000);
  // The real clock is back before the retry, which therefore can't run out during the checks that
  // follow.
  vi.useRealTimers();
  await screen.getByRole('button', { name: 'Try again' }).click();
  await expect.element(screen.getByRole('progressbar')).toBeVisible();
  // Ends the pausing of requests, after which the second attempt is expected to finish loading.
  await send('Fetch.disable');
  await expect.element(screen.getByRole('progressbar')).not.toBeInTheDocument();
});

test('where the phone shows web pages itself, the user comes back to the page before', async () => {
  const shown: string[] = [];
  const { screen } = await openWebPage(framed, ({ config }) => {
    // push returns the new length, so the first address gives 1 > 0: the phone says that it has
    // shown the page.
    config.phone.openInside = async (url) => shown.push(url) > 0;
  });
  await expect.poll(() => shown).toEqual([framed]);
  // A single main element means that the page made for the frame is gone and the one before it is
  // back.
  await expect.poll(() => document.querySelectorAll('main')).toHaveLength(1);
  await expect.element(screen.getByRole('button', { name: 'Open' })).toBeVisible();
});

test('an address that is no web page is not opened', async () => {
  const { screen, events } = await openWebPage('javascript:alert(1)');
  await expect.element(screen.getByText(/^This link couldn't be opened/)).toBeVisible();
  // The button is still offered, but pressing it must not pass the address on either; no frame may
  // have been made for it.
  await screen.getByRole('button', { name: 'Open in browser' }).click();
  expect(document.querySelector('iframe')).toBeNull();
  expect(events.flat()).not.toContain('openUrl');
});

test('the update dialog leads to the store, and to nothing else', async () => {
  // The phone reads this variable whenever it is asked, so changing it later turns the failing
  // store into a working one.
  let hasStore = false;
  const prepare = ({ config }: Setup) => (config.phone.openStoreListing = async () => hasStore);
  const { screen } = await openApp({ prepare }, () => {
    const { showDialog } = useBaseState();
    return <Button onClick={() => showDialog(AppUpdateDialog)}>Check</Button>;
  });
  await screen.getByRole('button', { name: 'Check' }).click();
  // Neither Escape nor the back button may close this dialog; the button found next would be
  // missing if one of them did.
  await userEvent.keyboard('{Escape}');
  await pressBack();
  const update = screen.getByRole('dialog', { name: 'Update available' }).getByRole('button', { name: 'Update' });
  await update.click();
  await expect.element(screen.getByText(/^This link couldn't be opened/)).toBeVisible();
  hasStore = true;
  // Even a store that opens leaves the dialog in place, since the app itself hasn't been updated
  // by that.
  await update.click();
  await expect.element(update).toBeVisible();
});

test('help pages, the newest version and forms of address come from the service', async () => {
  let repo!: CommonRepo;
  const { service } = await openApp({}, () => {
    // A hook can be called only while a component renders, so an empty component fetches the
    // repository and passes it out.
    repo = useShared(CommonRepo);
    return null;
  });
  const help = 'https://help.castova.example';
  expect(await firstValueFrom(repo.getDocumentLink({}))).toMatchObject({
    store: `${help}/store`,
    myBiz: `${help}/myBiz`,
  });
  expect(await firstValueFrom(repo.getAppVersion({}))).toEqual({ android: '1.0.0' });
  const { items, isEndReached } = await firstValueFrom(repo.getSalutations({}));
  expect([items[5], isEndReached]).toEqual([{ id: '6', label: 'Dr.' }, true]);
  // A well-formed answer without a version must be an error, and not pass for an app that is up to
  // date.
  service.on('versions', reply(200, '{"data":{}}'));
  await expect(firstValueFrom(repo.getAppVersion({}))).rejects.toThrow();
});
