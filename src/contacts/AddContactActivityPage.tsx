/*
 * Edits one note of a contact, starting from the saved text when an activity is given and from an
 * empty one otherwise. The page makes one bloc and gives it to the editor's frame and to the note
 * field. The field also gets that bloc's parts, because pieces of a changed note are held there
 * and not in the form's value. Both therefore have to come from the same bloc, which joins them
 * again when it saves.
 */
import type { LoginModule } from '../base/AppModule.ts';
import { EditorBloc } from '../base/EditorBloc.ts';
import { passes } from '../base/FormBloc.ts';
import { ScreenConstants } from '../base/ScreenConstants.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import type { CSContact } from '../common/CSContact.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { EditorView } from '../widget/EditorView.tsx';
import type { ContactActivity } from './ContactProfile.ts';
import { ContactsRepo } from './ContactsRepo.ts';
import { NoteField } from './NoteField.tsx';
import { NoteParts } from './NoteParts.ts';
import { saysAnything } from './noteText.ts';

/** A note is HTML. Once it was changed, parts of it stand apart until it is saved. */
type Values = { readonly note: string };

class AddContactNoteBloc extends EditorBloc<ContactActivity, Values> {
  readonly parts = new NoteParts();

  constructor(login: LoginModule, { id: contactId }: CSContact, activity?: ContactActivity) {
    const contacts = login.get(ContactsRepo);
    super(login, {
      item: activity,
      values: (saved) => ({ note: saved?.note ?? '' }),
      checks: { note: passes(saysAnything, 'contact_validation_note') },
      // Sending the bare form value would lose the pieces that stand apart, so they are put back
      // first. For a new note the id is undefined.
      save: ({ note }, edited) =>
        contacts.addContactNote({ id: edited?.id, contactId, input: { note: parts.putBack(note) } }),
      move: ({ id }) => contacts.deleteContactNote({ id, contactId }),
      kind: 'CONTACT_ACTIVITY',
      // The time goes out as text in seconds: 1700000000500 milliseconds become "1700000000.5",
      // and a missing time becomes an empty string.
      properties: ({ id, note, author, createdAt }, isSaved) =>
        isSaved
          ? {
              'Contact Activity Id': Number(id),
              'Contact Activity Author': author,
              'Contact Activity Created At': createdAt ? String(createdAt.getTime() / 1000) : '',
              'Contact Activity Type': 'note',
              'Contact Activity Note': note,
            }
          : { 'Contact Activity ID': Number(id), 'Contact Activity Note': note },
    });
    // The field is set only once super has returned, and "this" can't be used earlier. The save
    // function above reads this constant when it is called, so it must not run during
    // construction.
    const { parts } = this;
  }
}

type Props = { contact: CSContact; activity?: ContactActivity; close: Close<ContactActivity> };

/** Writes a note about a contact, or changes the given one. Closes with what was done. */
export function AddContactActivityPage({ contact, activity, close }: Props) {
  useBaseState(ScreenConstants.ADD_CONTACT_ACTIVITY_PAGE);
  const bloc = useBloc((login) => new AddContactNoteBloc(login, contact, activity));
  return (
    <EditorView
      bloc={bloc}
      title={activity ? 'edit_note' : 'add_note'}
      actions={{ delete: ['delete_note', 'common_text_confirm_delete_note', 'delete'] }}
      close={close}
    >
      <NoteField form={bloc} parts={bloc.parts} />
    </EditorView>
  );
}
