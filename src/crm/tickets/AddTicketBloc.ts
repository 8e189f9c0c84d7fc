/*
 * Holds the form of a ticket and turns it back into what the service takes. With an id the ticket
 * is loaded first and its fields fill the form; without one the form starts empty. Saving then
 * compares the form with the loaded ticket, so that an untouched due date isn't rewritten.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import { dueDateText, dueTime, type Tickets } from './Tickets.ts';
import { TicketsRepo } from './TicketsRepo.ts';

/**
 * A status with an empty id becomes null, so that the check for a status refuses it instead of
 * accepting an empty object.
 */
const ticketValues = (ticket?: Tickets) => ({
  contact: ticket?.contact ?? null,
  subject: ticket?.subject ?? '',
  description: ticket?.description ?? '',
  priority: ticket?.priority ?? '',
  status: ticket?.status.id ? ticket.status : null,
  dueDate: ticket ? dueTime(ticket) : null,
});

export class AddTicketBloc extends EditorBloc<Tickets, ReturnType<typeof ticketValues>> {
  constructor(login: LoginModule, id?: string) {
    const tickets = login.get(TicketsRepo);
    super(login, {
      load: id ? () => tickets.getTicketDetail({ id }) : undefined,
      values: ticketValues,
      checks: {
        // A check returns the key of its message, or undefined when the value will do. Priority
        // and due date have none, as both may stay empty.
        contact: (contact) => (contact ? undefined : 'common_validation_contact'),
        subject: required('ticket_validation_subject'),
        description: required('common_validation_description'),
        status: (status) => (status ? undefined : 'ticket_validation_status'),
      },
      untrimmed: ['subject', 'description'],
      save: ({ contact, status, dueDate, priority, ...texts }, ticket) => {
        // A date that wasn't changed goes back as it came, and so does a priority that is missing.
        const isKept = ticket && dueTime(ticket)?.getTime() === dueDate?.getTime();
        // Times are compared because dueTime makes a new Date on each call. An untouched
        // "2026-05-07" is sent as it is, while a newly picked 7 May 2026 goes as "2026-5-7". If
        // there was no date and still is none, both sides are undefined and null is sent.
        return tickets.addTicket({
          id: ticket?.id,
          input: {
            ...texts,
            priority: priority || (ticket ? ticket.priority : ''),
            dueDate: isKept ? ticket.dueDate || null : dueDateText(dueDate),
            contactId: contact?.id,
            statusId: status?.id,
          },
        });
      },
      move: (ticket) => tickets.deleteTicket({ id: ticket.id }),
      kind: 'TICKET',
      // Once saved, the contact is reported by number instead of by name.
      properties: ({ contact, subject, description, status, priority, dueDate, ...ticket }, isSaved) => ({
        'Ticket Id': ticket.id,
        'Ticket Contact': (isSaved ? contact?.mobile.number : contact?.name) ?? '',
        'Ticket Subject': subject,
        ...(isSaved && {
          'Ticket Description': description,
          'Ticket Status': status.name,
          'Ticket Priority': priority ?? '',
          'Ticket Due Date': dueDate,
        }),
      }),
    });
    this.listen(this.details.state, (details) => {
      if (details.state === 'completed' && details.data) this.judge('status'); // it may have none
    });
  }
}
