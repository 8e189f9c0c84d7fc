import { BehaviorSubject, defer, filter, of, race, Subject, switchMap, take, tap, timer, type Observable } from 'rxjs';
import { NoAnswerException, RefusalException } from '../base/AppException.ts';
import type { Doubts } from '../base/Doubts.ts';
import { PATIENCE } from '../toolkit/patience.ts';

/** A change on its way, and until when others wait for it. */
type Running = { readonly waitedUntil: number };

/**
 * The changes to one kind of data that are on their way. What was loaded before one of them was made must not take its
 * place on the screen: it is loaded again once that is through.
 */
export class RunningChanges {
  /** Emits whenever one was made. */
  readonly made = new Subject<void>();
  readonly #doubts: Doubts;
  readonly #running = new BehaviorSubject<readonly Running[]>([]);
  #ended = 0;
  /** Whether an answer was missing, and none since then says what became of the change. */
  #isUnsure = false;

  constructor(doubts: Doubts) {
    this.#doubts = doubts;
  }

  /** Follows a change to its end. What is loaded meanwhile may wait for that. */
  follow = <T>(change: Observable<T>, isWaitedFor: boolean): Observable<T> =>
    defer(() => {
      const one: Running = { waitedUntil: isWaitedFor ? performance.now() + PATIENCE : 0 };
      this.#running.next([...this.#running.value, one]);
      const end = (error?: unknown) => {
        this.#ended++;
        this.#running.next(this.#running.value.filter((other) => other !== one));
        const isRefused = error instanceof RefusalException;
        const isUnknown = error instanceof NoAnswerException;
        if (isUnknown || (isRefused && this.#isUnsure)) this.#doubts.raise();
        if (isUnknown || !error) this.#isUnsure = isUnknown; // what was never sent tells nothing
        if (!error) this.made.next();
      };
      return change.pipe(tap({ next: () => end(), error: end }));
    });

  /** Loads something again as long as its answer may be older than a change. */
  upToDate = <T>(load: Observable<T>): Observable<T> =>
    defer(() => {
      const ended = this.#ended;
      return load.pipe(
        switchMap((answer) => {
          const now = performance.now();
          const longest = Math.max(now, ...this.#running.value.map(({ waitedUntil }) => waitedUntil));
          const isThrough = this.#running.pipe(
            filter((running) => !running.some(({ waitedUntil }) => waitedUntil > now)),
            take(1),
          );
          return race(isThrough, timer(longest - now)).pipe(
            switchMap(() => (this.#ended === ended ? of(answer) : this.upToDate(load))),
          );
        }),
      );
    });
}
