import { Button, Stack } from '@mui/material';
import { useEffect, useEffectEvent } from 'react';
import { useLogin } from '../base/AppModule.ts';
import { useBaseState } from '../base/BaseState.ts';
import { AppReviewManager } from '../common/AppReviewManager.ts';
import { DeviceTokenHelper } from '../notification/DeviceTokenHelper.ts';
import { MyProfilePage } from '../user/MyProfilePage.tsx';
import { CustomRateDialog } from '../widget/CustomRateDialog.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';

/** Opens what exists. `isFromLogin` says that the user has just logged in. */
export function HomePage(_props: { isFromLogin: boolean }) {
  const { config, translate, navigate, navigateNamed, showDialog } = useBaseState({ name: 'home', className: 'Home' });
  const login = useLogin();
  const start = useEffectEvent(() => {
    const reviews = login.app.get(AppReviewManager);
    void reviews.requestReviewIfRequired(() => showDialog(CustomRateDialog)).catch(() => {});
    void login
      .get(DeviceTokenHelper)
      .updateTokenIfRequired()
      .catch(() => {});
  });
  useEffect(() => start(), []);
  return (
    <>
      <DravikAppBar title={config.appName} onBack="none" />
      <Stack spacing={2} sx={{ p: 2 }}>
        <Button variant="contained" onClick={() => navigateNamed('/changeLanguage')}>
          {translate('languages')}
        </Button>
        <Button onClick={() => navigate(MyProfilePage)}>{translate('my_profile')}</Button>
      </Stack>
    </>
  );
}
