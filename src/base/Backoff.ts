import { BehaviorSubject, defer, filter, merge, of, switchMap, take, timer } from 'rxjs';
import { readClocks, timeBetween } from '../toolkit/clocks.ts';
import { AppSingleton } from './AppModule.ts';

/** The first pause takes so many seconds, and up to twice as many. Each that follows doubles that, up to the longest. */
const FIRST = 5;
const LONGEST = 30;

/**
 * Spares a service that is busy, down or out of reach: for a while, it is asked only for what the user starts. No two phones
 * wait for the same time, else all would be back at the same moment.
 */
export class Backoff extends AppSingleton {
  readonly #presence = this.app.config.phone.presence;
  /** The last pause: when it began, and how many milliseconds it takes. So many of them were asked for by the service. */
  readonly #pause = new BehaviorSubject({ begun: readClocks(), time: 0, asked: 0 });
  /** How many pauses have followed each other. */
  #count = 0;

  begin() {
    this.#presence.cameOnline.subscribe(() =>
      this.#pause.next({ ...this.#pause.value, time: this.#pause.value.asked }),
    );
  }

  #timeLeft = () => this.#pause.value.time - timeBetween(this.#pause.value.begun);

  /** To be called when the service can't answer. It may say for how many seconds it wants to be left alone. */
  pause = (seconds = 0) => {
    const asked = seconds * 1000;
    const left = this.#timeLeft();
    if (left > asked) return; // what was sent together fails together
    if (left < -LONGEST * 1000) this.#count = 0;
    const least = Math.min(FIRST * 2 ** this.#count++, LONGEST) * 1000;
    this.#pause.next({ begun: readClocks(), time: Math.max(least, asked) + least * Math.random(), asked });
  };

  /** Waits for the network, if there is none, but not for long: some phones say so long after it is back. */
  readonly whenOnline = defer(() =>
    this.#presence.isOnline() ? of(null) : merge(this.#presence.cameOnline, timer(3000)).pipe(take(1)),
  );

  /** Emits once, as soon as something may be loaded that the user hasn't just asked for. */
  readonly whenOver = this.whenOnline.pipe(
    switchMap(() => this.#pause),
    switchMap(() => (this.#timeLeft() > 0 ? timer(this.#timeLeft()) : of(0))),
    take(1),
  );

  /** Emits when what has failed may work: the user is back, or the network, or a pause is over. */
  readonly mayWork = merge(
    this.#presence.cameToFront,
    this.#presence.cameOnline,
    this.#pause.pipe(filter(() => this.#timeLeft() > 0)),
  ).pipe(
    switchMap(() => this.whenOver),
    filter(this.#presence.isInFront),
  );
}
