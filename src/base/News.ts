import { defer, of, Subject, switchMap, tap, type Observable } from 'rxjs';
import { cameBack, whenOnline } from '../toolkit/streams.ts';
import type { AnalyticsEvent } from './AnalyticsEventHelper.ts';
import { RefusalException } from './AppException.ts';
import { AppLocalizations } from './AppLocalizations.ts';
import { LoginSingleton } from './AppModule.ts';

/** What can be done to an existing item besides saving it. */
export type ItemAction = 'archive' | 'unarchive' | 'delete';

/** The word for which the product analytics have events such as TAG_UPDATED. */
export type Noun = AnalyticsEvent extends infer Event ? (Event extends `${infer Word}_UPDATED` ? Word : never) : never;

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
  /** Whether what can be seen shows it by itself. */
  readonly isShown: boolean;
};

/** Loads a thing again that was loaded before. */
type Again<T = any> = (thing: T) => Observable<T>;

/** How many doubts there had been when a thing was as it is, and how it is loaded again, if anybody knows that. */
type Origin = { readonly asOf: number; readonly again?: Again };

/** A thing with this one is old, whatever comes. */
const ALWAYS_OLD = -1;

/**
 * By which everything that is open hears what was changed elsewhere, wherever that was. It also knows of everything that
 * was loaded whether it is old: that isn't noted in the things themselves, which are compared, copied and sent.
 */
export class News extends LoginSingleton {
  /** The service has, or may have, other data than were loaded. Each source says so by itself. */
  readonly changed = new Subject<Change>();
  /** What is shown at once, also where nothing can be loaded. */
  readonly known = new Subject<Fact>();
  /** How many times nobody knew any more what the service has. What was loaded before the last time is old. */
  #doubts = 0;
  /** How many changes nobody waits for any more, though they may still be made. */
  #overdue = 0;
  /** How many times the answers to two changes came in the wrong order. */
  #swaps = 0;
  readonly #origins = new WeakMap<object, Origin>();
  readonly #returns = cameBack
    .pipe(
      tap(() => this.#doubts++), // also without a network, nothing old is handed to another application
      switchMap(() => whenOnline),
    )
    .subscribe(() => this.doubt());

  dispose() {
    this.#returns.unsubscribe();
    this.changed.complete();
  }

  /** Nobody knows any more what the service has. Everything is old now; only what `data` may touch is renewed at once. */
  doubt = (data?: object) => {
    this.#doubts++;
    this.changed.next({ data, isShown: false });
  };

  /** The same where the answer to a later change had come before: what that one gave back is old, too. */
  doubtOrder = (data: object) => {
    this.#swaps++;
    this.doubt(data);
  };

  /** While a change is overdue, everything is old, also what is loaded meanwhile. Gives what is to be called at its end. */
  beginOverdue = () => {
    this.#doubts++;
    this.#overdue++;
    return () => {
      this.#overdue--;
      this.changed.next({ isShown: false });
    };
  };

  /** To be called when something is asked for. Gives what then notes how old the things in the answer are. */
  asks(again?: Again) {
    const asOf = this.#overdue ? ALWAYS_OLD : this.#doubts;
    return (things: readonly unknown[]) => this.#note(things, { asOf, again });
  }

  /** Follows a change. What that gives back is what the service has by then, whatever was doubted meanwhile. */
  dated = <T>(change: Observable<T>, again?: Again): Observable<T> =>
    defer(() => {
      const swaps = this.#swaps;
      return change.pipe(
        tap((thing) => this.#note([thing], { asOf: this.#swaps === swaps ? this.#doubts : ALWAYS_OLD, again })),
      );
    });

  #note(things: readonly unknown[], origin: Origin) {
    for (const thing of things) {
      if (!(thing instanceof Object)) continue;
      const known = this.#origins.get(thing);
      if (!known?.again || known.asOf < origin.asOf) this.#origins.set(thing, origin);
    }
  }

  /** Whether a thing has to be loaded again before it is sent. One that was made by hand is from nowhere, and never old. */
  isOld = (thing: object) => (this.#origins.get(thing)?.asOf ?? this.#doubts) < this.#doubts;

  /** The same thing with what has become known of it, as old as it was. Where only the service knows that, it is old. */
  renewed<T extends object>(thing: T, now?: object): T {
    const copy = { ...thing, ...now };
    const origin = this.#origins.get(thing);
    if (origin) this.#origins.set(copy, now ? origin : { ...origin, asOf: ALWAYS_OLD });
    return copy;
  }

  /** How a thing is loaded again; one from nowhere stays as it is. */
  sourceOf<T extends object>(thing: T): () => Observable<T> {
    const origin = this.#origins.get(thing);
    return () => origin?.again?.(thing) ?? of(thing);
  }

  /** A thing that may be sent: itself, or loaded again when it is old. When it is gone, that is an error. */
  upToDate = <T extends object>(thing: T): Observable<T> =>
    defer(() => (this.isOld(thing) ? this.sourceOf(thing)() : of(thing)));

  /** What is said about something that the service no longer has. */
  gone = () => new RefusalException(this.login.app.get(AppLocalizations).translate('common_text_gone'));
}
