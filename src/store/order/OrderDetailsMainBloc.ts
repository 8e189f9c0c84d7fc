import { BehaviorSubject, Subject, switchMap } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc, type Loaded } from '../../base/BaseBloc.ts';
import { orderVariables, toPartialData, type OrderDetailsData, type OrderPartialData } from './Order.ts';
import { OrderUiStateManager } from './OrderRepo.ts';

/** The order that a page is about, with all its tabs. */
export class OrderDetailsMainBloc extends BaseBloc {
  readonly details: Loaded<OrderDetailsData>;
  /** The order as it is known, also while it is loaded again or can't be. */
  order: OrderDetailsData | undefined;
  readonly isZohoInvoiceEnabled = new BehaviorSubject(false);

  constructor(login: LoginModule, partialData: OrderPartialData) {
    super();
    const orders = login.get(OrderUiStateManager);
    const loaded = new Subject<OrderDetailsData>();
    this.details = this.loads(
      () => orders.getOrderDetails(this.order ? toPartialData(this.order, this.order.storeData) : partialData),
      (order) => {
        this.order = order;
        loaded.next(order);
      },
    );
    const checks = loaded.pipe(switchMap((order) => orders.isZohoInvoiceEnabled(orderVariables(order))));
    this.listen(checks, (check) => {
      if (check.state === 'completed') this.isZohoInvoiceEnabled.next(check.data);
    });
  }

  /** Shows a change wherever the order stands: on each tab, and in the list from which it was opened. */
  show = (changes: Partial<OrderDetailsData>) => {
    if (!this.order) return;
    this.order = { ...this.order, ...changes };
    if (this.details.state.value.state === 'completed')
      this.details.state.next({ state: 'completed', data: this.order });
  };
}
