import {
  BehaviorSubject,
  catchError,
  defer,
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
    super();
    const { phone } = login.app.config;
    const { getOrdersCount, changes } = login.get(OrderRepo);
    const { getUnreadCount } = login.get(NotificationsRepo);
    const { changed, touching } = login.get(News);
    const isThrough = timer(RUSH).pipe(switchMap(() => changes.whenLoaded));
    const ordersChanged = login.app.get(OneSignalHelper).ordersChanged.pipe(
      throttle(() => isThrough, { leading: true, trailing: true }),
      share(),
    );
    this.listen(ordersChanged, () => changed.next({ data: changes })); // lists show them, too
    const counts = (count: () => Observable<number>, isOutdated: Observable<unknown>) =>
      countsAgain(count, isOutdated, login.app.get(Backoff));
    const stores = this.#stores.pipe(distinctUntilChanged((old, { store }) => store.id === old.store.id));
    const orders = stores.pipe(
      switchMap((store) => counts(() => getOrdersCount(store), merge(of(0), touching(changes.areThose), this.#again))),
    );
    this.listen(orders, (count) => {
      this.orderCount.next(count);
      void phone.setBadge(count).catch(() => {});
    });
    this.listen(counts(getUnreadCount, merge(this.#inboxes, ordersChanged)), (count) =>
      this.unreadNotifications.next(count),
    );
  }

  /** Counts the open orders of the store that the user has chosen. */
  getOrderCount = (storeData: StoreData) => this.#stores.next(storeData);

  /** Counts them again. */
  countAgain = () => this.#again.next();

  /** Counts the unread notifications. */
  getNotificationList = () => this.#inboxes.next();
}

/** Counts something when that has changed, and when the user is back, unless it was counted just before. */
function countsAgain(count: () => Observable<number>, isOutdated: Observable<unknown>, { mayWork, whenOver }: Backoff) {
  let counted: ReturnType<typeof readClocks> | null = null;
  const isOld = defer(() => timer(counted ? RECENT - timeBetween(counted) : 0));
  const isBack = mayWork.pipe(
    switchMap(() => isOld),
    filter(() => !document.hidden),
  );
  return merge(isOutdated, isBack).pipe(
    switchMap(() => whenOver),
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
