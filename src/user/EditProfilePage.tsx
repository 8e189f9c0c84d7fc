import { Box } from '@mui/material';
import { required } from '../base/FormBloc.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { CustomFormTextField, FieldLabel } from '../widget/CustomFormTextField.tsx';
import { UpdateUserBloc } from './UpdateUserBloc.ts';
import { UpdateUserView } from './UpdateUserView.tsx';

export function EditProfilePage() {
  const { translate, showSnackBar } = useBaseState({ name: 'edit-profile-page', className: 'EditProfile' });
  const bloc = useBloc(
    (login) =>
      new UpdateUserBloc(login, 'USER_PROFILE_UPDATED', { name: '' }, { name: required('please_provide_valid_name') }),
  );
  return (
    <UpdateUserView
      bloc={bloc}
      title="edit_profile"
      onSaved={() => showSnackBar(translate('common_text_successfully_updated'))}
    >
      {({ email }) => (
        <>
          <CustomFormTextField form={bloc} name="name" label="name" input={{ autoComplete: 'name' }} />
          <div>
            <FieldLabel>{translate('email')}</FieldLabel>
            <Box sx={{ ml: '2px', overflowWrap: 'anywhere' }}>{email}</Box>
          </div>
        </>
      )}
    </UpdateUserView>
  );
}
