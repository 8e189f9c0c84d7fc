import { BehaviorSubject, catchError, EMPTY, filter, map, of, Subject, switchMap, take, type Observable } from 'rxjs';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc, type Action } from '../../base/BaseBloc.ts';
import type { Loaded } from '../../base/Loaded.ts';
import { HandleOrderCountBloc } from './HandleOrderCountBloc.ts';
import {
  orderVariables,
  toPartialData,
  type ChangedOrder,
  type OrderDetailsData,
  type OrderPartialData,
  type OrderProduct,
} from './Order.ts';
import { OrderRepo } from './OrderRepo.ts';

/** The order that a page is about, with all its tabs. */
export class OrderDetailsMainBloc extends BaseBloc {
  readonly details: Loaded<OrderDetailsData>;
  /** What the order holds. It is loaded with the order as soon as a tab wants it. */
  readonly products = new BehaviorSubject<readonly OrderProduct[] | null>(null);
  /** Whether there is also an invoice by the business's accounting. The order doesn't wait for that answer. */
  readonly isZohoInvoiceEnabled = new BehaviorSubject(false);
  readonly deleting: Action<OrderDetailsData, unknown>;
  /** Emits when there is no such order any more. */
  readonly deleted = new Subject<void>();
  #hasProducts = false;

  constructor(login: LoginModule, partialData: OrderPartialData, isFromNotification: boolean) {
    super(login);
    const { getOrderDetails, getOrderItemProducts, deleteOrder, isZohoInvoiceEnabled } = login.get(OrderRepo);
    const analytics = login.app.get(AnalyticsHelper);

    if (isFromNotification) this.listen(of(null), login.get(HandleOrderCountBloc).countAgain);
    const loaded = new Subject<OrderDetailsData>();
    const accounting = loaded.pipe(
      switchMap((order) => isZohoInvoiceEnabled(orderVariables(order)).pipe(catchError(() => EMPTY))),
    );
    this.listen(accounting, (isEnabled) => this.isZohoInvoiceEnabled.next(isEnabled));
    let toLoad = partialData;
    const load = (): Observable<OrderDetailsData> => {
      const { value } = this.details.state;
      if (!this.#hasProducts || value.state !== 'completed') return getOrderDetails(toLoad);
      return getOrderItemProducts(value.data).pipe(
        map(({ products, order }) => {
          this.products.next(products);
          return order;
        }),
      );
    };
    this.details = this.keepsFresh(load, {
      onCompleted: (order) => {
        toLoad = toPartialData(order, order.storeData);
        this.#tell(order, order);
        loaded.next(order);
      },
    });
    // A link opens an order of any shop, also a swindler's. The service tells strangers when they ask for it by its id.
    const isLoaded = this.details.latest.pipe(filter(({ state }) => state === 'completed'));
    if ('shareHash' in partialData) this.listen(isLoaded.pipe(take(1)), this.details.refetch);
    // A notification may open it a second time, over this page.
    this.hears('ORDER', ({ ids, done, now }) => {
      const { value } = this.details.state;
      if (value.state !== 'completed' || !ids.includes(value.data.id)) return;
      if (done === 'delete') this.deleted.next();
      else this.details.change((order) => ({ ...order, ...now }));
    });
    this.deleting = this.does(
      (order: OrderDetailsData) => deleteOrder({ ...orderVariables(order), id: order.id }),
      (_done, { id }) => {
        analytics.track('ORDER_DELETED', { 'Order Id': id });
        this.tell({ kind: 'ORDER', ids: [id], done: 'delete' });
        this.deleted.next();
      },
    );
  }

  /** Also loads what the order holds, from now on. */
  loadProducts = () => {
    this.#hasProducts = true;
    this.details.refetch();
  };

  /** Shows what a dialog has changed, if anything, wherever the order stands. */
  follow = async (order: OrderDetailsData, changed: Promise<ChangedOrder | undefined>) => {
    const changes = await changed;
    if (!changes) return;
    this.details.change((before) => ({ ...before, ...changes }));
    this.#tell(order, changes);
  };

  #tell = ({ id }: OrderDetailsData, now: ChangedOrder) => this.tell({ kind: 'ORDER', ids: [id], done: 'saved', now });
}
