import { LoginSingleton } from '../base/AppModule.ts';
import { mapped, uiStatesOf } from '../base/BaseUiState.ts';
import { done, number, pagedMapper, pagedRecord, record, toInt } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import type { Session } from '../session/SessionRepo.ts';
import { NotificationsGraphQlEntity, NotificationsGraphQlEntityMapper } from './Notifications.ts';

export type GetNotificationsRequest = { readonly page: number };

const NotificationsGraphQlResponse = pagedRecord(NotificationsGraphQlEntity);
const UnreadGraphQlResponse = record({ pagination: record({ total: number }) });

const NotificationsGraphQlRequest = {
  getNotifications: `
    query notifications($campaignId: Int!, $userId: Int!, $perPage: Int, $page: Int) {
      notifications(campaignId: $campaignId, userId: $userId, perPage: $perPage, page: $page) {
        ${NotificationsGraphQlResponse.selection}
      }
    }`,
  getUnreadCount: `
    query unreadNotifications($campaignId: Int!, $userId: Int!) {
      notifications(campaignId: $campaignId, userId: $userId, filters: { readAt: false }, perPage: 1, page: 1) {
        ${UnreadGraphQlResponse.selection}
      }
    }`,
  updateNotification: `
    mutation updateNotification($campaignId: Int!, $userId: Int!, $id: String!) {
      updateNotification(campaignId: $campaignId, userId: $userId, id: $id)
    }`,
  updateNotifications: `
    mutation updateNotifications($campaignId: Int!, $userId: Int!) {
      updateNotifications(campaignId: $campaignId, userId: $userId)
    }`,
};

/** Notifications belong to one user of the business. */
const forUser =
  (variables: object = {}) =>
  (session: Session | null) => ({ userId: toInt(session?.user.id), ...variables });

class NotificationsGraphQlSource extends GraphQlSource {
  getNotificationsList = ({ page }: GetNotificationsRequest) =>
    this.query(
      NotificationsGraphQlRequest.getNotifications,
      forUser({ page, perPage: 15 }),
      NotificationsGraphQlResponse,
    );
  getUnreadCount = () => this.query(NotificationsGraphQlRequest.getUnreadCount, forUser(), UnreadGraphQlResponse);
  updateNotification = (id: string) =>
    this.mutate(NotificationsGraphQlRequest.updateNotification, forUser({ id }), done);
  updateNotifications = () => this.mutate(NotificationsGraphQlRequest.updateNotifications, forUser(), done);
}

/** The notifications of the user in the current business. */
export class NotificationsRepo extends LoginSingleton {
  readonly #source = this.login.get(NotificationsGraphQlSource);

  getNotificationsList = mapped(this.#source.getNotificationsList, pagedMapper(NotificationsGraphQlEntityMapper).map);
  getUnreadCount = mapped(this.#source.getUnreadCount, ({ pagination }) => pagination.total ?? 0);

  /** Marks one as read. */
  updateNotification = this.#source.updateNotification;
  /** Marks all as read. */
  updateNotifications = this.#source.updateNotifications;
}

export class NotificationsUiStateManager extends uiStatesOf(NotificationsRepo) {}
