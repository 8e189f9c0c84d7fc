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

/** How many doubts there were when something was asked for, and how it is loaded again, if anybody knows that. */
type Origin<T> = { readonly asOf: number; readonly again?: (thing: T) => Observable<T> };

/**
 * By which everything that is open hears what was changed elsewhere, wherever that was. It also knows of everything that
 * was loaded whether it may be old: that isn't noted in the things themselves, which are compared, copied and sent.
 */
export class News extends LoginSingleton {
  /** The service has, or may have, other data than were loaded. Each source says so by itself. */
  readonly changed = new Subject<Change>();
  /** What is shown at once, also where nothing can be loaded. */
  readonly known = new Subject<Fact>();
  /** How many times nobody knew any more what the service has. What was asked for before the last time is old. */
  #doubts = 0;
  readonly #origins = new WeakMap<object, Origin<any>>();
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

  /** Says that nobody knows any more what the service has: everything that was loaded is old now. */
  doubt = (data?: object) => {
    this.#doubts++;
    this.changed.next({ data, isShown: false });
  };

  /** To be called when something is asked for. Gives what then notes where the things in the answer come from. */
  asks<T>(again?: (thing: T) => Observable<T>) {
    const origin: Origin<T> = { asOf: this.#doubts, again };
    return (things: readonly unknown[]) => {
      for (const thing of things) {
        if (!(thing instanceof Object)) continue;
        const known = this.#origins.get(thing);
        if (!known?.again || known.asOf < origin.asOf) this.#origins.set(thing, origin);
      }
    };
  }

  /** The same for one thing, such as what a change gives back. */
  dated = <T extends object>(asked: Observable<T>, again?: (thing: any) => Observable<object>): Observable<T> =>
    defer(() => {
      const note = this.asks(again);
      return asked.pipe(tap((thing) => note([thing])));
    });

  isOld = (thing: object) => (this.#origins.get(thing)?.asOf ?? this.#doubts) < this.#doubts;

  /** The same thing with what has become known of it, as old as it was. Where only the service knows that, it is old. */
  renewed<T extends object>(thing: T, now?: object): T {
    const copy = { ...thing, ...now };
    const origin = this.#origins.get(thing);
    if (origin) this.#origins.set(copy, now ? origin : { ...origin, asOf: -1 });
    return copy;
  }

  /** How a thing is loaded again; one that came from nowhere stays as it is. */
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
