import { concatMap, defer, EMPTY, filter, from, of, startWith, switchMap, take, type Observable } from 'rxjs';
import { AppSingleton } from '../base/AppModule.ts';
import { flag, numberText, number, record, text } from '../base/records.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { queue } from '../phone/queue.ts';

const SessionLocalEntity = record({
  token: text,
  user: record({ id: numberText, name: text, email: text, isKorrin: flag }),
  /** The current business: every request of the features is about this one. */
  business: record({ id: numberText, credits: number }),
});

/** What the phone keeps of a login. */
export type Session = ReturnType<typeof SessionLocalEntity.fromJson>;

/** Whether it is the same login, which works in the same business. */
export const isSame = (one: Session | null, other: Session | null) =>
  one?.token === other?.token && one?.business.id === other?.business.id;

/**
 * The session of what is shown, in whose name everything is sent. It is stored only for the next start: all tabs of a browser
 * share what is stored, so another one may have replaced that.
 */
export class SessionRepo extends AppSingleton {
  readonly #preferences = this.app.get(SharedPreferenceManager);
  /** No change is lost between the reading and the writing of another one. */
  readonly #inTurn = queue();
  #current?: Promise<Session | null>;

  getSession = () => (this.#current ??= this.#getStored());

  /** Emits once another tab has logged in or out, or has chosen another business. */
  readonly replaced = this.app.config.phone.preferences.changedElsewhere.pipe(
    startWith(null), // one may have done so while this one began
    concatMap(() => this.#inTurn(async () => isSame(await this.#getStored(), await this.getSession()))),
    filter((isShown) => !isShown),
    take(1),
  );

  /**
   * Loads something about the current business. An answer that arrives after another login or another choice of business
   * is dropped, and the load starts again. Ends without a value when nobody is logged in.
   */
  loadCurrent = <T>(load: (session: Session) => Observable<T>): Observable<T> =>
    defer(() => this.getSession()).pipe(
      switchMap((session) => {
        if (!session) return EMPTY;
        const ifCurrent = (data: T) =>
          from(this.getSession()).pipe(
            switchMap((current) => (isSame(current, session) ? of(data) : this.loadCurrent(load))),
          );
        return load(session).pipe(switchMap(ifCurrent));
      }),
    );

  saveSession = (session: Session) => this.#inTurn(() => this.#store(session, null));

  /**
   * Changes the user and the business of the session that `seen` was read from. Gives false, and changes nothing, when
   * somebody else has logged in or another business was chosen since.
   */
  updateSession = (seen: Session, changes: Partial<Omit<Session, 'token'>>) =>
    this.#inTurn(async () => {
      const stored = await this.#getStored();
      const isCurrent = isSame(stored, seen);
      if (isCurrent) await this.#store({ ...seen, ...changes }, stored);
      return isCurrent;
    });

  clearSession = () =>
    this.#inTurn(() => {
      this.#current = Promise.resolve(null);
      return this.#preferences.remove('session');
    });

  async #getStored(): Promise<Session | null> {
    try {
      const session = SessionLocalEntity.fromJson(await this.#preferences.get('session'));
      return session.token ? session : null;
    } catch {
      return null;
    }
  }

  /** What hasn't changed isn't written: another tab may choose another business at the same moment. */
  async #store(given: Session, stored: Session | null) {
    const session = SessionLocalEntity.fromJson(given);
    if (JSON.stringify(session) !== JSON.stringify(stored)) await this.#preferences.set('session', session);
    this.#current = Promise.resolve(session);
  }
}
