import type { LoginModule } from '../../base/AppModule.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { soughtNumber } from '../../toolkit/numbers.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { HandleOrderCountBloc } from './HandleOrderCountBloc.ts';
import { getOrderDate, noFilter, type AppliedFilter, type Order } from './Order.ts';
import { OrderRepo } from './OrderRepo.ts';

type Options = {
  /** What the user looks for, where that is chosen above several lists. */
  main?: ListMainBloc<AppliedFilter>;
  /** Leaves only the orders of one contact. */
  contactId?: string;
};

/** The orders of a store. */
export class OrdersBloc extends ListBloc<Order, AppliedFilter> {
  /** Has the service make a file of all orders that the user looks for. */
  readonly askForExport;

  constructor(
    login: LoginModule,
    storeData: StoreData,
    { main = new ListMainBloc(noFilter), contactId }: Options = {},
  ) {
    const { getOrders, orderExport } = login.get(OrderRepo);
    /** "Today" is the day on which the first page was loaded, also for the pages that follow. */
    let now = login.app.config.now();
    const wanted = ({ search, filters: { duration, orderStatus, paymentStatus } } = main.sought.value) => ({
      ...storeVariables(storeData),
      search: soughtNumber(search),
      filters: {
        contactId,
        orderStatusId: orderStatus?.id,
        paymentStatusId: paymentStatus?.id,
        orderDate: getOrderDate(duration?.id, now),
      },
    });
    super(login, {
      main,
      kind: 'ORDER',
      load: ({ page, perPage, ...sought }) => {
        if (page === 1) now = login.app.config.now();
        return getOrders({ page, perPage, ...wanted(sought) });
      },
      searchFor: ({ orderId }) => orderId,
    });
    // Their number stands above those of the store.
    if (!contactId) this.listen(this.begins, login.get(HandleOrderCountBloc).countAgain);
    this.askForExport = () => orderExport(wanted());
  }
}
