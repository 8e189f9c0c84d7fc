import { Box } from '@mui/material';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import { ListBloc } from '../base/ListBloc.ts';
import { ScreenConstants } from '../base/ScreenConstants.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useLogin } from '../base/useLogin.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { AppDialog } from '../widget/AppDialog.tsx';
import { ListPage } from '../widget/ListPage.tsx';
import { useLaunchURL } from '../widget/useLaunchURL.ts';
import type { CampaignUser } from './CampaignUser.ts';
import { UserRepo } from './UserRepo.ts';

/** The members of the business's team with their roles. */
export function UserList() {
  const { translate, showDialog } = useBaseState(ScreenConstants.INVITE_USER);
  const analytics = useLogin().app.get(AnalyticsHelper);
  const bloc = useBloc((login) => new ListBloc(login, { load: login.get(UserRepo).getCampaignUserList }));
  const add = () => {
    analytics.track('WEB_FEATURED_CLICKED', { Source: 'Popup', Feature: 'BUSINESS' });
    void showDialog(AddUserDialog);
  };
  return (
    <ListPage
      title={translate('users')}
      hasSearch={false}
      bloc={bloc}
      header={
        <Box sx={{ display: 'flex', px: 2, py: '12px', bgcolor: 'grey.100', fontSize: 14, fontWeight: 700 }}>
          <Box sx={{ flex: 3, pr: '12px' }}>{translate('email')}</Box>
          <Box sx={{ flex: 1 }}>{translate('role')}</Box>
        </Box>
      }
      row={userItem}
      empty={translate('no_data_found')}
      add={{ label: translate('add_user'), onTap: add }}
    />
  );
}

const userItem = ({ email, roles }: CampaignUser) => (
  <div style={{ display: 'flex', padding: '14px 16px', borderBottom: '1px solid var(--grey-100)', fontSize: 14 }}>
    <div style={{ flex: 3, minWidth: 0, overflowWrap: 'anywhere', paddingRight: 12 }}>{email}</div>
    <div style={{ flex: 1 }}>{roles.join(', ')}</div>
  </div>
);

/** Team members are added in the web application; this tells where to read about it. */
function AddUserDialog({ close }: { close: Close<undefined> }) {
  const { config, translate } = useBaseState();
  const launchURL = useLaunchURL();
  return (
    <AppDialog
      title={translate('add_user')}
      positiveText={translate('know_more')}
      close={(isPositive) => (isPositive ? void launchURL(config.rolesHelpUrl) : close())}
    >
      <Box sx={{ fontSize: 14, color: 'text.secondary' }}>
        {translate('common_text_feature_unavailable_on_mobile')}
        {translate('common_text_log_in_via_web')}
      </Box>
    </AppDialog>
  );
}
