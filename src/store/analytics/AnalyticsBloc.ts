import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { getDateTimesFor } from '../../common/FilterHelper.ts';
import { OneSignalHelper } from '../../notification/OneSignalHelper.ts';
import { DashboardUiStateManager } from '../dashboard/DashboardRepo.ts';
import type { StoreData } from '../Store.ts';

/** The store's figures of this month. They are loaded anew when orders have come in. */
export class AnalyticsBloc extends BaseBloc {
  readonly dashboard;

  constructor(login: LoginModule, storeData: StoreData) {
    super();
    const { app } = login;
    const { getStoreAnalytics } = login.get(DashboardUiStateManager);
    this.dashboard = this.loads(() => getStoreAnalytics(storeData, getDateTimesFor('this_month', app.config.now())));
    this.listen(app.get(OneSignalHelper).ordersChanged, this.dashboard.reload);
  }
}
