import { useLayoutEffect, useState } from 'react';
import {
  BehaviorSubject,
  EMPTY,
  exhaustMap,
  filter,
  map,
  startWith,
  Subject,
  Subscription,
  switchMap,
  type Observable,
} from 'rxjs';
import { hideKeyboard } from '../toolkit/keyboard.ts';
import { usePlace } from '../toolkit/place.ts';
import { useLogin, type LoginModule } from './AppModule.ts';
import type { BaseUiState } from './BaseUiState.ts';
import { Doubts } from './Doubts.ts';

/** Something that a bloc holds as it was loaded last. */
export type Loaded<T> = {
  readonly state: BehaviorSubject<BaseUiState<T>>;
  readonly reload: () => void;
  /** Shows it as it is after a change, also when it can't be loaded again. */
  readonly follow: (change: (data: T) => T) => void;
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
  /** Whether what the bloc belongs to is in front, and not a tab that is hidden. */
  protected inFront = new BehaviorSubject(true);
  /** Emits when the service may have other data than were loaded. */
  protected readonly doubts = new Subject<void>();

  /** Follows a stream from the bloc's beginning until it is no longer needed. */
  protected listen<T>(stream: Observable<T>, handler: (value: T) => void) {
    const follow = () => this.#subscriptions.add(stream.subscribe(handler));
    if (this.#waiting) this.#waiting.push(follow);
    else follow();
  }

  /** Nothing is loaded before: React may make a page, and its bloc, several times before it shows one. */
  begin(inFront = this.inFront, doubts: Observable<void> = EMPTY) {
    this.inFront = inFront;
    this.#subscriptions.add(doubts.subscribe(this.doubts));
    const waiting = this.#waiting ?? [];
    this.#waiting = null;
    for (const follow of waiting) follow();
  }

  /** Loads something now, and again on demand. A newer load replaces an older one. */
  protected loads<T>(load: () => Observable<BaseUiState<T>>, onCompleted?: (data: T) => void): Loaded<T> {
    const state = new BehaviorSubject<BaseUiState<T>>({ state: 'loading' });
    const reloads = new Subject<void>();
    this.listen(reloads.pipe(startWith(undefined), switchMap(load)), (next) => {
      if (next.state === 'completed') onCompleted?.(next.data);
      state.next(next);
    });
    const follow = (change: (data: T) => T) => {
      const { value } = state;
      if (value.state === 'completed') state.next({ ...value, data: change(value.data) });
    };
    return { state, reload: () => reloads.next(), follow };
  }

  /**
   * The same for what stays in sight once it is there: later loads are seen neither running nor failing. One begins by
   * itself when the data may be old.
   */
  protected keeps<T>(load: () => Observable<BaseUiState<T>>, onCompleted?: (data: T) => void): Loaded<T> {
    const isSeen = ({ state }: BaseUiState<T>) => state === 'completed' || loaded.state.value.state !== 'completed';
    const loaded: Loaded<T> = this.loads(() => load().pipe(filter(isSeen)), onCompleted);
    this.listen(this.doubts, loaded.reload);
    return loaded;
  }

  /**
   * Does something when the user starts it, which closes the keyboard. It is not started again while it is running, and
   * goes on when the page is left.
   */
  protected does<Request, T>(
    run: (request: Request) => Observable<BaseUiState<T>>,
    onCompleted?: (data: T, request: Request) => void,
  ): Action<Request, T> {
    const states = new Subject<BaseUiState<T>>();
    const requests = new Subject<Request>();
    const runs = requests.pipe(exhaustMap((request) => run(request).pipe(map((next) => ({ next, request })))));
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
  const { shown, closed } = usePlace();
  const [bloc] = useState(() => make(login));
  // What the page loads is asked for before the page is drawn.
  useLayoutEffect(() => {
    bloc.begin(shown, login.get(Doubts).raised);
    void closed.then(() => bloc.dispose());
  }, [bloc, login, shown, closed]);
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
  run: (request: Request) => Observable<BaseUiState<T>>,
  onCompleted?: (data: T, request: Request) => void,
): Action<Request, T> => useBloc(() => new ActionBloc(run, onCompleted)).action;

class LoadBloc<T> extends BaseBloc {
  readonly loaded: Loaded<T>;

  constructor(load: () => Observable<BaseUiState<T>>) {
    super();
    this.loaded = this.loads(load);
  }
}

/** Loads something for as long as the component's page or tab is there, when nothing else is done with it. */
export const useLoaded = <T>(load: (login: LoginModule) => Observable<BaseUiState<T>>): Loaded<T> =>
  useBloc((login) => new LoadBloc(() => load(login))).loaded;
