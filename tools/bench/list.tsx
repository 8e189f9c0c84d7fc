/*
 * Shows a list page with the application's own list widgets over rows made in the browser, without
 * a service. The address sets the size of the first page, `load` answers the requests of the bloc,
 * and the bloc feeds both the app bar and the list.
 */
import { createRoot } from 'react-dom/client';
import { of } from 'rxjs';
import { useBloc } from '../../src/base/BaseBloc.ts';
import { uiStates } from '../../src/base/BaseUiState.ts';
import { ListBloc, type ListRequest } from '../../src/base/ListBloc.ts';
import { ListMainBloc, type ArchiveFilter } from '../../src/base/ListMainBloc.ts';
import { createApp } from '../../src/createApp.tsx';
import { phone } from '../../src/phone/facilities.ts';
import { settings } from '../../src/settings.ts';
import { ListAppBar } from '../../src/widget/ListAppBar.tsx';
import { ListRow } from '../../src/widget/ListRow.tsx';
import { ListView } from '../../src/widget/ListView.tsx';

const config = { ...settings, appName: 'Castova', texts: {}, fetch, now: () => new Date(), phone };

/** The first page has as many rows as the address says, every further one fifteen. */
const first = Number(new URLSearchParams(location.search).get('rows'));

/**
 * Answers at once from memory, so no waiting for a network mixes with the work of the list.
 */
const load = uiStates(({ page, search }: ListRequest<ArchiveFilter>) => {
  // With rows=30, page 2 starts at 30 and page 3 at 45, so ids neither repeat nor leave a gap.
  // Without rows in the address, `first` is 0: page 1 is empty and page 2 starts at 0.
  const start = page === 1 ? 0 : first + (page - 2) * 15;
  // The search text goes in front of each name, so rows of different searches can be told apart:
  // "ab" gives "abItem 0".
  const rows = Array.from({ length: page === 1 ? first : 15 }, (_, index) => ({
    id: String(start + index),
    name: `${search}Item ${start + index}`,
  }));
  // The end is never reported, however many pages were asked for.
  return of({ items: rows, isEndReached: false });
});

function ListPage() {
  // Reordering completes without a value and stores nothing.
  const bloc = useBloc(() => new ListBloc(new ListMainBloc({ archived: false }), { load, reorder: () => of() }));
  // Lets a script outside React reach the bloc through the window.
  Object.assign(window, { bloc });
  return (
    <>
      <ListAppBar main={bloc.main} list={bloc} title="Items" />
      <ListView
        bloc={bloc}
        row={({ name }, actions) => <ListRow title={name} subtitle="5 contacts" {...actions} />}
        open={() => {}}
        openEditor={() => Promise.resolve(undefined)}
        missing=""
        toAdd=""
        addLabel="Add"
      />
    </>
  );
}

createRoot(document.getElementById('root')!).render(createApp(config, ListPage));
