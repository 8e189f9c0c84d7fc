import { catchError, defer, map, of, switchMap, tap, type Observable } from 'rxjs';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { AppException, NoAnswerException, RefusalException } from '../base/AppException.ts';
import { AppLocalizations } from '../base/AppLocalizations.ts';
import { needed, part, uncountedRecord } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { PAGE } from '../graphql/operations.ts';
import { Early } from '../session/Early.ts';
import { SessionRepo, type Session } from '../session/SessionRepo.ts';
import { CampaignUserGraphQlEntityMapper } from './CampaignUser.ts';
import { userFullData, UserFullDataGraphQlEntity, UserGraphQlEntity, type UserFullData } from './User.ts';

type FullDataOptions = {
  /** The kept copy may answer. */
  useCache?: boolean;
  /** Tells the product analytics who the user is, also when the data are new. */
  triggerSegmentIdentify?: boolean;
  /** Whoever asks next takes over this answer: it is asked for before the page is there that needs it. */
  isEarly?: boolean;
};

/** The passwords are given only when the password is to be changed. */
export type UpdateUserRequest = { name: string; currentPassword?: string; password?: string };

/** The signed-in user. */
export class UserRepo extends GraphQlSource {
  readonly #getUserFullData = this.asks('user', { campaignId: 'Int', id: 'Int!' }, UserFullDataGraphQlEntity);
  readonly #updateUser = this.sends(
    'updateUser',
    { campaignId: 'Int!', input: { name: 'String', currentPassword: 'String?', password: 'String?' } },
    needed(part(UserGraphQlEntity, 'id', 'name', 'email', 'uuid', 'verifiedAt')),
    { shown: 'after' }, // nothing else shows the name
  );
  readonly #sessions = this.login.app.get(SessionRepo);
  readonly #analytics = this.login.app.get(AnalyticsHelper);
  #kept: { data?: UserFullData } = {};
  readonly #early = new Early<UserFullData>();
  /** Whether the password may have been changed though nobody knows it. */
  #isUnsure = false;

  /** The user with the current business and its stores. Ends without a value when nobody is logged in. */
  getUserFullData = ({ useCache = true, triggerSegmentIdentify = false, isEarly = false }: FullDataOptions = {}) =>
    this.#sessions
      .loadCurrent((session) => {
        const { data } = this.#kept;
        const isUsable = useCache && !!data?.stores.length && data.business.id === session.business.id;
        const isIdentified = isUsable || triggerSegmentIdentify;
        return (isUsable ? of(data) : this.#ask(session, isEarly)).pipe(
          map((fullData) => ({ fullData, isIdentified })),
        );
      })
      .pipe(
        map(({ fullData, isIdentified }) => {
          if (isIdentified) this.#analytics.setIdentify(fullData);
          return fullData;
        }),
      );

  /** The data are loaded anew when they are next asked for, since the business has changed. */
  forgetFullData() {
    this.#kept = {};
    this.#early.forget();
  }

  /** The kept copy and the session take the new name when the full data are loaded next. */
  updateUserData = (input: UpdateUserRequest) => {
    const update = this.#updateUser({ input });
    return input.password === undefined ? update : this.#tellingOfEarlier(update);
  };

  getCampaignUserList = this.asks('campaignUsers', PAGE, uncountedRecord(CampaignUserGraphQlEntityMapper));

  /** When the current password is refused, it may be because an earlier change of it was made without an answer. */
  #tellingOfEarlier = <T>(update: Observable<T>) =>
    defer(() => {
      const wasUnsure = this.#isUnsure;
      this.#isUnsure = true;
      return update.pipe(
        tap(() => (this.#isUnsure = false)),
        catchError((error: unknown) => {
          if (!(error instanceof NoAnswerException)) this.#isUnsure = wasUnsure;
          if (!wasUnsure || !(error instanceof RefusalException)) throw error;
          const hint = this.login.app.get(AppLocalizations).translate('new_password_may_be_valid');
          const fields = Object.entries(error.fields).map(([name, message]) => [name, `${message} ${hint}`]);
          throw new RefusalException(`${error.message} ${hint}`, Object.fromEntries(fields));
        }),
      );
    });

  #ask(session: Session, isEarly: boolean) {
    const data = this.#early.take(session) ?? this.#load(session);
    return isEarly ? this.#early.ask(session, data) : data;
  }

  #load(session: Session): Observable<UserFullData> {
    const kept = this.#kept; // replaced when the data are forgotten before they arrive
    return this.#getUserFullData({ id: session.user.id }).pipe(
      switchMap(async (user) => {
        const data = userFullData(user, session.business.id);
        if (!data) throw new AppException('Failed to load data, try again');
        // On a full phone, the session stays as it was.
        await this.#sessions.updateSession(session, data).catch(() => {});
        kept.data = data;
        return data;
      }),
    );
  }
}
