import nothing from '../../assets/images/ic_no_notification.svg';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useShared } from '../base/useLogin.ts';
import { useUiState } from '../base/useUiState.ts';
import { HandleOrderCountBloc } from '../store/order/HandleOrderCountBloc.ts';
import { useStream } from '../toolkit/streams.ts';
import { useConfirmationDialog } from '../widget/AppDialog.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { ListView, type RowActions } from '../widget/ListView.tsx';
import { ToolbarTextButton } from '../widget/ToolbarButton.tsx';
import { NotificationItemWidget } from './NotificationItemWidget.tsx';
import type { Notifications } from './Notifications.ts';
import { NotificationsBloc } from './NotificationsBloc.ts';

/** What the service has told the user about the current business. */
export function NotificationsPage() {
  const { translate } = useBaseState({ name: 'notification-page', className: 'NotificationPage' });
  const bloc = useBloc((login) => new NotificationsBloc(login));
  const unread = useStream(useShared(HandleOrderCountBloc).unreadNotifications);
  const confirm = useConfirmationDialog();
  useUiState(bloc.markingAll.states);
  const markAll = async () => {
    if (await confirm('are_you_sure', 'notification_text_mark_all_as_read', 'yes', 'no')) bloc.markingAll.start();
  };
  return (
    <>
      <DravikAppBar
        title={
          <span style={{ display: 'flex' }}>
            <span style={{ overflow: 'hidden', textOverflow: 'ellipsis' }}>{translate('notifications')}</span>
            {!!unread && <span style={{ whiteSpace: 'pre' }}> ({unread})</span>}
          </span>
        }
        actions={!!unread && <ToolbarTextButton label={translate('mark_all_as_read')} onTap={() => void markAll()} />}
      />
      <ListView
        bloc={bloc}
        row={notificationItem}
        open={bloc.open}
        empty={translate('no_notifications_found')}
        picture={nothing}
        rowHeight={100}
      />
    </>
  );
}

const notificationItem = (notification: Notifications, { onTap }: RowActions) => (
  <NotificationItemWidget notification={notification} onTap={onTap} />
);
