import { Subject } from 'rxjs';
import { AppLocalizations } from '../base/AppLocalizations.ts';
import { AppSingleton } from '../base/AppModule.ts';
import { SessionRepo, type Session } from '../session/SessionRepo.ts';
import { GraphQlClient, type ChangeOptions } from './GraphQlClient.ts';

/** Emits when the service no longer accepts the session. */
export class SessionExpirationHelper extends AppSingleton {
  readonly expirationSubject = new Subject<void>();

  /** A late refusal of an earlier login must not end this one. */
  async refuse(session: Session | null) {
    const current = await this.app.get(SessionRepo).getSession();
    if (current && current.token === session?.token) this.expirationSubject.next();
  }
}

/** The endpoint for those who are logged in. */
export class AppGraphQlClient extends GraphQlClient {
  readonly #sessions = this.app.get(SessionRepo);
  protected readonly url = this.app.config.graphQlUrl;

  protected override getSession() {
    return this.#sessions.getSession();
  }

  protected offlineText() {
    return this.app.get(AppLocalizations).translate('common_text_internet_connection_issues');
  }

  protected override noAnswerText(_message: string, { makesNew }: ChangeOptions) {
    return this.app.get(AppLocalizations).translate(makesNew ? 'no_answer_look_first' : 'no_answer_try_again');
  }

  protected override onRefused(answer: string, session: Session | null) {
    if (/User not found|Token expired|Invalid token/.test(answer))
      void this.app.get(SessionExpirationHelper).refuse(session);
  }
}
