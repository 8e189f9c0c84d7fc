import { BehaviorSubject, defer, filter, of, race, switchMap, take, tap, timer, type Observable } from 'rxjs';
import { NoAnswerException, RefusalException } from '../base/AppException.ts';
import type { Change, News } from '../base/News.ts';
import { PATIENCE } from '../toolkit/patience.ts';

type Follows = {
  /** Whether what is loaded meanwhile waits for it. */
  isWaitedFor: boolean;
  /** Whether what can be seen shows it by itself once it is made. */
  isShown: boolean;
};

/** A change on its way: its place in the order in which they were sent, and until when others wait for it. */
type Running = { readonly number: number; readonly waitedUntil: number };

/**
 * The changes to one kind of data that are on their way. What was loaded before one of them was made must not take its
 * place on the screen: it is loaded again once that is through.
 */
export class RunningChanges {
  readonly #news: News;
  readonly #running = new BehaviorSubject<readonly Running[]>([]);
  #begun = 0;
  #ended = 0;
  /** The number of the newest that was made. */
  #newest = 0;

  /** Whether a change was one of these. Two sources of the same data share them. */
  readonly areThose = ({ data }: Change) => data === this;

  constructor(news: News) {
    this.#news = news;
    this.#noteThis();
  }

  /** Until the next doubt, a refusal tells nothing new. */
  #noteThis = () => this.#news.asks()([this]);

  /** Follows a change to its end, and tells of it. What is loaded meanwhile may wait for that. */
  follow = <T>(change: Observable<T>, { isWaitedFor, isShown }: Follows): Observable<T> =>
    defer(() => {
      const one: Running = {
        number: ++this.#begun,
        waitedUntil: isWaitedFor ? performance.now() + PATIENCE : 0,
      };
      this.#running.next([...this.#running.value, one]);
      const end = (error?: unknown) => {
        this.#ended++;
        this.#running.next(this.#running.value.filter((other) => other !== one));
        // An answer that comes after that of a later change doesn't tell which of them came last.
        if (error instanceof NoAnswerException || (!error && one.number < this.#newest)) return this.#news.doubt(this);
        // It may be refused because an earlier attempt, of which nothing was heard, was made after all.
        const isTold = !error || (error instanceof RefusalException && this.#news.isOld(this));
        if (isTold) this.#news.changed.next({ data: this, isShown: isShown && !error });
        if (error) return;
        this.#newest = one.number;
        this.#noteThis();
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
