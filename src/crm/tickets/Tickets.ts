import { mapper, number, numberText, part, record, text } from '../../base/records.ts';
import { ContactGraphQlEntity, ContactGraphQlEntityMapper } from '../../contacts/CSContact.ts';
import { convertToDateTime } from '../../toolkit/formats.ts';
import { TicketStatusGraphQlEntity } from '../tickets_status/TicketStatus.ts';

const TicketsGraphQlEntity = record({
  id: numberText,
  subject: text,
  description: text,
  priority: text,
  status: part(TicketStatusGraphQlEntity, 'id', 'name', 'color'),
  contact: ContactGraphQlEntity,
  createdAt: number,
  /** A day as in "2026-05-07", or a time of it. */
  dueDate: text,
});

export const TicketsGraphQlEntityMapper = mapper(TicketsGraphQlEntity, ({ contact, createdAt, ...ticket }) => ({
  ...ticket,
  contact: contact.id ? ContactGraphQlEntityMapper.map(contact) : null,
  createdAt: convertToDateTime(createdAt),
}));

/** What a contact has asked for, until it is done. */
export type Tickets = ReturnType<typeof TicketsGraphQlEntityMapper.map>;

/** When a ticket is due. A day without a time begins at the user's midnight. */
export const dueTime = ({ dueDate }: Tickets) =>
  dueDate ? new Date(dueDate.length > 10 ? dueDate : `${dueDate}T00:00`) : null;

/** The user's day as a ticket is saved with it, as in "2026-5-7". */
export const dueDateText = (day: Date | null) => day && `${day.getFullYear()}-${day.getMonth() + 1}-${day.getDate()}`;

export type AppliedTicketFilter = {
  readonly priority?: string;
  /** The id of a status. */
  readonly status?: string;
  /** When a ticket is due, at the earliest and at the latest. */
  readonly startDate?: Date;
  readonly endDate?: Date;
};
