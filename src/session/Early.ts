import { shareReplay, tap, type Observable } from 'rxjs';
import { isSame, type Session } from './SessionRepo.ts';

/** An answer that is asked for before the page is there that needs it. Whoever asks next takes it over. */
export class Early<T> {
  #asked?: { readonly session: Session; readonly answer: Observable<T> };

  ask(session: Session, load: Observable<T>) {
    const answer = load.pipe(tap({ error: this.forget }), shareReplay(1));
    this.#asked = { session, answer };
    return answer;
  }

  /** Gives it once, unless the session is another one by now. */
  take(session: Session) {
    const asked = this.#asked;
    this.forget();
    return asked && isSame(asked.session, session) ? asked.answer : undefined;
  }

  forget = () => void (this.#asked = undefined);
}
