import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import { formatUtcDate } from '../../toolkit/formats.ts';
import { ReminderGraphQlEntity, ReminderGraphQlEntityMapper, type Reminder } from './Reminder.ts';
import { ReminderUiStateManager } from './ReminderRepo.ts';

const reminderValues = (reminder?: Reminder) => ({
  contact: reminder?.contact ?? null,
  title: reminder?.title ?? '',
  description: reminder?.description ?? '',
  remindAt: reminder?.remindAt ?? null,
});

/** What is known of a reminder before it is loaded. */
const onlyWithId = (id: string) => ReminderGraphQlEntityMapper.map(ReminderGraphQlEntity.fromJson({ id }));

export class AddReminderBloc extends EditorBloc<Reminder, ReturnType<typeof reminderValues>> {
  constructor(login: LoginModule, id?: string) {
    const reminders = login.get(ReminderUiStateManager);
    super(login.app, {
      item: id ? onlyWithId(id) : undefined,
      load: (reminder) => reminders.getReminderDetail(reminder.id),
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
      save: (values) => reminders.addReminder({ ...values, id, remindAt: values.remindAt! }),
      move: (reminder) => reminders.deleteReminder(reminder.id),
      event: 'REMINDER',
      properties: ({ contact, title, description, remindAt, ...reminder }) => ({
        reminder_id: reminder.id,
        contact: contact?.name ?? '',
        title,
        description,
        remindAt: formatUtcDate(remindAt, 'dd/MM/yyyy hh:mm a'),
      }),
    });
  }
}
