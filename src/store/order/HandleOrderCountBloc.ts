import { BehaviorSubject, combineLatest, filter, merge, startWith, Subject, switchMap } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { News } from '../../base/News.ts';
import { OneSignalHelper } from '../../notification/OneSignalHelper.ts';
import { NotificationsUiStateManager } from '../../notifications/NotificationsRepo.ts';
import { cameToFront } from '../../toolkit/streams.ts';
import type { StoreData } from '../Store.ts';
import { OrderRepo, OrderUiStateManager } from './OrderRepo.ts';

/**
 * How much waits for the user. Several pages show these numbers and ask for them anew; new and changed orders do so, too,
 * and whoever comes back to the application. A failure changes none.
 */
export class HandleOrderCountBloc extends BaseBloc {
  /** The open orders, whose number also stands on the application's icon. */
  readonly orderCount = new BehaviorSubject(0);
  readonly unreadNotifications = new BehaviorSubject(0);
  readonly #stores = new Subject<StoreData>();
  readonly #again = new Subject<void>();
  readonly #inboxes = new Subject<void>();

  constructor(login: LoginModule) {
    super();
    const { phone } = login.app.config;
    const { getOrdersCount } = login.get(OrderUiStateManager);
    const { getUnreadCount } = login.get(NotificationsUiStateManager);
    const { ordersChanged } = login.app.get(OneSignalHelper);
    const { changes } = login.get(OrderRepo);
    const changed = login.get(News).changed.pipe(filter(({ data }) => data === changes));
    const again = merge(ordersChanged, cameToFront, changed, this.#again);
    const stores = combineLatest([this.#stores, again.pipe(startWith(undefined))]);
    this.listen(stores.pipe(switchMap(([store]) => getOrdersCount(store))), (count) => {
      if (count.state !== 'completed') return;
      this.orderCount.next(count.data);
      void phone.setBadge(count.data).catch(() => {});
    });
    this.listen(merge(this.#inboxes, ordersChanged, cameToFront).pipe(switchMap(getUnreadCount)), (count) => {
      if (count.state === 'completed') this.unreadNotifications.next(count.data);
    });
  }

  /** Counts the open orders of the store that the user has chosen. */
  getOrderCount = (storeData: StoreData) => this.#stores.next(storeData);

  /** Counts them again. */
  countAgain = () => this.#again.next();

  /** Counts the unread notifications. */
  getNotificationList = () => this.#inboxes.next();
}
