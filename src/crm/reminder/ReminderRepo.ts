import { done, needed, pagedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { ReminderGraphQlEntityMapper, SavedReminder } from './Reminder.ts';

export class ReminderRepo extends GraphQlSource {
  getReminders = this.asks('reminders', PAGE, pagedRecord(ReminderGraphQlEntityMapper));
  getReminderDetail = this.asks(
    'reminder',
    { campaignId: 'Int!', id: 'Int!', notificationId: 'String' },
    needed(ReminderGraphQlEntityMapper),
  );
  addReminder = this.sends(
    'upsertReminder',
    {
      campaignId: 'Int!',
      id: 'Int',
      contactId: 'Int!',
      input: { title: 'String!', description: 'String!', remindAt: 'String!' },
    },
    needed(SavedReminder),
  );
  deleteReminder = this.sends('deleteReminder', { campaignId: 'Int!', id: 'Int!' }, done);
}
