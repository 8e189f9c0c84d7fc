import { BehaviorSubject, from, switchMap, tap } from 'rxjs';
import { list, mapper, numberText, record, text } from '../base/records.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { Early } from '../session/Early.ts';
import { SessionRepo, type Session } from '../session/SessionRepo.ts';

const ItemGraphqlEntity = record({ id: numberText, title: text, route: text, icon: text, desc: text, key: text });
const SubCheckListGraphqlEntity = record({ items: list(ItemGraphqlEntity) });
const CheckListGraphqlEntityMapper = mapper(
  record({ storeCheckLists: SubCheckListGraphqlEntity, crmCheckLists: SubCheckListGraphqlEntity }),
  ({ storeCheckLists, crmCheckLists }) => ({
    storeCheckList: storeCheckLists.items,
    // A phone has no place for the browser's extension.
    crmCheckList: crmCheckLists.items.filter(({ key }) => key !== 'CHROME_EXT_INSTALL'),
  }),
);

/** An open step of the setup, and the page of the web application on which it is done. */
export type ItemData = ReturnType<typeof ItemGraphqlEntity.fromJson>;
export type CheckListData = ReturnType<typeof CheckListGraphqlEntityMapper.map>;

const openItems = (key: string) => `
  checklist(campaignId: $campaignId, key: "${key}", filters: { isComplete: false }) {
    ${SubCheckListGraphqlEntity.selection}
  }`;

/** What is still to be done to set up the store and the customer relations. */
export class CheckListRepo extends GraphQlSource {
  readonly #sessions = this.login.app.get(SessionRepo);
  readonly #preferences = this.login.app.get(SharedPreferenceManager);
  readonly #early = new Early<CheckListData>();
  /** Whether each list may have open steps, and so gets room. Until the service has told, that is as it was last time. */
  readonly mayBeOpen = new BehaviorSubject<Partial<Record<string, boolean>>>({});

  getCheckList = () =>
    this.#sessions.loadCurrent((session) =>
      from(this.#recall(session)).pipe(
        switchMap(() => this.#early.take(session) ?? this.#load()),
        tap((data) => this.#remember(session, data)),
      ),
    );

  /** Asks for it before the home page is there, so that it comes with the rest. */
  preload = () =>
    void this.#sessions
      .loadCurrent((session) => {
        void this.#recall(session);
        return this.#early.ask(session, this.#load());
      })
      .subscribe({ error: () => {} });

  async #recall({ business }: Session) {
    this.mayBeOpen.next((await this.#preferences.get(`open_steps_${business.id}`)) ?? {});
  }

  #remember({ business }: Session, data: CheckListData) {
    const open = Object.fromEntries(Object.entries(data).map(([name, steps]) => [name, steps.length > 0]));
    this.mayBeOpen.next(open);
    void this.#preferences.set(`open_steps_${business.id}`, open).catch(() => {}); // on a full phone, it stays as it was
  }

  #load = () =>
    this.queryAll(
      `query getChecklist($campaignId: Int!) {
        storeCheckLists: ${openItems('STORE_ONBOARDING')}
        crmCheckLists: ${openItems('CRM_ONBOARDING')}
      }`,
      {},
      CheckListGraphqlEntityMapper,
    );
}
