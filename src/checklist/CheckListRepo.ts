import { list, mapper, numberText, record, text } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';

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
  getCheckList = () =>
    this.queryAll(
      `query getChecklist($campaignId: Int!) {
        storeCheckLists: ${openItems('STORE_ONBOARDING')}
        crmCheckLists: ${openItems('CRM_ONBOARDING')}
      }`,
      {},
      CheckListGraphqlEntityMapper,
    );
}
