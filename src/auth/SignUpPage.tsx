import Help from '@mui/icons-material/HelpOutlineOutlined';
import Login from '@mui/icons-material/Login';
import { Divider, Link, Typography } from '@mui/material';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useUiState } from '../base/useUiState.ts';
import { redirectToSupport } from '../common/NavHelper.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { CustomButton } from '../widget/buttons.tsx';
import { CustomFormTextField } from '../widget/CustomFormTextField.tsx';
import { PasswordField } from '../widget/PasswordField.tsx';
import { useLegalPage } from '../widget/useLegalPage.ts';
import { AuthPanel, LinkRow } from './AuthPanel.tsx';
import { EmailField } from './EmailField.tsx';
import { SignUpBloc } from './SignUpBloc.ts';

/** Makes a new account. */
export function SignUpPage({ close }: { close: Close<boolean> }) {
  const { config, translate, pushNamedAndRemoveUntil, showSnackBar } = useBaseState({
    name: 'sign-up',
    className: 'SignUp',
  });
  const bloc = useBloc((login) => new SignUpBloc(login));
  const isLoading = useUiState(bloc.signUpState.states, () =>
    pushNamedAndRemoveUntil('/homeScreen', { isFromLogin: true }),
  );
  const getHelp = async () => {
    if (!(await redirectToSupport(config))) showSnackBar(translate('no_email_app_found_on_device'), { isError: true });
  };
  const openLegalPage = useLegalPage();
  const legalLink = (title: 'terms_of_use' | 'privacy_policy') => (
    <Link
      component="button"
      type="button"
      onClick={() => openLegalPage(title)}
      sx={{ fontWeight: 700, verticalAlign: 'baseline' }}
    >
      {translate(title)}
    </Link>
  );
  return (
    <AuthPanel title={translate('sign_up')} isLoading={isLoading} onSubmit={bloc.signUpState.start}>
      <CustomFormTextField
        form={bloc}
        name="name"
        label="name"
        input={{ autoComplete: 'name', autoCapitalize: 'words' }}
      />
      <EmailField form={bloc} name="email" label="email" />
      <PasswordField isNew form={bloc} name="password" label="password" />
      <CustomButton isLoading={isLoading}>
        {translate('create_account')}
        <Login fontSize="small" />
      </CustomButton>
      <Typography variant="caption" sx={{ textAlign: 'center', lineHeight: 1.5 }}>
        {translate('auth_text_agree_to_term_prefix')} {legalLink('terms_of_use')}{' '}
        {translate('auth_text_agree_to_term_postfix')} {legalLink('privacy_policy')}
      </Typography>
      <Divider />
      <div>
        <LinkRow
          prompt={translate('auth_text_already_account')}
          action={translate('login')}
          icon={<Login fontSize="small" />}
          onTap={() => close(true)}
        />
        <LinkRow
          prompt={`${translate('having_issues')}?`}
          action={translate('get_help')}
          icon={<Help fontSize="small" />}
          onTap={getHelp}
        />
      </div>
    </AuthPanel>
  );
}
