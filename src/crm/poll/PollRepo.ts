/*
 * Asks the service for polls, their votes and the export of voters, and sends what is added,
 * changed or moved. Each operation is built once as a field, from its name, the shape of its
 * variables and a reader for the answer. Where callers think in other terms, such as a chosen
 * option instead of its id, an arrow function turns their request into those variables. Votes take
 * one step more: their voters are looked up in the phone's contacts before the page of votes is
 * passed on.
 */
import { switchMap } from 'rxjs';
import { placeOf, type ListRequest } from '../../base/ListRequest.ts';
import { done, needed, number, pagedRecord, record } from '../../base/records.ts';
import type { CSContact } from '../../common/CSContact.ts';
import { PictureGraphQlEntityMapper } from '../../common/Media.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import {
  PollGraphQlEntityMapper,
  PollVotersGraphQlEntity,
  type AppliedPollFilter,
  type AppliedPollVoterFilter,
  type PollVoters,
} from './Poll.ts';

const PollGraphQlAnswer = needed(PollGraphQlEntityMapper);

/** What can be changed as long as a poll lives. */
const details = {
  name: 'String',
  question: 'String',
  status: 'String',
  note: 'String',
  multipleVotes: 'String',
  privacy: 'String',
} as const;

type AddPollRequest = {
  /**
   * Decides what `addPoll` does: with an id the poll is changed, without one a new poll is made.
   */
  id?: string;
  input: Record<keyof typeof details, string> & { readonly options: readonly string[] };
};
type GetPollVotersRequest = ListRequest<AppliedPollVoterFilter> & { readonly pollId: string };

/** A choice of the filter as the service takes it. */
const wanted = (choice: string) => (choice === 'all' ? '' : choice);

export class PollRepo extends GraphQlSource {
  readonly #getPolls = this.asks(
    'polls',
    {
      ...PAGE,
      search: 'String',
      filters: { archived: 'Boolean', multipleVotes: 'String', privacy: 'String', status: 'String' },
    },
    pagedRecord(PollGraphQlEntityMapper),
  );
  /** New polls collect their votes through the service's own number. */
  readonly #addPoll = this.sends(
    'upsertPoll',
    {
      campaignId: 'Int!',
      id: 'Int?',
      input: { ...details, options: '[String]', votesChannel: '= "dravik"', votesOnMobileNumber: '= ""' },
    },
    PollGraphQlAnswer,
  );
  /**
   * Uses the same operation as `#addPoll` with a smaller shape. That the options stay as they are
   * rests on this shape, since `addPoll` hands over the whole input, options included.
   */
  readonly #updatePoll = this.sends('upsertPoll', { campaignId: 'Int!', id: 'Int', input: details }, PollGraphQlAnswer);
  readonly #getPollVotes = this.asks(
    'pollVotes',
    { ...PAGE, pollId: 'Int', search: 'String', filters: { optionId: 'Int' } },
    pagedRecord(PollVotersGraphQlEntity),
  );
  readonly #exportVoters = this.asksOnce(
    'pollVotersExport',
    { campaignId: 'Int!', pollId: 'Int', mimetype: '= "excel"', filters: { optionId: 'Int' } },
    done,
  );

  getPolls = ({ filters: { archived, multipleVotes, privacy, status }, ...request }: ListRequest<AppliedPollFilter>) =>
    this.#getPolls({
      ...request,
      filters: {
        archived,
        multipleVotes: wanted(multipleVotes),
        privacy: wanted(privacy),
        status: wanted(status),
      },
    });
  getPollDetail = this.asks('poll', { campaignId: 'Int!', id: 'Int' }, PollGraphQlAnswer);
  /** The options of a poll that exists stay as they are. */
  addPoll = ({ id, input }: AddPollRequest) => (id ? this.#updatePoll({ id, input }) : this.#addPoll({ input }));
  movePoll = this.sends('movePoll', { campaignId: 'Int!', id: 'Int', action: 'String' }, done);
  reOrderPolls = this.sends(
    'reorderPoll',
    { campaignId: 'Int!', ids: '[Int]' },
    record({ pagination: record({ to: number }) }),
  );

  /**
   * With no option chosen `optionId` is undefined. When a newer answer comes while contacts are
   * still being looked up, `switchMap` drops the older one, so late lookups can't replace newer
   * votes.
   */
  getPollVoters = ({ filters, ...request }: GetPollVotersRequest) =>
    this.#getPollVotes({ ...request, filters: { optionId: filters.option?.id } }).pipe(
      switchMap(async ({ items, ...page }) => {
        // The lookups run side by side. `Promise.all` keeps the order of the items, whichever
        // lookup ends first, and fails as a whole if one of them does.
        const withIds = items.map(async ({ option, voter }, index): Promise<PollVoters> => {
          // The same contact may stand in the list several times, so the voter can't tell the rows
          // apart. The place in the list serves as the id instead.
          return { id: placeOf(request, index), option, voter: await this.#asInAddressBook(voter) };
        });
        return { ...page, items: await Promise.all(withIds) };
      }),
    );
  /**
   * Narrows by option just as the list does, but takes no search text: an export holds the votes
   * for the option, whatever is being searched for.
   */
  pollVoterExport = ({ pollId, filters }: Pick<GetPollVotersRequest, 'pollId' | 'filters'>) =>
    this.#exportVoters({ pollId, filters: { optionId: filters.option?.id } });

  /** The voter with the name and picture that the phone knows, if it knows any and may tell them. */
  async #asInAddressBook(voter: CSContact): Promise<CSContact> {
    const number = voter.mobile.internationalFormat;
    // Without a number, or when nothing is found, both values are undefined and the voter stays as
    // the service sent it. Each falls back by itself: a contact with a name but no picture gets
    // the new name and keeps `voter.picture`.
    const { name, picture } = (number && (await this.login.app.config.phone.findContact(number))) || {};
    return {
      ...voter,
      name: name || voter.name,
      picture: picture ? PictureGraphQlEntityMapper.fromJson({ url: picture }) : voter.picture,
    };
  }
}
