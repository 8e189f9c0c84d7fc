import { list, mapper, numberText, orElse, part, record, text, time } from '../../base/records.ts';
import { MobileFormattedGraphQlEntity } from '../../business/Mobile.ts';
import { ContactGraphQlEntityMapper } from '../../common/CSContact.ts';

const count = orElse(numberText, '0');

const OptionGraphQlEntity = record({ id: numberText, label: text, votes: count });

const PollGraphQlEntity = record({
  id: numberText,
  name: text,
  question: text,
  options: list(OptionGraphQlEntity),
  votesOn: part(MobileFormattedGraphQlEntity, 'internationalFormat', 'callingCode', 'number'),
  status: text,
  privacy: text,
  multipleVotes: text,
  voteCount: count,
  note: text,
  /** What the service has prepared to be sent to whoever may vote. */
  message: text,
  createdAt: time,
  archivedAt: text,
});

export const PollGraphQlEntityMapper = mapper(PollGraphQlEntity, ({ votesOn, ...poll }) => ({
  ...poll,
  /** The number of the business that receives the votes, if it isn't the service's own. */
  votesOnMobileNumber: votesOn.callingCode + votesOn.number,
  votesOnInternationalFormat: votesOn.internationalFormat,
}));

/** A question that contacts answer on WhatsApp. */
export type Poll = ReturnType<typeof PollGraphQlEntityMapper.map>;
export type Option = Poll['options'][number];

export const PollVotersGraphQlEntity = record({ option: OptionGraphQlEntity, voter: ContactGraphQlEntityMapper });

/** One vote. A contact may have several. */
export type PollVoters = ReturnType<typeof PollVotersGraphQlEntity.fromJson> & { readonly id: string };

export const multipleVotes = ['allow', 'disallow', 'override'];

/** What polls can be filtered by. "All" is a choice, too, though it leaves nothing out. */
export const pollFilterChoices = {
  status: ['all', 'active', 'inactive'],
  privacy: ['all', 'public', 'private'],
  multipleVotes: ['all', ...multipleVotes],
};

export type AppliedPollFilter = { readonly archived: boolean } & Record<keyof typeof pollFilterChoices, string>;
export const noPollFilter: AppliedPollFilter = { archived: false, status: '', privacy: '', multipleVotes: '' };

export type AppliedPollVoterFilter = { readonly option: Option | null };
