import { required } from '../base/FormBloc.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { PasswordField } from '../widget/PasswordField.tsx';
import { UpdateUserBloc } from './UpdateUserBloc.ts';
import { UpdateUserView } from './UpdateUserView.tsx';

/** Closes with true when the password was changed. */
export function ChangePasswordPage({ close }: { close: Close<true> }) {
  useBaseState({ name: 'change-password-page', className: 'ChangePassword' });
  const bloc = useBloc(
    (login) =>
      new UpdateUserBloc(
        login,
        'USER_CHANGED_PASSWORD',
        { name: '', currentPassword: '', password: '' },
        {
          currentPassword: required('common_validation_current_password'),
          password: required('common_validation_new_password'),
        },
      ),
  );
  return (
    <UpdateUserView bloc={bloc} title="change_password" onSaved={() => close(true)}>
      {() => (
        <>
          <PasswordField form={bloc} name="currentPassword" label="current_password" />
          <PasswordField form={bloc} name="password" label="new_password" isNew />
        </>
      )}
    </UpdateUserView>
  );
}
