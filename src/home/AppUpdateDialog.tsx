import { useBaseState } from '../base/useBaseState.ts';
import { useHold } from '../toolkit/useStay.ts';
import { AppDialog } from '../widget/AppDialog.tsx';

/** Sends the user to the store for a new version of the application. There is no other way on. */
export function AppUpdateDialog() {
  const { config, translate, showSnackBar } = useBaseState();
  useHold(true);
  const update = async () => {
    if (!(await config.phone.openStoreListing())) showSnackBar(translate('unable_to_open_url'), { isError: true });
  };
  return (
    <AppDialog
      title={translate('update_available')}
      positiveText={translate('update')}
      showCloseIcon={false}
      close={() => void update()}
    >
      {translate('common_text_app_update')}
    </AppDialog>
  );
}
