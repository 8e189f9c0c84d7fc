import { BehaviorSubject, of, Subject, switchMap, type Observable } from 'rxjs';
import type { AnalyticsEvent } from '../../base/AnalyticsEventHelper.ts';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc, type Action, type Loaded } from '../../base/BaseBloc.ts';
import type { BaseUiState } from '../../base/BaseUiState.ts';
import type { EventProperties } from '../../phone/Phone.ts';
import { HandleOrderCountBloc } from './HandleOrderCountBloc.ts';
import { orderVariables, toPartialData, type OrderDetailsData, type OrderPartialData } from './Order.ts';
import { OrderUiStateManager } from './OrderRepo.ts';

/** One thing about an order that the user has chosen anew. */
export type OrderChange = {
  readonly save: (order: ReturnType<typeof orderVariables>) => Observable<BaseUiState<unknown>>;
  /** What is different once it is saved. */
  readonly changes: Partial<OrderDetailsData>;
  readonly event: AnalyticsEvent;
  readonly properties: EventProperties;
};

/** The order that a page is about, with all its tabs. */
export class OrderDetailsMainBloc extends BaseBloc {
  readonly details: Loaded<OrderDetailsData>;
  /** The order as it is known, also while it is loaded again or can't be. */
  order: OrderDetailsData | undefined;
  /** Whether there is also an invoice by the business's accounting. The order doesn't wait for that answer. */
  readonly isZohoInvoiceEnabled = new BehaviorSubject(false);
  readonly changing: Action<OrderChange, unknown>;
  readonly deleting: Action<OrderDetailsData, unknown>;

  constructor(login: LoginModule, partialData: OrderPartialData, isFromNotification: boolean) {
    super();
    const orders = login.get(OrderUiStateManager);
    const counter = login.get(HandleOrderCountBloc);
    const analytics = login.app.get(AnalyticsHelper);

    if (isFromNotification) this.listen(of(null), counter.countAgain);
    const loaded = new Subject<OrderDetailsData>();
    const accounting = loaded.pipe(switchMap((order) => orders.isZohoInvoiceEnabled(orderVariables(order))));
    this.listen(accounting, (check) => {
      if (check.state === 'completed') this.isZohoInvoiceEnabled.next(check.data);
    });
    this.details = this.loads(
      () => orders.getOrderDetails(this.order ? toPartialData(this.order, this.order.storeData) : partialData),
      (order) => {
        this.order = order;
        loaded.next(order);
      },
    );
    this.changing = this.does(
      ({ save }: OrderChange) => save(orderVariables(this.order!)),
      (_done, { changes, event, properties }) => {
        analytics.track(event, { 'Order Id': this.order?.id, ...properties });
        this.show(changes);
        if (changes.orderStatus) counter.countAgain();
        this.details.reload();
      },
    );
    this.deleting = this.does(
      (order: OrderDetailsData) => orders.deleteOrder({ ...orderVariables(order), id: order.id }),
      (_done, { id }) => {
        analytics.track('ORDER_DELETED', { 'Order Id': id });
        counter.countAgain();
      },
    );
  }

  /** Shows a change wherever the order stands: on each tab, and in the list from which it was opened. */
  show = (changes: Partial<OrderDetailsData>) => {
    if (!this.order) return;
    this.order = { ...this.order, ...changes };
    if (this.details.state.value.state === 'completed')
      this.details.state.next({ state: 'completed', data: this.order });
  };
}
