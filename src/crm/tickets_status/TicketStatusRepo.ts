/*
 * Holds the requests for ticket statuses. Loads wait for changes sent through the same repo, and
 * are repeated if one ended meanwhile.
 */
import { map } from 'rxjs';
import { done, list, mapper, needed, pagedRecord, record } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { TicketStatusGraphQlEntity } from './TicketStatus.ts';

export class TicketStatusRepo extends GraphQlSource {
  getTicketStatus = this.asks('ticketStatuses', { ...PAGE, search: 'String' }, pagedRecord(TicketStatusGraphQlEntity));
  /** Of these, one is chosen for many tickets. */
  getFirstStatuses = () => this.getTicketStatus({ page: 1, search: '' }).pipe(map(({ items }) => items));
  /** All of them, to choose one. */
  getTicketsStatus = this.asks(
    'ticketStatuses',
    { campaignId: 'Int!', perPage: '= -1' },
    mapper(record({ data: list(TicketStatusGraphQlEntity) }), ({ data }) => data),
  );
  /**
   * Without an id in the values this counts as making a new status, so a lost answer gives the
   * text `no_answer_look_first`; with id 7 it gives `no_answer_try_again`.
   */
  addTicketStatus = this.sends(
    'upsertTicketStatus',
    { campaignId: 'Int!', id: 'Int', input: { name: 'String!', color: 'String!' } },
    needed(TicketStatusGraphQlEntity),
  );
  deleteTicketStatus = this.sends('deleteTicketStatus', { campaignId: 'Int!', id: 'Int' }, done);
  /**
   * As the name starts with "reorder", `sends` marks it as shown 'after': loads still wait for it.
   */
  reOrderTicketStatus = this.sends('reorderTicketStatus', { campaignId: 'Int!', ids: '[Int]' }, done);
}
