import { Box, Stack } from '@mui/material';
import { useState } from 'react';
import { useBloc } from '../base/useBloc.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { useUiState } from '../base/useUiState.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useBack } from '../toolkit/NavigatorView.tsx';
import { usualDigits } from '../toolkit/numbers.ts';
import { useStream } from '../toolkit/streams.ts';
import { useAwaited } from '../toolkit/useStay.ts';
import { AppDialog } from '../widget/AppDialog.tsx';
import { CustomButton } from '../widget/buttons.tsx';
import { CustomFormTextField, FieldLabel } from '../widget/CustomFormTextField.tsx';
import { RefusalText } from '../widget/fields.tsx';
import { Form } from '../widget/Form.tsx';
import { PasswordField } from '../widget/PasswordField.tsx';
import { DoneWidget } from '../widget/states.tsx';
import type { AuthData } from './AuthRepo.ts';
import { EmailField } from './EmailField.tsx';
import { ForgotPasswordBloc } from './ForgotPasswordBloc.ts';

/** Lets a user who forgot the password choose a new one. Closes with the login when that has worked already. */
export function ForgotPasswordDialog({ close }: { close: Close<AuthData> }) {
  const translate = useTranslate();
  const bloc = useBloc((login) => new ForgotPasswordBloc(login));
  const mode = useStream(bloc.values, (values) => values.mode);
  const [error, setError] = useState<string>();
  const isLoading = useUiState(
    bloc.next.states,
    (done) => (done === true ? setError(undefined) : close(done)),
    (message) => setError(message && `*${message}`),
  );
  const isAwaited = useAwaited(isLoading);
  useBack((isTapOutside) => isTapOutside || close()); // what was typed is worth more than a stray tap
  return (
    <AppDialog title={translate('forgot_password')} close={() => close()}>
      {mode === 'success' ? (
        <DoneWidget title={translate('password_changed')}>{translate('auth_text_password_change')}</DoneWidget>
      ) : (
        <Form onSubmit={bloc.next.start}>
          <Stack spacing={2} inert={isAwaited}>
            {mode === 'send_link' ? (
              <EmailField form={bloc} name="email" label="account_email" note="auth_text_forgot_password" />
            ) : (
              <VerifyFields bloc={bloc} />
            )}
            <CustomButton isLoading={isLoading}>
              {translate(mode === 'send_link' ? 'reset_password' : 'change_password')}
            </CustomButton>
            <RefusalText error={isLoading ? undefined : error} />
          </Stack>
        </Form>
      )}
    </AppDialog>
  );
}

function VerifyFields({ bloc }: { bloc: ForgotPasswordBloc }) {
  const translate = useTranslate();
  const email = useStream(bloc.values, (values) => values.email);
  return (
    <>
      <div>
        <FieldLabel>{translate('account_email')}</FieldLabel>
        <Box sx={{ ml: '2px', fontWeight: 600, overflowWrap: 'anywhere' }}>{email}</Box>
        {/* Tells password managers whose new password this is. */}
        <input hidden readOnly autoComplete="username" value={email} />
      </div>
      <CustomFormTextField
        form={bloc}
        name="code"
        label="passcode"
        note="auth_text_email_sent"
        format={usualDigits}
        input={{ inputMode: 'numeric', autoComplete: 'one-time-code' }}
      />
      <PasswordField isNew form={bloc} name="password" label="new_password" />
    </>
  );
}
