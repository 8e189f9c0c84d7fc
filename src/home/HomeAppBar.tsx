import Menu from '@mui/icons-material/Menu';
import Notifications from '@mui/icons-material/NotificationsNone';
import { useBaseState } from '../base/useBaseState.ts';
import { useShared } from '../base/useLogin.ts';
import { HandleOrderCountBloc } from '../store/order/HandleOrderCountBloc.ts';
import { useStream } from '../toolkit/streams.ts';
import { ContactUsButton } from '../widget/ContactUsButton.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { ToolbarButton } from '../widget/ToolbarButton.tsx';

/** Leads to everything that isn't about the business, also when that can't be loaded. */
export function HomeAppBar() {
  const { config, translate, navigateNamed } = useBaseState();
  const counter = useShared(HandleOrderCountBloc);
  const unread = useStream(counter.unreadNotifications);
  const openNotifications = async () => {
    await navigateNamed('/notifications');
    counter.getNotificationList();
  };
  return (
    <DravikAppBar
      title={config.appName}
      leading={<ToolbarButton label={translate('account')} icon={<Menu />} onTap={() => void navigateNamed('/more')} />}
      actions={
        <>
          <ContactUsButton />
          <ToolbarButton
            label={translate('notifications') + (unread ? ` (${unread})` : '')}
            icon={<Notifications />}
            hasDot={unread > 0}
            onTap={openNotifications}
          />
        </>
      }
    />
  );
}
