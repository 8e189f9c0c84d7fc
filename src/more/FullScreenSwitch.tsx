import Notifications from '@mui/icons-material/NotificationsOutlined';
import Settings from '@mui/icons-material/Settings';
import { Box, Divider, IconButton, Typography } from '@mui/material';
import { useBaseState } from '../base/useBaseState.ts';
import { useUiState } from '../base/useUiState.ts';
import { useStream } from '../toolkit/streams.ts';
import { useConfirmationDialog } from '../widget/AppDialog.tsx';
import { CustomSwitch } from '../widget/toggles.tsx';
import type { MorePageBloc } from './MorePageBloc.ts';

/** Lets new orders fill the screen, where the phone allows it. */
export function FullScreenSwitch({ bloc }: { bloc: MorePageBloc }) {
  const { config, translate, showSnackBar } = useBaseState();
  const isFullScreen = useStream(bloc.isFullScreen);
  const hasOwnSetting = useStream(bloc.hasOwnSetting);
  const confirm = useConfirmationDialog();
  useUiState(bloc.switching.states, (isOn) => {
    if (isOn === null) return;
    showSnackBar(translate(isOn ? 'full_screen_notifications_enabled' : 'full_screen_notifications_disabled'));
  });
  const explain = () =>
    confirm('permission_required', 'more_text_full_screencommon_text_enable_permission', 'open_settings');
  return (
    <>
      <Box sx={rowStyle}>
        <Notifications />
        <Box sx={{ flex: 1 }}>
          {translate('full_screen_notifications')}
          <Typography variant="caption" component="p" sx={{ mt: '4px' }}>
            {translate('more_text_full_screen_notification')}
          </Typography>
        </Box>
        <CustomSwitch
          value={isFullScreen}
          onToggle={(isOn) => bloc.switching.start({ isOn, explain })}
          label={translate('full_screen_notifications')}
        />
      </Box>
      {hasOwnSetting && (
        <>
          <Divider />
          <Box sx={{ ...rowStyle, fontSize: 12 }}>
            <Box sx={{ flex: 1 }}>{translate('more_text_device_notification')}</Box>
            <IconButton
              aria-label={translate('open_settings')}
              onClick={() => void config.phone.fullScreen.openSettings()}
            >
              <Settings />
            </IconButton>
          </Box>
        </>
      )}
    </>
  );
}

const rowStyle = { display: 'flex', alignItems: 'center', gap: '17px', px: 2, py: '12px', color: 'text.secondary' };
