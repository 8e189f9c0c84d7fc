import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ContactField } from '../../contacts/ContactField.tsx';
import type { Close } from '../../toolkit/Navigator.ts';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { PermissionWiseWidget } from '../../widget/PermissionWiseWidget.tsx';
import { AddReminderBloc } from './AddReminderBloc.ts';
import { CustomDateTimeField } from './CustomDateTimeField.tsx';
import type { Reminder } from './Reminder.ts';

type Props = { reminderId?: string; close: Close<Reminder> };

/** Adds a reminder, or edits the one with the given id. Closes with what was done. */
export const AddReminderPage = (props: Props) => (
  <PermissionWiseWidget module={props.reminderId ? 'REMINDER' : undefined} title="edit_reminder">
    <ReminderEditor {...props} />
  </PermissionWiseWidget>
);

function ReminderEditor({ reminderId, close }: Props) {
  const { config } = useBaseState(ScreenConstants.ADD_REMINDER_SCREEN);
  const bloc = useBloc((login) => new AddReminderBloc(login, reminderId));
  const today = config.now();
  return (
    <EditorView
      bloc={bloc}
      title={reminderId ? 'edit_reminder' : 'add_reminder'}
      actions={{ delete: ['delete_reminder', 'reminder_text_confirm_delete', 'yes', 'no'] }}
      close={close}
    >
      <ContactField form={bloc} name="contact" isFixed={!!reminderId} />
      <CustomFormTextField form={bloc} name="title" label="title" />
      <CustomFormTextField form={bloc} name="description" label="description" lines={5} />
      <CustomDateTimeField
        form={bloc}
        name="remindAt"
        label="remind_at"
        min={today}
        max={new Date(today.getFullYear() + 2, 0, 1)}
      />
    </EditorView>
  );
}
