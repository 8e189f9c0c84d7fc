import { useBaseState } from '../base/useBaseState.ts';
import { useShared } from '../base/useLogin.ts';
import { useHold } from '../toolkit/useStay.ts';
import { AppDialog } from '../widget/AppDialog.tsx';
import { AuthRepo } from './AuthRepo.ts';

/** Tells the user that the service no longer accepts the login. The only way on is to log in again. */
export function SessionExpiredDialog() {
  const { translate, pushNamedAndRemoveUntil } = useBaseState();
  const auth = useShared(AuthRepo);
  useHold(true);
  const logIn = async () => {
    await auth.logout({ deleteToken: false });
    pushNamedAndRemoveUntil('/login');
  };
  return (
    <AppDialog
      title={translate('session_expired')}
      positiveText={translate('login')}
      showCloseIcon={false}
      close={logIn}
    >
      {translate('auth_text_session_expired')}
    </AppDialog>
  );
}
