import { Button, Stack } from '@mui/material';
import { AuthRepo } from '../auth/AuthRepo.ts';
import { useShared } from '../base/AppModule.ts';
import { useBaseState } from '../base/BaseState.ts';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';

/** Opens what exists. `isFromLogin` says that the user has just logged in. */
export function HomePage(_props: { isFromLogin: boolean }) {
  const { config, translate, navigateNamed, pushNamedAndRemoveUntil } = useBaseState({
    name: 'home',
    className: 'Home',
  });
  const auth = useShared(AuthRepo);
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
