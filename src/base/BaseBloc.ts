import { useLayoutEffect, useState } from 'react';
import {
  BehaviorSubject,
  defer,
  delay,
  EMPTY,
  exhaustMap,
  filter,
  finalize,
  first,
  map,
  merge,
  of,
  skip,
  startWith,
  Subject,
  Subscription,
  switchMap,
  take,
  type Observable,
} from 'rxjs';
import { hideKeyboard } from '../toolkit/keyboard.ts';
import { usePlace } from '../toolkit/place.ts';
import { mayWork } from '../toolkit/streams.ts';
import { useLogin, type LoginModule } from './AppModule.ts';
import { actionStates, loading, uiStates, type ActionState, type BaseUiState } from './BaseUiState.ts';
import { News, type Change, type Fact, type Kind } from './News.ts';

/** Something that a bloc holds as it was loaded last. */
export type Loaded<T> = {
  readonly state: BehaviorSubject<BaseUiState<T>>;
  /** How far the last load has come, seen or not. Unless it is completed, what is shown may be old. */
  readonly latest: BehaviorSubject<BaseUiState<T>>;
  readonly loads: Observable<unknown>;
  readonly reload: () => void;
  /** The same, but what is there stays in sight: that is seen neither running nor failing. */
  readonly renew: () => void;
  /** What may be written back or sent to somebody: it is waited for, or loaded again, when what is shown may be old. */
  readonly upToDate: () => Observable<T>;
  /** Shows it as it is after a change, also when it can't be loaded again. */
  readonly change: (change: (data: T) => T) => void;
};

/** Something that a bloc does when it is asked to. */
export type Action<Request, T> = {
  readonly states: Observable<ActionState<T>>;
  readonly start: (request: Request) => void;
};

/** What a page knows and does, apart from how it looks. */
export abstract class BaseBloc {
  readonly #subscriptions = new Subscription();
  #waiting: (() => void)[] | null = [];
  /** Whether what the bloc belongs to can be seen. */
  protected sight = new BehaviorSubject(true);
  protected news!: News;
  #isTelling = false;

  /** Follows a stream from the bloc's beginning until it is no longer needed. */
  protected listen<T>(stream: Observable<T>, handler: (value: T) => void) {
    const follow = () => this.#subscriptions.add(stream.subscribe(handler));
    if (this.#waiting) this.#waiting.push(follow);
    else follow();
  }

  /**
   * Nothing is loaded before: React may make a page, and its bloc, several times before it shows one. It is no method, so
   * that no bloc can put another in its place: what it has to do then, it listens for.
   */
  readonly begin = (sight = this.sight, news = this.news) => {
    this.sight = sight;
    this.news = news;
    const waiting = this.#waiting ?? [];
    this.#waiting = null;
    for (const follow of waiting) follow();
  };

  /**
   * Loads something now, and again on demand. A newer load replaces an older one. What is `given` is shown until the first
   * one is through.
   */
  protected loads<T>(load: () => Observable<T>, onCompleted?: (data: T) => void, given?: T): Loaded<T> {
    const latest = new BehaviorSubject<BaseUiState<T>>(loading);
    const state = new BehaviorSubject(given ? { state: 'completed' as const, data: given } : latest.value);
    const loads = new Subject<{ isSeen: boolean }>();
    let note: ReturnType<News['asks']> = () => {};
    const run = ({ isSeen }: { isSeen: boolean }) => {
      const noteAnswer = this.news.asks(again);
      return uiStates(load)().pipe(map((next) => ({ next, isSeen, noteAnswer })));
    };
    const runs = loads.pipe(
      startWith({ isSeen: !given }),
      switchMap(run),
      finalize(() => latest.complete()),
    );
    this.listen(runs, ({ next, isSeen, noteAnswer }) => {
      if (next.state === 'completed') {
        note = noteAnswer;
        note([next, next.data].flat());
        onCompleted?.(next.data);
      }
      if (isSeen || next.state === 'completed' || state.value.state !== 'completed') state.next(next);
      latest.next(next);
    });
    const reload = () => loads.next({ isSeen: true });
    const renew = () => loads.next({ isSeen: false });
    const change = (changed: (data: T) => T) => {
      const { value } = state;
      if (value.state !== 'completed') return;
      const data = changed(value.data);
      note([data].flat());
      state.next({ ...value, data });
    };
    const upToDate = () =>
      defer(() => {
        if (latest.value.state === 'error' || this.news.isOld(latest.value)) renew();
        return latest.pipe(
          first((next) => next.state !== 'loading', null), // there is none once the page is closed
          switchMap((end) => {
            if (end?.state === 'error') throw end.cause;
            return end && state.value.state === 'completed' ? of(state.value.data) : load();
          }),
        );
      });
    /** It may be one of several that are loaded together. */
    const again = (thing: any) =>
      upToDate().pipe(
        map((data) => {
          const found = Array.isArray(data) ? data.find(({ id }) => id === thing.id) : data;
          if (!found) throw this.news.gone();
          return found;
        }),
      );
    return { state, latest, loads, reload, renew, upToDate, change };
  }

  /** The same for what is loaded again by itself when it may be old. Not every change may touch it. */
  protected keeps<T>(
    load: () => Observable<T>,
    onCompleted?: (data: T) => void,
    isTouchedBy?: (change: Change) => boolean,
    given?: T,
  ): Loaded<T> {
    const loaded = this.loads(load, onCompleted, given);
    this.renews(loaded.renew, loaded.loads, () => loaded.latest.value.state === 'error', isTouchedBy);
    return loaded;
  }

  /**
   * Loads something again when the service may have other data than were loaded, as soon as it can be seen. After several
   * changes that is done once, and not at all when it was loaded for another reason since, of which `loads` tells. What has
   * failed is tried again when the user is back, or the network.
   */
  protected renews(
    renew: () => void,
    loads: Observable<unknown>,
    hasFailed: () => boolean,
    isTouchedBy = (_change: Change) => true,
  ) {
    const isChanged = defer(() => this.news.changed).pipe(
      filter((change) => (!change.data || isTouchedBy(change)) && !(change.isShown && this.sight.value)),
    );
    const mayWorkNow = merge(defer(() => this.sight).pipe(skip(1), filter(Boolean)), mayWork).pipe(filter(hasFailed));
    const isOld = merge(merge(isChanged, mayWorkNow).pipe(map(() => true)), loads.pipe(map(() => false)));
    // A page that closes with the answer to its change does so at once, and loads nothing any more.
    const whenSeen = defer(() => this.sight).pipe(filter(Boolean), take(1), delay(0));
    this.listen(isOld.pipe(switchMap((isSo) => (isSo ? whenSeen : EMPTY))), renew);
  }

  /** Follows what becomes known elsewhere of things of a kind. */
  protected hears<Item>(kind: Kind | undefined, handler: (fact: Fact<Item>) => void) {
    const facts = defer(() => this.news.known).pipe(filter((fact) => fact.kind === kind && !this.#isTelling));
    if (kind) this.listen(facts as Observable<Fact<Item>>, handler);
  }

  /** Lets everything that is open know what has become of some things. */
  protected tell = (fact: Fact) => {
    this.#isTelling = true;
    this.news.known.next(fact);
    this.#isTelling = false;
  };

  /**
   * Does something when the user starts it, which closes the keyboard. It is not started again while it is running, and
   * goes on when the page is left.
   */
  protected does<Request, T>(
    run: (request: Request) => Observable<T>,
    onCompleted?: (data: T, request: Request) => void,
    seen = (state: ActionState<T>) => state,
  ): Action<Request, T> {
    const states = new Subject<ActionState<T>>();
    const requests = new Subject<Request>();
    const runs = requests.pipe(
      exhaustMap((request) => actionStates(run)(request).pipe(map((next) => ({ next: seen(next), request })))),
    );
    runs.subscribe(({ next, request }) => {
      if (next.state === 'completed') onCompleted?.(next.data, request);
      states.next(next);
    });
    const start = (request: Request) => {
      hideKeyboard();
      requests.next(request);
    };
    return { states, start };
  }

  /** Whether the page is still open, though perhaps behind another one. */
  protected readonly isOpen = () => !this.#subscriptions.closed;

  dispose() {
    this.#subscriptions.unsubscribe();
  }
}

/** Makes a page's own bloc. It lives as long as the page, dialog, sheet or tab. */
export function useBloc<Bloc extends BaseBloc>(make: (login: LoginModule) => Bloc): Bloc {
  const login = useLogin();
  const { inSight, closed } = usePlace();
  const [bloc] = useState(() => make(login));
  // What the page loads is asked for before the page is drawn.
  useLayoutEffect(() => {
    bloc.begin(inSight, login.get(News));
    void closed.then(() => bloc.dispose());
  }, [bloc, login, inSight, closed]);
  return bloc;
}

class ActionBloc<Request, T> extends BaseBloc {
  readonly action: Action<Request, T>;

  constructor(...does: Parameters<typeof useAction<Request, T>>) {
    super();
    this.action = this.does(...does);
  }
}

/** Lets a component do something, when nothing else is done with it. */
export const useAction = <Request = void, T = unknown>(
  run: (request: Request) => Observable<T>,
  onCompleted?: (data: T, request: Request) => void,
): Action<Request, T> => useBloc(() => new ActionBloc(run, onCompleted)).action;

class LoadBloc<T> extends BaseBloc {
  readonly loaded: Loaded<T>;

  constructor(load: () => Observable<T>, isKept: boolean, isTouchedBy?: (change: Change) => boolean) {
    super();
    this.loaded = isKept ? this.keeps(load, undefined, isTouchedBy) : this.loads(load);
  }
}

/** Loads something for as long as the component's page or tab is there, when nothing else is done with it. */
export const useLoaded = <T>(load: (login: LoginModule) => Observable<T>): Loaded<T> =>
  useBloc((login) => new LoadBloc(() => load(login), false)).loaded;

/** The same for what may be changed meanwhile. */
export const useKept = <T>(
  load: (login: LoginModule) => Observable<T>,
  isTouchedBy?: (change: Change) => boolean,
): Loaded<T> => useBloc((login) => new LoadBloc(() => load(login), true, isTouchedBy)).loaded;
