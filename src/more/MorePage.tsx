import { Button, Stack } from '@mui/material';
import { useBaseState } from '../base/BaseState.ts';
import { MyProfilePage } from '../user/MyProfilePage.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';

/** The menu of everything that isn't about the business. */
export function MorePage() {
  const { translate, navigate, navigateNamed } = useBaseState({ name: 'more', className: 'More' });
  return (
    <>
      <DravikAppBar title={translate('account')} />
      <Stack spacing={2} sx={{ p: 2 }}>
        <Button onClick={() => navigate(MyProfilePage)}>{translate('my_profile')}</Button>
        <Button onClick={() => navigateNamed('/changeLanguage')}>{translate('languages')}</Button>
      </Stack>
    </>
  );
}
