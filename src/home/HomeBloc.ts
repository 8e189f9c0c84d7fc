import { BehaviorSubject, first, firstValueFrom, from, map, race, timer } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc } from '../base/BaseBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import type { Business } from '../business/Business.ts';
import type { BusinessDomain } from '../business/domain/DomainRepo.ts';
import { CommonRepo } from '../common/CommonRepo.ts';
import { RolePermissions } from '../role_permission/RolePermissions.ts';
import { DashboardRepo } from '../store/dashboard/DashboardRepo.ts';
import { HandleOrderCountBloc } from '../store/order/HandleOrderCountBloc.ts';
import { noStore, type Store } from '../store/Store.ts';
import type { UserFullData } from '../user/User.ts';
import { UserRepo } from '../user/UserRepo.ts';
import { checkIfUpdateRequired } from './AppUpdateHelper.ts';

/** How long, in milliseconds, anything waits for the user's rights. Until they are known, all is allowed. */
const PATIENCE = 3000;

/** What the home page is about: the user, the business and its store. */
export class HomeBloc extends BaseBloc {
  readonly fullData: Loaded<UserFullData>;
  /** Completed as soon as the user's rights are known, or cannot be, or are late. */
  readonly rights: Loaded<void>;
  /** The link from a verification e-mail, until the address is verified. */
  readonly verificationUrl = new BehaviorSubject<string | null>(null);
  readonly #login: LoginModule;

  constructor(login: LoginModule) {
    super(login);
    this.#login = login;
    const { getUserFullData } = login.get(UserRepo);
    const counter = login.get(HandleOrderCountBloc);
    this.fullData = this.keepsFresh(() => getUserFullData({ useCache: false, triggerSegmentIdentify: true }), {
      onCompleted: ({ business, stores: [store = noStore] }) => {
        if (store.id) counter.getOrderCount({ business, store });
      },
      invalidatedBy: (change) => !change.shownSince && login.get(UserRepo).changes.includes(change),
    });
    this.listen(this.fullData.state.pipe(first(({ state }) => state === 'completed')), counter.getNotificationList);
    const showBusiness = (changed: object = {}) =>
      this.fullData.change((data) => ({ ...data, business: { ...data.business, ...changed } }));
    this.hears<Business>('BIZ_PROFILE', ({ now: { url: _changedElsewhere, ...profile } = {} }) =>
      showBusiness(profile),
    );
    this.hears<BusinessDomain>('DOMAIN', ({ now }) => now && showBusiness({ url: now.url }));
    const showStore = (now: Partial<Store>) =>
      this.fullData.change((data) => ({ ...data, stores: [{ ...noStore, ...data.stores[0], ...now }] }));
    this.hears<Store>('STORE_SETTINGS', ({ now }) => now && showStore(now));
    const roles = login.get(RolePermissions);
    const tooLate = timer(PATIENCE).pipe(map(() => {}));
    this.rights = this.loads(() => race(from(roles.getCampaignUser()), tooLate));
  }

  refresh = () => this.fullData.refetch();

  /** Whether the installed version is too old. When that can't be found out, it isn't. */
  isUpdateRequired = async () => {
    const { config } = this.#login.app;
    try {
      const { appVersion } = await config.phone.device();
      await firstValueFrom(this.#login.get(DashboardRepo).getAppVersionUpdate({ os: 'android', version: appVersion }));
      return await checkIfUpdateRequired(config, await firstValueFrom(this.#login.get(CommonRepo).getAppVersion({})));
    } catch {
      return false;
    }
  };
}
