import { BehaviorSubject, combineLatest, merge, startWith, Subject, switchMap } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { Doubts } from '../../base/Doubts.ts';
import { OneSignalHelper } from '../../notification/OneSignalHelper.ts';
import { NotificationsUiStateManager } from '../../notifications/NotificationsRepo.ts';
import type { StoreData } from '../Store.ts';
import { OrderUiStateManager } from './OrderRepo.ts';

/**
 * How much waits for the user. Several pages show these numbers and ask for them anew; new orders do so too. A failure
 * changes none.
 */
export class HandleOrderCountBloc extends BaseBloc {
  /** The open orders, whose number also stands on the application's icon. */
  readonly orderCount = new BehaviorSubject(0);
  readonly unreadNotifications = new BehaviorSubject(0);
  readonly #stores = new Subject<StoreData>();
  readonly #changes = new Subject<void>();
  readonly #inboxes = new Subject<void>();

  constructor(login: LoginModule) {
    super();
    const { phone } = login.app.config;
    const { getOrdersCount } = login.get(OrderUiStateManager);
    const { getUnreadCount } = login.get(NotificationsUiStateManager);
    const { ordersChanged } = login.app.get(OneSignalHelper);
    const changes = merge(ordersChanged, this.#changes, login.get(Doubts).raised);
    const stores = combineLatest([this.#stores, changes.pipe(startWith(undefined))]);
    this.listen(stores.pipe(switchMap(([store]) => getOrdersCount(store))), (count) => {
      if (count.state !== 'completed') return;
      this.orderCount.next(count.data);
      void phone.setBadge(count.data).catch(() => {});
    });
    this.listen(merge(this.#inboxes, ordersChanged).pipe(switchMap(getUnreadCount)), (count) => {
      if (count.state === 'completed') this.unreadNotifications.next(count.data);
    });
  }

  /** Counts the open orders of the store that the user has chosen. */
  getOrderCount = (storeData: StoreData) => this.#stores.next(storeData);

  /** Counts them again, after any order was changed: it may be one of another store. */
  countAgain = () => this.#changes.next();

  /** Counts the unread notifications. */
  getNotificationList = () => this.#inboxes.next();
}
