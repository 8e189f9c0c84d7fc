import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useField } from '../base/useField.ts';
import type { Business } from '../business/Business.ts';
import type { QuickReply } from '../crm/quick_reply/QuickReply.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useStream } from '../toolkit/streams.ts';
import { AppDialog } from '../widget/AppDialog.tsx';
import { CustomTextField } from '../widget/fields.tsx';
import { SaveDialog } from '../widget/SaveDialog.tsx';
import { ErrorRowWidget } from '../widget/states.tsx';
import { defaultMessage, EditShareMessageBloc } from './EditShareMessageBloc.ts';

/** Lets the user word the message with which the store is shared. Closes with it once it is saved. */
export function EditShareMessageDialog({ business, close }: { business: Business; close: Close<QuickReply> }) {
  const { translate } = useBaseState({ name: 'edit-share-message-dialog', className: 'EditShareMessageDialog' });
  const bloc = useBloc((login) => new EditShareMessageBloc(login, defaultMessage(translate, business)));
  const loaded = useStream(bloc.shareReply.state);
  const { value, error, onChanged } = useField(bloc, 'message');
  const title = translate('edit_share_message');
  if (loaded.state === 'error')
    return (
      <AppDialog title={title} close={() => close()}>
        <ErrorRowWidget error={loaded.error} onRetry={bloc.shareReply.reload} />
      </AppDialog>
    );
  return (
    <SaveDialog title={title} bloc={bloc} isLoading={loaded.state === 'loading'} onSaved={close} onClose={close}>
      <CustomTextField label={translate('message')} lines={5} value={value} errorText={error} onChanged={onChanged} />
    </SaveDialog>
  );
}
