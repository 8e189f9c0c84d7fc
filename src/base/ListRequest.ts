import { catchError, concat, EMPTY, from, map, mergeMap, of, switchMap, toArray, type Observable } from 'rxjs';
import { AppException, GoneException } from './AppException.ts';
import { without, type Sought } from './ListMainBloc.ts';
import type { Paged } from './records.ts';

export type Identified = { readonly id: string };

export const idsOf = (items: readonly Identified[]) => items.map(({ id }) => id);

/** What a list is asked for. */
export type ListRequest<Filter> = Sought<Filter> & { readonly page: number; readonly perPage: number };

export type LoadPage<Item, Filter> = (request: ListRequest<Filter>) => Observable<Paged<Item>>;

/** The place of an item in the list, which stands for its id where it has none. */
export const placeOf = ({ page, perPage }: Pick<ListRequest<object>, 'page' | 'perPage'>, index: number) =>
  String((page - 1) * perPage + index);

/** How many rows are asked for at once where some of them are looked for. */
const SEARCHED = 300;

/** How often a search begins anew before it is given up: while rows come and go all the time, it would never end. */
const RESTARTS = 2;

/** Looks for rows among all that a search lets through, archived or not. Those that are gone don't come. */
export function lookFor<Item extends Identified, Filter extends object>(
  ids: readonly string[],
  load: LoadPage<Item, Filter>,
  noFilter: Filter,
  search = '',
) {
  let restarts = 0;
  const lookIn = (
    [filters, ...others]: readonly Filter[],
    wanted: readonly string[],
    page = 1,
    count?: number | null,
  ): Observable<Item> => {
    if (!filters || !wanted.length) return EMPTY;
    return load({ page, perPage: SEARCHED, search, filters }).pipe(
      switchMap(({ items, isEndReached, total }) => {
        // When there are more or fewer than before, one may have moved to a page that was looked through.
        if (page > 1 && total !== count) {
          if (restarts++ === RESTARTS) throw new AppException('Failed to load data, try again');
          return lookIn([filters, ...others], wanted);
        }
        const found = items.filter(({ id }) => wanted.includes(id));
        const left = without(wanted, idsOf(found));
        const isOver = isEndReached || !items.length;
        return concat(found, isOver ? lookIn(others, left) : lookIn([filters, ...others], left, page + 1, total));
      }),
    );
  };
  return lookIn('archived' in noFilter ? [noFilter, { ...noFilter, archived: true }] : [noFilter], ids);
}

/** How a service lets rows be found: among all, or where it can, one by its id. */
type Source<Item, Filter> = { load: LoadPage<Item, Filter>; find?: (row: Identified) => Observable<Item> };

/** So many rows are looked for one by one at most: for more, it takes fewer requests to look through all. */
const FEW = 100;

/**
 * Finds out which rows the service no longer has. `searches` holds what finds each of them, if anything does. Those for which
 * that fails count as there.
 */
export function findGone<Item extends Identified, Filter extends object>(
  ids: readonly string[],
  { load, find }: Source<Item, Filter>,
  noFilter: Filter,
  searches: ReadonlyMap<string, string>,
): Observable<readonly string[]> {
  const isEachAlone = find || (ids.length <= FEW && ids.every((id) => searches.get(id)));
  return from(isEachAlone ? ids.map((id) => [id]) : [ids]).pipe(
    mergeMap((sought) => {
      const [id = ''] = sought;
      const found = find?.({ id }) ?? lookFor(sought, load, noFilter, isEachAlone ? searches.get(id) : '');
      return found.pipe(
        toArray(),
        map((there) => without(sought, idsOf(there))),
        catchError((error) => (error instanceof GoneException ? of(sought) : EMPTY)),
      );
    }, 5),
  );
}
