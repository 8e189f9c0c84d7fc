import {
  BehaviorSubject,
  catchError,
  distinctUntilChanged,
  EMPTY,
  filter,
  merge,
  of,
  share,
  Subject,
  switchMap,
  throttle,
  timer,
  type Observable,
} from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { Backoff } from '../../base/Backoff.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { News } from '../../base/News.ts';
import { OneSignalHelper } from '../../push/OneSignalHelper.ts';
import { NotificationsRepo } from '../../inbox/NotificationsRepo.ts';
import { readClocks, timeBetween } from '../../toolkit/clocks.ts';
import type { StoreData } from '../Store.ts';
import { OrderRepo } from './OrderRepo.ts';

/** New orders often come together: so many milliseconds after the first, the others are shown and counted at once. */
const RUSH = 10_000;

/** What was counted within so many milliseconds is still right, as far as the phone knows. */
const RECENT = 30_000;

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
    super(login);
    const { phone } = login.app.config;
    const { getOrdersCount, changes } = login.get(OrderRepo);
    const { getUnreadCount } = login.get(NotificationsRepo);
    const { invalidated, invalidationsOf } = login.get(News);
    const isThrough = timer(RUSH).pipe(switchMap(() => changes.whenLoaded));
    const backoff = login.app.get(Backoff);
    const ordersChanged = login.app.get(OneSignalHelper).ordersChanged.pipe(
      throttle(() => isThrough, { leading: true, trailing: true }),
      switchMap(() => backoff.whenInFront), // also when the service is busy: it has announced them itself
      share(),
    );
    this.listen(ordersChanged, () => invalidated.next({ scope: changes })); // lists show them, too
    const stores = this.#stores.pipe(distinctUntilChanged((old, { store }) => store.id === old.store.id));
    const changedOrders = merge(of(null), invalidationsOf(changes.includes), this.#again);
    const orders = stores.pipe(switchMap((store) => countsOf(() => getOrdersCount(store), changedOrders, backoff)));
    this.listen(orders, (count) => {
      this.orderCount.next(count);
      void phone.setBadge(count).catch(() => {});
    });
    const notifications = countsOf(getUnreadCount, merge(this.#inboxes, ordersChanged), backoff);
    this.listen(notifications, (count) => this.unreadNotifications.next(count));
  }

  /** Counts the open orders of the store that the user has chosen. */
  getOrderCount = (storeData: StoreData) => this.#stores.next(storeData);

  /** Counts them again. */
  countAgain = () => this.#again.next();

  /** Counts the unread notifications. */
  getNotificationList = () => this.#inboxes.next();
}

/** Counts something when that has changed, and when the user is back, unless it was counted just before. */
function countsOf(
  count: () => Observable<number>,
  changed: Observable<unknown>,
  { isBack, mayWork, whenFree }: Backoff,
) {
  let counted: ReturnType<typeof readClocks> | null = null;
  const whenOld = () => (counted ? timer(RECENT - timeBetween(counted)).pipe(switchMap(() => whenFree)) : EMPTY);
  const isOld = isBack.pipe(switchMap(whenOld));
  return merge(changed, isOld, mayWork.pipe(filter(() => !counted))).pipe(
    switchMap(() => {
      counted = readClocks();
      return count().pipe(
        catchError(() => {
          counted = null;
          return EMPTY;
        }),
      );
    }),
  );
}
