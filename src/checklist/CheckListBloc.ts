import { BehaviorSubject } from 'rxjs';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc, type Loaded } from '../base/BaseBloc.ts';
import { DeepLinkHelper } from '../common/DeepLinkHelper.ts';
import { CheckListUiStateManager, type CheckListData, type ItemData } from './CheckListRepo.ts';

/** The steps that are left to set up the store and the customer relations. */
export class CheckListBloc extends BaseBloc {
  readonly checkLists: Loaded<CheckListData>;
  /** The steps as they were loaded last, also while that is done again. */
  readonly shown = new BehaviorSubject<CheckListData | undefined>(undefined);
  readonly #login: LoginModule;

  constructor(login: LoginModule) {
    super();
    this.#login = login;
    this.checkLists = this.loads(login.get(CheckListUiStateManager).getCheckList, (data) => this.shown.next(data));
  }

  /** Loads the steps anew. */
  getCheckList = () => this.checkLists.reload();

  /** Whether the title of one of the steps has a word in it. */
  mentions = (word: string) =>
    Object.values(this.shown.value ?? {})
      .flat()
      .some(({ title }) => title.toLowerCase().includes(word));

  /** Goes where the step is done. */
  open = ({ route, key }: ItemData, checklistId: string) => {
    const { app } = this.#login;
    app.get(DeepLinkHelper).handleCastovaDeepLink(`${app.config.webAppUrl}#${route}`);
    const event = { 'Checklist Id': checklistId, 'Checklist Item Id': key };
    if (key) app.get(AnalyticsHelper).track('CHECKLIST_ITEM_CLICKED', event);
  };
}
