/*
 * Checks how lists load, refresh, search, select and sort their rows. Some tests open pages of the
 * app over a service that can delay or drop its answers; others build a small page with
 * createList, whose data object a test changes to play the server and reads to see what was asked.
 * The last three leave out the page and drive a ListBloc directly. Since a list draws just the
 * rows near the visible part, the helpers scroll, wait for drawing and gather rows by their text.
 */
import { Button } from '@mui/material';
import { useState } from 'react';
import { BehaviorSubject, defer, from, map, of, throwError } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { AppException } from '../src/base/AppException.ts';
import { ListBloc } from '../src/base/ListBloc.ts';
import { ListMainBloc, notArchived, type ArchiveFilter } from '../src/base/ListMainBloc.ts';
import type { ListRequest } from '../src/base/ListRequest.ts';
import { News } from '../src/base/News.ts';
import { useBaseState } from '../src/base/useBaseState.ts';
import { useBloc } from '../src/base/useBloc.ts';
import { useShared } from '../src/base/useLogin.ts';
import { RolePermissions } from '../src/role_permission/RolePermissions.ts';
import type { Close } from '../src/toolkit/Navigator.ts';
import { focusTitle } from '../src/toolkit/PageFrame.tsx';
import { SortableListView } from '../src/toolkit/SortableListView.tsx';
import { UserList } from '../src/user/UserList.tsx';
import { ArchiveFilterSheet } from '../src/widget/FilterBottomSheet.tsx';
import type { GetIds } from '../src/widget/BulkSheet.tsx';
import { ListAppBar } from '../src/widget/ListAppBar.tsx';
import { ListView } from '../src/widget/ListView.tsx';
import { delay as late, drop, logIn, openApp, openHome, pressBack, scroller, wait, type Setup } from './openApp.tsx';

/** Waits until rows stand wherever the list is in sight. */
async function drawn() {
  // The elements before and after the row list hold the place of rows that aren't drawn. Such a
  // space counts as empty when it has a height and overlaps the visible part of the scroller.
  const isEmpty = (space: Element | null) => {
    const [place, shown] = [space!.getBoundingClientRect(), scroller().getBoundingClientRect()];
    return place.height > 0 && place.bottom > shown.top && place.top < shown.bottom;
  };
  const rows = scroller().querySelector('[role=list]')!;
  // At least one frame passes before the first look, so that a scroll made just before can take
  // effect. Checking at once could find the old rows still in place.
  do await new Promise(requestAnimationFrame);
  while (isEmpty(rows.previousElementSibling) || isEmpty(rows.nextElementSibling));
}

/** The texts of all rows, gathered while scrolling from the top to the end, since only those in sight exist. */
async function readRows() {
  // A row met at several scroll positions is kept once, and so are two rows with the same text.
  const rows = new Set<string>();
  const list = scroller();
  list.scrollTop = 0;
  // The browser holds scrollTop at the end of the list, which stops the loop: with 500 as the
  // furthest position it visits 0, 300 and 500, and the next step changes nothing. Starting with
  // -1 guarantees a first round even for a list too short to scroll. A page that arrives after the
  // last step is missed, which is why most callers poll.
  for (let top = -1; top !== list.scrollTop; list.scrollTop += 300) {
    top = list.scrollTop;
    await drawn();
    for (const row of list.querySelectorAll('[role=listitem]')) rows.add(row.textContent);
  }
  return [...rows];
}

/** Pulls the list down, with a finger on one of its parts. */
function pull(target: Element = scroller()) {
  // A lifted finger is no longer among the touches, just among the changed ones, as browsers
  // report it.
  const touch = (type: string, clientY: number) => {
    const finger = new Touch({ identifier: 1, target, clientY });
    const touches = type === 'touchend' ? [] : [finger];
    target.dispatchEvent(new TouchEvent(type, { bubbles: true, touches, changedTouches: [finger] }));
  };
  touch('touchstart', 100);
  touch('touchmove', 200);
  touch('touchend', 200);
}

test('31 team users are listed page by page, each once, whatever happens on the way', async () => {
  const { screen, service, answered } = await openApp({}, UserList);
  await expect.poll(() => service.received).toHaveLength(2); // the second page's place is in sight from the beginning
  await answered();
  // The 31 users fill two pages of 15 and leave one row for a third. The connection is dropped
  // once the first answers are in, so it is the loading at the end of the list that fails.
  const reconnect = service.on('campaignUsers', drop());
  scroller().scrollTop = 1e6;
  // Reconnecting comes before the click, as the new request would otherwise be dropped too.
  // Returning false lets the poll look for the button again.
  const retry = () => {
    const button = screen.getByRole('button', { name: 'Try again' }).query() as HTMLElement | null;
    if (!button) return false; // the list may move under the message, which is another try
    reconnect();
    button.click();
    return true;
  };
  await expect.poll(retry).toBe(true);
  await expect.poll(async () => (await readRows()).length).toBe(31);

  const pages = () => service.received.map(({ variables }) => [variables.page, variables.perPage]);
  scroller().scrollTop = 0;
  pull();
  // Three pages are loaded by now, so the refresh asks for them as one page of 3 * 15 = 45 rows.
  await expect.poll(() => pages().at(-1)).toEqual([1, 45]);
  await expect.poll(async () => (await readRows()).length).toBe(31);
});

test('a pull takes the place of the next page that is on its way', async () => {
  const answered = Promise.withResolvers<void>();
  const prepare = ({ service }: Setup) => {
    const isNext = () => service.received.length === 2;
    // Just the second request is held back until the test lets it go; the first and all after the
    // second are answered at once.
    service.on('campaignUsers', (answer) => (isNext() ? late(answered.promise)(answer) : answer()));
  };
  const { service } = await openApp({ prepare }, UserList);
  const pages = () => service.received.map(({ variables }) => variables.page);
  await expect.poll(pages).toEqual([1, 2]); // its place is in sight from the beginning
  pull();
  // Page 2 is asked for again after the refresh although its first request still has no answer, so
  // the list doesn't wait for the old one.
  await expect.poll(pages).toEqual([1, 2, 1, 2]);
  answered.resolve();
  await expect.poll(async () => (await readRows()).length).toBe(31);
  expect(pages()).toEqual([1, 2, 1, 2, 3, 1]); // in the end all together
});

test('a page that has failed is asked for again once for each scroll to the end', async () => {
  let isFirst = true;
  // The first page arrives, and everything after it is dropped, so page 2 fails however often it
  // is asked for.
  const answerFirst: Parameters<Setup['service']['on']>[1] = (answer) => {
    const end = isFirst ? answer() : drop()(answer);
    isFirst = false;
    return end;
  };
  const prepare = ({ service }: Setup) => void service.on('campaignUsers', answerFirst);
  const { says, service } = await openApp({ prepare }, UserList);
  await says('maya@castova.example');
  const pages = () => service.received.map(({ variables }) => variables.page);
  // Polling alone would pass at the moment the right number is reached. The look 300 ms later
  // catches a list that goes on asking by itself.
  const stays = async (asked: number[]) => {
    await expect.poll(pages).toEqual(asked);
    await new Promise((passed) => setTimeout(passed, 300));
    expect(pages()).toEqual(asked);
  };
  await stays([1, 2]); // its place is in sight from the beginning
  for (const asked of [
    [1, 2, 2],
    [1, 2, 2, 2],
  ]) {
    // The end has to leave the sight and come back for another try, and the pause gives the list
    // time to notice that it is gone. Each round adds a single request for page 2.
    scroller().scrollTop = 0;
    await new Promise((passed) => setTimeout(passed, 100));
    scroller().scrollTop = 1e6;
    await stays(asked);
  }
});

test('a refresh that fails is said above the rows, which stay', async () => {
  const { screen, service } = await openApp({}, UserList);
  await expect.element(screen.getByText('maya@castova.example')).toBeVisible();
  const reconnect = service.on('campaignUsers', drop());
  pull();
  const problem = screen.getByRole('alert');
  await expect.element(problem).toBeVisible();
  // The message must end where the scroller begins, so it takes room of its own and covers no row.
  expect(problem.element().getBoundingClientRect().bottom).toBeLessThanOrEqual(scroller().getBoundingClientRect().top);
  await expect.element(screen.getByText('maya@castova.example')).toBeVisible();
  reconnect();
  await problem.getByRole('button', { name: 'Try again' }).click();
  await expect.element(problem).not.toBeInTheDocument();
});

test('after a refresh that has failed, scrolling on brings all rows', async () => {
  const { screen, service } = await openApp({}, UserList);
  const pages = () => service.received.map(({ variables }) => variables.page);
  await expect.poll(pages).toEqual([1, 2]);
  const reconnect = service.on('campaignUsers', drop());
  pull();
  await expect.element(screen.getByRole('alert')).toBeVisible();
  reconnect();
  // Each poll jumps to the other end of the list. The fourth request is for page 1 and not for
  // page 3: the rows whose refresh failed are fetched together with the new ones. Later requests
  // are cut off, since scrolling goes on.
  const scroll = () => {
    scroller().scrollTop = scroller().scrollTop ? 0 : 1e6; // as long as the end is in sight, nothing is tried anew
    return pages().slice(0, 4);
  };
  await expect.poll(scroll).toEqual([1, 2, 1, 1]); // those that couldn't be loaded again come with it
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument();
  await expect.poll(async () => (await readRows()).length).toBe(31);
});

test('what is counted above the rows is counted again with them, also when that has failed at first', async () => {
  const { service, screen, press, says } = await openHome();
  const { orders } = service.data;
  const isOpen = ({ storeId, orderStatusId }: (typeof orders.rows)[0]) => storeId === 11 && orderStatusId === 1;
  // The expected number is worked out from the service's rows at each call, so it follows the rows
  // that the test takes away.
  const saysCount = () => says(`Open Orders in total : ${orders.rows.filter(isOpen).length}`);
  await press(/Orders$/);
  await saysCount();
  await expect.element(screen.getByRole('listitem').first()).toBeVisible();
  orders.rows.shift();
  pull();
  await saysCount();
  orders.rows.shift();
  // Another row is gone and the refresh fails, so the new count can only come from "Try again",
  // which has to repeat the counting along with the rows.
  const reconnect = service.on('orders', drop());
  pull();
  await says(/offline/);
  reconnect();
  await press('Try again');
  await saysCount();
});

test('adding a team user is explained', async () => {
  const { screen, events } = await openApp({}, UserList);
  await screen.getByRole('button', { name: 'Add user' }).click();
  await screen.getByRole('button', { name: 'Learn more' }).click();
  await expect.poll(() => events).toContainEqual(['openUrl', 'https://help.example/roles']);
  await expect.element(screen.getByRole('dialog')).toBeVisible();
});

test('who may not add team users is told only that', async () => {
  // The hook works only while a component is rendered, so the wrapper hands the permissions out to
  // the test.
  let roles!: RolePermissions;
  const { screen, events } = await openApp({ user: 'sam@castova.example' }, () => {
    roles = useShared(RolePermissions);
    return <UserList />;
  });
  // The user's role has to be loaded before the button is pressed, as the answer to the press
  // depends on it.
  await roles.getCampaignUser();
  await screen.getByRole('button', { name: 'Add user' }).click();
  await expect.element(screen.getByText(/Your role doesn't allow this/)).toBeVisible();
  // Events are arrays that begin with their kind, as in ['track', name, details]; flattened, they
  // would show a 'track' from any of them.
  expect(events.flat()).not.toContain('track');
});

type Item = { id: string; name: string };
const items = (count: number): Item[] =>
  Array.from({ length: count }, (_, index) => ({ id: String(index + 1), name: `Item ${index + 1}` }));

/** A page with a list of its own, over data that a test can change. */
function createList(all: Item[], perPage = 15) {
  // Everything in here is read when a request or an order comes in, not when the page is made, so
  // a test can change it at any time. The lists of requests, orders and drawn ids only grow, and
  // tests compare their length or their last entry.
  const data = {
    items: all,
    requests: [] as ListRequest<ArchiveFilter>[],
    orders: [] as number[][],
    /** Answers that wait for something, by their search. */
    late: {} as Record<string, Promise<void>>,
    refusal: null as string | null,
    /** Until then an order is being saved. */
    saving: Promise.resolve(),
    /** How many rows come at once. */
    most: Infinity,
    isCounted: true,
    drawn: [] as string[],
    changed: new BehaviorSubject<string[]>([]),
  };
  const load = (request: ListRequest<ArchiveFilter>) =>
    defer(() => {
      // Inside defer, a request is noted when somebody subscribes to it, and the rows are picked
      // at that moment.
      data.requests.push(request);
      const found = data.items.filter(({ name }) => name.includes(request.search));
      const size = request.perPage;
      // Pages count from 1: page 2 with 15 per page ends at 30 and holds the rows at index 15 to
      // 29.
      const end = request.page * size;
      // A request for more than data.most is cut short and never claims the end. With most at 20,
      // asking for 60 of 60 rows brings 20, with isEndReached false and, if counted, a total of
      // 60.
      const page = {
        items: found.slice(end - size, end).slice(0, data.most),
        isEndReached: end >= found.length && size <= data.most,
        total: data.isCounted ? found.length : undefined,
      };
      // The page was put together before the wait, so a late answer shows the rows as they were
      // when asked for. The key is the exact search text; the empty one stands for the unsearched
      // list.
      return from(data.late[request.search] ?? Promise.resolve()).pipe(map(() => page));
    });
  // The order is noted even if it is then refused. Whether it is refused is decided at the call,
  // so a refusal set while an earlier order is still being saved hits just the next one.
  const reorder = ({ ids }: { ids: number[] }) => {
    data.orders.push(ids);
    return data.refusal ? throwError(() => new AppException(data.refusal!)) : from(data.saving);
  };

  function ListPage() {
    const { navigate, showBottomSheet } = useBaseState();
    // The kind is the same one that ChangeAllSheet names in its news, which ties the deleted ids
    // to this list.
    const bloc = useBloc(
      (login) => new ListBloc(login, { main: new ListMainBloc(notArchived), kind: 'TAG', load, reorder, perPage }),
    );
    const changeAll = (getIds: GetIds) => showBottomSheet(ChangeAllSheet, { getIds });
    return (
      <>
        <ListAppBar
          main={bloc.main}
          list={bloc}
          title="Items"
          filterPage={ArchiveFilterSheet}
          selection={{ changeAll }}
        />
        <ListView
          bloc={bloc}
          row={({ id, name }, { onTap, onEdit }) => {
            // Notes every drawing of a row, so a test can prove that opening a page or ticking a
            // row draws none again.
            data.drawn.push(id);
            return (
              <div style={{ display: 'flex', height: 60 }}>
                <Button onClick={onTap}>{name}</Button>
                {onEdit && <Button onClick={onEdit}>{`Edit ${id}`}</Button>}
              </div>
            );
          }}
          open={(item) => void navigate(DetailsPage, { item })}
          openEditor={(item) => navigate(EditorPage, { item })}
          missing="items"
          toAdd="items"
          addLabel="Add item"
        />
      </>
    );
  }
  function ChangeAllSheet({ getIds, close }: { getIds: GetIds; close: Close<boolean> }) {
    const news = useShared(News);
    // The ids are copied first, because the news about them may change the selection they come
    // from. The rows leave the data before the news goes out; otherwise a refetch could still
    // bring them back.
    const remove = () => {
      const ids = [...getIds()];
      data.changed.next(ids);
      data.items = data.items.filter(({ id }) => !ids.includes(id));
      news.updates.next({ kind: 'TAG', ids, done: 'delete' });
      news.invalidated.next(change);
      close(true);
    };
    return <Button onClick={remove}>Delete them</Button>;
  }
  return { data, ListPage };
}
const change = { scope: {} };
const DetailsPage = ({ item }: { item: Item }) => <h1 ref={focusTitle}>{`Details of ${item.name}`}</h1>;
/**
 * Opened from "+ Add item" there is no item, so the default applies and the button reads just
 * "Save".
 */
function EditorPage({ item = { id: '2', name: '' }, close }: { item?: Item; close: Close<Item> }) {
  const news = useShared(News);
  // Nothing is stored here. A test changes data.items itself while the editor is open, and saving
  // merely announces that the data is out of date, which makes the list fetch it.
  const save = () => {
    news.invalidated.next(change);
    close();
  };
  return <Button onClick={save}>{`Save ${item?.name}`}</Button>;
}

test('a late answer to an older search is ignored, and a search keeps its text and place behind a page', async () => {
  const { data, ListPage } = createList(items(60));
  const { screen } = await openApp({}, ListPage);
  await screen.getByRole('button', { name: 'Search' }).click();
  const answer = Promise.withResolvers<void>();
  // The answer to "1" is held back, so the one to the later search overtakes it.
  data.late['1'] = answer.promise;
  await screen.getByRole('searchbox').fill('1');
  await expect.poll(() => data.requests.at(-1)!.search).toBe('1');
  await screen.getByRole('searchbox').fill(' 5 ');
  // Fifteen names contain a 5, which is exactly one page. The text of a row also holds that of its
  // edit button, so the name is looked for as a part of it.
  const found = items(60).flatMap(({ name }) => (name.includes('5') ? [expect.stringContaining(name)] : []));
  await expect.poll(readRows).toEqual(found);
  answer.resolve();
  expect(await readRows()).toEqual(found);

  await screen.getByRole('button', { name: 'Select' }).click();
  // Back ends the selection first; the search is still there behind it, with the spaces around its
  // text removed.
  await screen.getByRole('button', { name: 'Back' }).click();
  await expect.element(screen.getByRole('searchbox')).toHaveValue('5');
  expect(await readRows()).toEqual(found);

  scroller().scrollTop = 100;
  const asked = data.requests.length;
  await screen.getByRole('button', { name: 'Item 50' }).click();
  await expect.element(screen.getByRole('heading', { name: 'Details of Item 50' })).toBeVisible();
  await pressBack();
  await expect.element(screen.getByRole('searchbox')).toHaveValue('5');
  expect(scroller().scrollTop).toBe(100);
  // Coming back from the details asks for nothing, while the save below does. The first request
  // after it starts at page 1 and keeps the search.
  expect(data.requests).toHaveLength(asked);
  await screen.getByRole('button', { name: 'Edit 50' }).click();
  await screen.getByRole('button', { name: 'Save Item 50' }).click();
  await expect.poll(() => data.requests.length).toBeGreaterThan(asked);
  expect(data.requests[asked]).toMatchObject({ page: 1, search: '5' });
});

test.each([
  [60, 4],
  [330, 22],
])('after a save, a list of %i keeps its place, and its rows are refetched in one request', async (count, pages) => {
  const { data, ListPage } = createList(items(count));
  const { screen } = await openApp({}, ListPage);
  await expect
    .poll(() => {
      // The list grows with each page, so every poll has to scroll to the new end. With 15 per
      // page, 60 rows take 4 requests and 330 take 22.
      scroller().scrollTop = 1e6;
      return data.requests.length;
    })
    .toBe(pages);
  const id = String(count - 20);
  const row = screen.getByRole('button', { name: `Item ${id}`, exact: true });
  await screen.getByRole('button', { name: `Edit ${id}`, exact: true }).click();
  // The new name is in the data before the save, so the refetch that follows finds it.
  data.items = data.items.map((item) => (item.id === id ? { id, name: 'Changed' } : item));
  await screen.getByRole('button', { name: /^Save/ }).click();
  await expect.element(screen.getByRole('button', { name: 'Changed' })).toBeVisible();
  await expect.element(row).not.toBeInTheDocument();
  // All loaded rows come in a single request as large as the list, not page by page.
  expect(data.requests.at(-1)).toMatchObject({ page: 1, perPage: count });
  expect(await readRows()).toHaveLength(count);
});

test('a long list keeps its place however often it is saved, loses what is gone, and misses nothing', async () => {
  const { data, ListPage } = createList(items(420), 60);
  const { screen, press, button } = await openApp({}, ListPage);
  await expect
    .poll(() => {
      scroller().scrollTop = 1e6;
      return data.requests.at(-1)!.page;
    })
    .toBe(7);
  // Rows are about 60 pixels high, so this lands near row 300, and small steps lead on until row
  // 345 is drawn. Jumping straight to it isn't possible, as it has no element before.
  scroller().scrollTop = 300 * 60;
  while (!button('Edit 345').query()) {
    await drawn();
    scroller().scrollTop += 300;
  }
  button('Edit 345').element().scrollIntoView({ block: 'center' });
  await drawn();
  const top = () => button('Edit 345').element().getBoundingClientRect().top;
  const before = top();
  for (let saves = 0; saves < 4; saves++) {
    const asked = data.requests.length;
    await press('Edit 345');
    // Rows 350 to 353 vanish one per save, all below row 345, which therefore must not move on the
    // screen. Each save refetches 7 * 60 = 420 rows, even though fewer are left.
    data.items = data.items.filter(({ id }) => id !== String(350 + saves));
    await press('Save Item 345');
    await expect.poll(() => data.requests.slice(asked)).toMatchObject([{ page: 1, perPage: 420 }]);
    await expect
      .element(screen.getByRole('button', { name: `Item ${350 + saves}`, exact: true }))
      .not.toBeInTheDocument();
    expect(top()).toBeCloseTo(before, 0);
  }
  // This time 30 rows above the edited one are gone. With the 4 from the saves and the 5 ticked
  // below, 381 remain to be found at the end.
  data.items = data.items.slice(30); // further up, by somebody else
  await press('Edit 345');
  await press('Save Item 345');
  await press('Select');
  for (let row = 0; row < 5; row++) await screen.getByRole('checkbox').nth(row).click();
  await press('Bulk actions');
  await press('Delete them');
  await expect.element(screen.getByRole('checkbox')).not.toBeInTheDocument();
  await expect.poll(async () => (await readRows()).length).toBe(420 - 4 - 30 - 5);
});

test.each([true, false])('no row is missing when a reload brings too few, counted: %s', async (isCounted) => {
  const { data, ListPage } = createList(items(60));
  data.isCounted = isCounted;
  const { screen } = await openApp({}, ListPage);
  await expect.poll(async () => (await readRows()).length).toBe(60);
  // From now on the refetch for 60 rows brings 20. The other 40 have to come again by scrolling,
  // whether or not the service tells the total.
  data.most = 20;
  scroller().scrollTop = 0;
  // Names match in part by default, so without exact this would also find "Edit 10" and others.
  await screen.getByRole('button', { name: 'Edit 1', exact: true }).click();
  await screen.getByRole('button', { name: /^Save/ }).click();
  await expect.poll(() => data.requests.at(-1)!.perPage).toBe(60);
  await expect.poll(async () => (await readRows()).length).toBe(60);
});

test('rows are dragged into another order; a refused order is said', async () => {
  const { data, ListPage } = createList(items(15));
  const { screen } = await openApp({}, ListPage);
  await screen.getByRole('button', { name: 'Reorder' }).click();
  const handles = screen.getByRole('button', { name: /^Move / });
  // Pulling down on a handle must not refresh the list, so the number of requests stays at 1.
  pull(handles.nth(0).element());
  expect(data.requests).toHaveLength(1);
  // The first row is dropped on the third: 1, 2, 3 becomes 2, 3, 1, and the rest stay as they are.
  // The whole order is sent, with the ids as numbers.
  await userEvent.dragAndDrop(handles.nth(0), handles.nth(2), { steps: 10 });
  await expect
    .poll(() => data.orders)
    .toEqual([
      [
        2,
        3,
        1,
        ...items(15)
          .slice(3)
          .map(({ id }) => Number(id)),
      ],
    ]);
  data.refusal = 'Not today';
  await userEvent.dragAndDrop(handles.nth(3), handles.nth(1), { steps: 10 });
  await expect.element(screen.getByText('Error: Not today')).toBeVisible();
  await screen.getByRole('button', { name: 'Item 2', exact: true }).click(); // opens nothing now
  expect(screen.getByRole('heading', { name: 'Details of Item 2' }).elements()).toEqual([]);
});

test('a row that is drawn to another place while the list is pulled anew gets there', async () => {
  const { data, ListPage } = createList(items(15));
  const { screen, press } = await openApp({}, ListPage);
  await press('Reorder');
  const handles = screen.getByRole('button', { name: /^Move / });
  // The places are measured before anything moves, since the rows change places during the drag.
  const [first, third] = [0, 2].map((row) => handles.nth(row).element().getBoundingClientRect());
  // This is the element itself, which stays with Item 1 on its way. The locator would find
  // whichever row is first at the time.
  const handle = handles.first().element();
  const point = (type: string, { top, height }: DOMRect) =>
    handle.dispatchEvent(new PointerEvent(type, { bubbles: true, clientY: top + height / 2 }));
  const answer = Promise.withResolvers<void>();
  // Holds back the reload of the unsearched list, so that the drag begins while the pull is still
  // under way.
  data.late[''] = answer.promise;
  pull();
  await expect.poll(() => data.requests).toHaveLength(2);
  point('pointerdown', first!);
  point('pointermove', third!);
  await expect.element(screen.getByRole('listitem').nth(2)).toMatchTextContent(/^Item 1$/);
  answer.resolve();
  // The answer with the old order arrives in the middle of the drag. Ten frames give it time to do
  // its work before the row is let go, and it must not undo the move.
  for (let frame = 0; frame < 10; frame++) await new Promise(requestAnimationFrame);
  point('pointerup', third!);
  await expect
    .poll(() => data.orders)
    .toEqual([
      [
        2,
        3,
        1,
        ...items(15)
          .slice(3)
          .map(({ id }) => Number(id)),
      ],
    ]);
});

test('the arrow keys move a row too, and stay with it', async () => {
  const { data, ListPage } = createList(items(3));
  const { screen } = await openApp({}, ListPage);
  await screen.getByRole('button', { name: 'Reorder' }).click();
  (
    screen
      .getByRole('button', { name: /^Move / })
      .nth(1)
      .element() as HTMLElement
  ).focus();
  // Item 2 goes to the top, where the second step up does nothing, then down over 1 and over 3,
  // where the last step does nothing. That leaves 1, 3, 2.
  await userEvent.keyboard('{ArrowUp}{ArrowUp}{ArrowDown}{ArrowDown}{ArrowDown}');
  await expect.poll(() => data.orders.at(-1)).toEqual([1, 3, 2]);
  await expect.element(screen.getByRole('button', { name: 'Move Item 2' })).toHaveFocus();
  await expect.element(screen.getByRole('status')).toHaveTextContent('Item 2: 3 / 3');
});

test('a row is moved within the order that others have made since, and no refetch interrupts the sorting', async () => {
  const { data, ListPage } = createList(items(4));
  const { screen, press } = await openApp({}, ListPage);
  const handles = screen.getByRole('button', { name: /^Move / });
  const draw = (from: number, to: number) => userEvent.dragAndDrop(handles.nth(from), handles.nth(to), { steps: 10 });
  await expect.element(screen.getByText('Item 4')).toBeVisible();
  const sortByOthers = (...ids: string[]) => (data.items = ids.map((id) => ({ id, name: `Item ${id}` })));
  sortByOthers('4', '3', '2', '1');
  wait(20);
  await press('Reorder');
  await expect.element(screen.getByRole('listitem').first()).toMatchTextContent(/^Item 4$/);
  // Each drag swaps the first two rows, so three of them turn 4, 3, 2, 1 into 3, 4, 2, 1. Still
  // there are just two requests: the first load and the one when sorting began.
  for (let times = 0; times < 3; times++) {
    await draw(0, 1);
    wait(2);
  }
  await expect.poll(() => data.orders.at(-1)).toEqual([3, 4, 2, 1]);
  expect(data.requests).toHaveLength(2);

  sortByOthers('1', '2', '3', '4');
  wait(2);
  await draw(0, 1); // Item 3
  // On the screen Item 3 was dropped between 4 and 2. Others have meanwhile sorted to 1, 2, 3, 4,
  // so it goes directly before 2 in their order and the rest of their work is kept.
  await expect.poll(() => data.orders.at(-1)).toEqual([1, 3, 2, 4]);

  data.refusal = 'Not today';
  await draw(0, 1);
  await expect.element(screen.getByText('Error: Not today')).toBeVisible();
  await press('Reorder');
  sortByOthers('4', '3', '2', '1');
  wait(20);
  await press('Reorder');
  await expect.element(screen.getByRole('listitem').first()).toMatchTextContent(/^Item 4$/);
});

test('a row that is drawn to the edge of the list is carried on to its end, one that is only touched there stays', async () => {
  const { data, ListPage } = createList(items(20), 20);
  const { screen } = await openApp({}, ListPage);
  await screen.getByRole('button', { name: 'Reorder' }).click();
  const handles = screen.getByRole('button', { name: /^Move / });
  let handle = handles.nth(13).element();
  // Reads the handle at each call, so the same function serves the second row after the variable
  // has changed.
  const point = (type: string, clientY: number) =>
    handle.dispatchEvent(new PointerEvent(type, { bubbles: true, clientY }));
  const { bottom } = handle.getBoundingClientRect();
  // Makes sure that this handle really lies near the lower edge; in a window of another size the
  // check below would prove nothing.
  expect(bottom).toBeGreaterThan(innerHeight - 60);
  point('pointerdown', bottom);
  point('pointermove', bottom + 5);
  for (let frame = 0; frame < 5; frame++) await new Promise(requestAnimationFrame);
  point('pointerup', bottom + 5);
  expect(scroller().scrollTop).toBe(0);

  handle = handles.first().element();
  point('pointerdown', handle.getBoundingClientRect().top);
  // A single move to the edge is enough: the list keeps scrolling to its end while the pointer
  // rests there.
  point('pointermove', innerHeight - 20);
  const { scrollHeight, clientHeight } = scroller();
  await expect.poll(() => scroller().scrollTop).toBeGreaterThanOrEqual(scrollHeight - clientHeight);
  point('pointerup', innerHeight - 20);
  // One order in all, with the first row last. The row that was just touched has sent none.
  await expect.poll(() => data.orders).toEqual([[...items(20).slice(1), ...items(1)].map(({ id }) => Number(id))]);
});

test('when rows are moved twice and the list is left, the last order is saved, and its refusal is shown', async () => {
  const { data, ListPage } = createList(items(3));
  const { screen } = await openApp({}, () => {
    const { navigate } = useBaseState();
    return <Button onClick={() => void navigate(ListPage)}>Open</Button>;
  });
  const saved = Promise.withResolvers<void>();
  // The first order stays unsaved until the test says so, which makes the second one wait.
  data.saving = saved.promise;
  await screen.getByRole('button', { name: 'Open' }).click();
  await screen.getByRole('button', { name: 'Reorder' }).click();
  const handles = screen.getByRole('button', { name: /^Move / });
  await userEvent.dragAndDrop(handles.nth(0), handles.nth(2), { steps: 10 });
  await userEvent.dragAndDrop(handles.nth(0), handles.nth(1), { steps: 10 });
  await pressBack();
  // Two moves were made, 2, 3, 1 and then 3, 2, 1, but the second isn't sent while the first is
  // being saved.
  expect(data.orders).toEqual([[2, 3, 1]]);
  // The first order has already been accepted, so this refusal meets the second one, sent after
  // the page has been left.
  data.refusal = 'Not today';
  saved.resolve();
  await expect.poll(() => data.orders.at(-1)).toEqual([3, 2, 1]);
  await expect.element(screen.getByText('Error: Not today')).toBeVisible();
});

test('rows of different heights stay in their place while others come and go', async () => {
  // Heights run from 40 to 160 pixels: Item 7 gets 40, Item 13 gets 40 + 6 * 20 = 160.
  const row = ({ id }: Item) => <div style={{ height: 40 + (Number(id) % 7) * 20 }}>{`Item ${id}`}</div>;
  await openApp({}, () => (
    <div style={{ overflowY: 'auto' }}>
      <SortableListView items={items(300)} row={row} />
    </div>
  ));
  const topOf = (element: Element) => element.getBoundingClientRect().top;
  const scrollBy = async (distance: number) => {
    // Follows the row in the middle of the window, which is still drawn after a step of 300
    // pixels. Its top must shift by exactly the scrolled distance; a wrong guess at the height of
    // rows above would make it jump.
    const middle = document.elementFromPoint(100, innerHeight / 2)!.closest('[role=listitem]')!;
    const before = topOf(middle);
    scroller().scrollTop += distance;
    await new Promise((passed) => setTimeout(passed, 50));
    await drawn();
    expect(topOf(middle)).toBeCloseTo(before - distance, 0);
  };
  for (const distance of [300, -300]) for (let step = 0; step < 20; step++) await scrollBy(distance);
  await expect
    .poll(() => {
      scroller().scrollTop = 1e6;
      return scroller().textContent;
    })
    .toContain('Item 300');
  // Going up from the end meets rows that were never drawn before, as the first steps reached only
  // the beginning of the list.
  for (let step = 0; step < 20; step++) await scrollBy(-300);
});

test('the list goes to a row behind others of any height, and then no further', async () => {
  let show!: (shown: { place: number }) => void;
  const row = ({ id }: Item) => <div style={{ height: 200 }}>{`Item ${id}`}</div>;
  const { screen } = await openApp({}, () => {
    const [shown, setShown] = useState<{ place: number }>();
    // Hands the setter to the test, which can then ask for a row from outside.
    show = setShown;
    return (
      <div style={{ overflowY: 'auto' }}>
        <SortableListView items={items(300)} row={row} shown={shown} />
      </div>
    );
  });
  // Places count from 0, so 199 is Item 200. The request counts once: after scrolling back to the
  // top, the list must not be taken there again.
  show({ place: 199 });
  await expect.element(screen.getByText('Item 200')).toBeInViewport();
  await drawn();
  await expect.element(screen.getByText('Item 200')).toBeInViewport();
  scroller().scrollTop = 0;
  await drawn();
  expect(scroller().scrollTop).toBe(0);
});

test('rows are drawn once, and ticked ones are changed together', async () => {
  const { data, ListPage } = createList(items(12));
  const { screen } = await openApp({}, ListPage);
  const row = screen.getByRole('button', { name: 'Item 3', exact: true });
  await expect.element(row).toBeVisible();
  // A copy, since the original keeps growing if a row is drawn again.
  const drawn = [...data.drawn];
  expect(drawn.length).toBeLessThanOrEqual(2 * 12); // React's StrictMode draws each twice
  await row.click();
  await expect.element(screen.getByRole('heading', { name: 'Details of Item 3' })).toHaveFocus();
  await pressBack();
  await expect.element(row).toHaveFocus();
  expect(data.drawn).toEqual(drawn);

  await screen.getByRole('button', { name: 'Select' }).click();
  await pressBack(); // ends the selection, not the page
  await expect.element(screen.getByRole('checkbox')).not.toBeInTheDocument();
  const element = row.element();
  await screen.getByRole('button', { name: 'Select' }).click();
  // Boxes count from 0 and the second is ticked and unticked again, so Item 4 remains. Tapping the
  // row of Item 5 then ticks it instead of opening it, which makes two.
  for (const row of [1, 3, 1]) await screen.getByRole('checkbox').nth(row).click();
  await screen.getByRole('button', { name: 'Item 5', exact: true }).click();
  expect(element).toBeInTheDocument();
  expect(data.drawn).toEqual(drawn);
  await expect.element(screen.getByText('2 selected')).toBeVisible();
  await screen.getByRole('button', { name: 'Bulk actions' }).click();
  await screen.getByRole('button', { name: 'Delete them' }).click();
  await expect.poll(readRows).toHaveLength(10);
  expect(data.changed.value).toEqual(['4', '5']);
  await expect.element(screen.getByRole('checkbox')).not.toBeInTheDocument();
});

test('ticks outlast a refresh and a search; only a row that is gone takes its own along', async () => {
  const { data, ListPage } = createList(items(40));
  const { screen, press } = await openApp({}, ListPage);
  await expect
    .poll(() => {
      scroller().scrollTop = 1e6;
      return data.requests.length;
    })
    .toBe(3);
  await press('Select');
  await press('Select all');
  await expect.element(screen.getByText('40 selected')).toBeVisible();
  // Item 1 gives way to a new row, so its tick goes and the new row gets none: 39 of 40. The
  // refresh asks for 3 pages of 15 as one of 45.
  data.items = [{ id: '41', name: 'New' }, ...data.items.slice(1)];
  scroller().scrollTop = 0;
  pull();
  await expect.element(screen.getByText('39 selected')).toBeVisible();
  expect(data.requests.at(3)).toMatchObject({ page: 1, perPage: 45 });
  await press('Bulk actions');
  await press('Delete them');
  expect(data.changed.value).toHaveLength(39);
});

test('an empty list offers to add, an empty search does not', async () => {
  const { data, ListPage } = createList([]);
  const { screen } = await openApp({}, ListPage);
  await screen.getByRole('button', { name: '+ Add item' }).click();
  data.items = items(2);
  await screen.getByRole('button', { name: 'Save' }).click();
  await expect.element(screen.getByRole('button', { name: 'Item 2' })).toBeVisible();
  await screen.getByRole('button', { name: 'Search' }).click();
  await screen.getByRole('searchbox').fill('x');
  await expect.element(screen.getByText(/No results/)).toBeVisible();
});

/** Notes where a button of the app bar is seen, each time that anything changes. */
function watchButton(name: string) {
  const places = new Set<number | undefined>();
  const note = () => {
    // Leaves out the bars of pages that are inert.
    const button = document.querySelector(`main:not([inert]) > header [aria-label="${name}"]`);
    const isSeen = button?.checkVisibility({ visibilityProperty: true });
    // The place is the distance from the right edge of the window, or undefined while the button
    // is missing or hidden. The set keeps each different place once, in the order of its first
    // appearance, so a button that jumps even briefly leaves a trace.
    places.add(isSeen ? innerWidth - button!.getBoundingClientRect().right : undefined);
  };
  const observer = new MutationObserver(note);
  observer.observe(document.body, { subtree: true, childList: true, attributes: true });
  onTestFinished(() => observer.disconnect());
  return places;
}

test('the buttons above a list stand still whatever it finds, and close up when there is nothing', async () => {
  const { service, screen, press, button } = await openHome();
  await expect.element(button('Tickets')).toBeVisible();
  const searchPlaces = watchButton('Search');
  await press('Tickets');
  await expect.element(button('Filter')).toBeVisible();
  // Search is absent at first and then appears at its final place, with no stop in between.
  expect([...searchPlaces]).toEqual([undefined, 80]);

  const filterPlaces = watchButton('Filter');
  await press('Search');
  await screen.getByRole('searchbox').fill('nowhere');
  await expect.element(screen.getByText(/No results/)).toBeVisible();
  await press('Back');
  await expect.element(screen.getByRole('listitem').first()).toBeVisible();
  expect([...filterPlaces]).toEqual([40]);

  service.data.tickets.rows = [];
  pull();
  await expect.element(button('Filter')).not.toBeInTheDocument();
  // Once the list is empty the filter goes, and Search moves from 80 pixels to the edge.
  expect([...searchPlaces]).toEqual([undefined, 80, 0]);
});

test.each(['Tags', 'Products'])('the buttons above the tabs of "%s" close up when all are empty', async (name) => {
  const { press, button } = await openHome(({ service: { data } }) => {
    for (const emptied of [data.tags, data.categories]) emptied.rows = [];
  });
  await press(name);
  await expect.element(button('Filter')).toBeVisible();
  await expect.poll(() => button('Filter').element().getBoundingClientRect().right).toBe(innerWidth);
});

test('whatever others add and delete, a list has each row once when it has been scrolled to its end', async () => {
  const { login } = await logIn();
  let seed = 1;
  // A fixed sequence in place of Math.random, so a round that fails does so again on the next run.
  // The first seed is 48271, and 48271 % 600 gives 271 rows to begin with. The products stay small
  // enough to be exact.
  const random = (below: number) => (seed = (seed * 48_271) % 2_147_483_647) % below;
  let made = 0;
  const make = (count: number) => Array.from({ length: count }, () => ({ id: String(++made) }));
  for (let round = 0; round < 50; round++) {
    let rows = make(random(600));
    const load = ({ page, perPage }: ListRequest<object>) => {
      const end = page * perPage;
      const total = round % 2 ? rows.length : undefined; // not every service counts them
      return of({ items: rows.slice(end - perPage, end), isEndReached: end >= rows.length, total });
    };
    const bloc = new ListBloc(login, { load });
    bloc.begin();
    // No waiting is needed, because load answers within the call.
    while (!bloc.state.value.isEndReached) {
      // About every third time the count is 0 and nothing changes. For an empty list random(0) is
      // NaN, which toSpliced takes as 0.
      const count = random(3) && random(25);
      rows = random(2)
        ? rows.toSpliced(random(rows.length), count)
        : rows.toSpliced(random(rows.length), 0, ...make(count));
      bloc.loadMore();
    }
    // Compares with the rows as they are after the last change, in the same order, so neither a
    // deleted nor a doubled nor a missing row gets through.
    expect(bloc.state.value.items, `round ${round}`).toEqual(rows);
    bloc.dispose();
  }
});

test('while new rows come in, scrolling loads only the next pages; all are refetched together at a pause and at the end', async () => {
  const { login } = await logIn();
  // Only intervals are faked; promises and timeouts run on as usual.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  let rows = items(600);
  const asked: number[][] = [];
  const load = ({ page, perPage }: ListRequest<object>) => {
    asked.push([page, perPage]);
    const end = page * perPage;
    return of({ items: rows.slice(end - perPage, end), isEndReached: end >= rows.length, total: rows.length });
  };
  const bloc = new ListBloc(login, { load });
  bloc.begin();
  const scrollTo = (last: number) => {
    for (let page = bloc.state.value.pages + 1; page <= last; page++) {
      // A new row on top before each odd page pushes the others down by one, so the next page
      // begins with a row that is already known.
      if (page % 2) rows = [{ id: `new ${page}`, name: '' }, ...rows];
      bloc.loadMore();
    }
    // Empties the record and gives back the requests that were not for an ordinary page of 15.
    return asked.splice(0).filter(([, perPage]) => perPage !== 15);
  };
  expect(scrollTo(21)).toEqual([]);
  vi.advanceTimersByTime(5000);
  // The pause brings one request for all 21 pages, 21 * 15 = 315 rows.
  expect(asked.splice(0)).toEqual([[1, 315]]);
  expect(bloc.state.value.items).toEqual(rows.slice(0, 315));
  // By now 20 new rows have made it 620, so page 41 ends at 615 and page 42 is the last. Reaching
  // it refetches 42 * 15 = 630 at once.
  expect(scrollTo(42)).toEqual([[1, 630]]);
  expect(bloc.state.value.items).toEqual(rows);
});

test.each([
  ['a few by their names, and only those that still exist stay ticked', 3, false, 3],
  ['hundreds in the whole list, and all stay ticked while new rows keep coming in', 200, true, 6],
])('ticked rows that a search hides are looked for after a refusal: %s', async (_what, count, isBusy, requests) => {
  const { login } = await logIn();
  const news = login.get(News);
  let rows = items(3000).slice(3);
  let asked = 0;
  const load = ({ page, perPage, search }: ListRequest<object>) => {
    asked++;
    if (isBusy) rows = [{ id: `new ${asked}`, name: '' }, ...rows];
    const found = rows.filter(({ name }) => name.includes(search)); // "Item 4" also finds "Item 40"
    const end = page * perPage;
    return of({ items: found.slice(end - perPage, end), isEndReached: end >= found.length, total: found.length });
  };
  // searchFor gives the text by which a ticked row that isn't in the search results can be looked
  // up.
  const bloc = new ListBloc(login, { load, searchFor: ({ name }) => name, perPage: count });
  bloc.begin();
  const ticked = bloc.state.value.items.map(({ id }) => id);
  bloc.main.select(ticked);
  bloc.main.search('Item 7');
  // Of the ticked rows just "5" is left in the data, and the search doesn't show it.
  rows = rows.filter(({ id }) => id === '5' || !ticked.includes(id));
  news.invalidate();
  // Counting starts here, so that requests made by the search and the news stay out of it.
  asked = 0;
  bloc.reload();
  // When the rows stand still, the ticks of those that are gone are dropped. When each request
  // puts a new row on top, all ticks stay.
  expect([...bloc.main.selectedIds.value!]).toEqual(isBusy ? ticked : ['5']);
  // One request is for the search itself. The rest look for the ticked rows: one for each of 3
  // names, or 6 through the whole list for 200.
  expect(asked).toBe(1 + requests);
});
