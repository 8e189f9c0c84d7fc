/*
 * Loads the figures, best-selling products and top customers of a store for the chosen period.
 * Each of the three is a separate load made by the inherited loadsFor, which hands it the dates,
 * so one can fail without taking the others with it.
 */
import { forkJoin } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { DashboardRepo, durationOf } from './DashboardRepo.ts';
import { PeriodBloc } from './PeriodBloc.ts';

/** How a store sells. */
export class DashboardBloc extends PeriodBloc {
  /**
   * Holds a pair: the counters and the module that draws them. forkJoin delivers only when both
   * are there, so the graphs never lack their code; if either fails, the pair fails.
   */
  readonly counters;
  readonly topProducts;
  readonly topCustomers;

  constructor(login: LoginModule, storeData: StoreData) {
    super(login);
    const { getCounters } = login.get(DashboardRepo);
    const { getTopSellingProducts, getTopStoreCustomers } = login.get(DashboardRepo);
    const store = storeVariables(storeData);
    // The code of the graphs comes while the service answers.
    this.counters = this.loadsFor((dates) =>
      forkJoin([getCounters(storeData, dates), import('./TimeSeriesChart.tsx')]),
    );
    // The lists take the period as a duration made from the dates, while getCounters gets the
    // dates themselves.
    this.topProducts = this.loadsFor((dates) => getTopSellingProducts({ ...store, duration: durationOf(dates) }));
    this.topCustomers = this.loadsFor((dates) => getTopStoreCustomers({ ...store, duration: durationOf(dates) }));
  }
}
