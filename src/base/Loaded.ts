import {
  BehaviorSubject,
  defer,
  filter,
  finalize,
  first,
  map,
  of,
  startWith,
  Subject,
  switchMap,
  tap,
  type Observable,
} from 'rxjs';
import { loading, uiStates, type BaseUiState } from './BaseUiState.ts';
import type { News, Invalidates } from './News.ts';

export type LoadOptions<T> = {
  /** Gets each answer before it is shown. */
  onCompleted?: (data: T) => void;
  /** What is shown until the first load is through. */
  given?: T;
  /** Which changes make it stale. Without that, all of them do; null stands for none. */
  invalidatedBy?: Invalidates | null;
};

/** The state of a query: something that a bloc holds as it was loaded last. */
export class Loaded<T> {
  /** What is drawn. */
  readonly state: BehaviorSubject<BaseUiState<T>>;
  /** How far the last load has come, whether that is seen or not. */
  readonly latest = new BehaviorSubject<BaseUiState<T>>(loading);
  readonly requests = new Subject<{ isSeen: boolean }>();
  readonly #load: () => Observable<T>;
  readonly #options: LoadOptions<T>;
  readonly #news: News;
  /** Stamped like what the last load brings, also while that is still on its way. */
  #lastLoad = {};
  /** Stamps something like the last answer. */
  #stamp: ReturnType<News['stampNow']> = () => {};

  constructor(news: News, load: () => Observable<T>, options: LoadOptions<T> = {}) {
    this.#news = news;
    this.#load = load;
    this.#options = options;
    const { given } = options;
    this.state = new BehaviorSubject<BaseUiState<T>>(given ? { state: 'completed', data: given } : loading);
  }

  /** Loads it now and again on demand, for as long as somebody listens. A newer load replaces an older one. */
  follow(): Observable<unknown> {
    return this.requests.pipe(
      startWith({ isSeen: !this.#options.given }),
      switchMap(({ isSeen }) => {
        const stamp = this.#news.stampNow(this.#refetchOne);
        stamp([(this.#lastLoad = {})]);
        return uiStates(this.#load)().pipe(map((next) => this.#take(next, isSeen, stamp)));
      }),
      finalize(() => this.latest.complete()),
    );
  }

  #take(next: BaseUiState<T>, isSeen: boolean, stamp: ReturnType<News['stampNow']>) {
    if (next.state === 'completed') {
      this.#stamp = stamp;
      stamp([next.data].flat());
      this.#options.onCompleted?.(next.data);
    }
    if (isSeen || next.state === 'completed' || this.state.value.state !== 'completed') this.state.next(next);
    this.latest.next(next);
  }

  reload = () => this.requests.next({ isSeen: true });

  /** Loads it again in the background: what is there stays in sight, and a failure isn't seen. */
  refetch = () => this.requests.next({ isSeen: false });

  hasFailed = () => this.latest.value.state === 'error';

  /** Whether it couldn't be loaded, or too long ago. An editor's load may give back its row, which is older than the load. */
  isDue = () => {
    const [{ state }, shown] = [this.latest.value, this.state.value];
    if (state !== 'completed' || this.#options.invalidatedBy === null) return this.hasFailed();
    return [this.#lastLoad, shown.state === 'completed' && shown.data].flat().some(this.#news.isExpired);
  };

  /** What may be written back or sent to somebody: while what is shown may be stale, it is refetched and waited for. */
  upToDate = (): Observable<T> =>
    defer(() => {
      const maySend = (load = this.#lastLoad) => this.#news.maySend(load, this.#options.invalidatedBy);
      if (this.isDue() || !maySend()) this.refetch();
      return this.latest.pipe(
        first(({ state }) => state !== 'loading', null), // there is none once the page is closed
        switchMap((end) => {
          if (end?.state === 'error') throw end.cause;
          // Somebody else who has waited for it may have just sent a change, or asked for it once more.
          if (end && this.state.value.state === 'completed')
            return maySend() && end === this.latest.value ? of(this.state.value.data) : this.upToDate();
          // The page is closed, and nobody follows this any more.
          const load = {};
          this.#news.stampNow()([load]);
          return this.#load().pipe(
            tap((data) => this.#options.onCompleted?.(data)),
            switchMap((data) => (maySend(load) ? of(data) : this.upToDate())),
          );
        }),
      );
    });

  /** Refetches one of the things that came with it. */
  #refetchOne = (thing: any): Observable<any> =>
    this.upToDate().pipe(
      map((data) => (Array.isArray(data) ? data.find(({ id }) => id === thing.id) : data)),
      filter(Boolean),
    );

  /** Shows it as it is after a change, without asking the service. */
  change = (change: (data: T) => T) => {
    const { value } = this.state;
    if (value.state !== 'completed') return;
    const data = change(value.data);
    this.#stamp([data].flat());
    this.state.next({ ...value, data });
  };
}
