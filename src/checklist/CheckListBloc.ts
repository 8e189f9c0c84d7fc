import { BehaviorSubject, filter, from, map, takeUntil } from 'rxjs';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc } from '../base/BaseBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { DeepLinkHelper } from '../common/DeepLinkHelper.ts';
import { SessionRepo } from '../session/SessionRepo.ts';
import { OrderRepo } from '../store/order/OrderRepo.ts';
import { CheckListRepo, type CheckListData, type ItemData } from './CheckListRepo.ts';

/** The steps that are left to set up the store and the customer relations. */
export class CheckListBloc extends BaseBloc {
  readonly checkLists: Loaded<CheckListData>;
  /** Whether each list may have open steps, and so gets room. Until the service has told, that is as it was last time. */
  readonly mayBeOpen = new BehaviorSubject<Readonly<Partial<Record<keyof CheckListData, boolean>>>>({});
  readonly #login: LoginModule;

  constructor(login: LoginModule) {
    super(login);
    this.#login = login;
    const orders = login.get(OrderRepo).changes;
    this.checkLists = this.keepsFresh(login.get(CheckListRepo).getCheckList, {
      invalidatedBy: (change) => !change.shownSince && !orders.includes(change), // neither is a step
    });
    const preferences = login.app.get(SharedPreferenceManager);
    const sessions = login.app.get(SessionRepo);
    const key = sessions.getSession().then((session) => `open_steps_${session?.business.id}` as const);
    const known = this.checkLists.state.pipe(
      filter((now) => now.state === 'completed'),
      map(({ data }) => Object.fromEntries(Object.entries(data).map(([name, steps]) => [name, steps.length > 0]))),
    );
    const before = from(key.then((name) => preferences.get(name)));
    this.listen(before.pipe(takeUntil(known)), (open) => this.mayBeOpen.next(open ?? {}));
    this.listen(known, (open) => {
      this.mayBeOpen.next(open);
      void key.then((name) => preferences.set(name, open)).catch(() => {});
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
