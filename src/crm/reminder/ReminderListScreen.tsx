import { ListBloc } from '../../base/ListBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { firstCapital, formatDate } from '../../toolkit/formats.ts';
import { ProfilePicture } from '../../widget/CustomImage.tsx';
import { ListPage } from '../../widget/ListPage.tsx';
import { lines } from '../../widget/lines.ts';
import { ListRow } from '../../widget/ListRow.tsx';
import type { RowActions } from '../../widget/ListView.tsx';
import { AddReminderPage } from './AddReminderPage.tsx';
import type { Reminder } from './Reminder.ts';
import { ReminderRepo } from './ReminderRepo.ts';

/** The reminders of the business. */
export function ReminderListScreen() {
  const { translate, navigate } = useBaseState(ScreenConstants.REMINDERS_LIST_SCREEN);
  const bloc = useBloc(
    (login) => new ListBloc(login, { kind: 'REMINDER', load: login.get(ReminderRepo).getReminders }),
  );
  return (
    <ListPage
      title={translate('reminders')}
      hasSearch={false}
      bloc={bloc}
      row={reminderItem}
      openEditor={(reminder) => navigate(AddReminderPage, { reminderId: reminder?.id })}
      missing={translate('reminders')}
      addLabel={translate('add_reminder')}
      rowHeight={100}
    />
  );
}

function reminderItem({ id, title, description, contact, remindAt }: Reminder, { onEdit }: RowActions) {
  const name = contact?.name || contact?.whatsAppName;
  const number = contact?.mobile.internationalFormat;
  return (
    <ListRow
      onTap={onEdit}
      leading={<ProfilePicture media={contact?.picture} name={firstCapital(name || '#')} />}
      title={name || number}
      subtitle={
        <>
          {number}
          <div className="list-row-title" style={{ ...lines(2), margin: '6px 0 2px', color: 'var(--text)' }}>
            {title}
          </div>
          <div style={lines(2)}>{description}</div>
          <div style={{ display: 'flex', gap: 12, marginTop: 6 }}>
            <span>#{id}</span>
            <span>{formatDate(remindAt, 'dd/MM/yyyy hh:mm a')}</span>
          </div>
        </>
      }
    />
  );
}
