/*
 * Adds a contact from a name and a phone number, and on request opens a WhatsApp chat with that
 * number. Either button records its choice in the form and starts the same save. The insert's
 * success is tracked and empties the form for the next customer, while the number of a wanted chat
 * travels separately through a subject to the page. The page waits a moment before it leaves for
 * WhatsApp, so that the outcome can be seen first.
 */
import { Box, Button, Stack, Typography } from '@mui/material';
import { finalize, Subject } from 'rxjs';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { FormBloc } from '../base/FormBloc.ts';
import { ScreenConstants } from '../base/ScreenConstants.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { ifCallable, phoneChecks, type PhoneValues } from '../business/phoneNumber.ts';
import { PhoneNumberField } from '../business/PhoneNumberField.tsx';
import { shareOnWhatsApp } from '../common/ShareUtils.ts';
import { useListen, useStream } from '../toolkit/streams.ts';
import { CustomButton } from '../widget/buttons.tsx';
import { CustomFormTextField } from '../widget/CustomFormTextField.tsx';
import { DravikAppBar } from '../widget/DravikAppBar.tsx';
import { useRolePermission } from '../widget/useRolePermission.ts';
import { useRunning } from '../widget/useRunning.ts';
import { ContactsRepo } from './ContactsRepo.ts';

/** How long the answer can be read before WhatsApp covers it, in milliseconds. */
const READING = 1400;

type Values = PhoneValues & {
  readonly name: string;
  /** Whether a chat with the contact is opened next. */
  readonly opensChat: boolean;
};

class AddContactBloc extends FormBloc<Values> {
  readonly saving;
  /** The number of each contact to write to. One that is refused may be known already. */
  readonly chats = new Subject<string>();

  constructor(login: LoginModule) {
    super(
      login,
      { name: '', country: null, mobile: '', opensChat: false },
      phoneChecks('common_validation_phone_number'),
    );
    const { insertContact } = login.get(ContactsRepo);
    // The choice is taken from the submitted values. With a chat wanted, finalize passes the
    // number on when the insert completes, fails or is unsubscribed, so a refused contact still
    // gets its chat. Without one, nothing reaches the subject.
    const add = ifCallable(login, (number, { name, opensChat }: Values) => {
      const added = insertContact({ input: { name, mobileNumberWithCallingCode: number } });
      return opensChat ? added.pipe(finalize(() => this.chats.next(number))) : added;
    });
    // Runs with the contact that the service gave back, so the tracked name and number are the
    // stored ones and not what was typed. A contact without an id is tracked as 0.
    this.saving = this.submits(add, ({ id, name, mobileNumber }, { opensChat }) => {
      login.app.get(AnalyticsHelper).track('CONTACT_CREATED', {
        'Contact Id': id || 0,
        'Contact Name': name,
        'Contact Mobile Number': mobileNumber.numberWithCallingCode,
        'Contact On Create Action': opensChat ? 'Redirect To WhatsApp' : 'Default Action',
      });
      // Only the name and the number are emptied. The country stays, so that several customers
      // from one country can be entered in a row, and so does the last choice about the chat.
      this.reset({ ...this.values.value, name: '', mobile: '' });
    });
  }

  /**
   * The choice has to be set before the save starts, because the insert and the tracking read it
   * from the submitted values. It also decides which of the two buttons shows that it is loading.
   */
  save(opensChat: boolean) {
    this.set('opensChat', opensChat);
    this.saving.start();
  }
}

/** Adds customers by their numbers, one after the other, and opens chats with them. */
export function AddContactPage() {
  const { config, translate, showSnackBar } = useBaseState(ScreenConstants.ADD_CONTACT_PAGE);
  const bloc = useBloc((login) => new AddContactBloc(login));
  const opensChat = useStream(bloc.values, (values) => values.opensChat);
  const isSaving = useRunning(bloc.saving.states, () => showSnackBar(translate('contact_added_successfully')));
  const ifAllowed = useRolePermission();
  // The empty text opens the chat with nothing written in it. Whether WhatsApp could be opened is
  // ignored here, since the contact has been dealt with by then.
  useListen(bloc.chats, (number) => setTimeout(() => void shareOnWhatsApp(config, '', number), READING));
  // Fields and buttons are both inert during a save, so nothing typed meanwhile is lost to the
  // reset that follows it.
  return (
    <>
      <DravikAppBar title={translate('add_contact')} />
      <Stack spacing={2} inert={isSaving} sx={{ flex: 1, overflowY: 'auto', p: 2 }}>
        <Typography variant="body2" color="textSecondary">
          {translate('contact_hint_add_note')}
        </Typography>
        <CustomFormTextField form={bloc} name="name" label="name" />
        <PhoneNumberField form={bloc} label="whatsapp_no" />
      </Stack>
      <Box component="footer" inert={isSaving} sx={{ flex: 'none', display: 'flex', gap: 1, m: 2 }}>
        <Button
          loading={isSaving && !opensChat}
          onClick={ifAllowed('upsert', () => bloc.save(false))}
          sx={{ flex: 'none', minWidth: 90, bgcolor: 'primary.100' }}
        >
          {translate('add')}
        </Button>
        <CustomButton isLoading={isSaving && opensChat} onPressed={ifAllowed('upsert', () => bloc.save(true))}>
          {translate('contact_text_add_and_send_message')}
        </CustomButton>
      </Box>
    </>
  );
}
