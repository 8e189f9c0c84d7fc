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
  Subject,
  Subscription,
  switchMap,
  take,
  withLatestFrom,
  type Observable,
} from 'rxjs';
import type { Current } from '../toolkit/streams.ts';
import type { LoginModule } from './AppModule.ts';
import { actionStates, type ActionState } from './BaseUiState.ts';
import { Loaded, type LoadOptions } from './Loaded.ts';
import { News, type Update, type Kind } from './News.ts';

/** Something that was loaded, and can be refetched. */
type Refetchable = {
  readonly refetch: () => void;
  /** Emits when it is asked for, for whatever reason. */
  readonly requests: Observable<unknown>;
  /** Whether others may have changed it by now, or it couldn't be loaded. */
  readonly isDue: () => boolean;
  readonly hasFailed?: () => boolean;
};

export type InvalidatedBy = Pick<LoadOptions<unknown>, 'invalidatedBy'>;

/** Something that a bloc does when it is asked to. */
export type Action<Request, T> = {
  /** How far it has come, each time. Whoever comes while it is running learns that at once. */
  readonly states: Observable<ActionState<T>>;
  /** How far it had come last; null before it was first started. */
  readonly latest: Current<ActionState<T> | null>;
  readonly start: (request: Request) => void;
};

/** What a page knows and does, apart from how it looks. */
export abstract class BaseBloc {
  readonly #subscriptions = new Subscription();
  #waiting: (() => void)[] | null = [];
  /** Whether what the bloc belongs to can be seen. */
  protected sight = new BehaviorSubject(true);
  protected readonly news: News;
  #isTelling = false;

  constructor(login: LoginModule) {
    this.news = login.get(News);
  }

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
  readonly begin = (sight = this.sight) => {
    this.sight = sight;
    const waiting = this.#waiting ?? [];
    this.#waiting = null;
    for (const follow of waiting) follow();
  };

  /** Loads something when the bloc begins, and again on demand or when that has failed. */
  protected loads<T>(load: () => Observable<T>, options?: LoadOptions<T>) {
    return this.keepsFresh(load, { ...options, invalidatedBy: null });
  }

  /** The same for a query that is also refetched when it is stale. */
  protected keepsFresh<T>(load: () => Observable<T>, options: LoadOptions<T> = {}) {
    const loaded = new Loaded(this.news, load, options);
    this.listen(loaded.follow(), () => {});
    this.refetches(loaded, options);
    return loaded;
  }

  /**
   * Refetches something that a change has invalidated, as soon as it can be seen. After several changes that is done once, and
   * not at all when it was loaded for another reason since. What is stale by its age is refetched when the user is back or
   * looks at it again, what couldn't be loaded also when that may work, and both after any change.
   */
  protected refetches(
    { refetch, requests, isDue, hasFailed = () => false }: Refetchable,
    { invalidatedBy = () => true }: InvalidatedBy = {},
  ) {
    const { backoff, invalidated, invalidationsOf, timestamp } = this.news;
    const invalidations = invalidatedBy ? invalidationsOf(invalidatedBy) : EMPTY;
    const changesWhenDue = invalidated.pipe(filter(isDue));
    const seenSince = defer(() => this.sight).pipe(map((isSeen) => (isSeen ? timestamp() : Infinity)));
    // The page where something was changed may show that by itself, and stands still then.
    const changes = merge(invalidations, changesWhenDue).pipe(
      withLatestFrom(seenSince),
      filter(([{ shownSince = 0 }, since]) => since > shownSince),
    );
    const returns = defer(() => this.sight).pipe(skip(1), filter(Boolean));
    const chances = merge(
      returns.pipe(filter(isDue)),
      backoff.isBack.pipe(filter(() => isDue() && !hasFailed())),
      backoff.mayWork.pipe(filter(hasFailed)),
    );
    const reasons = merge(merge(changes, chances).pipe(map(() => true)), requests.pipe(map(() => false)));
    // A page that closes with the answer to its change does so at once, and loads nothing any more.
    const soon = this.whenSeen.pipe(
      switchMap(() => backoff.whenOnline),
      delay(0),
    );
    this.listen(reasons.pipe(switchMap((isLeft) => (isLeft ? soon : EMPTY))), refetch);
  }

  /** Emits once, as soon as the bloc's page can be seen. */
  protected readonly whenSeen = defer(() => this.sight).pipe(filter(Boolean), take(1));

  /** Subscribes to the updates of things of a kind that others publish. */
  protected hears<Item>(kind: Kind | undefined, handler: (update: Update<Item>) => void) {
    const updates = this.news.updates.pipe(filter((update) => update.kind === kind && !this.#isTelling));
    if (kind) this.listen(updates as Observable<Update<Item>>, handler);
  }

  /** Publishes what has become of some things, for everything else that is open. */
  protected tell = (update: Update) => {
    this.#isTelling = true;
    this.news.updates.next(update);
    this.#isTelling = false;
  };

  /** Does something when the user starts it. It is not started again while it is running, and goes on when the page is left. */
  protected does<Request, T>(
    run: (request: Request) => Observable<T>,
    onCompleted?: (data: T, request: Request) => void,
    seen = (state: ActionState<T>) => state,
  ): Action<Request, T> {
    const latest = new BehaviorSubject<ActionState<T> | null>(null);
    const isNew = (state: ActionState<T> | null, place: number): state is ActionState<T> =>
      place > 0 || state?.state === 'loading';
    const requests = new Subject<Request>();
    const runs = requests.pipe(
      exhaustMap((request) => actionStates(run)(request).pipe(map((next) => ({ next: seen(next), request })))),
    );
    runs.subscribe(({ next, request }) => {
      if (next.state === 'completed') onCompleted?.(next.data, request);
      latest.next(next);
    });
    return { states: latest.pipe(filter(isNew)), latest, start: (request) => requests.next(request) };
  }

  /** Whether the page is still open, though perhaps behind another one. */
  protected readonly isOpen = () => !this.#subscriptions.closed;

  dispose() {
    this.#subscriptions.unsubscribe();
  }
}
