import { list, mapper, numberText, record, text } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { Early } from '../session/Early.ts';
import { SessionRepo } from '../session/SessionRepo.ts';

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
  readonly #early = new Early<CheckListData>();

  getCheckList = () => this.#sessions.loadCurrent((session) => this.#early.take(session) ?? this.#load());

  /** Asks for it before the home page is there, so that it comes with the rest. */
  preload = () =>
    void this.#sessions.loadCurrent((session) => this.#early.ask(session, this.#load())).subscribe({ error: () => {} });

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
