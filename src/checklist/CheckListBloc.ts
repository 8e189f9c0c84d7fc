import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc } from '../base/BaseBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import { DeepLinkHelper } from '../common/DeepLinkHelper.ts';
import { OrderRepo } from '../store/order/OrderRepo.ts';
import { CheckListRepo, type CheckListData, type ItemData } from './CheckListRepo.ts';

/** The steps that are left to set up the store and the customer relations. */
export class CheckListBloc extends BaseBloc {
  readonly checkLists: Loaded<CheckListData>;
  readonly #login: LoginModule;

  constructor(login: LoginModule) {
    super(login);
    this.#login = login;
    const orders = login.get(OrderRepo).changes;
    this.checkLists = this.keepsFresh(login.get(CheckListRepo).getCheckList, {
      invalidatedBy: (change) => !change.shownSince && !orders.includes(change), // neither is a step
    });
  }

  /** Goes where the step is done. */
  open = ({ route, key }: ItemData, checklistId: string) => {
    const { app } = this.#login;
    app.get(DeepLinkHelper).handleCastovaDeepLink(`${app.config.webAppUrl}#${route}`);
    const event = { 'Checklist Id': checklistId, 'Checklist Item Id': key };
    if (key) app.get(AnalyticsHelper).track('CHECKLIST_ITEM_CLICKED', event);
  };
}
