import { BehaviorSubject, merge, of, Subject, switchMap } from 'rxjs';
import type { LoginModule } from '../../../base/AppModule.ts';
import { BaseBloc } from '../../../base/BaseBloc.ts';
import type { BaseUiState } from '../../../base/BaseUiState.ts';
import type { ChangedOrder, OrderDetailsData, OrderProduct } from '../Order.ts';
import { OrderUiStateManager } from '../OrderRepo.ts';

/** Takes what was loaded or changed of an order, and shows it in all tabs and lists. */
export type ShowOrder = (changes: ChangedOrder) => void;

/** The lines of an order. What the order comes to is loaded with them. */
export class OrderItemProductsBloc extends BaseBloc {
  readonly state = new BehaviorSubject<BaseUiState<unknown>>({ state: 'loading' });
  /** The lines as they were loaded last; they stay while they are loaded again. */
  readonly products = new BehaviorSubject<readonly OrderProduct[] | null>(null);
  readonly #loads = new Subject<void>();
  readonly #show: ShowOrder;

  constructor(login: LoginModule, order: OrderDetailsData, show: ShowOrder) {
    super();
    this.#show = show;
    const { getOrderItemProducts } = login.get(OrderUiStateManager);
    // This doesn't end with the page: the new total is still to be shown in the list to which the user goes back.
    this.#loads.pipe(switchMap(() => getOrderItemProducts(order))).subscribe((next) => {
      if (next.state === 'completed') {
        show(next.data.order);
        this.products.next(next.data.products);
      }
      this.state.next(next);
    });
    this.listen(merge(of(null), this.doubts), this.reload);
  }

  reload = () => this.#loads.next();

  /** Shows what a dialog or page has changed, if anything, and loads the rest. */
  follow = async (changed: Promise<ChangedOrder | undefined>) => {
    const changes = await changed;
    if (!changes) return;
    this.#show(changes);
    this.reload();
  };
}
