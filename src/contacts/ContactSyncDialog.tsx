/*
 * Asks whether synced contacts get a prefix and which one, then closes with the text to put in
 * front of their names. The form starts with the prefix switched on, and the stored choice is
 * filled in once it has been read. Continuing validates the form, stores the switch and closes
 * with the prefix; cancelling closes with nothing. An empty string is therefore a real answer and
 * differs from undefined.
 */
import { Stack } from '@mui/material';
import { from } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { FormBloc, required, type Checks } from '../base/FormBloc.ts';
import { SharedPreferenceManager } from '../base/SharedPreferenceManager.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useBack } from '../toolkit/NavigatorView.tsx';
import { useStream } from '../toolkit/streams.ts';
import { AppDialog } from '../widget/AppDialog.tsx';
import { CommonStatusWidget } from '../widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../widget/CustomFormTextField.tsx';

type Values = { readonly hasPrefix: boolean; readonly prefix: string };

/**
 * The prefix is required just while the switch is on. With it off the field is hidden, and an
 * error there would block the dialog without being seen.
 */
const checks: Checks<Values> = {
  prefix: (prefix, { hasPrefix }) => (hasPrefix ? required('common_validation_prefix')(prefix) : undefined),
};

class ContactSyncDialogBloc extends FormBloc<Values> {
  readonly #preferences;

  constructor(login: LoginModule) {
    // The prefix is exempt from trimming, so spaces typed around it are part of it.
    super(login, { hasPrefix: true, prefix: 'CS' }, checks, { untrimmed: ['prefix'] });
    this.#preferences = login.app.get(SharedPreferenceManager);
    // Reading is asynchronous, so the dialog can appear with the defaults first. ?? keeps a stored
    // false and falls back to true when nothing is stored.
    this.listen(from(this.#preferences.get('pref_append_sync_prefix')), (kept) =>
      this.fill({ hasPrefix: kept ?? true }),
    );
  }

  /** What is to stand in front of the names. */
  async finish() {
    // Undefined means that the form is invalid. Otherwise 'CS' becomes 'CS - ', and a switched-off
    // prefix becomes ''.
    const values = this.validate();
    if (!values) return undefined;
    // Just the switch is remembered; the prefix text starts from 'CS' at the next opening. A
    // failure to store is swallowed so that the sync can still go ahead.
    await this.#preferences.set('pref_append_sync_prefix', values.hasPrefix).catch(() => {}); // on a full phone
    return values.hasPrefix ? `${values.prefix} - ` : '';
  }
}

/** Asks for the prefix by which synced contacts are known in the address book, and closes with it. */
export function ContactSyncDialog({ close }: { close: Close<string> }) {
  const { translate } = useBaseState();
  const bloc = useBloc((login) => new ContactSyncDialogBloc(login));
  const hasPrefix = useStream(bloc.values, (values) => values.hasPrefix);
  useBack((isTapOutside) => isTapOutside || close());
  const goOn = async () => {
    const prefix = await bloc.finish();
    // Compared with undefined because '' is a valid result. A plain truth test would leave the
    // dialog open when no prefix is wanted.
    if (prefix !== undefined) close(prefix);
  };
  return (
    <AppDialog
      title={translate('sync_castova_contacts')}
      positiveText={translate('continue')}
      negativeText={translate('cancel')}
      close={(isGoingOn) => void (isGoingOn ? goOn() : close())}
    >
      <Stack spacing={1}>
        <div>{translate('contact_text_contact_sync')}</div>
        <CommonStatusWidget form={bloc} name="hasPrefix" label="contact_text_append_preferred_prefix" hasWord={false} />
        {hasPrefix && <CustomFormTextField form={bloc} name="prefix" label="prefix" hint="prefix" />}
      </Stack>
    </AppDialog>
  );
}
