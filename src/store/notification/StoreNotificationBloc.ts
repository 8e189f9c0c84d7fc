/*
 * Loads a store's notification settings and the credits left, and saves flipped switches. A saved
 * setting replaces the one with the same id in the loaded list, so the list needn't be fetched
 * again.
 */
import { concat, defer, map } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import type { Loaded } from '../../base/Loaded.ts';
import { SharedSwitches } from '../../base/SharedSwitches.ts';
import { SessionRepo } from '../../session/SessionRepo.ts';
import { UserRepo } from '../../user/UserRepo.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { StoreNotificationRepo, type StoreNotificationSettings } from './StoreNotificationRepo.ts';

/** Decides which events of a store send a message. */
export class StoreNotificationBloc extends BaseBloc {
  readonly settings: Loaded<readonly StoreNotificationSettings[]>;
  /** The credits that the business has left: first as the phone knows them, so that the page doesn't jump later. */
  readonly credits: Loaded<number | null | undefined>;
  readonly switches;

  constructor(login: LoginModule, storeData: StoreData) {
    super(login);
    const store = storeVariables(storeData);
    const { getNotificationSettings, updateNotification } = login.get(StoreNotificationRepo);
    // A setting's id is the service's key for the event, hence the renaming. Both channels are
    // sent, including the one that wasn't flipped.
    const save = ({ id: key, isWhatsappEnabled, isEmailEnabled }: StoreNotificationSettings) =>
      updateNotification({ ...store, key, isWhatsappEnabled, isEmailEnabled });
    // The store id in the name keeps the switches of different stores apart, since events have the
    // same keys in each.
    this.switches = login.get(SharedSwitches).of(`notifications of ${store.storeId}`, save);
    this.settings = this.keepsFresh(() => getNotificationSettings(store));
    this.listen(this.switches.saved, (saved) =>
      this.settings.change((all) => all.map((setting) => (setting.id === saved.id ? saved : setting))),
    );
    // Deferred, so that each refetch reads the session anew; it may be missing, and the credits
    // are then undefined until the user is loaded.
    const session = defer(() => login.app.get(SessionRepo).getSession());
    const user = login.get(UserRepo).getUserFullData({ useCache: false });
    this.credits = this.keepsFresh(() => concat(session, user).pipe(map((known) => known?.business.credits)));
  }
}
