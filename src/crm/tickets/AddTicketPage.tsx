/*
 * Wraps the ticket editor in a permission check and feeds it with the ticket's details and the
 * list of statuses. A ticket can come as an object from the list or as a bare id from a link; both
 * end in one id, from which the bloc loads the details. Without either, the page adds a ticket and
 * names no module to the permission check.
 */
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc, useQuery } from '../../base/useBloc.ts';
import { ContactField } from '../../contacts/ContactField.tsx';
import type { Close } from '../../toolkit/Navigator.ts';
import { useStream } from '../../toolkit/streams.ts';
import { ComingDayField } from '../../widget/ComingDayField.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { PermissionWiseWidget } from '../../widget/PermissionWiseWidget.tsx';
import { TicketStatusField } from '../tickets_status/TicketStatusField.tsx';
import { TicketStatusRepo } from '../tickets_status/TicketStatusRepo.ts';
import { AddTicketBloc } from './AddTicketBloc.ts';
import { PriorityField } from './TicketPriority.tsx';
import type { Tickets } from './Tickets.ts';

type Props = {
  ticket?: Tickets;
  /** Names the ticket that a link leads to. It keeps its contact. */
  ticketId?: string;
  close: Close<Tickets>;
};

/** Adds a ticket, or edits the given one. Closes with what was done. */
export const AddTicketPage = (props: Props) => (
  <PermissionWiseWidget module={props.ticket || props.ticketId ? 'TICKET' : undefined} title="edit_ticket">
    <TicketEditor {...props} />
  </PermissionWiseWidget>
);

function TicketEditor({ ticket, ticketId, close }: Props) {
  useBaseState(ScreenConstants.CRM_ADD_TICKETS_PAGE);
  // Only the id of a passed ticket is used. The form is filled from what the bloc loads, so
  // changes to the passed object don't show up here.
  const id = ticket?.id ?? ticketId;
  const bloc = useBloc((login) => new AddTicketBloc(login, id));
  const statuses = useQuery((login) => login.get(TicketStatusRepo).getTicketsStatus({}));
  // This stays false until loading has completed with a contact.
  const hasContact = useStream(
    bloc.details.state,
    (details) => details.state === 'completed' && !!details.data?.contact,
  );
  // The contact is fixed only for a linked ticket that has one. A linked ticket without a contact
  // must leave the field open, since the form can't pass its check otherwise. A ticket opened from
  // the list has no ticketId, so its contact can be changed.
  return (
    <EditorView
      bloc={bloc}
      title={id ? 'edit_ticket' : 'add_ticket'}
      actions={{ delete: ['delete_ticket', 'ticket_text_confirm_delete', 'delete'] }}
      close={close}
    >
      <ContactField form={bloc} name="contact" isFixed={!!ticketId && hasContact} />
      <CustomFormTextField form={bloc} name="subject" label="subject" />
      <CustomFormTextField form={bloc} name="description" label="description" lines={5} />
      <TicketStatusField form={bloc} name="status" statuses={statuses} />
      <PriorityField form={bloc} name="priority" isOptional />
      <ComingDayField form={bloc} name="dueDate" label="due_date" isOptional />
    </EditorView>
  );
}
