import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc, type Loaded } from '../../base/BaseBloc.ts';
import { changes } from '../../base/changes.ts';
import type { UserFullData } from '../../user/User.ts';
import { UserUiStateManager } from '../../user/UserRepo.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { StoreNotificationUiStateManager, type StoreNotificationSettings } from './StoreNotificationRepo.ts';

/** Decides which events of a store send a message. */
export class StoreNotificationBloc extends BaseBloc {
  readonly settings: Loaded<readonly StoreNotificationSettings[]>;
  /** The business with the credits that it has left. */
  readonly fullData: Loaded<UserFullData>;
  readonly switches;

  constructor(login: LoginModule, storeData: StoreData) {
    super();
    const store = storeVariables(storeData);
    const { getNotificationSettings, updateNotification } = login.get(StoreNotificationUiStateManager);
    this.settings = this.loads(() => getNotificationSettings(store));
    this.fullData = this.keeps(() => login.get(UserUiStateManager).getUserFullData({ useCache: false }));
    this.switches = changes(
      ({ id: key, isWhatsappEnabled, isEmailEnabled }) =>
        updateNotification({ ...store, key, isWhatsappEnabled, isEmailEnabled }),
      this.#show,
    );
  }

  #show = (changed: StoreNotificationSettings) => {
    const { state } = this.settings;
    if (state.value.state !== 'completed') return;
    const data = state.value.data.map((setting) => (setting.id === changed.id ? changed : setting));
    state.next({ state: 'completed', data });
  };
}
