import { list, mapper, number, numberText, orElse, part, record, text } from '../../base/records.ts';
import { MobileFormattedGraphQlEntity } from '../../business/Mobile.ts';
import { all, choicesOf, filterChoicesOf, type DropdownData } from '../../common/DropdownData.ts';
import { ContactGraphQlEntityMapper } from '../../contacts/CSContact.ts';
import { convertToDateTime } from '../../toolkit/formats.ts';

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
  createdAt: number,
  archivedAt: text,
});

export const PollGraphQlEntityMapper = mapper(PollGraphQlEntity, ({ votesOn, createdAt, ...poll }) => ({
  ...poll,
  createdAt: convertToDateTime(createdAt),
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

export const multipleVotes = choicesOf('allow', 'disallow', 'override');

/** What polls can be filtered by. */
export const pollFilterChoices = {
  status: filterChoicesOf('active', 'inactive'),
  privacy: filterChoicesOf('public', 'private'),
  multipleVotes: [all, ...multipleVotes],
};

export type AppliedPollFilter = { readonly archived: boolean } & {
  readonly [Name in keyof typeof pollFilterChoices]?: DropdownData;
};
export type AppliedPollVoterFilter = { readonly option?: Option };
