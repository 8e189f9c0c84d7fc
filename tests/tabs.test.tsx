/*
 * Checks pages with tabs from several sides: lists that share one search and filter, headers that
 * scroll away, swipes, saving, and permissions for each tab. Small components built here, such as
 * `TwoLists`, `LongPage` and `Settings`, are opened through `openApp`, and the last test uses the
 * real product page. Two objects are shared by the whole module: `requests` records each load of
 * the lists, and `save.next` decides how the editor's saving ends. A test that relies on one of
 * them has to set it before it opens the app.
 */
import { Button } from '@mui/material';
import { useState } from 'react';
import { NEVER, of, tap, throwError, type Observable } from 'rxjs';
import { expect, onTestFinished, test } from 'vitest';
import { page, type Locator } from 'vitest/browser';
import { AppException } from '../src/base/AppException.ts';
import { EditorBloc } from '../src/base/EditorBloc.ts';
import { ListBloc } from '../src/base/ListBloc.ts';
import { ListMainBloc, notArchived, type ArchiveFilter } from '../src/base/ListMainBloc.ts';
import { News } from '../src/base/News.ts';
import { useBaseState } from '../src/base/useBaseState.ts';
import { useBloc } from '../src/base/useBloc.ts';
import { useShared } from '../src/base/useLogin.ts';
import { RolePermissions } from '../src/role_permission/RolePermissions.ts';
import { PageTabs } from '../src/toolkit/PageTabs.tsx';
import { CustomFormTextField } from '../src/widget/CustomFormTextField.tsx';
import { EditorTab } from '../src/widget/EditorView.tsx';
import { ArchiveFilterSheet } from '../src/widget/FilterBottomSheet.tsx';
import { ListAppBar } from '../src/widget/ListAppBar.tsx';
import { ListView } from '../src/widget/ListView.tsx';
import { TabbedPage } from '../src/widget/TabbedPage.tsx';
import { useRolePermission } from '../src/widget/useRolePermission.ts';
import { openApp, outwait, pressBack, swipe } from './openApp.tsx';
import { openProduct } from './openProduct.tsx';

/**
 * An entry is the list's name, a space and the search text, so "Red " with its trailing space is a
 * load without a search. The array outlives a test, which is why those that compare it empty it
 * first.
 */
const requests: string[] = [];

type Item = { id: string; name: string };
type ListProps = { name: string; main: ListMainBloc<ArchiveFilter> };

/** Two rows that are called after their list, unless it is the empty one or something else is sought. */
function TwoRows({ name, main }: ListProps) {
  // Answers at once with everything in one page. The search "else" gives no rows and other texts
  // still give two, so "Blue new" in `requests` comes with rows on the screen.
  const load = ({ search }: { search: string }) => {
    requests.push(`${name} ${search}`);
    const items = (name === 'Empty' || search === 'else' ? [] : [1, 2]).map((place) => ({
      id: `${name}${place}`,
      name: `${name} ${place}`,
    }));
    return of({ items, isEndReached: true });
  };
  const bloc = useBloc((login) => new ListBloc<Item, ArchiveFilter>(login, { main, load }));
  return <ListView bloc={bloc} row={(item) => item.name} empty="" />;
}

const Scroller = () => (
  <div style={{ overflowY: 'auto' }}>
    <p style={{ height: 400 }}>First</p>
    <p style={{ height: 2000 }}>Second</p>
  </div>
);

function TwoLists() {
  // The initializer of `useState` runs once per mount, so the bar and the three lists keep the
  // same object. What is typed or filtered in the bar reaches the lists through it.
  const [main] = useState(() => new ListMainBloc(notArchived));
  return (
    <>
      <ListAppBar
        main={main}
        title="Both"
        filterPage={ArchiveFilterSheet}
        selection={{ changeAll: async () => undefined }}
      />
      <PageTabs
        tabs={['Red', 'Blue', 'Empty'].map((name) => ({
          id: name,
          label: name,
          page: <TwoRows name={name} main={main} />,
        }))}
      />
    </>
  );
}

test('a list in a hidden tab rests until it is shown, and all rows are ticked in the open one only', async () => {
  requests.length = 0;
  const { screen, press, openTab } = await openApp({}, TwoLists);
  await expect.element(screen.getByText('Red 1')).toBeVisible();
  await openTab('Blue');
  await expect.element(screen.getByText('Blue 1')).toBeVisible();
  // Red has loaded its two rows as well, so a selection across tabs would show 4 instead of 2.
  await press('Select');
  await press('Select all');
  await expect.element(screen.getByText('2 selected')).toBeVisible();
  await screen.getByRole('checkbox', { checked: true }).first().click();
  // With one tick taken off, "Select all" has to fill the selection up again and not clear it.
  await press('Select all');
  await expect.element(screen.getByText('2 selected')).toBeVisible();
  await pressBack();

  await press('Search');
  await screen.getByRole('searchbox').fill('new');
  // Only the open tab loads for the new search. Red keeps its old rows until it is opened, and
  // then makes up for it with "Red new".
  await expect.poll(() => requests).toEqual(['Red ', 'Blue ', 'Blue new']);
  await openTab('Red');
  await expect.poll(() => requests).toEqual(['Red ', 'Blue ', 'Blue new', 'Red new']);

  await screen.getByRole('searchbox').fill('else');
  await expect.element(screen.getByText('Red 1')).not.toBeInTheDocument();
  await expect.element(screen.getByRole('button', { name: 'Select' })).not.toBeInTheDocument(); // there is nothing to select
});

test('the buttons above tabs stand still, also over one without rows', async () => {
  const { screen, button } = await openApp({}, TwoLists);
  await expect.element(button('Select')).toBeVisible();
  // Only the left edge is compared: "Select" disappears over the empty list, and its neighbours
  // must not move into the gap.
  const placeOf = (name: string) => button(name).element().getBoundingClientRect().left;
  const before = ['Search', 'Filter'].map(placeOf);
  await screen.getByRole('tab', { name: 'Empty' }).click();
  await expect.element(button('Select')).not.toBeInTheDocument();
  expect(['Search', 'Filter'].map(placeOf)).toEqual(before);
});

test('what is found while typing on a turned phone can be seen and tapped', async () => {
  const { screen, press } = await openApp({}, TwoLists);
  // Registered before the size changes, so the next test gets the usual size back even if this one
  // fails.
  onTestFinished(() => page.viewport(412, 915));
  await press('Search');
  const search = screen.getByRole('searchbox');
  await search.fill('Red');
  // So little height is left here that the tabs give way to the rows while the search has the
  // focus.
  await page.viewport(640, 170);
  await expect.element(screen.getByRole('tab', { name: 'Red' })).not.toBeInTheDocument();
  const row = screen.getByText('Red 1');
  // Measured while the search field still has the focus, to be compared with the place right after
  // it is lost.
  const { top } = row.element().getBoundingClientRect();
  await expect.element(row).toBeInViewport({ ratio: 1 });
  (search.element() as HTMLElement).blur(); // as a tap does before it counts
  // If the tabs came back on blur, the row would slide away from under the finger and the tap
  // would hit something else.
  expect(row.element().getBoundingClientRect().top).toBe(top);
  await expect.element(search).toBeVisible();
});

/** A long page under a header of several lines. */
const LongPage = () => (
  <PageTabs
    isPinned
    header={() => <p>{'A customer with a long name '.repeat(9)}</p>}
    tabs={[{ id: 'Red', label: 'Red', page: <Scroller /> }]}
  />
);
/**
 * Measured from the top edge of the window, so 0 means that the element touches it.
 */
const topOf = (locator: Locator) => locator.element().getBoundingClientRect().top;

test('a phone that is unfolded shows all of the tabs under a header that is out of sight', async () => {
  const { screen } = await openApp({}, LongPage);
  onTestFinished(() => page.viewport(412, 915));
  const tab = screen.getByRole('tab', { name: 'Red' });
  screen.getByText('Second').element().scrollIntoView();
  await expect.poll(() => topOf(tab)).toBe(0);
  // At double the width the header's text needs fewer lines, so the header gets lower. The
  // distance scrolled so far no longer fits, and the tabs must still end at 0.
  await page.viewport(840, 915);
  await expect.poll(() => topOf(tab)).toBe(0);
});

test('a text follows the finger while the header above it goes and comes back', async () => {
  const { screen } = await openApp({}, LongPage);
  const [tab, text] = [screen.getByRole('tab', { name: 'Red' }), screen.getByText('First')];
  // The element that scrolls is the `div` of `Scroller`, the direct parent of the text.
  const scroller = text.element().parentElement!;
  // Ten steps of 60 go 600 pixels down and ten more go back up. The second `topOf(tab)` is read
  // while this list is built, before anything scrolls, so it is the place to which the tabs must
  // return.
  for (const [step, end] of [
    [60, 0],
    [-60, topOf(tab)],
  ] as const) {
    for (let steps = 0; steps < 10; steps++) {
      const before = topOf(text);
      scroller.scrollTop += step;
      // The inner callback runs one frame after the outer one, so the changes of the first frame
      // are laid out before the text is measured.
      await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
      // The text may move by the scrolled distance and no more. If the header shrank by 60 on top
      // of a scroll of 60, the text would jump by 120.
      expect(topOf(text)).toBeCloseTo(before - step);
    }
    expect(topOf(tab)).toBe(end);
  }
});

test('a swipe opens the next tab, except over what goes along with the finger', async () => {
  const content = (
    <>
      <p>Still</p>
      <p style={{ overflowX: 'auto', whiteSpace: 'nowrap' }}>{'Wide '.repeat(99)}</p>
      <p style={{ touchAction: 'pan-y' }}>Chart</p>
      <p contentEditable suppressContentEditableWarning>
        Note
      </p>
    </>
  );
  const { screen } = await openApp({}, () => (
    <PageTabs tabs={['Red', 'Blue'].map((name) => ({ id: name, label: name, page: name === 'Red' && content }))} />
  ));
  const isOpen = (name: string) => expect.element(screen.getByRole('tab', { name, selected: true })).toBeVisible();
  for (const text of [/^Wide/, 'Chart', 'Note']) swipe(screen.getByText(text).element());
  swipe(screen.getByText('Still').element(), 300); // it scrolls
  // One check is enough for the four swipes above, because any of them would have left Blue
  // selected.
  await isOpen('Red');
  // The same text now takes a plain swipe. This shows that swiping works here and that the earlier
  // ones were really held back.
  swipe(screen.getByText('Still').element());
  await isOpen('Blue');
});

test('a choice in a dismissed filter sheet does not count, and an unchanged one loads nothing', async () => {
  requests.length = 0;
  const { screen, press } = await openApp({}, TwoLists);
  await press('Filter');
  await screen.getByRole('switch').click();
  // Going back closes the sheet without "Apply", so the switch must be off when the sheet opens
  // again.
  await pressBack();
  await press('Filter');
  await expect.element(screen.getByRole('switch')).not.toBeChecked();
  await press('Apply');
  await expect.element(screen.getByRole('switch')).not.toBeInTheDocument();
  // One entry remains, from opening the page. Neither the dismissed choice nor applying the
  // unchanged filter asked for the list again.
  expect(requests).toEqual(['Red ']);
});

/**
 * Kept in an object so that a test can replace `next` while the editor is open: `save` looks it up
 * only when the user saves.
 */
const save = { next: (): Observable<Item> => NEVER };

function Editor() {
  useBaseState({ name: 'form', className: 'Form' });
  const bloc = useBloc(
    (login) =>
      new EditorBloc<Item, { name: string }>(login, {
        // Loads "Kept" whatever was saved. A field that shows "Kept" after "Typed" was saved has
        // therefore been loaded again.
        load: () => of({ id: '1', name: 'Kept' }),
        values: (item) => ({ name: item?.name ?? '' }),
        // `tap` runs for a value only, so a refused or unending save reports no change and the
        // editor keeps what was typed.
        save: () => save.next().pipe(tap(() => login.get(News).invalidated.next({ scope: {} }))),
      }),
  );
  return (
    <EditorTab bloc={bloc}>
      <CustomFormTextField form={bloc} name="name" label="name" />
    </EditorTab>
  );
}

/** Says which module decides here. */
function AskButton({ label }: { label: string }) {
  // No module is passed here. The answer depends on the tab to which the button belongs, also when
  // it is drawn in the bar through `actions`.
  const ifAllowed = useRolePermission();
  return <Button onClick={ifAllowed('upsert', () => {})}>{label}</Button>;
}

function Settings() {
  useBaseState({ name: 'page', className: 'Page' });
  return (
    <TabbedPage
      title="settings"
      maySend
      tabs={[
        { label: 'details', screen: { name: 'a', className: 'A', module: 'TAG' }, page: <Editor /> },
        {
          label: 'orders',
          screen: { name: 'b', className: 'B', module: 'ORDER' },
          page: <AskButton label="In the page" />,
          actions: <AskButton label="In the bar" />,
        },
      ]}
    />
  );
}

test('while a tab saves, the user stays, but no longer than ten seconds; what was typed stays', async () => {
  save.next = () => NEVER;
  const { screen, press, events } = await openApp({}, Settings);
  await screen.getByLabelText('Name').fill('Typed');
  // The attempts to leave happen inside the callback, while the save is pending: neither the other
  // tab nor going back may take the editor away. The same tab opens once `outwait` is over.
  await outwait(async () => {
    await press('Save');
    await screen.getByRole('tab', { name: 'Orders' }).click();
    await pressBack();
    await expect.element(screen.getByLabelText('Name')).toBeVisible();
  });
  await screen.getByRole('tab', { name: 'Orders' }).click();
  await expect.element(screen.getByText('In the page')).toBeVisible();
  await screen.getByRole('tab', { name: 'Details' }).click();
  await expect.element(screen.getByLabelText('Name')).toHaveValue('Typed');
  // The strings among the events are the names given to `useBaseState` and to the tabs. There is a
  // single "b", so the blocked attempt did not count as a visit, and coming back reports both "a"
  // and "form" again.
  expect(events.filter((event) => typeof event === 'string')).toEqual(['page', 'a', 'form', 'b', 'a', 'form']);
});

test('a refused setting stays as it was typed, a saved one is loaded again', async () => {
  save.next = () => throwError(() => new AppException('Not today'));
  const { screen, press } = await openApp({}, Settings);
  await screen.getByLabelText('Name').fill('Typed');
  await press('Save');
  await expect.element(screen.getByText('Error: Not today')).toBeVisible();
  await expect.element(screen.getByLabelText('Name')).toHaveValue('Typed');
  // The replaced `next` is used by the editor that is already open, so the second "Save" succeeds
  // with the text left from the first.
  save.next = () => of({ id: '1', name: 'Typed' });
  await press('Save');
  await expect.element(screen.getByText('Your changes have been saved.')).toBeVisible();
  await expect.element(screen.getByLabelText('Name')).toHaveValue('Kept');
});

test('each tab is judged by its own module, whatever was open before', async () => {
  // Filled when the component below renders, because `useShared` is a hook and can be called only
  // there. It may be read only after `openApp` has returned.
  let roles!: RolePermissions;
  const { screen, press, service } = await openApp({ user: 'sam@castova.example' }, () => {
    roles = useShared(RolePermissions);
    return <Settings />;
  });
  service.data.members.rows.find(({ userId }) => userId === 2)!.roles = ['Sales'];
  // The role was changed in the service's data alone; this call lets the app learn of it before
  // the buttons are pressed.
  await roles.getCampaignUser();
  await press('Save');
  await expect.element(screen.getByText(/Your role doesn't allow this/)).toBeVisible();
  await press('OK');
  await screen.getByRole('tab', { name: 'Orders' }).click();
  // Both buttons belong to the tab with module `ORDER`. A refusal carried over from `TAG` would
  // open the dialog for either of them.
  for (const button of ['In the page', 'In the bar']) await press(button);
  expect(screen.getByRole('dialog').elements()).toEqual([]);
});

test('a row of tabs and a table fade where they go on, until their end is reached', async () => {
  const { screen, openTab } = await openProduct('Monstera deliciosa');
  await openTab('Variants');
  await expect.element(screen.getByRole('listitem').first()).toBeVisible();
  for (const list of [screen.getByRole('tablist'), screen.getByRole('list')]) {
    // Two levels matter: the list's parent scrolls, and the fade is the `::after` of the element
    // around that parent, so it does not scroll along.
    const { parentElement: scroller } = list.element();
    // The fade stays at 0 and at 10 because more follows to the right. The browser cuts 1e4 down
    // to the greatest possible offset, which is the end.
    for (const [left, opacity] of [
      [0, '1'],
      [10, '1'],
      [1e4, '0'],
    ] as const) {
      scroller!.scrollTo({ left });
      await expect.poll(() => getComputedStyle(scroller!.parentElement!, '::after').opacity).toBe(opacity);
    }
  }
});
