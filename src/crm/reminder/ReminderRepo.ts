import { LoginSingleton } from '../../base/AppModule.ts';
import { mapped, uiStatesOf } from '../../base/BaseUiState.ts';
import { done, needed, pagedMapper, pagedRecord, toInt } from '../../base/records.ts';
import type { CSContact } from '../../contacts/CSContact.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { ReminderGraphQlEntity, ReminderGraphQlEntityMapper } from './Reminder.ts';

export type GetRemindersRequest = { page: number };
export type AddReminderRequest = {
  id?: string;
  contact: CSContact | null;
  title: string;
  description: string;
  remindAt: Date;
};

const GetRemindersGraphQlResponse = pagedRecord(ReminderGraphQlEntity);

const ReminderGraphQlRequest = {
  getReminders: `
    query reminders($perPage: Int, $page: Int, $campaignId: Int!) {
      reminders(perPage: $perPage, page: $page, campaignId: $campaignId) { ${GetRemindersGraphQlResponse.selection} }
    }`,
  getReminderDetail: `
    query reminder($campaignId: Int!, $id: Int!, $notificationId: String) {
      reminder(campaignId: $campaignId, id: $id, notificationId: $notificationId) { ${ReminderGraphQlEntity.selection} }
    }`,
  addReminder: `
    mutation upsertReminder($campaignId: Int!, $id: Int, $title: String!, $description: String!, $remindAt: String!,
                            $contactId: Int!) {
      upsertReminder(campaignId: $campaignId, id: $id, contactId: $contactId,
                     input: { title: $title, description: $description, remindAt: $remindAt }) {
        ${ReminderGraphQlEntity.selection}
      }
    }`,
  deleteReminder: `
    mutation deleteReminder($campaignId: Int!, $id: Int!) {
      deleteReminder(campaignId: $campaignId, id: $id)
    }`,
};

class ReminderGraphQlSource extends GraphQlSource {
  getReminders = ({ page }: GetRemindersRequest) =>
    this.query(ReminderGraphQlRequest.getReminders, { page, perPage: 15 }, GetRemindersGraphQlResponse);
  getReminderDetail = (id: string) =>
    this.query(
      ReminderGraphQlRequest.getReminderDetail,
      { id: toInt(id), notificationId: '' },
      needed(ReminderGraphQlEntity),
    );
  addReminder = ({ id, contact, remindAt, ...texts }: AddReminderRequest) =>
    this.mutate(
      ReminderGraphQlRequest.addReminder,
      {
        ...texts,
        id: toInt(id),
        contactId: toInt(contact?.id) ?? 0,
        remindAt: String(Math.floor(remindAt.getTime() / 1000)),
      },
      needed(ReminderGraphQlEntity),
    );
  deleteReminder = (id: string) => this.mutate(ReminderGraphQlRequest.deleteReminder, { id: toInt(id) }, done);
}

export class ReminderRepo extends LoginSingleton {
  readonly #source = this.login.get(ReminderGraphQlSource);
  getReminders = mapped(this.#source.getReminders, pagedMapper(ReminderGraphQlEntityMapper).map);
  getReminderDetail = mapped(this.#source.getReminderDetail, ReminderGraphQlEntityMapper.map);
  addReminder = mapped(this.#source.addReminder, ReminderGraphQlEntityMapper.map);
  deleteReminder = this.#source.deleteReminder;
}

export class ReminderUiStateManager extends uiStatesOf(ReminderRepo) {}
