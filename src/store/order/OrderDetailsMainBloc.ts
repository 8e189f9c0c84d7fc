import { BehaviorSubject, of, Subject, switchMap } from 'rxjs';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc, type Action, type Loaded } from '../../base/BaseBloc.ts';
import type { Changed } from '../../base/EditorBloc.ts';
import { HandleOrderCountBloc } from './HandleOrderCountBloc.ts';
import {
  orderVariables,
  toPartialData,
  type ChangedOrder,
  type Order,
  type OrderDetailsData,
  type OrderPartialData,
} from './Order.ts';
import { OrderUiStateManager } from './OrderRepo.ts';

/** Tells the open lists what became of an order in its own page, however that was opened. */
export class OrderChanges {
  readonly changed = new Subject<Changed<Order>>();
}

/** The order that a page is about, with all its tabs. */
export class OrderDetailsMainBloc extends BaseBloc {
  readonly details: Loaded<OrderDetailsData>;
  /** Whether there is also an invoice by the business's accounting. The order doesn't wait for that answer. */
  readonly isZohoInvoiceEnabled = new BehaviorSubject(false);
  readonly deleting: Action<OrderDetailsData, unknown>;
  /** Emits when there is no such order any more. */
  readonly deleted = new Subject<void>();
  readonly #changed: Subject<Changed<Order>>;

  constructor(login: LoginModule, partialData: OrderPartialData, isFromNotification: boolean) {
    super();
    const orders = login.get(OrderUiStateManager);
    const analytics = login.app.get(AnalyticsHelper);
    this.#changed = login.get(OrderChanges).changed;

    if (isFromNotification) this.listen(of(null), login.get(HandleOrderCountBloc).countAgain);
    const loaded = new Subject<OrderDetailsData>();
    const accounting = loaded.pipe(switchMap((order) => orders.isZohoInvoiceEnabled(orderVariables(order))));
    this.listen(accounting, (check) => {
      if (check.state === 'completed') this.isZohoInvoiceEnabled.next(check.data);
    });
    let toLoad = partialData;
    this.details = this.keeps(
      () => orders.getOrderDetails(toLoad),
      (order) => {
        toLoad = toPartialData(order, order.storeData);
        this.#changed.next({ item: order, done: 'saved' });
        loaded.next(order);
      },
    );
    // A notification may open it a second time, over this page.
    this.listen(this.#changed, ({ item, done }) => {
      const { value } = this.details.state;
      if (value.state !== 'completed' || value.data.id !== item.id) return;
      if (done === 'delete') this.deleted.next();
      else if (value.data !== item) this.details.state.next({ state: 'completed', data: { ...value.data, ...item } });
    });
    this.deleting = this.does(
      (order: OrderDetailsData) => orders.deleteOrder({ ...orderVariables(order), id: order.id }),
      (_done, order) => {
        analytics.track('ORDER_DELETED', { 'Order Id': order.id });
        this.#changed.next({ item: order, done: 'delete' });
      },
    );
  }

  /** Shows what a dialog has changed, if anything. */
  follow = async (changed: Promise<ChangedOrder | undefined>) => {
    const changes = await changed;
    if (!changes) return;
    this.show(changes);
    this.details.reload();
  };

  /** Shows a change wherever the order stands: on each tab, and in the lists. */
  show = (changes: ChangedOrder) => {
    const { value } = this.details.state;
    if (value.state !== 'completed') return;
    const order = { ...value.data, ...changes };
    this.details.state.next({ state: 'completed', data: order });
    this.#changed.next({ item: order, done: 'saved' });
  };
}
