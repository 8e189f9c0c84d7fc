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
export type Fact<Item = object> = {
  readonly kind: Kind;
  readonly ids: readonly string[];
  readonly done: 'saved' | ItemAction;
  /** What they have now. Without it, they have something new that only the service can tell. */
  readonly now?: Partial<Item>;
};

/** A change of the service's data, as far as everybody hears of it. */
export type Change = {
  /** Stands for the data: the changes of the source that says so. Without it, anything may have changed. */
  readonly data?: object;
  /** What has been in sight since then shows it by itself. */
  readonly shownSince?: number;
};

/** Tells which changes may touch something. */
export type Touches = (change: Change) => boolean;

/** Loads a thing again that was loaded before. Nothing comes when it is gone. */
type Again<T = any> = (thing: T) => Observable<T>;

/** When a thing was asked for, and how it is loaded again, if anybody knows that. */
type Origin = { readonly asOf: number; readonly again?: Again };

/** Before anything was asked for. */
const LONG_AGO = -Infinity;

/** After so many milliseconds, others may have changed anything. */
const LONG = 3 * 60_000;

/**
 * By which everything that is open hears what was changed elsewhere, wherever that was. It also knows of everything that
 * was loaded whether it is old: that isn't noted in the things themselves, which are compared, copied and sent.
 */
export class News extends LoginSingleton {
  /** The service has, or may have, other data than were loaded. Each source says so by itself. */
  readonly changed = new Subject<Change>();
  /** What is shown at once, also where nothing can be loaded. */
  readonly known = new Subject<Fact>();
  /** The time, in milliseconds, and what the phone's clocks said then. */
  #time = 0;
  #clocks = readClocks();
  /** When nobody knew any more what the service has. What was asked for before is old. */
  #doubted = 0;
  /** When the last change of each kind of data was sent. */
  readonly #sent = new Map<object, number>();
  readonly #origins = new WeakMap<object, Origin>();
  /** When it may be loaded anew. */
  readonly backoff = this.login.app.get(Backoff);

  dispose() {
    this.changed.complete();
  }

  #now() {
    const before = this.#clocks;
    this.#clocks = readClocks();
    return (this.#time += timeBetween(before, this.#clocks));
  }

  /** Gives a moment that is later than all before, also within the same millisecond. */
  moment = () => (this.#time = this.#now() + 1);

  /** Nobody knows any more what the service has. Everything is old now; only what `data` may touch is renewed at once. */
  doubt = (data?: object) => {
    this.#doubted = this.moment();
    this.changed.next({ data });
  };

  /**
   * Follows what the user has begun with a tap and sees there at once, such as a switch. The change itself may be sent only
   * later, so whatever has come into sight since the tap is told of it at the end.
   */
  follow = <T>(doing: Observable<T>, since = this.moment()): Observable<T> =>
    defer(() => {
      const changed = new Set<object>();
      const noting = this.changed.subscribe(({ data, shownSince }) => shownSince && data && changed.add(data));
      const tell = () => {
        noting.unsubscribe();
        for (const data of changed) this.changed.next({ data, shownSince: since });
      };
      return doing.pipe(finalize(tell));
    });

  /** The changes that may touch something. */
  touching = (isTouchedBy: Touches) => this.changed.pipe(filter((change) => !change.data || isTouchedBy(change)));

  /** To be called when a change is sent. */
  noteSent = (data: object) => void this.#sent.set(data, this.moment());

  /** To be called when something is asked for. Gives what then notes how old the things in the answer are. */
  asOfNow(again?: Again) {
    const asOf = this.#now();
    return (things: readonly unknown[]) => this.#date(things, { asOf, again });
  }

  /** Does the same for what a request gives back. When that is a change, it is no older than that. */
  dated = <T>(request: Observable<T>, again?: Again): Observable<T> =>
    defer(() => {
      let date = this.asOfNow(again);
      const sent = defer(() => {
        date = this.asOfNow(again);
        return EMPTY;
      });
      return merge(request.pipe(tap((thing) => date([thing]))), sent);
    });

  /** What is noted again keeps its first source: whoever only passes it on has loaded nothing. */
  #date(things: readonly unknown[], origin: Origin) {
    for (const thing of things) {
      if (!(thing instanceof Object)) continue;
      const known = this.#origins.get(thing);
      if (!known?.again || known.again === origin.again) this.#origins.set(thing, origin);
    }
  }

  /** Whether the service may have something else by now. A thing that was made by hand is from nowhere, and never old. */
  isOld = (thing: object) => this.#asOf(thing) < this.#doubted || this.isLongAgo(thing);

  /** Whether a thing was asked for so long ago that others may have changed it. */
  isLongAgo = (thing: unknown) => this.#asOf(thing) < this.#now() - LONG;

  /** Whether a thing needn't be loaded again before it is sent: it isn't old, and was asked for since the last change. */
  maySend = (thing: object, isTouchedBy: Touches | null = () => true) =>
    !this.isOld(thing) &&
    [...this.#sent].every(([data, time]) => this.#asOf(thing) >= time || !isTouchedBy?.({ data }));

  #asOf = (thing: unknown) => this.#origins.get(thing as object)?.asOf ?? Infinity;

  /** The same thing with what has become known of it, as old as it was. Where only the service knows that, it is old. */
  renewed<T extends object>(thing: T, now?: object): T {
    const copy = { ...thing, ...now };
    const origin = this.#origins.get(thing);
    if (origin) this.#origins.set(copy, now ? origin : { ...origin, asOf: LONG_AGO });
    return copy;
  }

  /** How a thing is loaded again; one from nowhere stays as it is. When nothing comes, it is gone, which is an error. */
  sourceOf<T extends object>(thing: T): () => Observable<T> {
    const origin = this.#origins.get(thing);
    return () => (origin?.again?.(thing) ?? of(thing)).pipe(throwIfEmpty(this.gone));
  }

  /** A thing that may be sent: itself, or as it is loaded again. */
  upToDate = <T extends object>(thing: T): Observable<T> =>
    defer(() => (this.maySend(thing) ? of(thing) : this.sourceOf(thing)()));

  /** What is said about something that the service no longer has. */
  gone = () => new GoneException(this.login.app.get(AppLocalizations).translate('common_text_gone'));
}
