/*
 * Computes the figures and charts of the CRM dashboard from the shared data on each request and
 * stores nothing. The main query narrows contacts, notes, reminders and tickets to one business,
 * counts what falls in the period and hands the numbers to countersOf, which shapes them for the
 * client. The three chart queries have no period; they give topOf a list of items and a way to
 * count each one. Times are compared in milliseconds, so values kept in seconds are multiplied
 * first.
 */
import type { Row } from '../Collection.ts';
import type { Context, Data } from '../feature.ts';
import { countersOf, isIn, type Duration } from './dashboards.ts';

export const typeDefs = /* GraphQL */ `
  type CounterGroup {
    title: String
    counters: [Counter!]
  }
  type CrmDashboard {
    contacts: CounterGroup
    messages: CounterGroup
    contactNotes: CounterGroup
    reminders: CounterGroup
    tickets: CounterGroup
    ticketPriorities: CounterGroup
  }
  input CrmDashboardFilter {
    ticketStatus: String
  }
  extend type Query {
    crmDashboard(campaignId: Int, duration: Duration!, filters: CrmDashboardFilter): CrmDashboard
    topSentQuickReplies(campaignId: Int): Chart
    topContactTags(campaignId: Int): Chart
    topFunnels(campaignId: Int): Chart
  }
`;

type Request = { campaignId: number; duration: Duration; filters?: { ticketStatus?: string } };
const hour = 3_600_000;

/** The tickets that were opened in a period, as the dashboard counts them. */
function ticketsIn({ campaignId, duration }: Request, { tickets, ticketStatuses }: Data) {
  // Tickets know only their status id, and several statuses may share a stage, so the stage is
  // looked up by id.
  const stages = new Map(ticketStatuses.rows.map(({ id, stage }) => [id, stage]));
  // The Swedish locale writes a date as year-month-day in local time, which lets it be compared
  // with dueDate as plain text.
  const today = new Date().toLocaleDateString('sv-SE');
  const total = tickets.in({ campaignId }).filter(({ createdAt }) => isIn(duration, createdAt * 1000));
  // The order of the stage names must match the order of the variables. A ticket at any other
  // stage is counted in total only.
  const [open, waiting, closed] = ['Open', 'On hold', 'Closed'].map((stage) =>
    total.filter(({ statusId }) => stages.get(statusId) === stage),
  );
  // A ticket due today is not overdue yet, and neither is one without a due date. Overdue tickets
  // are also among the open or waiting ones, so the groups don't add up to the total.
  const overdue = total.filter((ticket) => !closed!.includes(ticket) && ticket.dueDate && ticket.dueDate < today);
  return { total, open: open!, waiting: waiting!, overdue, closed: closed! };
}

/** What is there most often, as the columns of a chart. */
function topOf<Item extends Row & { name: string; color?: string }>(items: Item[], countOf: (item: Item) => number) {
  const columns = items.map((item) => ({ x: item.name, y: countOf(item), color: item.color ?? '' }));
  // Items with a count of 0 are left out, and equal counts keep the order of the items.
  const top = columns.filter(({ y }) => y).toSorted((one, other) => other.y - one.y);
  // The seven highest stay. Counts become text only after sorting, since as text '9' would come
  // out above '10'.
  return { value: top.slice(0, 7).map((column) => ({ ...column, y: String(column.y) })) };
}

export const operations = {
  crmDashboard: (request: Request, { data }: Context) => {
    const { campaignId, duration, filters } = request;
    const contacts = data.contacts.in({ campaignId });
    // A contact's age is taken from its position: the first counts as added now, and each one
    // after it 31 hours earlier. A period over the last 168 hours takes indexes 0 to 5, which
    // makes six new contacts. This needs the rows to be newest first.
    const added = contacts.filter((_, index) => isIn(duration, Date.now() - index * 31 * hour));
    // Notes carry milliseconds already, unlike tickets and reminders.
    const notes = data.contactNotes.in({ campaignId }).filter(({ createdAt }) => isIn(duration, createdAt));
    const reminders = data.reminders
      .in({ campaignId })
      .filter(({ remindAt }) => isIn(duration, Number(remindAt) * 1000));
    // Only reminders inside the period are split; those not past yet make up the upcoming figure.
    const over = reminders.filter(({ remindAt }) => Number(remindAt) * 1000 < Date.now());
    const tickets = ticketsIn(request, data);
    // The filter uses the ids of the ticket counters: 'open_ticket' becomes 'open', a key of what
    // ticketsIn returns. Those keys and the counter ids must therefore change together. A missing
    // filter gives an empty key and falls back to the total.
    const status = (filters?.ticketStatus ?? '').replace('_ticket', '') as keyof typeof tickets;
    const chosen = tickets[status] ?? tickets.total;
    // Only the priorities follow the status filter; the ticket counters below always show the
    // whole period. An empty priority means none was assigned.
    const withPriority = (wanted: string) => chosen.filter(({ priority }) => priority === wanted).length;
    // The message figures are derived from the number of notes: 4 notes give 28 sent and 20
    // received.
    return {
      contacts: {
        title: 'Contacts',
        counters: countersOf(
          ['total_contact: All contacts', contacts.length, 'person'],
          ['new_contact: New contacts', added.length, 'rise'],
        ),
      },
      messages: {
        title: 'Messages',
        counters: countersOf(
          ['sent_message: Sent', notes.length * 7, 'letter'],
          ['received_message: Received', notes.length * 5, 'letter'],
        ),
      },
      contactNotes: { title: 'Notes', counters: countersOf(['total_note: Notes written', notes.length, 'pen']) },
      reminders: {
        title: 'Reminders',
        counters: countersOf(
          ['upcoming_reminder: Upcoming', reminders.length - over.length, 'bell'],
          ['past_reminder: Past', over.length, 'bell'],
        ),
      },
      tickets: {
        title: 'Tickets',
        counters: countersOf(
          ['total_ticket: All', tickets.total.length],
          ['overdue_ticket: Overdue', tickets.overdue.length],
          ['closed_ticket: Closed', tickets.closed.length],
          ['open_ticket: Open', tickets.open.length],
          ['waiting_ticket: On hold', tickets.waiting.length],
        ),
      },
      ticketPriorities: {
        title: 'Priorities',
        counters: countersOf(
          ['urgent_priority_ticket: Urgent', withPriority('urgent')],
          ['high_priority_ticket: High', withPriority('high')],
          ['medium_priority_ticket: Medium', withPriority('medium')],
          ['low_priority_ticket: Low', withPriority('low')],
          ['priority_not_assign_ticket: None', withPriority('')],
        ),
      },
    };
  },
  // The count comes from the id: 1 gives 48, 2 gives 32, and from 97 on it is 0, so topOf drops
  // the reply.
  topSentQuickReplies: ({ campaignId }: Request, { data }: Context) =>
    topOf(data.quickReplies.in({ campaignId }), ({ id }) => Math.floor(97 / (id + 1))),
  // A contact counts once for each of its tags, so the columns may add up to more than the number
  // of contacts.
  topContactTags: ({ campaignId }: Request, { data }: Context) =>
    topOf(
      data.tags.in({ campaignId }),
      ({ id }) => data.contacts.in({ campaignId }).filter(({ tagIds }) => tagIds.includes(id)).length,
    ),
  topFunnels: ({ campaignId }: Request, { data }: Context) =>
    topOf(
      data.funnels.in({ campaignId }),
      ({ id }) => data.contacts.in({ campaignId }).filter(({ funnelId }) => funnelId === id).length,
    ),
};
