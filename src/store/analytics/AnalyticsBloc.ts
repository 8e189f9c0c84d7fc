/*
 * Keeps the figures of one store for the current calendar month. The month is worked out inside
 * the loader, so each load asks for the month of that moment, and a change in the orders makes the
 * loaded figures out of date.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { getDateTimesFor } from '../../common/FilterHelper.ts';
import { DashboardRepo } from '../dashboard/DashboardRepo.ts';
import { OrderRepo } from '../order/OrderRepo.ts';
import type { StoreData } from '../Store.ts';

/** The store's figures of a month: the one in which they were loaded. Whatever happens to orders changes them. */
export class AnalyticsBloc extends BaseBloc {
  readonly dashboard;

  constructor(login: LoginModule, storeData: StoreData) {
    super(login);
    const { app } = login;
    const { getStoreAnalytics } = login.get(DashboardRepo);
    const thisMonth = () => getDateTimesFor('this_month', app.config.now());
    this.dashboard = this.keepsFresh(() => getStoreAnalytics(storeData, thisMonth()), {
      invalidatedBy: login.get(OrderRepo).changes.includes,
    });

    // After a night in the background it may be a new month. Unary plus compares the start dates
    // as milliseconds, since two Date objects are never identical.
    this.listen(app.config.phone.presence.cameToFront, () => {
      const { value } = this.dashboard.state;
      if (value.state === 'completed' && +value.data.period.startDate! !== +thisMonth().startDate!)
        this.dashboard.refetch();
    });
  }
}
