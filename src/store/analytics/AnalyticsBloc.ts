import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc, type Loaded } from '../../base/BaseBloc.ts';
import { getDateTimesFor } from '../../common/FilterHelper.ts';
import { OneSignalHelper } from '../../notification/OneSignalHelper.ts';
import type { StoreDashBoardData } from '../dashboard/StoreDashBoardData.ts';
import type { StoreData } from '../Store.ts';
import { AnalyticsUiStateManager } from './AnalyticsRepo.ts';

/** The store's figures of this month. They are loaded anew when orders have come in. */
export class AnalyticsBloc extends BaseBloc {
  readonly dashboard: Loaded<StoreDashBoardData>;

  constructor(login: LoginModule, storeData: StoreData) {
    super();
    const { app } = login;
    const { getStoreAnalytics } = login.get(AnalyticsUiStateManager);
    this.dashboard = this.loads(() => getStoreAnalytics(storeData, getDateTimesFor('this_month', app.config.now())));
    this.listen(app.get(OneSignalHelper).ordersChanged, this.dashboard.reload);
  }
}
