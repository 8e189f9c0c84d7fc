import { done, pagedRecord, total } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { PAGE } from '../graphql/operations.ts';
import { NotificationsGraphQlEntity } from './Notifications.ts';

const OF_USER = { campaignId: 'Int!', userId: 'Int!' } as const;

/** The notifications of the user in the current business. */
export class NotificationsRepo extends GraphQlSource {
  readonly #count = this.asks('notifications', { ...OF_USER, ...PAGE, filters: { readAt: 'Boolean' } }, total);

  getNotificationsList = this.asks(
    'notifications',
    { ...OF_USER, ...PAGE, filters: { readAt: '= null' } },
    pagedRecord(NotificationsGraphQlEntity),
  );
  getUnreadCount = () => this.#count({ filters: { readAt: false }, perPage: 1, page: 1 });

  /** Marks one as read. */
  updateNotification = this.sends('updateNotification', { ...OF_USER, id: 'String!' }, done);
  /** Marks all as read. */
  updateNotifications = this.sends('updateNotifications', OF_USER, done);
}
