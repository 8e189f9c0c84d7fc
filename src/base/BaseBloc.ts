import { useLayoutEffect, useState } from 'react';
import {
  BehaviorSubject,
  defer,
  delay,
  EMPTY,
  exhaustMap,
  filter,
  map,
  merge,
  skip,
  startWith,
  Subject,
  Subscription,
  switchMap,
  take,
  tap,
  type Observable,
} from 'rxjs';
import { hideKeyboard } from '../toolkit/keyboard.ts';
import { usePlace } from '../toolkit/place.ts';
import { cameToFront } from '../toolkit/streams.ts';
import { useLogin, type LoginModule } from './AppModule.ts';
import { uiStates, type BaseUiState } from './BaseUiState.ts';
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
  /** Shows it as it is after a change, also when it can't be loaded again. */
  readonly change: (change: (data: T) => T) => void;
};

/** Something that a bloc does when it is asked to. */
export type Action<Request, T> = {
  readonly states: Observable<BaseUiState<T>>;
  readonly start: (request: Request) => void;
};

/** What a page knows and does, apart from how it looks. */
export abstract class BaseBloc {
  readonly #subscriptions = new Subscription();
  #waiting: (() => void)[] | null = [];
  /** Whether what the bloc belongs to can be seen. */
  protected sight = new BehaviorSubject(true);
  #news = new News();
  #isTelling = false;

  /** Follows a stream from the bloc's beginning until it is no longer needed. */
  protected listen<T>(stream: Observable<T>, handler: (value: T) => void) {
    const follow = () => this.#subscriptions.add(stream.subscribe(handler));
    if (this.#waiting) this.#waiting.push(follow);
    else follow();
  }

  /** Nothing is loaded before: React may make a page, and its bloc, several times before it shows one. */
  begin(sight = this.sight, news = this.#news) {
    this.sight = sight;
    this.#news = news;
    const waiting = this.#waiting ?? [];
    this.#waiting = null;
    for (const follow of waiting) follow();
  }

  /** Loads something now, and again on demand. A newer load replaces an older one. */
  protected loads<T>(load: () => Observable<T>, onCompleted?: (data: T) => void): Loaded<T> {
    const state = new BehaviorSubject<BaseUiState<T>>({ state: 'loading' });
    const latest = new BehaviorSubject(state.value);
    const loads = new Subject<{ isSeen: boolean }>();
    const run = ({ isSeen }: { isSeen: boolean }) =>
      uiStates(load)().pipe(
        tap((next) => latest.next(next)),
        filter((next) => isSeen || next.state === 'completed' || state.value.state !== 'completed'),
      );
    this.listen(loads.pipe(startWith({ isSeen: true }), switchMap(run)), (next) => {
      if (next.state === 'completed') onCompleted?.(next.data);
      state.next(next);
    });
    const change = (changed: (data: T) => T) => {
      const { value } = state;
      if (value.state === 'completed') state.next({ ...value, data: changed(value.data) });
    };
    const reload = () => loads.next({ isSeen: true });
    return { state, latest, loads, reload, renew: () => loads.next({ isSeen: false }), change };
  }

  /** The same for what is loaded again by itself when it may be old. Not every change may touch it. */
  protected keeps<T>(
    load: () => Observable<T>,
    onCompleted?: (data: T) => void,
    isTouchedBy?: (change: Change) => boolean,
  ): Loaded<T> {
    const loaded = this.loads(load, onCompleted);
    this.renews(loaded.renew, loaded.loads, isTouchedBy);
    // What has failed unseen is tried again when the user is back.
    const isBack = merge(defer(() => this.sight).pipe(skip(1)), cameToFront.pipe(map(() => this.sight.value)));
    this.listen(isBack, (isSeen) => isSeen && loaded.latest.value.state === 'error' && loaded.renew());
    return loaded;
  }

  /**
   * Loads something again when the service may have other data than were loaded, as soon as it can be seen. After several
   * changes that is done once, and not at all when it was loaded for another reason since. `loads` tells of that, and with
   * true that it is old for another reason.
   */
  protected renews(renew: () => void, loads: Observable<unknown>, isTouchedBy = (_change: Change) => true) {
    const changes = defer(() => this.#news.changed).pipe(
      filter((change) => isTouchedBy(change) && !(change.isShown && this.sight.value)),
    );
    const isOld = merge(changes.pipe(map(() => true)), loads.pipe(map((isSo) => isSo === true)));
    // A page that closes with the answer to its change does so at once, and loads nothing any more.
    const whenSeen = defer(() => this.sight).pipe(filter(Boolean), take(1), delay(0));
    this.listen(isOld.pipe(switchMap((isSo) => (isSo ? whenSeen : EMPTY))), renew);
  }

  /** Follows what becomes known elsewhere of things of a kind. */
  protected hears(kind: Kind | undefined, handler: (fact: Fact) => void) {
    const facts = defer(() => this.#news.known).pipe(filter((fact) => fact.kind === kind && !this.#isTelling));
    if (kind) this.listen(facts, handler);
  }

  /** Lets everything that is open know what has become of some things. */
  protected tell = (fact: Fact) => {
    this.#isTelling = true;
    this.#news.known.next(fact);
    this.#isTelling = false;
  };

  /**
   * Does something when the user starts it, which closes the keyboard. It is not started again while it is running, and
   * goes on when the page is left.
   */
  protected does<Request, T>(
    run: (request: Request) => Observable<T>,
    onCompleted?: (data: T, request: Request) => void,
    seen = (state: BaseUiState<T>) => state,
  ): Action<Request, T> {
    const states = new Subject<BaseUiState<T>>();
    const requests = new Subject<Request>();
    const runs = requests.pipe(
      exhaustMap((request) => uiStates(run)(request).pipe(map((next) => ({ next: seen(next), request })))),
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
