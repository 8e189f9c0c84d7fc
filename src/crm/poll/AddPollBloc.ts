import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import type { Poll } from './Poll.ts';
import { PollRepo } from './PollRepo.ts';

/** A poll that exists keeps its question, its options and how often one may vote. */
const valuesOf = (note: string) => (poll?: Poll) => ({
  name: poll?.name ?? '',
  question: poll?.question ?? '',
  /** Nothing has been typed yet where there is null. */
  options: poll?.options.map(({ label }) => label) ?? ([null, null] as readonly (string | null)[]),
  note: poll?.note ?? note,
  multipleVotes: poll?.multipleVotes ?? '',
  privacy: poll?.privacy || 'public',
  status: poll?.status || 'active',
});

export const isMissing = (option: string | null) => option !== null && !option.trim();

export class AddPollBloc extends EditorBloc<Poll, ReturnType<ReturnType<typeof valuesOf>>> {
  /** A new poll starts with this note for its voters. */
  constructor(login: LoginModule, { id, note = '' }: { id?: string; note?: string }) {
    const polls = login.get(PollRepo);
    super(login, {
      load: id ? () => polls.getPollDetail({ id }) : undefined,
      values: valuesOf(note),
      checks: {
        name: required('please_provide_valid_name'),
        ...(!id && {
          question: required('poll_validation_question'),
          options: (options) => (options.some(isMissing) ? 'required' : undefined),
          multipleVotes: required('poll_validation_multiple_votes'),
        }),
      },
      save: ({ options, ...values }, edited) =>
        polls.addPoll({ id: edited?.id, input: { ...values, options: options.map((option) => option ?? '') } }),
      move: (poll, action) => polls.movePoll({ id: poll.id, action }),
      kind: 'POLL',
      properties: ({ name, question, options, status, multipleVotes, ...poll }, isSaved) => ({
        'Poll Id': poll.id,
        'Poll Name': name,
        'Poll Question': question,
        ...(isSaved && {
          'Poll Options': options.map(({ label }) => label).join(),
          'Poll Status': status,
          'Poll Multiple Votes': multipleVotes,
        }),
      }),
    });
  }

  /** An option without a text is missing from now on. */
  override save = () => {
    const options = this.values.value.options.map((option) => option ?? '');
    this.set('options', options);
    this.saving.start();
  };
}
