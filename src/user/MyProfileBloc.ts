import { catchError, EMPTY, of, switchMap, tap, type Observable } from 'rxjs';
import { AuthRepo, type Erase } from '../auth/AuthRepo.ts';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc } from '../base/BaseBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import type { UserFullData } from './User.ts';
import { UserRepo } from './UserRepo.ts';

/** What the user can do with the account as a whole. Each of these operations ends the login on this phone. */
export class MyProfileBloc extends BaseBloc {
  readonly fullData: Loaded<UserFullData>;
  readonly #auth: AuthRepo;
  readonly #analytics: AnalyticsHelper;
  readonly #load: () => Observable<UserFullData>;

  constructor(login: LoginModule) {
    super(login);
    this.#auth = login.get(AuthRepo);
    this.#analytics = login.app.get(AnalyticsHelper);
    this.#load = () => login.get(UserRepo).getUserFullData({ useCache: false });
    this.fullData = this.loads(this.#load);
  }

  logout = ({ deleteToken = true } = {}) => {
    this.#analytics.track('LOGOUT');
    return this.#auth.logout({ deleteToken });
  };

  /** Erases the data of the current business. */
  wipeData = () => this.#erase(this.#auth.wipeData);

  deleteAccount = (reason: string, feedback: string) => {
    this.#analytics.track('ACCOUNT_DELETE_CLICKED');
    const track = () => this.#analytics.track('ACCOUNT_DELETED', { Reason: reason, Feedback: feedback });
    return this.#erase((business) => this.#auth.deleteAccount(business).pipe(tap(track)));
  };

  /** Ends without a value, and sends nothing, when the business can't be loaded. */
  #erase(erase: Erase) {
    const known = this.fullData.state.value;
    const data = known.state === 'completed' ? of(known.data) : this.#load().pipe(catchError(() => EMPTY));
    return data.pipe(
      switchMap(({ business }) => erase({ campaignId: business.id })),
      switchMap(() => this.logout({ deleteToken: false })),
    );
  }
}
