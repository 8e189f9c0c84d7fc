import { BehaviorSubject, of, Subject, switchMap, type Observable } from 'rxjs';
import type { AnalyticsEvent } from '../../base/AnalyticsEventHelper.ts';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc, type Action, type Loaded } from '../../base/BaseBloc.ts';
import type { BaseUiState } from '../../base/BaseUiState.ts';
import type { Changed } from '../../base/EditorBloc.ts';
import type { EventProperties } from '../../phone/Phone.ts';
import { HandleOrderCountBloc } from './HandleOrderCountBloc.ts';
import { orderVariables, toPartialData, type Order, type OrderDetailsData, type OrderPartialData } from './Order.ts';
import { OrderUiStateManager } from './OrderRepo.ts';

/** Tells the open lists what became of an order in its own page, however that was opened. */
export class OrderChanges {
  readonly changed = new Subject<Changed<Order>>();
}

/** Something that is chosen anew for an order. */
export type OrderChoice = {
  readonly saving: Observable<BaseUiState<unknown>>;
  /** What is different in the order once it is saved. */
  readonly changes: Partial<OrderDetailsData>;
  readonly event: AnalyticsEvent;
  readonly properties: EventProperties;
};

/** The order that a page is about, with all its tabs. */
export class OrderDetailsMainBloc extends BaseBloc {
  readonly details: Loaded<OrderDetailsData>;
  /** Whether there is also an invoice by the business's accounting. The order doesn't wait for that answer. */
  readonly isZohoInvoiceEnabled = new BehaviorSubject(false);
  readonly choosing: Action<OrderChoice, unknown>;
  readonly deleting: Action<OrderDetailsData, unknown>;
  readonly #changed: Subject<Changed<Order>>;

  constructor(login: LoginModule, partialData: OrderPartialData, isFromNotification: boolean) {
    super();
    const orders = login.get(OrderUiStateManager);
    const { countAgain } = login.get(HandleOrderCountBloc);
    const analytics = login.app.get(AnalyticsHelper);
    this.#changed = login.get(OrderChanges).changed;

    if (isFromNotification) this.listen(of(null), countAgain);
    const loaded = new Subject<OrderDetailsData>();
    const accounting = loaded.pipe(switchMap((order) => orders.isZohoInvoiceEnabled(orderVariables(order))));
    this.listen(accounting, (check) => {
      if (check.state === 'completed') this.isZohoInvoiceEnabled.next(check.data);
    });
    let toLoad = partialData;
    this.details = this.loads(
      () => orders.getOrderDetails(toLoad),
      (order) => {
        toLoad = toPartialData(order, order.storeData);
        this.#changed.next({ item: order, done: 'saved' });
        loaded.next(order);
      },
    );
    this.choosing = this.does(
      ({ saving }: OrderChoice) => saving,
      (_done, { changes, event, properties }) => {
        analytics.track(event, properties);
        this.show(changes);
        if (changes.orderStatus) countAgain();
        this.details.reload();
      },
    );
    this.deleting = this.does(
      (order: OrderDetailsData) => orders.deleteOrder({ ...orderVariables(order), id: order.id }),
      (_done, order) => {
        analytics.track('ORDER_DELETED', { 'Order Id': order.id });
        this.#changed.next({ item: order, done: 'delete' });
        countAgain();
      },
    );
  }

  /** Shows a change wherever the order stands: on each tab, and in the lists. */
  show = (changes: Partial<OrderDetailsData>) => {
    const { value } = this.details.state;
    if (value.state !== 'completed') return;
    const order = { ...value.data, ...changes };
    this.details.state.next({ state: 'completed', data: order });
    this.#changed.next({ item: order, done: 'saved' });
  };
}
