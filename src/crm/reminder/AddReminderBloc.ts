import { map } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import { formatUtcDate } from '../../toolkit/formats.ts';
import type { Reminder } from './Reminder.ts';
import { ReminderRepo } from './ReminderRepo.ts';

const reminderValues = (reminder?: Reminder) => ({
  contact: reminder?.contact ?? null,
  title: reminder?.title ?? '',
  description: reminder?.description ?? '',
  remindAt: reminder?.remindAt ?? null,
});

export class AddReminderBloc extends EditorBloc<Reminder, ReturnType<typeof reminderValues>> {
  constructor(login: LoginModule, id?: string) {
    const reminders = login.get(ReminderRepo);
    super(login, {
      load: id ? () => reminders.getReminderDetail({ id, notificationId: '' }) : undefined,
      values: reminderValues,
      checks: {
        contact: (contact) => (contact || id ? undefined : 'common_validation_contact'),
        title: required('common_validation_title'),
        description: required('common_validation_description'),
        remindAt: (moment) => {
          if (!moment) return 'reminder_validation_remind_at';
          return moment < login.app.config.now() ? 'common_validation_date_time' : undefined;
        },
      },
      untrimmed: ['title', 'description'],
      save: ({ contact, remindAt, ...texts }, edited) =>
        reminders
          .addReminder({
            id: edited?.id,
            contactId: contact?.id ?? 0,
            input: { ...texts, remindAt: String(Math.floor(remindAt!.getTime() / 1000)) },
          })
          // Its row goes on calling the contact as the list does.
          .pipe(map((saved) => ({ ...saved, contact: edited?.contact ?? saved.contact }))),
      move: (reminder) => reminders.deleteReminder({ id: reminder.id }),
      kind: 'REMINDER',
      properties: ({ contact, title, description, remindAt, ...reminder }) => ({
        reminder_id: Number(reminder.id),
        contact: contact?.name ?? '',
        title,
        description,
        remindAt: formatUtcDate(remindAt, 'dd/MM/yyyy hh:mm a'),
      }),
    });
  }
}
