import LockOpen from '@mui/icons-material/LockOpenOutlined';
import Login from '@mui/icons-material/Login';
import PersonAdd from '@mui/icons-material/PersonAddOutlined';
import { Divider } from '@mui/material';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useUiState } from '../base/useUiState.ts';
import { useNext } from '../toolkit/NavigatorView.tsx';
import { CustomButton } from '../widget/buttons.tsx';
import { PasswordField } from '../widget/PasswordField.tsx';
import { AuthPanel, LinkRow } from './AuthPanel.tsx';
import type { AuthData } from './AuthRepo.ts';
import { EmailField } from './EmailField.tsx';
import { ForgotPasswordDialog } from './ForgotPasswordDialog.tsx';
import { LoginBloc } from './LoginBloc.ts';

/** Where a user without a session starts. */
export function LoginPage() {
  const { translate, navigateNamed, pushNamedAndRemoveUntil, showDialog } = useBaseState({
    name: 'login',
    className: 'Login',
  });
  const bloc = useBloc((login) => new LoginBloc(login));
  const enter = ({ businesses }: AuthData) => {
    if (businesses.length > 1) pushNamedAndRemoveUntil('/selectStoreScreen');
    else pushNamedAndRemoveUntil('/homeScreen', { isFromLogin: true });
  };
  const isLoading = useUiState(bloc.loginState.states, enter);
  const resetPassword = async () => {
    const data = await showDialog(ForgotPasswordDialog);
    if (data) enter(data);
  };
  useNext('/homeScreen');
  return (
    <AuthPanel title={translate('login')} isLoading={isLoading} onSubmit={bloc.loginState.start}>
      <EmailField form={bloc} name="email" label="email" />
      <PasswordField form={bloc} name="password" label="password" />
      <CustomButton isLoading={isLoading}>
        {translate('login')}
        <Login fontSize="small" />
      </CustomButton>
      <Divider />
      <div>
        <LinkRow
          prompt={translate('auth_text_no_account')}
          action={translate('create_account')}
          icon={<PersonAdd fontSize="small" />}
          onTap={() => void navigateNamed('/signUp')}
        />
        <LinkRow
          prompt={`${translate('forgot_password')}?`}
          action={translate('reset')}
          icon={<LockOpen fontSize="small" />}
          onTap={resetPassword}
        />
      </div>
    </AuthPanel>
  );
}
