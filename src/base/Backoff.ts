import { BehaviorSubject, defer, filter, merge, of, switchMap, take, timer } from 'rxjs';
import { readClocks, timeBetween } from '../toolkit/clocks.ts';
import { AppSingleton } from './AppModule.ts';

/**
 * The first pause takes so many seconds, and up to twice as many. Each that follows doubles that, up to the longest: after
 * that, even a slow service has brought everything within a minute.
 */
const FIRST = 5;
const LONGEST = 23;

/** What has waited isn't sent all at once, but within so many milliseconds: when the first fails, the others go on waiting. */
const SPREAD = 2000;

/** What waits for the end of a pause. */
type Waiting = 'failed' | 'all';

/**
 * Spares a service that is busy, down or out of reach. What has failed is tried again by itself only after a pause. When the
 * service says that it has too much to do, everything else waits as well, but for what the user starts. No two phones wait
 * for the same time, else all would be back at the same moment.
 */
export class Backoff extends AppSingleton {
  readonly #presence = this.app.config.phone.presence;
  /** The last pause: when it began, and how many milliseconds it takes for what has failed, and for everything else. */
  readonly #pause = new BehaviorSubject({ begun: readClocks(), failed: 0, all: 0 });
  /** How many pauses have followed each other. */
  #count = 0;

  begin() {
    this.#presence.cameOnline.subscribe(() => {
      this.#count = 0;
      this.#pause.next({ ...this.#pause.value, failed: this.#pause.value.all });
    });
  }

  #timeLeft = (waiting: Waiting) => this.#pause.value[waiting] - timeBetween(this.#pause.value.begun);

  /** To be called when a query has failed. A service that is busy may say for how many seconds it wants to be left alone. */
  pause = (waiting: Waiting, seconds = 0) => {
    if (this.#timeLeft(waiting) > seconds * 1000) return; // what was sent together fails together
    if (this.#timeLeft('failed') < -LONGEST * 1000) this.#count = 0;
    const least = Math.min(FIRST * 2 ** this.#count++, LONGEST);
    const time = (Math.max(least, seconds) + least * Math.random()) * 1000;
    this.#pause.next({ begun: readClocks(), failed: time, all: waiting === 'all' ? time : 0 });
  };

  /** Waits for the network, if there is none, but not for long: some phones say so long after it is back. */
  readonly whenOnline = defer(() =>
    this.#presence.isOnline() ? of(null) : merge(this.#presence.cameOnline, timer(3000)).pipe(take(1)),
  );

  /** Waits until somebody looks. */
  readonly whenInFront = defer(() =>
    this.#presence.isInFront() ? of(null) : this.#presence.cameToFront.pipe(take(1)),
  );

  /** Emits once, as soon as there is a network, the pause is over, and somebody looks. */
  #whenOver = (waiting: Waiting) =>
    this.whenOnline.pipe(
      switchMap(() => this.#pause),
      switchMap(() => (this.#timeLeft(waiting) > 0 ? timer(this.#timeLeft(waiting) + SPREAD * Math.random()) : of(0))),
      switchMap(() => this.whenInFront),
      take(1),
    );

  /** Emits once, as soon as something may be loaded that the user hasn't just asked for. */
  readonly whenFree = this.#whenOver('all');

  /** Emits when the user is back, or the network: what is stale may be refetched. */
  readonly isBack = merge(this.#presence.cameToFront, this.#presence.cameOnline).pipe(switchMap(() => this.whenFree));

  /** Emits when what has failed may work: then, too, and when a pause is over. */
  readonly mayWork = merge(
    this.#presence.cameToFront,
    this.#presence.cameOnline,
    this.#pause.pipe(filter(() => this.#timeLeft('failed') > 0)),
  ).pipe(switchMap(() => this.#whenOver('failed')));
}
