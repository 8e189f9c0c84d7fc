import { defer, EMPTY, from, of, switchMap, type Observable } from 'rxjs';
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

/** The stored session. It is read anew for each use, so that a request never goes out for an earlier user. */
export class SessionRepo extends AppSingleton {
  readonly #preferences = this.app.get(SharedPreferenceManager);
  /** No change is lost between the reading and the writing of another one. */
  readonly #inTurn = queue();

  async getSession(): Promise<Session | null> {
    try {
      const session = SessionLocalEntity.fromJson(await this.#preferences.get('session'));
      return session.token ? session : null;
    } catch {
      return null;
    }
  }

  /** Whether the same login is still there, and works in the same business. */
  async isCurrent({ token, business }: Session) {
    const current = await this.getSession();
    return current?.token === token && current.business.id === business.id;
  }

  /**
   * Loads something about the current business. An answer that arrives after another login or another choice of business
   * is dropped, and the load starts again. Ends without a value when nobody is logged in.
   */
  loadCurrent = <T>(load: (session: Session) => Observable<T>): Observable<T> =>
    defer(() => this.getSession()).pipe(
      switchMap((session) => {
        if (!session) return EMPTY;
        const ifCurrent = (data: T) =>
          from(this.isCurrent(session)).pipe(switchMap((isCurrent) => (isCurrent ? of(data) : this.loadCurrent(load))));
        return load(session).pipe(switchMap(ifCurrent));
      }),
    );

  saveSession = (session: Session) =>
    this.#inTurn(() => this.#preferences.set('session', SessionLocalEntity.fromJson(session)));

  /**
   * Changes the user and the business of the session that `seen` was read from. Gives false, and changes nothing, when
   * somebody else has logged in or another business was chosen since.
   */
  updateSession = (seen: Session, changes: Partial<Omit<Session, 'token'>>) =>
    this.#inTurn(async () => {
      const isCurrent = await this.isCurrent(seen);
      if (isCurrent) await this.#preferences.set('session', SessionLocalEntity.fromJson({ ...seen, ...changes }));
      return isCurrent;
    });

  clearSession = () => this.#inTurn(() => this.#preferences.remove('session'));
}
