import { BehaviorSubject, defer, finalize, first, of, Subscription, switchMap, tap, type Observable } from 'rxjs';
import { NoAnswerException, RefusalException } from '../base/AppException.ts';
import type { Change, News } from '../base/News.ts';
import { PATIENCE } from '../toolkit/patience.ts';

type Follows = {
  /** Whether what is loaded meanwhile waits for it. */
  isWaitedFor: boolean;
  /** Whether what can be seen shows it by itself once it is made. */
  isShown: boolean;
};

/**
 * The changes to one kind of data that are on their way. What was loaded before one of them was made must not take its
 * place on the screen: it is loaded again once that is through.
 */
export class RunningChanges {
  readonly #news: News;
  /** How many are waited for. */
  readonly #awaited = new BehaviorSubject(0);
  #begun = 0;
  #ended = 0;
  /** The number of the newest that was made. */
  #newest = 0;

  /** Whether a change was one of these. Two sources of the same data share them. */
  readonly areThose = ({ data }: Change) => data === this;

  constructor(news: News) {
    this.#news = news;
  }

  /** Follows a change to its end, and tells of it. */
  follow = <T>(change: Observable<T>, { isWaitedFor, isShown }: Follows): Observable<T> =>
    defer(() => {
      const number = ++this.#begun;
      const waiting = isWaitedFor ? this.#wait() : undefined;
      const end = (error?: unknown) => {
        this.#ended++;
        waiting?.unsubscribe();
        // Others may have changed something that is refused therefore, or an earlier attempt was made after all.
        if (error instanceof NoAnswerException || error instanceof RefusalException) return this.#news.doubt(this);
        if (error) return; // it wasn't sent
        // An answer that comes after that of a later change doesn't tell which of them came last.
        if (number < this.#newest) return this.#news.doubtOrder(this);
        this.#newest = number;
        this.#news.changed.next({ data: this, isShown });
      };
      return change.pipe(
        tap({ next: () => end(), error: end }),
        finalize(() => waiting?.unsubscribe()),
      );
    });

  /** Lets what is loaded wait for a change, though no longer than anybody is kept waiting: then everything is old until its end. */
  #wait() {
    const count = (by: number) => this.#awaited.next(this.#awaited.value + by);
    count(1);
    let end = () => count(-1);
    const patience = setTimeout(() => {
      end();
      end = this.#news.beginOverdue();
    }, PATIENCE);
    return new Subscription(() => {
      clearTimeout(patience);
      end();
    });
  }

  /** Loads something, and again as long as the answer may be older than a change. */
  settled = <T>(load: Observable<T>): Observable<T> =>
    defer(() => {
      const ended = this.#ended;
      return load.pipe(
        switchMap((answer) =>
          this.#awaited.pipe(
            first((count) => !count),
            switchMap(() => (this.#ended === ended ? of(answer) : this.settled(load))),
          ),
        ),
      );
    });
}
