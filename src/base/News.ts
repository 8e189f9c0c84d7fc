import { defer, EMPTY, filter, finalize, merge, of, Subject, tap, throwIfEmpty, type Observable } from 'rxjs';
import { readClocks, timeBetween } from '../toolkit/clocks.ts';
import type { AnalyticsEvent } from './AnalyticsEventHelper.ts';
import { GoneException } from './AppException.ts';
import { AppLocalizations } from './AppLocalizations.ts';
import { LoginSingleton } from './AppModule.ts';
import { Backoff } from './Backoff.ts';

/** What can be done to an existing item besides saving it. */
export type ItemAction = 'archive' | 'unarchive' | 'delete';

/** The word for which the product analytics have events such as TAG_UPDATED. */
type Noun = AnalyticsEvent extends infer Event ? (Event extends `${infer Word}_UPDATED` ? Word : never) : never;

/** What things are called by those who tell and hear of them. */
export type Kind = Noun | 'ORDER' | 'PRODUCT_CONTENT' | 'PRODUCT_VARIANT';

/** What is known of some things without asking the service. */
export type Update<Item = object> = {
  readonly kind: Kind;
  readonly ids: readonly string[];
  readonly done: 'saved' | ItemAction;
  /** What they have now. Without it, they have something new that only the service can tell. */
  readonly now?: Partial<Item>;
};

/** A change of the service's data, after which what was loaded of them is stale. */
export type Change = {
  /** Stands for the data that have changed: the `RunningChanges` of their source. Without it, anything may have. */
  readonly scope?: object;
  /** It is an optimistic update: what has been in sight since then shows it already. */
  readonly shownSince?: number;
};

/** Tells which changes make something stale. */
export type Invalidates = (change: Change) => boolean;

/** Refetches a thing that was loaded before. Nothing comes when it is gone. */
type Refetch<T = any> = (thing: T) => Observable<T>;

/** When a thing was asked for, and how it is refetched, if anybody knows that. */
type Origin = { readonly asOf: number; readonly refetch?: Refetch };

/** Before anything was asked for. */
const LONG_AGO = -Infinity;

/** After so many milliseconds, what was loaded is stale: others may have changed anything. */
const MAX_AGE = 3 * 60_000;

/**
 * The bus by which all that is open hears of changes, and what knows whether something that was loaded is stale. That isn't
 * noted in the things themselves, which are compared, copied and sent.
 */
export class News extends LoginSingleton {
  /** Emits when the service has, or may have, other data than were loaded. Each source says so by itself. */
  readonly invalidated = new Subject<Change>();
  /** Emits what is known without asking the service. It is shown at once, also where nothing can be loaded. */
  readonly updates = new Subject<Update>();
  /** The time, in milliseconds, and what the phone's clocks said then. */
  #time = 0;
  #clocks = readClocks();
  /** When everything was invalidated last. */
  #invalidatedAt = 0;
  /** When the last change of each kind of data was sent. */
  readonly #sent = new Map<object, number>();
  readonly #origins = new WeakMap<object, Origin>();
  /** Says when something may be refetched that the user hasn't asked for. */
  readonly backoff = this.login.app.get(Backoff);

  dispose() {
    this.invalidated.complete();
  }

  #now() {
    const before = this.#clocks;
    this.#clocks = readClocks();
    return (this.#time += timeBetween(before, this.#clocks));
  }

  /** Gives a time that is later than all before, also within the same millisecond. */
  timestamp = () => (this.#time = this.#now() + 1);

  /** Makes everything stale: nobody knows any more what the service has. Only what belongs to `scope` is refetched at once. */
  invalidate = (scope?: object) => {
    this.#invalidatedAt = this.timestamp();
    this.invalidated.next({ scope });
  };

  /**
   * Follows an optimistic update, such as a switch, which the user sees at once. The change itself may be sent only later, so
   * whatever has come into sight since the tap is told of it at the end.
   */
  follow = <T>(doing: Observable<T>, since = this.timestamp()): Observable<T> =>
    defer(() => {
      const changed = new Set<object>();
      const noting = this.invalidated.subscribe(({ scope, shownSince }) => shownSince && scope && changed.add(scope));
      const tell = () => {
        noting.unsubscribe();
        for (const scope of changed) this.invalidated.next({ scope, shownSince: since });
      };
      return doing.pipe(finalize(tell));
    });

  /** The changes after which something is stale. */
  invalidationsOf = (invalidatedBy: Invalidates) =>
    this.invalidated.pipe(filter((change) => !change.scope || invalidatedBy(change)));

  /** To be called when a change is sent. */
  noteSent = (scope: object) => void this.#sent.set(scope, this.timestamp());

  /** To be called when something is asked for. Gives what stamps the things in the answer with the time of that. */
  stampNow(refetch?: Refetch) {
    const asOf = this.#now();
    return (things: readonly unknown[]) => this.#stamp(things, { asOf, refetch });
  }

  /** Does the same for what a request gives back. What a change gives back isn't made stale by that change. */
  stamped = <T>(request: Observable<T>, refetch?: Refetch): Observable<T> =>
    defer(() => {
      let stamp = this.stampNow(refetch);
      const sent = defer(() => {
        stamp = this.stampNow(refetch);
        return EMPTY;
      });
      return merge(request.pipe(tap((thing) => stamp([thing]))), sent);
    });

  /** What is stamped again keeps its first origin: whoever only passes it on has loaded nothing. */
  #stamp(things: readonly unknown[], origin: Origin) {
    for (const thing of things) {
      if (!(thing instanceof Object)) continue;
      const known = this.#origins.get(thing);
      if (!known?.refetch || known.refetch === origin.refetch) this.#origins.set(thing, origin);
    }
  }

  /**
   * Whether a thing is too old, or was invalidated since it was asked for. One without an origin, which code has made, is never
   * stale.
   */
  isStale = (thing: object) => this.#asOf(thing) < this.#invalidatedAt || this.isExpired(thing);

  /** Whether a thing was asked for too long ago. */
  isExpired = (thing: unknown) => this.#asOf(thing) < this.#now() - MAX_AGE;

  /** Whether a thing may be sent as it is: it isn't stale, and was asked for since the last change was sent. */
  maySend = (thing: object, invalidatedBy: Invalidates | null = () => true) =>
    !this.isStale(thing) &&
    [...this.#sent].every(([scope, time]) => this.#asOf(thing) >= time || !invalidatedBy?.({ scope }));

  #asOf = (thing: unknown) => this.#origins.get(thing as object)?.asOf ?? Infinity;

  /** The same thing with what has become known of it, and with its origin. Where only the service knows that, it is stale. */
  patched<T extends object>(thing: T, now?: object): T {
    const copy = { ...thing, ...now };
    const origin = this.#origins.get(thing);
    if (origin) this.#origins.set(copy, now ? origin : { ...origin, asOf: LONG_AGO });
    return copy;
  }

  /** How a thing is refetched; one without an origin stays as it is. When nothing comes, it is gone, which is an error. */
  refetcherOf<T extends object>(thing: T): () => Observable<T> {
    const origin = this.#origins.get(thing);
    return () => (origin?.refetch?.(thing) ?? of(thing)).pipe(throwIfEmpty(this.gone));
  }

  /** A thing that may be sent: itself while it is fresh, or as it is refetched. */
  upToDate = <T extends object>(thing: T): Observable<T> =>
    defer(() => (this.maySend(thing) ? of(thing) : this.refetcherOf(thing)()));

  /** What is said about something that the service no longer has. */
  gone = () => new GoneException(this.login.app.get(AppLocalizations).translate('common_text_gone'));
}
