/*
 * Holds the GraphQL operations on tickets. Most are plain declarations that callers use directly;
 * loading the list goes through a wrapper, which turns the filter of the form into the nested one
 * that the service takes.
 */
import type { ListRequest } from '../../base/ListRequest.ts';
import { done, needed, uncountedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { TicketsGraphQlEntityMapper, type AppliedTicketFilter } from './Tickets.ts';

export class TicketsRepo extends GraphQlSource {
  readonly #getTickets = this.asks(
    'tickets',
    {
      ...PAGE,
      search: 'String',
      filters: {
        priority: 'String?',
        status: 'Int?',
        dueDateDuration: { start: 'Int?', end: 'Int?', preset: 'String?' },
      },
    },
    uncountedRecord(TicketsGraphQlEntityMapper),
  );

  getTickets = ({
    filters: { priority, status, startDate, endDate },
    ...request
  }: ListRequest<AppliedTicketFilter>) => {
    // The end decides whether a period is sent: without it the object stays empty, even if there
    // is a start. With an end but no start, the period begins at 0.
    const dueDateDuration = endDate ? { start: toSeconds(startDate), end: toSeconds(endDate), preset: 'custom' } : {};
    // The form keeps the whole status, but only its id is sent.
    return this.#getTickets({ ...request, filters: { priority, status: status?.id, dueDateDuration } });
  };
  getTicketDetail = this.asks('ticket', { campaignId: 'Int!', id: 'Int' }, needed(TicketsGraphQlEntityMapper));
  /**
   * Serves adding and editing, as the id may be left out. It stands beside the input, not in it.
   */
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

/**
 * Milliseconds are rounded down to whole seconds, so 1999 gives 1; null gives 0.
 */
const toSeconds = (date: Date | null) => Math.floor((date?.getTime() ?? 0) / 1000);
