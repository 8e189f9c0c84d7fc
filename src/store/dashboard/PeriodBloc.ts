import { BehaviorSubject, skip, type Observable } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import type { BaseUiState } from '../../base/BaseUiState.ts';
import type { Loaded } from '../../base/Loaded.ts';
import { getDateTimesFor, type FilterDates } from '../../common/FilterHelper.ts';
import type { Current } from '../../toolkit/streams.ts';
import { orderDurations } from '../order/Order.ts';

/** The periods that the user can choose. */
export const dashboardDurations = [...orderDurations, { id: 'custom', name: 'Custom' }] as const;

/** One of these periods, with the days that it had when it was asked for, or those that the user chose. */
export type DashboardFilter = FilterDates & { readonly duration: (typeof dashboardDurations)[number]['id'] };

/** A dashboard: everything on it belongs to one period. */
export abstract class PeriodBloc extends BaseBloc {
  readonly filter: BehaviorSubject<DashboardFilter>;
  /** Whether the whole dashboard is being refreshed. */
  readonly isRefreshing = new BehaviorSubject(false);
  readonly #states: Current<BaseUiState<unknown>>[] = [];
  readonly #renewed: (filter: DashboardFilter) => DashboardFilter;

  constructor(login: LoginModule) {
    super(login);
    // "Today" is another day when the page has been open overnight.
    this.#renewed = ({ duration, ...dates }) => ({
      duration,
      ...(duration === 'custom' ? dates : getDateTimesFor(duration, login.app.config.now())),
    });
    this.filter = new BehaviorSubject(this.#renewed({ duration: 'this_month', startDate: null, endDate: null }));
    /** Whether the period has other days by now. */
    const isDue = () => +this.#renewed(this.filter.value).startDate! !== +this.filter.value.startDate!;
    this.refetches({ refetch: this.refresh, requests: this.filter, isDue }, { invalidatedBy: null });
  }

  setDashboardFilter = (filter: DashboardFilter) => this.filter.next(this.#renewed(filter));

  refresh = () => {
    this.isRefreshing.next(true);
    this.setDashboardFilter(this.filter.value);
  };

  /** Loads something for the period, and again whenever that is chosen or refreshed. */
  protected loadsFor<T>(load: (dates: FilterDates) => Observable<T>): Loaded<T> {
    const loaded = this.keepsFresh(() => load(this.filter.value));
    this.#states.push(loaded.latest);
    this.listen(this.filter.pipe(skip(1)), loaded.reload);
    this.listen(loaded.latest, () => {
      if (this.#states.every(({ value }) => value.state !== 'loading')) this.isRefreshing.next(false);
    });
    return loaded;
  }
}
