/*
 * Checks the parts that pages are built from: navigation and focus, scrolling, messages, the
 * number stepper, the colour panel, pictures and the layout beside a phone's own bars. Most tests
 * hand openApp a small component of their own as the home page and work on it with real keys and
 * clicks. Events are made by hand where a browser on a desk would not produce them, and a test
 * that changes the window has its size put back when it finishes.
 */
import { Box, Button } from '@mui/material';
import { useState } from 'react';
import { flushSync } from 'react-dom';
import { BehaviorSubject } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { FormBloc } from '../src/base/FormBloc.ts';
import { useBaseState } from '../src/base/useBaseState.ts';
import { useBloc } from '../src/base/useBloc.ts';
import { localMedia, type Media } from '../src/common/Media.ts';
import { ColorButton } from '../src/store/attributes/ColorButton.tsx';
import { CustomNumberInputWithIncrementDecrement } from '../src/store/inventory/CustomNumberInputWithIncrementDecrement.tsx';
import { AppDialog } from '../src/widget/AppDialog.tsx';
import { BaseBottomSheet } from '../src/widget/BaseBottomSheet.tsx';
import { ScreenBottomWidget } from '../src/widget/buttons.tsx';
import { CustomDropDown } from '../src/widget/CustomDropDown.tsx';
import { CustomImage } from '../src/widget/CustomImage.tsx';
import { CustomPopupMenuWidget } from '../src/widget/CustomPopupMenuWidget.tsx';
import { DravikAppBar } from '../src/widget/DravikAppBar.tsx';
import { CustomTextField } from '../src/widget/fields.tsx';
import { PictureField } from '../src/widget/PictureField.tsx';
import { expectErrors, openApp, openHome, pressBack, scroller, type Setup, drawPhoto } from './openApp.tsx';

test('a page that cannot be drawn is said, can be tried again, and takes nothing else with it', async () => {
  expectErrors('no such field');
  // Lives outside the component, so the test can mend the page between two attempts to draw it.
  let isBroken = true;
  const Page = () => {
    if (isBroken) throw new TypeError('no such field');
    return 'Here it is';
  };
  const { screen } = await openApp({}, function Home() {
    const { navigate } = useBaseState();
    return <Button onClick={() => void navigate(Page)}>Open</Button>;
  });
  const open = screen.getByRole('button', { name: 'Open' });
  await open.click();
  await expect.element(screen.getByRole('alert')).toBeVisible();
  // Going back and opening the page once more shows that the error has left the home page and the
  // navigation working.
  await pressBack();
  await open.click();
  // Mended while the error is on show, so it is the button that has to draw the page again.
  isBroken = false;
  await screen.getByRole('button', { name: 'Try again' }).click();
  await expect.element(screen.getByText('Here it is')).toBeVisible();
});

test("the browser's forward button does nothing, and the next press of the back button closes one page", async () => {
  const { press, isAt } = await openHome();
  await press('Tags');
  await press('Add tag');
  await pressBack();
  for (let presses = 0; presses < 3; presses++) {
    history.forward();
    // The browser moves through its history later than the call, so each step gets time to take
    // effect before the next.
    await new Promise((passed) => setTimeout(passed, 50));
  }
  await isAt('Tags');
  // A single press must lead from "Tags" to the home page. Had the forward steps left something
  // behind in the history, this press would be used up by it.
  await pressBack();
  await isAt('Castova');
});

test.each([
  ['Contacts', /^WhatsApp /],
  ['Polls', /^Share /],
  ['Links', /^Open in browser /],
])('the buttons of "%s" end at the margin of the page', async (tile, name) => {
  const { screen, press } = await openHome();
  await press(tile);
  const button = screen.getByRole('listitem').getByRole('button', { name }).first();
  await expect.element(button).toBeVisible();
  // The right edge of the button is 16 pixels from that of the window, so neither padding of the
  // row nor of the button adds to the margin.
  expect(innerWidth - button.element().getBoundingClientRect().right).toBe(16);
});

test.each(['showDialog', 'showBottomSheet'] as const)('a page that %s leads to has the focus', async (show) => {
  const Target = () => <DravikAppBar title="Target" />;
  const Overlay = () => {
    const { navigate } = useBaseState();
    return <Button onClick={() => void navigate(Target)}>Go on</Button>;
  };
  const { screen, press } = await openApp({}, function Home() {
    // The name of the method comes from the table, so dialogs and sheets go through the same
    // steps.
    const open = useBaseState()[show];
    return <Button onClick={() => void open(Overlay)}>Open</Button>;
  });
  await press('Open');
  await press('Go on');
  await expect.element(screen.getByRole('heading', { name: 'Target' })).toHaveFocus();
  await pressBack();
  // After going back the focus returns to the button that led away, inside the dialog or sheet
  // that is still open.
  await expect.element(screen.getByRole('button', { name: 'Go on' })).toHaveFocus();
});

test('keys and a wheel move the page also from its title and from beside it, but not from a field or a sheet', async () => {
  const { screen, press } = await openHome();
  await press('Contacts');
  await expect.element(screen.getByRole('listitem').first()).toBeVisible();
  // Here a position of the scroller and not a title: it polls because scrolling may take a moment.
  const isAt = (top: number) => expect.poll(() => scroller().scrollTop).toBe(top);
  await userEvent.keyboard('{PageDown}');
  expect(scroller().scrollTop).toBeGreaterThan(0);
  await userEvent.keyboard('{Home}');
  await isAt(0);
  await expect.element(screen.getByRole('heading', { name: 'Contacts' })).toHaveFocus();
  // An event made by a script doesn't scroll anything by itself, so the 100 pixels must come from
  // the application's own handling of the wheel. It is sent to the body, which lies outside the
  // scroller.
  const turnWheel = () => document.body.dispatchEvent(new WheelEvent('wheel', { deltaY: 100, bubbles: true }));
  turnWheel();
  await isAt(100);

  await press('Filter');
  // While the sheet is open, neither key nor wheel may move the page beneath it, which stays at
  // 100.
  await userEvent.keyboard('{PageDown}');
  turnWheel();
  await isAt(100);
  await pressBack();
  await press('Search');
  // In a field these keys belong to the text, so the page has to stay where it is.
  await userEvent.keyboard('{End}{PageDown}');
  await isAt(100);
});

/** Taps with a finger, which a phone doesn't count. */
const tapTwice = async (element: Element) => {
  const { x, y } = element.getBoundingClientRect();
  const place = { clientX: x + 5, clientY: y + 5 };
  // Both clicks have a detail of 1, where the second click of a mouse would have 2. The
  // application therefore can't tell the second tap by that number.
  const tap = { ...place, detail: 1, pointerType: 'touch', bubbles: true, cancelable: true };
  // The element is looked up anew for each tap, so the second one hits whatever has come to lie at
  // that place. Nothing is awaited in between, which makes them as quick as can be.
  for (let count = 0; count < 2; count++)
    document.elementFromPoint(place.clientX, place.clientY)!.dispatchEvent(new PointerEvent('click', tap));
};

test.each([
  ['mouse', (element: Element) => userEvent.dblClick(element)],
  ['finger', tapTwice],
])('the second tap of a %s does nothing on the page under the one that has closed', async (_, tap) => {
  // "Log out" is the first button of the home page, as "Save" is of the page above, so a second
  // tap at the same place would reach it.
  const logOut = vi.fn<() => void>();
  // flushSync makes React take the page away within the click itself. The page beneath is then
  // already there when the second tap comes.
  const Saving = ({ close }: { close: () => void }) => <Button onClick={() => flushSync(close)}>Save</Button>;
  const { screen, press } = await openApp({}, function Home() {
    const { navigate } = useBaseState();
    return (
      <>
        <Button onClick={logOut}>Log out</Button>
        <Button onClick={() => void navigate(Saving)}>Edit</Button>
      </>
    );
  });
  await press('Edit');
  await expect.element(screen.getByRole('button', { name: 'Save' })).toBeVisible();
  await tap(screen.getByRole('button', { name: 'Save' }).element());
  await expect.element(screen.getByRole('button', { name: 'Log out' })).toBeVisible();
  expect(logOut).not.toHaveBeenCalled();
});

test('a message can be read whatever is tapped, until a newer one comes or it is tapped itself', async () => {
  const { screen, press } = await openApp({}, function Home() {
    const { showSnackBar } = useBaseState();
    return ['One', 'Two'].map((text) => (
      <Button key={text} onClick={() => showSnackBar(`Message ${text}`)}>
        {text}
      </Button>
    ));
  });
  const [first, second] = [screen.getByText('Message One'), screen.getByText('Message Two')];
  await press('One');
  await userEvent.click(document.body);
  // Leaves the message half a second in which a tap elsewhere could have closed it.
  await new Promise((passed) => setTimeout(passed, 500));
  await expect.element(first).toBeVisible();
  await press('Two');
  await expect.element(second).toBeVisible();
  // The newer message takes the place of the older one, so the two are never left standing
  // together.
  await expect.element(first).not.toBeInTheDocument();
  await second.click();
  await expect.element(second).not.toBeInTheDocument();
});

// Each case gives the lowest number, the steps and the final text. Typing 12 and pressing +, + and
// − gives 13, 14 and 13. From -20000, which is below the limit, + leads to the limit of -10000 and
// not to -19999. Three changes of sign turn 5 into -5.
test.each([
  ['a step follows what was typed', -10000, ['12', '+', '+', '−'], '13'],
  ['a step leads back from too low a number', -10000, ['-20000', '+'], '-10000'],
  ['an emptied field has no number to step from', -10000, ['', '+'], ''],
  ['the lowest number is the last one', 0, ['−'], '0'],
  ['a minus can be had without a key for it', -10000, ['5', '±', '±', '±'], '-5'],
])('number stepper: %s', async (_, min, steps, text) => {
  // The stepper shares its text with its owner through this subject, which holds a string because
  // an emptied field has no number.
  const controller = new BehaviorSubject('0');
  const { screen } = await openApp({}, CustomNumberInputWithIncrementDecrement, { controller, min, label: 'Stock' });
  const field = screen.getByRole('spinbutton', { name: 'Stock' });
  for (const step of steps)
    if (/^[+−±]$/.test(step)) await screen.getByRole('button', { name: step }).click();
    else await field.fill(step);
  await expect.element(field).toHaveValue(text);
  // The owner's value must follow the field, also when it was corrected or left empty.
  expect(controller.value).toBe(text);
});

/** A form that chooses a colour, and can be taken away. */
function ColorForm({ onColorSelected }: { onColorSelected: (color: string) => void }) {
  // Lets "Leave" take the button away while its panel is open, as happens when a form closes under
  // it.
  const [isOpen, setOpen] = useState(true);
  return (
    <>
      <Button onClick={() => setOpen(false)}>Leave</Button>
      {isOpen && <ColorButton label="Custom" color="#2196F3" onColorSelected={onColorSelected} />}
    </>
  );
}

/**
 * The form is itself shown in a dialog, so the panel opens as a second one above it. That is why
 * the panel is looked up by its name.
 */
const openPanel = async () => {
  const onColorSelected = vi.fn<(color: string) => void>();
  const { screen } = await openApp({}, function Home() {
    const { showDialog } = useBaseState();
    return <Button onClick={() => void showDialog(ColorForm, { onColorSelected })}>Open</Button>;
  });
  await screen.getByRole('button', { name: 'Open' }).click();
  await screen.getByRole('button', { name: 'Custom' }).click();
  const panel = screen.getByRole('dialog', { name: 'Custom' });
  await expect.element(panel).toBeVisible();
  return { screen, panel, onColorSelected };
};

test('a colour is mixed from a shade and an opacity, or typed', async () => {
  const { screen, panel, onColorSelected } = await openPanel();
  const digits = panel.getByRole('textbox');
  // Confirms the panel, waits until it is gone and opens it again, so the next part of the test
  // finds it open. The result is the colour of the latest call.
  const chooseColor = async () => {
    await panel.getByRole('button', { name: 'OK' }).click();
    await expect.element(panel).not.toBeInTheDocument();
    await screen.getByRole('button', { name: 'Custom' }).click();
    return onColorSelected.mock.lastCall![0];
  };
  // The field shows the digits in small letters and without the #.
  await expect.element(digits).toHaveValue('2196f3');

  await panel.getByRole('radio', { name: '#ffffff' }).click();
  // Moves from white through the palette with the arrows. The shade that is reached is read from
  // the field, so the test doesn't depend on how the palette is arranged.
  await userEvent.keyboard('{ArrowDown}{ArrowRight}{Enter}');
  const shade = (digits.element() as HTMLInputElement).value;
  await expect.element(panel.getByRole('radio', { name: `#${shade}` })).toBeChecked();
  (panel.getByRole('slider').element() as HTMLElement).focus();
  // Home goes to the low end of the slider, PageUp adds ten and the arrow one more, which makes
  // 11%.
  await userEvent.keyboard('{Home}{PageUp}{ArrowRight}');
  await expect.element(panel.getByText('11%')).toBeVisible();
  // An opacity below 100% follows the shade as two more digits, here 1d.
  expect(await chooseColor()).toBe(`#${shade}1d`);

  // The x is no hexadecimal digit and is dropped. What remains is written small and filled up with
  // zeros to six digits, so ABx becomes #ab0000.
  await digits.fill('ABx');
  expect(await chooseColor()).toBe('#ab0000');
});

// The last case calls click() on the element itself, because the panel lies over the form and a
// tap could not reach the button.
test.each([
  ['its close button', ({ panel }) => panel.getByRole('button', { name: 'Close' }).click()],
  ['Escape', () => userEvent.keyboard('{Escape}')],
  ['the back button', () => pressBack()],
  [
    'the form that it belongs to',
    async ({ screen }) => (screen.getByRole('button', { name: 'Leave' }).element() as HTMLElement).click(),
  ],
] satisfies [string, (opened: Awaited<ReturnType<typeof openPanel>>) => Promise<unknown>][])(
  'the colour panel goes away with %s, and nothing is chosen',
  async (_, leave) => {
    const opened = await openPanel();
    // Picks another colour first, so there is something that leaving has to discard.
    await opened.panel.getByRole('radio', { name: '#ffffff' }).click();
    await leave(opened);
    await expect.element(opened.panel).not.toBeInTheDocument();
    // The dialog underneath must stay: Escape and the back button close just the topmost layer.
    await expect.element(opened.screen.getByRole('button', { name: 'Leave' })).toBeVisible();
    expect(opened.onColorSelected).not.toHaveBeenCalled();
  },
);

test('on a tablet that is turned, a colour can still be chosen', async () => {
  // Registered before the first change of size, so the usual window comes back even when the test
  // fails.
  onTestFinished(() => page.viewport(412, 915));
  await page.viewport(1280, 800);
  const { panel } = await openPanel();
  // The panel was opened in a wide window and must fit into the narrow one without being opened
  // again. A ratio of 1 demands that all of it is in view.
  await page.viewport(700, 1280);
  await expect.element(panel).toBeInViewport({ ratio: 1 });
});

/**
 * The drawing is 9 pixels wide, which is how the test below recognises that a picture was really
 * loaded and not just given an address.
 */
const drawing = (color: string) => `<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9" fill="${color}"/>`;
const address = (color: string) => `data:image/svg+xml,${encodeURIComponent(drawing(color))}`;
const file = new File([drawing('red')], 'red.svg', { type: 'image/svg+xml' });
/**
 * Three colours give three different addresses, so the address that is shown tells which source
 * was chosen.
 */
const [small, whole, other] = ['red', 'green', 'blue'].map(address);
const broken = 'data:image/png,broken';
const picture = (url: string, size100x100 = '', type: Media['type'] = 'image'): Media => {
  const media = localMedia(file, type);
  // Without its file the media looks like one that the service has sent, and its addresses are all
  // there is to show.
  return { ...media, file: undefined, url, thumbnail: { ...media.thumbnail, size100x100 } };
};

test.each([
  ['the copy that is big enough', picture(whole!, small), small],
  ['the whole picture when the copy is broken', picture(whole!, broken), whole],
  ['another address when its own is broken', picture(broken), other],
  ['a file of the phone', localMedia(file), expect.stringMatching('^blob:')],
  ['an icon for a document', picture(whole!, small, 'document'), undefined],
  ['an icon for nothing', null, undefined],
])('a picture shows %s, always in the same place', async (_, media, shown) => {
  const { screen } = await openApp({}, CustomImage, {
    media,
    size: 'size100x100',
    fallbackUrl: media ? other : broken,
  });
  const box = screen.container.querySelector('main > span')!;
  const sizeOf = ({ width, height }: DOMRect) => [width, height];
  // Measured once before the picture is awaited and once after it has been drawn: what is around
  // it must not move while it loads.
  expect(sizeOf(box.getBoundingClientRect())).toEqual([85, 85]);
  // Without an img this is undefined, which is what the two cases with an icon expect.
  await expect.poll(() => box.querySelector('img')?.src).toEqual(shown);
  if (shown) await expect.poll(() => box.querySelector('img')?.naturalWidth).toBe(9);
  else expect(box.querySelector('svg')).not.toBeNull();
  expect(sizeOf(box.getBoundingClientRect())).toEqual([85, 85]);
});

function PictureForm({ first }: { first: Media | null }) {
  // The form starts with the given media, and PictureField reads and changes it under the name
  // "media".
  const bloc = useBloc((login) => new FormBloc<{ media: Media | null }>(login, { media: first }));
  return <PictureField form={bloc} name="media" label="add_photo" />;
}

test('a picture of the service is removed after a question, one that was just chosen at once', async () => {
  // The spy still calls the real function; it just keeps a record of the addresses that were
  // released.
  const revoke = vi.spyOn(URL, 'revokeObjectURL');
  const photo = await drawPhoto();
  // Gives the photo straight away in place of the phone's picker, which a test could not operate.
  const prepare = ({ config }: Setup) => void (config.phone.pickFiles = async () => [photo]);
  const { screen } = await openApp({ prepare }, PictureForm, { first: picture(whole!) });
  const remove = screen.getByRole('button', { name: 'Delete' });
  // The first question is answered with Cancel, and the picture must still be there to be removed
  // by the second attempt.
  await remove.click();
  await screen.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();
  await remove.click();
  await screen.getByRole('dialog').getByRole('button', { name: 'Remove' }).click();
  await expect.element(remove).not.toBeInTheDocument();

  await screen.getByRole('button', { name: 'Add photo' }).click();
  await screen.getByRole('button', { name: 'Choose from gallery' }).click();
  await screen.getByRole('button', { name: 'Apply' }).click();
  await expect.element(remove).toBeVisible();
  await expect.poll(() => screen.container.querySelector('img')?.src).toMatch(/^blob:/);
  // Read before the removal, since there is no img to ask afterwards.
  const { src } = screen.container.querySelector('img')!;
  await remove.click();
  await expect.element(remove).not.toBeInTheDocument();
  // A blob address keeps its photo in memory until it is revoked, so removing the picture has to
  // release it.
  expect(revoke).toHaveBeenCalledWith(src);
});

/**
 * Twenty entries are more than a phone's screen holds, so the page, the dialog, the sheet and the
 * list of the drop-down all have to scroll.
 */
const names = Array.from({ length: 20 }, (_, place) => `Field ${place + 1}`);
const fields = names.map((name) => <CustomTextField key={name} label={name} value="" onChanged={() => {}} />);

/** A page with all that can open over it. */
function Form() {
  const { showBottomSheet, showDialog, showSnackBar } = useBaseState();
  const menu = [
    { label: 'Dialog', icon: '', onTap: () => void showDialog(AppDialog, { title: 'Long', children: fields }) },
    {
      label: 'Sheet',
      icon: '',
      onTap: () => void showBottomSheet(BaseBottomSheet, { title: 'Long', children: fields }),
    },
  ];
  return (
    <>
      <DravikAppBar title="Form" actions={<CustomPopupMenuWidget label="Menu" entries={menu} />} />
      <Box sx={{ flex: 1, overflowY: 'auto', p: 2 }}>
        <CustomDropDown items={names} idOf={String} value={null} onChanged={() => {}}>
          {String}
        </CustomDropDown>
        {fields}
      </Box>
      <ScreenBottomWidget isCreate isLoading={false} onSave={() => showSnackBar('It is there')} />
    </>
  );
}

/** Opens the form on a phone whose own bars and camera cover so much of it. */
async function openOnPhone(width: number, height: number) {
  // The four sides differ, so a margin taken from the wrong side would be noticed.
  const bars = { top: 30, right: 50, bottom: 40, left: 20 };
  const { send } = cdp();
  // Changes just the height and keeps the width, as a keyboard does when it opens.
  const turn = (to: number) => page.viewport(width, to);
  await turn(height);
  await send('Emulation.setSafeAreaInsetsOverride', { insets: bars });
  onTestFinished(async () => {
    await send('Emulation.setSafeAreaInsetsOverride', { insets: {} });
    await page.viewport(412, 915);
  });
  // True when the whole element lies inside the bars. In a window of 640 × 360 that is from 20 to
  // 590 across and from 30 to 320 down. The last comparison rules out an element without height,
  // which would fit anywhere.
  const isBeside = (element: Element | null) => {
    const { top, right, bottom, left } = element!.getBoundingClientRect();
    const isWide = left >= bars.left && right <= innerWidth - bars.right;
    return isWide && top >= bars.top && bottom <= innerHeight - bars.bottom && bottom > top;
  };
  // Polls because sheets, menus and messages may still be moving. It needs no more than a query
  // function, so a plain object will do where there is no locator.
  const isFree = (found: { query: () => Element | null }) => expect.poll(() => isBeside(found.query())).toBe(true);
  return { ...(await openApp({}, Form)), turn, isFree };
}

test.each([
  [412, 915],
  [640, 360],
])('everything can be tapped beside the bars of a phone of %i × %i', async (width, height) => {
  const { screen, press, button, isFree } = await openOnPhone(width, height);
  await press('Create');
  const message = screen.getByText('It is there');
  for (const found of [button('Back'), button('Menu'), button('Create'), message]) await isFree(found);
  const [above, below] = [message, button('Create')].map((found) => found.element().getBoundingClientRect());
  // The message must end above the Create button, so that it doesn't cover it while it is shown.
  expect(above!.bottom).toBeLessThan(below!.top);

  await screen.getByRole('combobox').click();
  // The paper of the popover is found by its class, and is what must stay clear of the bars: the
  // layer around it may fill the window.
  await isFree({ query: () => document.querySelector('.MuiPopover-paper') });
  await userEvent.keyboard('{Escape}');
  for (const opened of ['Dialog', 'Sheet']) {
    await press('Menu');
    await isFree(screen.getByRole('menu'));
    await screen.getByRole('menuitem', { name: opened }).click();
    await isFree(button('Close'));
    // Closes the dialog before the sheet is opened, since the menu is reached from the page
    // itself.
    await pressBack();
  }
});

test.each(['page', 'Dialog', 'Sheet'])(
  'on a turned phone, the keyboard leaves room for a field in a %s',
  async (opened) => {
    const { screen, pressInMenu, turn, isFree } = await openOnPhone(640, 360);
    if (opened !== 'page') {
      await pressInMenu(opened);
    }
    const field = screen.getByRole('textbox', { name: 'Field 9' });
    await field.click();
    // Leaves a height of 170, as if a keyboard had taken the rest. Less the bars of 30 and 40,
    // just 100 pixels remain, and the field that has the focus must be brought into them.
    await turn(170);
    await isFree(field);
  },
);
