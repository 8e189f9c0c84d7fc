import { map, of, switchMap, type Observable } from 'rxjs';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { AppException } from '../base/AppException.ts';
import { LoginSingleton } from '../base/AppModule.ts';
import { uiStatesOf } from '../base/BaseUiState.ts';
import { needed, pagedRecord, toInt } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { PAGE } from '../graphql/operations.ts';
import { SessionRepo, type Session } from '../session/SessionRepo.ts';
import { CampaignUserGraphQlEntityMapper } from './CampaignUser.ts';
import { userFullData, UserFullDataGraphQlEntity, UserGraphQlEntity, type UserFullData } from './User.ts';

type FullDataOptions = {
  /** The kept copy may answer. */
  useCache?: boolean;
  /** Tells the product analytics who the user is, also when the data are new. */
  triggerSegmentIdentify?: boolean;
};

/** The passwords are given only when the password is to be changed. */
export type UpdateUserRequest = { name: string; currentPassword?: string; password?: string };

const UserGraphQlRequests = {
  userDetail: `
    query GetUserDetail($campaignId: Int, $userId: Int!) {
      user(campaignId: $campaignId, id: $userId) { ${UserFullDataGraphQlEntity.selection} }
    }`,
  updateUser: `
    mutation updateUser($campaignId: Int!, $name: String, $currentPassword: String, $password: String) {
      updateUser(campaignId: $campaignId,
                 input: { name: $name, currentPassword: $currentPassword, password: $password }) {
        ${UserGraphQlEntity.selection}
      }
    }`,
};

class UserGraphQlSource extends GraphQlSource {
  getUserFullData = ({ user }: Session) =>
    this.query(UserGraphQlRequests.userDetail, { userId: toInt(user.id) }, UserFullDataGraphQlEntity);
  updateUserData = (request: UpdateUserRequest) =>
    this.mutate(UserGraphQlRequests.updateUser, request, needed(UserGraphQlEntity));
  getCampaignUserList = this.asks('campaignUsers', PAGE, pagedRecord(CampaignUserGraphQlEntityMapper));
}

/** The signed-in user. */
export class UserRepo extends LoginSingleton {
  readonly #source = this.login.get(UserGraphQlSource);
  readonly #sessions = this.login.app.get(SessionRepo);
  readonly #analytics = this.login.app.get(AnalyticsHelper);
  #kept: { data?: UserFullData } = {};

  /** The user with the current business and its stores. Ends without a value when nobody is logged in. */
  getUserFullData = ({ useCache = true, triggerSegmentIdentify = false }: FullDataOptions = {}) =>
    this.#sessions
      .loadCurrent((session) => {
        const { data } = this.#kept;
        const isUsable = useCache && !!data?.stores.length && data.business.id === session.business.id;
        const isIdentified = isUsable || triggerSegmentIdentify;
        return (isUsable ? of(data) : this.#load(session)).pipe(map((fullData) => ({ fullData, isIdentified })));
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
  }

  /** The kept copy and the session take the new name when the full data are loaded next. */
  updateUserData = this.#source.updateUserData;

  getCampaignUserList = this.#source.getCampaignUserList;

  #load(session: Session): Observable<UserFullData> {
    const kept = this.#kept; // replaced when the data are forgotten before they arrive
    return this.#source.getUserFullData(session).pipe(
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

export class UserUiStateManager extends uiStatesOf(UserRepo) {}
