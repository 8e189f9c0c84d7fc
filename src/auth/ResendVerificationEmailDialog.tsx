import { Box } from '@mui/material';
import { useState } from 'react';
import { useAction } from '../base/useBloc.ts';
import { useShared } from '../base/useLogin.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { useUiState } from '../base/useUiState.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { AppDialog } from '../widget/AppDialog.tsx';
import { DoneWidget } from '../widget/states.tsx';
import { AuthRepo } from './AuthRepo.ts';

/** Tells a new user that the e-mail address isn't verified yet, and sends the verification e-mail again. */
export function ResendVerificationEmailDialog({ email, close }: { email: string; close: Close<undefined> }) {
  const translate = useTranslate();
  const { resendVerificationEmail } = useShared(AuthRepo);
  const resending = useAction(() => resendVerificationEmail({}));
  const [isSent, setSent] = useState(false);
  const isLoading = useUiState(resending.states, () => setSent(true));
  return (
    <AppDialog
      title={translate('email_not_verified')}
      positiveText={isSent ? undefined : translate('resend')}
      negativeText={translate('ok')}
      isLoading={isLoading}
      close={(isPositive) => (isPositive ? resending.start() : close())}
    >
      {isSent ? (
        <DoneWidget title={translate('verification_email_sent')}>{translate('auth_text_verify_account')}</DoneWidget>
      ) : (
        <Box sx={{ fontSize: 15 }}>
          {translate('auth_text_email_not_verified_prefix')}{' '}
          <Box component="span" sx={{ color: 'primary.main', overflowWrap: 'anywhere' }}>
            {email}
          </Box>{' '}
          {translate('auth_text_email_not_verified_suffix')}
        </Box>
      )}
    </AppDialog>
  );
}
