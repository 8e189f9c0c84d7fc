/*
 * Offers the two forms for a poll, both run by AddPollBloc. AddPollPage starts an empty one in
 * which everything can be filled in. AddPollWidget gives the bloc an id, which makes it load the
 * poll, and lets only the name, note, privacy and status be changed. The fields that both have in
 * common are shared components, so a change to them reaches both forms.
 */
import { Box, Stack } from '@mui/material';
import type { ReactNode } from 'react';
import type { TextKey } from '../../base/AppLocalizations.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { firstCapital } from '../../toolkit/formats.ts';
import { StatusField } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField, FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { DropDownField } from '../../widget/DropDownField.tsx';
import { archivable, EditorTab, EditorView } from '../../widget/EditorView.tsx';
import { RowNumber } from '../../widget/ListRow.tsx';
import { RadioField } from '../../widget/RadioField.tsx';
import { AddPollBloc } from './AddPollBloc.ts';
import { AddPollOptions } from './AddPollOptions.tsx';
import { multipleVotes, type Poll } from './Poll.ts';

/** Asks something new. Closes with the poll. */
export function AddPollPage({ close }: { close: Close<Poll> }) {
  const { translate } = useBaseState(ScreenConstants.ADD_POLL_PAGE);
  // The note is filled in with a translated text that the voters will read, and it can be changed
  // like any other value. An existing poll brings its own note instead.
  const bloc = useBloc((login) => new AddPollBloc(login, { note: translate('poll_text_default_help_note') }));
  // There are no actions here, unlike in AddPollWidget, as a poll that isn't saved yet can't be
  // archived. The choices for multiple votes are only displayed with a capital; the form keeps the
  // value as it is in the list.
  return (
    <EditorView bloc={bloc} title="add_poll" close={close}>
      <CustomFormTextField form={bloc} name="name" label="name" />
      <CustomFormTextField form={bloc} name="question" label="question" lines={5} />
      <AddPollOptions form={bloc} />
      <NoteField bloc={bloc} />
      <DropDownField form={bloc} name="multipleVotes" label="multiple_votes" items={multipleVotes}>
        {firstCapital}
      </DropDownField>
      <AccessFields bloc={bloc} />
    </EditorView>
  );
}

/** The same for a poll that exists, as a tab. What people have voted on stays as it is. */
export function AddPollWidget({ pollId, close }: { pollId: string; close: Close<Poll> }) {
  // With an id, the bloc loads the poll and leaves out the checks for question, options and
  // multiple votes, which have no input here.
  const bloc = useBloc((login) => new AddPollBloc(login, { id: pollId }));
  return (
    <EditorTab bloc={bloc} actions={archivable('poll')} close={close}>
      <ChangeableFields bloc={bloc} />
    </EditorTab>
  );
}

function ChangeableFields({ bloc }: { bloc: AddPollBloc }) {
  // The fixed parts are read from the poll, not from the form. The form holds them as well, and
  // saving sends them along with the changed values.
  const poll = bloc.item!; // it is there before its fields are
  // The channel for votes is shown only if the poll has a number for it, and then in its
  // international format.
  return (
    <>
      <CustomFormTextField form={bloc} name="name" label="name" />
      <Detail label="question">{poll.question}</Detail>
      <Detail label="options">
        <Stack spacing={1}>
          {poll.options.map(({ id, label }, index) => (
            <Box key={id} sx={{ display: 'flex', gap: 1 }}>
              <RowNumber>{index + 1}</RowNumber>
              {label}
            </Box>
          ))}
        </Stack>
      </Detail>
      <NoteField bloc={bloc} />
      {poll.votesOnMobileNumber && <Detail label="votes_channel">{poll.votesOnInternationalFormat}</Detail>}
      <Detail label="multiple_votes">{firstCapital(poll.multipleVotes)}</Detail>
      <AccessFields bloc={bloc} />
    </>
  );
}

/**
 * A label above a text that can't be edited. With pre-line the line breaks of a question typed
 * over several lines are kept, and a long word is broken rather than running out of the page.
 */
function Detail({ label, children }: { label: TextKey; children: ReactNode }) {
  const translate = useTranslate();
  return (
    <Box sx={{ whiteSpace: 'pre-line', overflowWrap: 'anywhere' }}>
      <FieldLabel>{translate(label)}</FieldLabel>
      {children}
    </Box>
  );
}

/**
 * The note may be left empty: AddPollBloc has no check for it, for a new poll or an existing one.
 */
const NoteField = ({ bloc }: { bloc: AddPollBloc }) => (
  <CustomFormTextField form={bloc} name="note" label="help_note" isOptional lines={5} note="poll_hint_help_note" />
);

/** Who sees the votes, and whether there can be more of them. */
function AccessFields({ bloc }: { bloc: AddPollBloc }) {
  // RadioField hands over each item as a general string, so it is narrowed to the two keys in
  // items before it is translated. An item added there needs a text under the same key, and the
  // cast would hide that it is missing.
  const translate = useTranslate();
  return (
    <>
      <RadioField
        form={bloc}
        name="privacy"
        label="privacy"
        items={['private', 'public']}
        note="poll_hint_vote_radio_button"
      >
        {(privacy) => translate(privacy as 'private' | 'public')}
      </RadioField>
      <StatusField form={bloc} name="status" note="poll_text_status" />
    </>
  );
}
