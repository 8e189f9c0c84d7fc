/*
 * Shows the form for adding a ticket status or editing the one passed in. The bloc starts from
 * that status, sends the form's values through TicketStatusRepo and deletes by id. The fields,
 * their starting values and their checks are the shared colored ones, which the tag editor uses as
 * well.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { coloredChecks, ColoredFields, coloredValues, type Colored } from '../../widget/BadgeColor.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import type { TicketStatus } from './TicketStatus.ts';
import { TicketStatusRepo } from './TicketStatusRepo.ts';

class AddTicketStatusBloc extends EditorBloc<TicketStatus, Colored> {
  constructor(login: LoginModule, status?: TicketStatus) {
    const statuses = login.get(TicketStatusRepo);
    super(login, {
      item: status,
      values: coloredValues,
      checks: coloredChecks,
      // The id is undefined for a new status. It goes beside the input here, whereas for tags it
      // is part of it.
      save: (input, edited) => statuses.addTicketStatus({ id: edited?.id, input }),
      // The action isn't looked at, because delete is the only one that the page offers.
      move: ({ id }) => statuses.deleteTicketStatus({ id }),
      kind: 'TICKET_STATUS',
      properties: ({ id, name, color }) => ({
        'Ticket Status Id': id,
        'Ticket Status Name': name,
        'Ticket Status Color': color,
      }),
    });
  }
}

type Props = { status?: TicketStatus; close: Close<TicketStatus> };

/** Adds a status for tickets, or edits the given one. Closes with what was done. */
export function AddTicketStatusPage({ status, close }: Props) {
  useBaseState(ScreenConstants.ADD_TICKET_PAGE);
  const bloc = useBloc((login) => new AddTicketStatusBloc(login, status));
  // The question before deleting names the status as it was passed in, not as it is being typed.
  return (
    <EditorView
      bloc={bloc}
      title={status ? 'edit_ticket_status' : 'add_ticket_status'}
      actions={{ delete: ['delete', { text: status?.name ?? '' }, 'delete'] }}
      close={close}
    >
      <ColoredFields form={bloc} />
    </EditorView>
  );
}
