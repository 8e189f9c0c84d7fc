import { mapper, numberText, record, text, time, type Reader } from '../../base/records.ts';
import { ContactGraphQlEntity, ContactGraphQlEntityMapper } from '../../common/CSContact.ts';
import { getRelativesTime } from '../../toolkit/formats.ts';
import { TicketStatusGraphQlEntity, type TicketStatus } from '../tickets_status/TicketStatus.ts';

/** Null when there is none; an empty one is shown as such. */
const priority: Reader<string | null> = {
  fromJson: (json) => (json === null || json === undefined ? null : text.fromJson(json)),
};

const TicketsGraphQlEntity = record({
  id: numberText,
  subject: text,
  description: text,
  priority,
  status: TicketStatusGraphQlEntity,
  contact: ContactGraphQlEntity,
  createdAt: time,
  /** A day as in "2026-05-07", or a time of it. */
  dueDate: text,
});

export const TicketsGraphQlEntityMapper = mapper(TicketsGraphQlEntity, ({ contact, ...ticket }) => ({
  ...ticket,
  contact: contact.id ? ContactGraphQlEntityMapper.map(contact) : null,
}));

/** What a contact has asked for, until it is done. */
export type Tickets = ReturnType<typeof TicketsGraphQlEntityMapper.map>;

/** When a ticket is due. A day without a time begins at the user's midnight. */
export const dueTime = ({ dueDate }: Tickets) =>
  dueDate ? new Date(hasTime(dueDate) ? dueDate : `${dueDate}T00:00`) : null;

const hasTime = (dueDate: string) => dueDate.length > 10;

/** The user's day as a ticket is saved with it, as in "2026-5-7". */
export const dueDateText = (day: Date | null) => day && `${day.getFullYear()}-${day.getMonth() + 1}-${day.getDate()}`;

const DAY = 86_400_000;

/** The same as in "in 3 days". A day without a time counts as a whole, and today lasts until midnight. */
export function getDueDate(ticket: Tickets, now: Date, language: string) {
  const due = dueTime(ticket);
  if (!due) return '';
  const midnight = new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1);
  const days = Math.round((due.getTime() - midnight.getTime()) / DAY) + 1; // some days have an hour more or less
  const day = days ? new Date(now.getTime() + days * DAY) : midnight;
  const text = getRelativesTime(hasTime(ticket.dueDate) ? due : day, now, language);
  return text.endsWith(' from now') ? `in ${text.slice(0, -' from now'.length)}` : text;
}

export type AppliedTicketFilter = {
  readonly priority: string;
  readonly status: TicketStatus | null;
  /** When a ticket is due, at the earliest and at the latest. */
  readonly startDate: Date | null;
  readonly endDate: Date | null;
};

export const noTicketFilter: AppliedTicketFilter = { priority: '', status: null, startDate: null, endDate: null };
