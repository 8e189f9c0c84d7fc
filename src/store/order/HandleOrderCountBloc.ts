import {
  BehaviorSubject,
  catchError,
  combineLatest,
  distinctUntilChanged,
  EMPTY,
  merge,
  startWith,
  Subject,
  switchMap,
  type Observable,
} from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { Backoff } from '../../base/Backoff.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { News } from '../../base/News.ts';
import { OneSignalHelper } from '../../push/OneSignalHelper.ts';
import { NotificationsRepo } from '../../inbox/NotificationsRepo.ts';
import type { StoreData } from '../Store.ts';
import { OrderRepo } from './OrderRepo.ts';

/**
 * How much waits for the user. Several pages show these numbers and ask for them anew; new and changed orders do so, too,
 * and whoever comes back to the application. A failure changes none.
 */
export class HandleOrderCountBloc extends BaseBloc {
  /** The open orders, whose number also stands on the application's icon; null until they are counted. */
  readonly orderCount = new BehaviorSubject<number | null>(null);
  readonly unreadNotifications = new BehaviorSubject(0);
  readonly #stores = new Subject<StoreData>();
  readonly #again = new Subject<void>();
  readonly #inboxes = new Subject<void>();

  constructor(login: LoginModule) {
    super();
    const { phone } = login.app.config;
    const { getOrdersCount, changes } = login.get(OrderRepo);
    const { getUnreadCount } = login.get(NotificationsRepo);
    const { ordersChanged } = login.app.get(OneSignalHelper);
    const { mayWork } = login.app.get(Backoff);
    const { changed, touching } = login.get(News);
    this.listen(ordersChanged, () => changed.next({ data: changes })); // lists show them, too
    const again = merge(mayWork, touching(changes.areThose), this.#again);
    const chosen = this.#stores.pipe(distinctUntilChanged((old, { store }) => store.id === old.store.id));
    const stores = combineLatest([chosen, again.pipe(startWith(undefined))]);
    const ifKnown = <T>(count: Observable<T>) => count.pipe(catchError(() => EMPTY));
    this.listen(stores.pipe(switchMap(([store]) => ifKnown(getOrdersCount(store)))), (count) => {
      this.orderCount.next(count);
      void phone.setBadge(count).catch(() => {});
    });
    this.listen(
      merge(this.#inboxes, ordersChanged, mayWork).pipe(switchMap(() => ifKnown(getUnreadCount()))),
      (count) => this.unreadNotifications.next(count),
    );
  }

  /** Counts the open orders of the store that the user has chosen. */
  getOrderCount = (storeData: StoreData) => this.#stores.next(storeData);

  /** Counts them again. */
  countAgain = () => this.#again.next();

  /** Counts the unread notifications. */
  getNotificationList = () => this.#inboxes.next();
}
