import { Button, Stack } from '@mui/material';
import { useBaseState } from '../base/BaseState.ts';
import { MyProfilePage } from '../user/MyProfilePage.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';

/** Opens what exists. `isFromLogin` says that the user has just logged in. */
export function HomePage(_props: { isFromLogin: boolean }) {
  const { config, translate, navigate, navigateNamed } = useBaseState({ name: 'home', className: 'Home' });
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
