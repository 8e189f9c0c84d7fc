import Delete from '@mui/icons-material/Delete';
import { Box, Stack, Typography } from '@mui/material';
import type { TextKey } from '../base/AppLocalizations.ts';
import { FormBloc } from '../base/FormBloc.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { firstCapital } from '../toolkit/formats.ts';
import { useStream } from '../toolkit/streams.ts';
import { useConfirmationDialog } from '../widget/AppDialog.tsx';
import { CustomButton } from '../widget/buttons.tsx';
import { CustomFormTextField } from '../widget/CustomFormTextField.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { useLoadingDialog } from '../widget/LoadingDialog.tsx';
import { CardShimmerWidget } from '../widget/states.tsx';
import { CustomRadio } from '../widget/toggles.tsx';
import { MyProfileBloc } from './MyProfileBloc.ts';

/** Why users leave, with the words that the product analytics know each reason by. */
const REASONS: readonly (readonly [label: TextKey, reason: string])[] = [
  ['delete_account_text_option_1', "Can't find a feature I was looking for."],
  ['delete_account_text_option_2', "It's too expensive."],
  ['delete_account_text_option_3', 'I switched to other app.'],
  ['delete_account_text_option_4', "I've used it & don't need it anymore."],
  ['delete_account_text_option_5', "I've privacy concerns."],
  ['other', 'Other'],
];

/** Asks why the user leaves, and deletes the account. */
export function DeleteAccountPage() {
  const { translate, pushNamedAndRemoveUntil, showSnackBar } = useBaseState({
    name: 'user-delete-account-page',
    className: 'UserDeleteAccountPage',
  });
  const bloc = useBloc((login) => new MyProfileBloc(login));
  const form = useBloc((login) => new FormBloc(login, { reason: '', feedback: '' }));
  const fullData = useStream(bloc.fullData.state);
  const chosen = useStream(form.values, ({ reason }) => reason);
  const confirm = useConfirmationDialog();
  const showLoadingDialog = useLoadingDialog(true);

  const deleteAccount = async () => {
    const { reason, feedback } = form.values.value;
    if (!reason) return showSnackBar(translate('common_text_select_option'), { isError: true });
    if (!(await confirm('delete_account', 'auth_text_confirm_delete_account', 'delete_account'))) return;
    const run = () => bloc.deleteAccount(reason, feedback);
    if (!(await showLoadingDialog(run, 'auth_text_delete_account_failure'))) return;
    showSnackBar(translate('auth_text_delete_account_success'));
    pushNamedAndRemoveUntil('/login');
  };

  const name = fullData.state === 'completed' && fullData.data.user.name;
  const farewell = translate('delete_account_text_farewell');
  return (
    <>
      <DravikAppBar title={translate('delete_account')} />
      {fullData.state === 'loading' ? (
        <Box sx={{ flex: 1 }}>
          <CardShimmerWidget count={5} />
        </Box>
      ) : (
        <Stack spacing={2} sx={{ flex: 1, overflowY: 'auto', p: 2 }}>
          <Typography component="h2" variant="h5">
            {name ? `${name}, ${farewell}` : firstCapital(farewell)}
          </Typography>
          <Box sx={{ color: 'text.secondary' }}>{translate('common_text_delete_account')}</Box>
          <div>{translate('common_text_let_us_know')}</div>
          <Stack role="radiogroup" aria-label={translate('common_text_let_us_know')}>
            {REASONS.map(([label, reason]) => (
              <CustomRadio
                key={reason}
                label={translate(label)}
                value={reason}
                groupValue={chosen}
                onChanged={(value) => form.set('reason', value)}
              />
            ))}
          </Stack>
          <CustomFormTextField form={form} name="feedback" label="any_other_feedback" isOptional lines={5} />
        </Stack>
      )}
      <Box component="footer" sx={{ m: 2 }}>
        <CustomButton color="error" onPressed={deleteAccount}>
          <Delete sx={{ fontSize: 20 }} />
          {translate('delete_account')}
        </CustomButton>
      </Box>
    </>
  );
}
