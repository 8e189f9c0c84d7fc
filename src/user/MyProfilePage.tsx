import Delete from '@mui/icons-material/Delete';
import Key from '@mui/icons-material/Key';
import ChevronRight from '@mui/icons-material/KeyboardArrowRight';
import { Box, ListItemButton, ListItemIcon, ListItemText } from '@mui/material';
import type { ReactNode } from 'react';
import icEditProfile from '../../assets/images/ic_edit_profile.svg';
import icLogout from '../../assets/images/ic_logout.svg';
import icWipeAccount from '../../assets/images/ic_wipe_account.svg';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useConfirmationDialog } from '../widget/AppDialog.tsx';
import { CustomButton } from '../widget/buttons.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { IconWidget } from '../widget/IconWidget.tsx';
import { useLoadingDialog } from '../widget/LoadingDialog.tsx';
import { useRolePermission } from '../widget/useRolePermission.ts';
import { MyProfileBloc } from './MyProfileBloc.ts';

/** What users can do with their own account. */
export function MyProfilePage() {
  const { translate, navigateNamed, pushNamedAndRemoveUntil, showSnackBar } = useBaseState({
    name: 'my-profile-page',
    className: 'MyProfile',
  });
  const bloc = useBloc((login) => new MyProfileBloc(login));
  const confirm = useConfirmationDialog();
  const showLoadingDialog = useLoadingDialog(true);
  const ifAllowed = useRolePermission();

  const changePassword = async () => {
    if (await navigateNamed('/changePassword')) showSnackBar(translate('common_text_successfully_updated'));
  };
  const wipeData = async () => {
    if (!(await confirm('wipe_data', 'auth_text_confirm_wipe_data', 'wipe_data', 'cancel', 'warning.main'))) return;
    if (!(await showLoadingDialog(bloc.wipeData, 'auth_text_wipe_data_failure'))) return;
    showSnackBar(translate('auth_text_wipe_data_success'));
    pushNamedAndRemoveUntil('/login');
  };
  const logout = async () => {
    if (!(await confirm('logout', 'auth_text_confirm_logout', 'yes', 'no'))) return;
    if (await showLoadingDialog(bloc.logout)) pushNamedAndRemoveUntil('/login');
  };

  return (
    <>
      <DravikAppBar title={translate('my_profile')} />
      <Box sx={{ flex: 1, overflowY: 'auto' }}>
        <MyProfileOptionTile
          icon={<IconWidget src={icEditProfile} size={25} />}
          label={translate('edit_profile')}
          onTap={() => void navigateNamed('/editProfile')}
        />
        <MyProfileOptionTile
          icon={<Key sx={{ fontSize: 25 }} />}
          label={translate('change_password')}
          onTap={changePassword}
        />
        <MyProfileOptionTile
          icon={<IconWidget src={icWipeAccount} size={21} />}
          label={translate('wipe_account')}
          showArrow={false}
          onTap={ifAllowed('delete', wipeData, 'ACCOUNT')}
        />
        <MyProfileOptionTile
          icon={<Delete />}
          label={translate('delete_account')}
          onTap={ifAllowed('delete', () => void navigateNamed('/deleteAccount'), 'ACCOUNT')}
        />
      </Box>
      <Box component="footer" sx={{ m: 2 }}>
        <CustomButton color="error" onPressed={logout}>
          <IconWidget src={icLogout} size={20} />
          {translate('logout')}
        </CustomButton>
      </Box>
    </>
  );
}

type TileProps = { icon: ReactNode; label: string; showArrow?: boolean; onTap: () => void };

/** An entry of a menu about the user. */
export const MyProfileOptionTile = ({ icon, label, showArrow = true, onTap }: TileProps) => (
  <ListItemButton divider onClick={onTap} sx={{ minHeight: 56, color: 'text.secondary' }}>
    <ListItemIcon sx={{ minWidth: 41, color: 'inherit' }}>{icon}</ListItemIcon>
    <ListItemText primary={label} />
    {showArrow && <ChevronRight />}
  </ListItemButton>
);
