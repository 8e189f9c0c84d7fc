import { Button, Stack } from '@mui/material';
import { useEffect, useEffectEvent } from 'react';
import { AuthRepo } from '../auth/AuthRepo.ts';
import { useLogin, useShared } from '../base/AppModule.ts';
import { useBaseState } from '../base/BaseState.ts';
import { AppReviewManager } from '../common/AppReviewManager.ts';
import { DeviceTokenHelper } from '../notification/DeviceTokenHelper.ts';
import { CustomRateDialog } from '../widget/CustomRateDialog.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';

/** Opens what exists. `isFromLogin` says that the user has just logged in. */
export function HomePage(_props: { isFromLogin: boolean }) {
  const { config, translate, navigateNamed, pushNamedAndRemoveUntil, showDialog } = useBaseState({
    name: 'home',
    className: 'Home',
  });
  const auth = useShared(AuthRepo);
  const deviceTokens = useShared(DeviceTokenHelper);
  const reviews = useLogin().app.get(AppReviewManager);
  const start = useEffectEvent(() => {
    void deviceTokens.updateTokenIfRequired().catch(() => {});
    void reviews.requestReviewIfRequired(() => showDialog(CustomRateDialog)).catch(() => {});
  });
  useEffect(() => start(), []);
  const logout = async () => {
    await auth.logout();
    pushNamedAndRemoveUntil('/login');
  };
  return (
    <>
      <DravikAppBar title={config.appName} onBack="none" />
      <Stack spacing={2} sx={{ p: 2 }}>
        <Button variant="contained" onClick={() => navigateNamed('/changeLanguage')}>
          {translate('languages')}
        </Button>
        <Button onClick={logout}>{translate('logout')}</Button>
      </Stack>
    </>
  );
}
