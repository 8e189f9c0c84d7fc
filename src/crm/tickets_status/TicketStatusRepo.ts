import { map } from 'rxjs';
import { done, needed, pagedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { TicketStatusGraphQlEntity } from './TicketStatus.ts';

export class TicketStatusRepo extends GraphQlSource {
  getTicketStatus = this.asks(
    'ticketStatuses',
    { ...PAGE, page: 'Int', search: 'String' },
    pagedRecord(TicketStatusGraphQlEntity),
  );
  /** The first ones, or all of them, to choose one. */
  getTicketsStatus = (count = -1) =>
    this.getTicketStatus({ page: count < 0 ? null : 1, perPage: count, search: null }).pipe(map(({ items }) => items));
  addTicketStatus = this.sends(
    'upsertTicketStatus',
    { campaignId: 'Int!', id: 'Int', input: { name: 'String!', color: 'String!' } },
    needed(TicketStatusGraphQlEntity),
  );
  deleteTicketStatus = this.sends('deleteTicketStatus', { campaignId: 'Int!', id: 'Int' }, done);
  reOrderTicketStatus = this.sends('reorderTicketStatus', { campaignId: 'Int!', ids: '[Int]' }, done);
}
