import { BehaviorSubject, defer, finalize, first, of, Subscription, switchMap, tap, type Observable } from 'rxjs';
import { NoAnswerException, RefusalException } from '../base/AppException.ts';
import type { Change, News } from '../base/News.ts';
import { PATIENCE } from '../toolkit/patience.ts';

type Follows = {
  /** Whether what is loaded meanwhile waits for it. */
  isWaitedFor: boolean;
  /** Whether it is an optimistic update: the page where it is made shows it by itself. */
  isShown: boolean;
};

/**
 * The changes (mutations) of one kind of data that are on their way. What was loaded before one of them was made must not take
 * its place on the screen: it is refetched once that is through.
 */
export class RunningChanges {
  readonly #news: News;
  /** How many are waited for. */
  readonly #awaited = new BehaviorSubject(0);
  /** How many loads are on their way. */
  readonly #loading = new BehaviorSubject(0);
  #begun = 0;
  /** Counts up whenever what is being loaded may be stale on arrival. */
  #turns = 0;
  /** The number of the newest that was made. */
  #newest = 0;

  /** Whether a change was one of these. Two sources of the same data share them. */
  readonly includes = ({ scope }: Change) => scope === this;

  constructor(news: News) {
    this.#news = news;
  }

  /** Follows a change to its end, and invalidates what it may have changed. */
  follow = <T>(change: Observable<T>, { isWaitedFor, isShown }: Follows): Observable<T> =>
    defer(() => {
      const number = ++this.#begun;
      const waiting = isWaitedFor ? this.#wait() : undefined;
      const shownSince = isShown ? this.#news.timestamp() : undefined;
      // What is shown by itself, such as rows in a new order, is in no other form.
      if (isWaitedFor && !isShown) this.#news.noteSent(this);
      let isLate = false;
      const end = (error?: unknown) => {
        isLate = !error && !!waiting?.closed;
        this.#turns++;
        waiting?.unsubscribe();
        // Others may have changed something that is refused therefore, whatever that is, or an earlier attempt was made.
        if (error instanceof RefusalException) return this.#news.invalidate();
        if (error instanceof NoAnswerException) return this.#news.invalidate(this);
        if (error) return; // nothing was done
        // An answer that comes after that of a later change doesn't tell which of them came last.
        if (number < this.#newest) return this.#news.invalidate(this);
        this.#newest = number;
        this.#news.invalidated.next({ scope: this, shownSince });
      };
      return change.pipe(
        tap({ next: () => end(), error: end }),
        finalize(() => {
          waiting?.unsubscribe();
          // What was loaded since may be without it. What it has given back is shown by now.
          if (isLate) this.#news.invalidate(this);
        }),
      );
    });

  /** Lets what is loaded wait for a change, though no longer than anybody is kept waiting. */
  #wait() {
    const count = (by: number) => this.#awaited.next(this.#awaited.value + by);
    count(1);
    const waiting = new Subscription(() => count(-1));
    const patience = setTimeout(() => {
      this.#turns++;
      waiting.unsubscribe();
    }, PATIENCE);
    waiting.add(() => clearTimeout(patience));
    return waiting;
  }

  /** Emits once, as soon as none of the data are being loaded. */
  readonly whenLoaded = defer(() => this.#loading.pipe(first((count) => !count)));

  /** Loads something, and again for as long as the answer may be older than a change. */
  settled = <T>(load: Observable<T>): Observable<T> =>
    defer(() => {
      const turn = this.#turns;
      this.#loading.next(this.#loading.value + 1);
      return load.pipe(
        switchMap((answer) =>
          this.#awaited.pipe(
            first((count) => !count),
            switchMap(() => (this.#turns === turn ? of(answer) : this.settled(load))),
          ),
        ),
        finalize(() => this.#loading.next(this.#loading.value - 1)),
      );
    });
}
