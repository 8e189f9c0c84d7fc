import { done, flag, list, mapper, record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { STORE } from '../Store.ts';

/** The service may not say whether an event uses a channel; that goes back as it came. */
const channel = record({ isEnabled: flag });
const StoreNotificationGraphQlEntityMapper = mapper(
  record({ title: text, key: text, email: channel, whatsapp: channel }),
  ({ title, key, email, whatsapp }) => ({
    id: key,
    title,
    isEmailEnabled: email.isEnabled,
    isWhatsappEnabled: whatsapp.isEnabled,
  }),
);

/** Something that can happen in a store, and by which ways the service then tells about it. */
export type StoreNotificationSettings = ReturnType<typeof StoreNotificationGraphQlEntityMapper.map>;

type UpdateStoreNotificationSettingRequest = {
  storeId: number | null;
  key: string;
  isWhatsappEnabled: boolean | null;
  isEmailEnabled: boolean | null;
};

export class StoreNotificationRepo extends GraphQlSource {
  /** All events at once: there are no pages. */
  getNotificationSettings = this.asks(
    'notificationSettings',
    { ...STORE, page: '= 1', perPage: '= -1', category: '= "store"' },
    mapper(record({ data: list(StoreNotificationGraphQlEntityMapper) }), ({ data }) => data),
  );

  /** The service takes both switches of an event together. */
  updateNotification = (request: UpdateStoreNotificationSettingRequest) =>
    this.mutate(
      `mutation updateNotificationSetting($campaignId: Int!, $storeId: Int!, $key: String!, $isWhatsappEnabled: Boolean,
                                          $isEmailEnabled: Boolean) {
        updateNotificationSetting(campaignId: $campaignId, storeId: $storeId, category: "store", input: {
          key: $key, email: { isEnabled: $isEmailEnabled }, whatsapp: { isEnabled: $isWhatsappEnabled }
        }) { key }
      }`,
      request,
      done,
      { shown: 'before' },
    );
}
