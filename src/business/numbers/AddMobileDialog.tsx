/*
 * Shows a short dialog for adding a number, with fields for the phone number and the status alone.
 * The other values keep the defaults of AddMobileBloc, such as an empty name and both kinds of
 * support switched on.
 */
import { Stack } from '@mui/material';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { StatusField } from '../../widget/CommonStatusWidget.tsx';
import { SaveDialog } from '../../widget/SaveDialog.tsx';
import type { Mobile } from '../Mobile.ts';
import { PhoneNumberField } from '../PhoneNumberField.tsx';
import { AddMobileBloc } from './AddMobileBloc.ts';

/** Adds a number with the least that it needs, and closes with it. */
export function AddMobileDialog({ close }: { close: Close<Mobile> }) {
  const { translate } = useBaseState();
  // The empty object has to be passed: leaving the argument out would bring back the default phone
  // checks.
  const bloc = useBloc((login) => new AddMobileBloc(login, undefined, {})); // the service judges the number
  return (
    <SaveDialog title={translate('add_number')} action="add" bloc={bloc} onSaved={close} onClose={close}>
      <Stack spacing={2}>
        <PhoneNumberField form={bloc} label="whatsapp_number" />
        <StatusField form={bloc} name="status" note="business_hint_status" />
      </Stack>
    </SaveDialog>
  );
}
