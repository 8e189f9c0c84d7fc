/*
 * Manages the tickets of customers and the statuses that each business sorts them by. Changes to
 * tickets, single or in a batch, go through check, which compares them with the contacts and
 * statuses of the same campaign. A ticket stores only the ids of its contact and status, and the
 * fields at the end look up the rows. The demo tickets need contacts, so createData takes the data
 * that holds them. Tickets stand with the highest id first, an order that upsertTicket restores
 * after saving.
 */
import { Collection, pageOf, uncountedPageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';

type Status = Row & { campaignId: number; name: string; color: string; stage: string };
/**
 * The part of a ticket that input can set. Changes use Partial of it, where undefined means that a
 * detail wasn't given.
 */
type Details = {
  subject: string;
  description: string;
  /** Empty for a ticket without one. */
  priority: string;
  /** A day, as in "2026-05-07". */
  dueDate: string | null;
  contactId: number;
  statusId: number;
};
/** It was created at a time in seconds since 1970. */
type Ticket = Row & Details & { campaignId: number; createdAt: number };

/**
 * Shared by the type and the input of a ticket, so a field added here appears in both.
 */
const common = 'subject: String description: String dueDate: String priority: String';

export const typeDefs = /* GraphQL */ `
  type TicketStatus { id: Int! name: String color: String stage: String }
  type Ticket { id: Int! ${common} createdAt: Int status: TicketStatus contact: Contact }
  ${pageOf('TicketStatus')}
  ${uncountedPageOf('Ticket')}
  input TicketStatusInput { name: String! color: String! }
  input TicketInput { ${common} contactId: Int statusId: Int }
  input TicketDurationInput { start: Int! end: Int! preset: String }
  input TicketFilter { priority: String status: Int dueDateDuration: TicketDurationInput }
  input TicketPriorityInput { priority: String! }
  input TicketStatusChangeInput { statusId: Int }
  extend type Query {
    ticketStatuses(campaignId: Int, page: Int, perPage: Int, search: String): TicketStatusPage!
    tickets(campaignId: Int!, page: Int, perPage: Int, search: String, filters: TicketFilter): TicketPage!
    ticket(campaignId: Int!, id: Int): Ticket!
  }
  extend type Mutation {
    upsertTicketStatus(campaignId: Int!, id: Int, input: TicketStatusInput!): TicketStatus!
    deleteTicketStatus(campaignId: Int!, id: Int): Boolean
    reorderTicketStatus(campaignId: Int!, ids: [Int]): Boolean
    upsertTicket(campaignId: Int!, id: Int, input: TicketInput!): Ticket!
    deleteTicket(campaignId: Int!, id: Int): Boolean
    updateTicketPriorityBatch(campaignId: Int!, ids: [Int]!, input: TicketPriorityInput!): Boolean
    updateTicketStatusBatch(campaignId: Int!, ids: [Int], input: TicketStatusChangeInput!): Boolean
  }
`;

/** What every business begins with. */
export const firstStatuses = [
  ['New', 'blue', 'Open'],
  ['In progress', 'amber', 'Open'],
  ['Waiting for the customer', 'purple', 'On hold'],
  ['Waiting for the supplier', 'indigo', 'On hold'],
  ['Replacement on its way', 'cyan', 'Open'],
  ['Solved', 'green', 'Closed'],
  ['Not possible', 'red', 'Closed'],
  ['Duplicate', 'grey', 'Closed'],
] as const;

/** Subject and description of each; the newest stands first. */
const cases = `
  Olive tree arrived broken: The pot is in pieces and a branch is gone. A photo is in the chat.
  Leaves turn yellow: The monstera from last week is losing its colour.
  Wrong pot delivered: Ordered the blue one, got the green one.
  Invoice with company name: Needs the tax number on it, too.
  Can't pay by card: The payment page stays white.
  Flies in the soil: Wants to know whether it is safe for the other plants.
  Delivery to the third floor: Two large planters, and no lift.
  Missing fertiliser: One of three bottles wasn't in the parcel.
  Orchid without blossoms: Bought as blooming, arrived without a single one.
  Change the address: Has moved; the next delivery goes to the office.
  Voucher doesn't work: The code is refused at the checkout.
  Balcony plan: Wants a drawing before the visit on Saturday.
  Refund for the fern: Was sold out after the payment.
  Plants for the lobby: Twenty plants that need little light. Send an offer.
  Drill a hole into the pot: Forgot to order it with a drain.
  Workshop cancelled?: Heard that it doesn't take place. Please confirm.
  Return of the watering can: It leaks at the handle.
  Late delivery: Was promised for the morning, came in the evening.
  Advice on roses: Black spots on the leaves after the rain.
  Second-hand pots: Would like to bring back ten empty pots.
  Wedding flowers: Needs a contract for the deposit.
  Wrong number on the card: The gift card shows the price.
  Seeds don't sprout: Three weeks in the soil, and nothing to see.
  Order twice in the list: Pressed the button two times; wants only one.
  Cactus with thorns missing: Looks as if somebody had touched it.
  Plant sitter: On holiday for two weeks. Can we water the plants?
  Loyalty card: The stamp from March is missing.
  Lamp for seedlings: Which one do we recommend?
  Allergy: Asks for plants without pollen.
  Garden gate: The landscaper needs the key by Friday.
  Too much soil: Wants to give back four bags.
  Praise for the driver: He even carried the plants upstairs.`
  .trim()
  .split('\n')
  .map((line) => line.trim().split(/: (.*)/) as [subject: string, description: string]);

/**
 * The empty text is a valid member: it lets check accept a ticket without a priority. The demo
 * tickets pick by place in this list.
 */
const priorities = ['', 'low', 'medium', 'high', 'urgent'];
/**
 * In seconds, like createdAt.
 */
const day = 86_400;
const secondsNow = () => Math.floor(Date.now() / 1000);
/**
 * The Swedish locale writes a date as year, month and day with dashes, which is the form that
 * dueDate has. The day is that of the local time zone, in which isIn reads it again.
 */
const dayAt = (seconds: number) => new Date(seconds * 1000).toLocaleDateString('sv-SE');

/** What the contacts of the first business have asked for. Some of it is overdue, some has no date. */
export const createData = ({ contacts }: Data) => {
  // There must be at least one contact in campaign 1, or taking the id of a customer below fails.
  const customers = contacts.in({ campaignId: 1 });
  return {
    ticketStatuses: new Collection<Status>(
      [1, 2, 3]
        .flatMap((campaignId) => firstStatuses.map(([name, color, stage]) => ({ campaignId, name, color, stage })))
        .map((status, index) => ({ id: index + 1, ...status })),
      'name',
    ),
    tickets: new Collection<Ticket>(
      cases.map(([subject, description], index) => {
        // The first ticket is 0.02 days old, or 1728 seconds, and each further one is 1.3 days
        // older. The age grows with the index while the id falls, so the newest ticket has the
        // highest id.
        const createdAt = secondsNow() - Math.round((index * 1.3 + 0.02) * day);
        // The remainders spread the values without chance, so they are the same at each start.
        // Index 0 gets 4 % 5, "urgent", and is due 2 days after its creation. Index 12 also gets 2
        // days but was created more than 15 days ago, so it is overdue. The first three tickets
        // are new; index 3 gets status 9 % 7 + 1 = 3. The last status, with id 8, is given to
        // none.
        return {
          id: cases.length - index,
          campaignId: 1,
          subject,
          description,
          priority: priorities[(index * 3 + 4) % priorities.length]!,
          dueDate: index % 6 === 5 ? null : dayAt(createdAt + (((index * 7) % 12) + 2) * day),
          contactId: customers[(index * 5) % customers.length]!.id,
          statusId: index < 3 ? 1 : ((index * 3) % (firstStatuses.length - 1)) + 1,
          createdAt,
        };
      }),
      'subject',
      'description',
    ),
  };
};

/**
 * The members are written out here because createData itself takes Data; deriving them from what
 * it returns would make the type depend on itself.
 */
declare module '../feature.ts' {
  interface Data {
    ticketStatuses: Collection<Status>;
    tickets: Collection<Ticket>;
  }
}

/**
 * Start and end are in seconds, as isIn compares them.
 */
type Filter = { priority?: string; status?: number; dueDateDuration?: { start: number; end: number } };
/**
 * Both batch mutations fit this: their input holds either a priority or a statusId.
 */
type Batch = { campaignId: number; ids: number[]; input: Partial<Details> };

/**
 * Takes the local midnight at which the day begins, and both ends count. For a ticket without a
 * date the time is NaN, both comparisons fail, and it lies in no range.
 */
const isIn = ({ start, end }: { start: number; end: number }, { dueDate }: Ticket) => {
  const time = new Date(`${dueDate}T00:00`).getTime() / 1000;
  return time >= start && time <= end;
};

/** The day in a text such as "2026-5-7", as it is kept. */
function toDay(text: string) {
  // Puts a zero before a month or day of one digit: "2026-5-7" becomes "2026-05-07". Numbers of
  // two digits stay, as no word boundary follows their first digit.
  const day = text.replaceAll(/-(?=\d\b)/g, '-0');
  // The length is tested as well because Date.parse also takes texts such as "2026" or a day with
  // a time.
  if (Number.isNaN(Date.parse(day)) || day.length !== 10) throw invalid({ dueDate: 'This is not a day.' });
  return day;
}

/** Refuses details that can't be saved; those that aren't given stay as they are. */
function check({ subject, priority, contactId, statusId }: Partial<Details>, campaignId: number, data: Data) {
  // Undefined means that nothing was given and passes. Null is looked up like an id, finds no row
  // and is refused.
  const lacks = (rows: Row[], wanted?: number) => wanted !== undefined && !rows.some(({ id }) => id === wanted);
  // Null and blanks are refused; only a subject that wasn't given is skipped.
  if (subject !== undefined && !subject?.trim()) throw invalid({ subject: 'The subject is required.' });
  // Null and undefined count as the empty priority, which is in the list.
  if (!priorities.includes(priority ?? '')) throw invalid({ priority: 'There is no such priority.' });
  // Only rows of this campaign are searched, so a ticket can't point to a contact or, below, a
  // status of another business.
  if (lacks(data.contacts.in({ campaignId }), contactId)) throw invalid({ contactId: 'Choose one of your contacts.' });
  if (lacks(data.ticketStatuses.in({ campaignId }), statusId)) throw invalid({ statusId: 'Choose a status.' });
}

/** Changes all of these tickets or none. */
function changeAll({ campaignId, ids, input }: Batch, { data }: Context) {
  // One check is enough for the batch, as each ticket gets the same input and belongs to the same
  // campaign. The inputs of both mutations have no dueDate, so toDay isn't needed.
  check(input, campaignId, data);
  // The map looks up each ticket before the loop changes the first one. If a lookup throws, no
  // ticket has been touched.
  for (const ticket of ids.map((id) => data.tickets.find({ campaignId, id }))) Object.assign(ticket, input);
  return true;
}

export const operations = {
  ticketStatuses: (page: PageArguments, { data }: Context) => data.ticketStatuses.page(page),
  upsertTicketStatus: ({ input, ...scope }: Scope & { input: Pick<Status, 'name' | 'color'> }, { data }: Context) => {
    if (!input.name.trim()) throw invalid({ name: 'The name is required.' });
    // A new status begins in the stage "Open". The input has no stage, so a change to an existing
    // one doesn't send any.
    return data.ticketStatuses.save({ ...(!scope.id && { stage: 'Open' }), ...input, ...scope });
  },
  deleteTicketStatus: (scope: Scope, { data }: Context) => data.ticketStatuses.delete(scope),
  reorderTicketStatus: (order: Scope & { ids: number[] }, { data }: Context) => data.ticketStatuses.reorder(order),
  tickets: ({ filters, ...page }: PageArguments & { filters?: Filter | null }, { data }: Context) => {
    // An empty priority or a status of 0 counts as no filter: asking for "" gives tickets of each
    // priority, not those without one. Filters that are given must all fit.
    const { priority, status, dueDateDuration } = filters ?? {};
    return data.tickets.page(
      page,
      (ticket) =>
        (!priority || ticket.priority === priority) &&
        (!status || ticket.statusId === status) &&
        (!dueDateDuration || isIn(dueDateDuration, ticket)),
    );
  },
  ticket: (scope: Scope, { data }: Context) => data.tickets.find(scope),
  upsertTicket: (
    { campaignId, id, input }: Scope & { campaignId: number; input: Partial<Details> },
    { data }: Context,
  ) => {
    // For a new ticket these values stand in for what the input lacks. They are made to fail:
    // without them a missing subject or contact would be undefined, which check lets pass as "not
    // given".
    const start = { subject: '', contactId: 0, statusId: 0, createdAt: secondsNow() };
    // The input comes second and replaces the values above. An existing ticket gets none of them,
    // so its createdAt isn't set anew.
    const details = { ...(!id && start), ...input };
    check(details, campaignId, data);
    // Null skips this, so a date can be taken away. A text that is no day throws here, still
    // before the saving.
    if (details.dueDate) details.dueDate = toDay(details.dueDate);
    const saved = data.tickets.save({ ...details, campaignId, id });
    // Sorts the rows in place, so the newest stands first wherever save has put it.
    data.tickets.rows.sort((one, other) => other.id - one.id);
    return saved;
  },
  deleteTicket: (scope: Scope, { data }: Context) => data.tickets.delete(scope),
  updateTicketPriorityBatch: changeAll,
  updateTicketStatusBatch: changeAll,
};

export const rights = {
  upsertTicketStatus: 'TICKET',
  deleteTicketStatus: 'TICKET',
  reorderTicketStatus: 'TICKET',
  upsertTicket: 'TICKET',
  deleteTicket: 'TICKET',
  updateTicketPriorityBatch: 'TICKET',
  updateTicketStatusBatch: 'TICKET',
};

export const fields = {
  Ticket: {
    // The rows are searched by id alone. If none has it, the field is null, which the schema
    // allows; the contact below works likewise.
    status: ({ statusId }: Ticket, _: unknown, { data }: Context) =>
      data.ticketStatuses.rows.find(({ id }) => id === statusId),
    contact: ({ contactId }: Ticket, _: unknown, { data }: Context) =>
      data.contacts.rows.find(({ id }) => id === contactId),
  },
};
