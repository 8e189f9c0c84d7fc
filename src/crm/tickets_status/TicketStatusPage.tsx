/*
 * Lists the ticket statuses, and lets the user put them in another order or open one in
 * `AddTicketStatusPage`. The bloc loads and reorders through the repo of the login, and `ListPage`
 * draws the rows from that bloc.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { AddTicketStatusPage } from './AddTicketStatusPage.tsx';
import { TicketStatusRepo } from './TicketStatusRepo.ts';
import { StatusDot } from './TicketsStatusWidget.tsx';

/** How far tickets can have come, in the words of the business. */
export function TicketStatusPage() {
  const { translate, navigate } = useBaseState(ScreenConstants.TICKET_STATUS_PAGE);
  const bloc = useBloc((login) => {
    const statuses = login.get(TicketStatusRepo);
    // Both functions are handed over without their repo. That works because `asks` and `sends`
    // return arrow functions, which keep their `this`; as ordinary methods they would lose it.
    return new ListBloc(login, {
      kind: 'TICKET_STATUS',
      load: statuses.getTicketStatus,
      reorder: statuses.reOrderTicketStatus,
    });
  });
  return (
    <ListPage
      title={translate('ticket_status')}
      bloc={bloc}
      row={({ name, color, stage }, { onEdit }) => (
        <ListRow leading={<StatusDot color={color} />} title={name} subtitle={stage} onEdit={onEdit} />
      )}
      openEditor={(status) => navigate(AddTicketStatusPage, { status })}
      addLabel={translate('add_ticket_status')}
      empty={translate('ticket_text_no_status_found')}
      notFound="ticket_text_no_status_found"
    />
  );
}
