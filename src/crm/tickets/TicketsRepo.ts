import { uiStatesOf } from '../../base/BaseUiState.ts';
import type { ListRequest } from '../../base/ListBloc.ts';
import { done, needed, pagedRecord, toInt } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { TicketsGraphQlEntityMapper, type AppliedTicketFilter } from './Tickets.ts';

export class TicketsRepo extends GraphQlSource {
  readonly #getTickets = this.asks(
    'tickets',
    { ...PAGE, search: 'String', filters: 'TicketFilterInput' },
    pagedRecord(TicketsGraphQlEntityMapper),
  );

  getTickets = ({ filters, ...request }: ListRequest<AppliedTicketFilter>) =>
    this.#getTickets({ ...request, filters: toJson(filters) });
  getTicketDetail = this.asks('ticket', { campaignId: 'Int!', id: 'Int' }, needed(TicketsGraphQlEntityMapper));
  addTicket = this.sends(
    'upsertTicket',
    {
      campaignId: 'Int!',
      id: 'Int',
      input: {
        subject: 'String',
        description: 'String',
        dueDate: 'String',
        priority: 'String',
        contactId: 'Int',
        statusId: 'Int',
      },
    },
    needed(TicketsGraphQlEntityMapper),
  );
  deleteTicket = this.sends('deleteTicket', { campaignId: 'Int!', id: 'Int' }, done);
  updateTicketPriorityBatch = this.sends(
    'updateTicketPriorityBatch',
    { campaignId: 'Int!', ids: '[Int]!', input: { priority: 'String!' } },
    done,
  );
  updateTicketStatusBatch = this.sends(
    'updateTicketStatusBatch',
    { campaignId: 'Int!', ids: '[Int]', input: { statusId: 'Int' } },
    done,
  );
}

export class TicketsUiStateManager extends uiStatesOf(TicketsRepo) {}

/** The filter as the service takes it; what isn't chosen is left out. */
const toJson = ({ priority, status, startDate, endDate }: AppliedTicketFilter) => ({
  priority: priority || undefined,
  status: toInt(status?.id) ?? undefined,
  dueDateDuration: endDate ? { start: toSeconds(startDate), end: toSeconds(endDate), preset: 'custom' } : undefined,
});

const toSeconds = (date: Date | null) => Math.floor((date?.getTime() ?? 0) / 1000);
