/*
 * Shows the full form for a contact number, with photo, name, phone, availability and status.
 * AddMobileBloc holds the values and does the loading, saving and deleting, while EditorView
 * frames the fields and closes the page. A given number makes it an edit, which also changes the
 * title and adds a message after saving.
 */
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useListen } from '../../toolkit/streams.ts';
import { CommonStatusWidget, StatusField } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { PictureField } from '../../widget/PictureField.tsx';
import type { Mobile } from '../Mobile.ts';
import { PhoneNumberField } from '../PhoneNumberField.tsx';
import { AddMobileBloc } from './AddMobileBloc.ts';

type Props = { mobile?: Mobile; close: Close<Mobile> };

/** Adds a number, or edits the given one. Closes with what was done. */
export function AddMobilePage({ mobile, close }: Props) {
  const { translate, showSnackBar } = useBaseState(ScreenConstants.ADD_MOBILE_PAGE);
  const bloc = useBloc((login) => new AddMobileBloc(login, mobile));
  // The stream also reports states other than completion, so the message waits for 'completed'. It
  // is shown for an edited number only; adding one brings no message from here.
  useListen(bloc.saving.states, ({ state }) => {
    if (mobile && state === 'completed') showSnackBar(translate('common_text_mobile_status_update_successfully'));
  });
  // Each field finds its value in the bloc by name, so these names must stay keys of the values
  // that AddMobileBloc builds. PhoneNumberField is given no name, as it works on country and
  // mobile together.
  return (
    <EditorView
      bloc={bloc}
      title={mobile ? 'edit_number' : 'add_number'}
      actions={{ delete: ['remove_number', 'common_text_confirm_remove_number', 'remove'] }}
      close={close}
    >
      <PictureField form={bloc} name="photo" label="profile_image" />
      <CustomFormTextField form={bloc} name="name" label="name" isOptional />
      <CustomFormTextField form={bloc} name="designation" label="designation" isOptional />
      <PhoneNumberField form={bloc} label="whatsapp_number" />
      <CommonStatusWidget form={bloc} name="isAvailable" label="online" hasWord={false} />
      <CommonStatusWidget form={bloc} name="isAvailableForCallSupport" label="call_support" hasWord={false} />
      <CommonStatusWidget form={bloc} name="isAvailableForWhatsappSupport" label="whatsapp_support" hasWord={false} />
      <StatusField form={bloc} name="status" />
    </EditorView>
  );
}
