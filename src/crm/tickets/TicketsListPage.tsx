/*
 * Shows the tickets as a list with search, filter and a selection for bulk changes. The list bloc
 * loads through TicketsRepo, and tapping a row leads to the editor by its route name.
 */
import { useRef } from 'react';
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { TicketBulkActionPage, type BulkChange } from './TicketBulkActionPage.tsx';
import { TicketFilterPage } from './TicketFilterPage.tsx';
import { noTicketFilter } from './Tickets.ts';
import { TicketsListItemWidget } from './TicketsListItemWidget.tsx';
import { TicketsRepo } from './TicketsRepo.ts';

/** What the contacts of the business have asked for. */
export function TicketsListPage() {
  const { translate, navigateNamed, showBottomSheet } = useBaseState(ScreenConstants.CRM_TICKETS_PAGE);
  const bloc = useBloc((login) => {
    // Taking the function off the repo works because getTickets is an arrow function in a field
    // and keeps its this; an ordinary method would lose it.
    const { getTickets } = login.get(TicketsRepo);
    return new ListBloc(login, {
      main: new ListMainBloc(noTicketFilter, { searchEndsFilter: true }),
      kind: 'TICKET',
      load: getTickets,
    });
  });
  // A ref outlives the bulk sheet and can be written without a new render. The sheet's bloc stores
  // each choice in it, so it lasts as long as this page.
  const last = useRef<BulkChange>({ priority: '', status: null });
  return (
    <ListPage
      title={translate('tickets')}
      filterPage={TicketFilterPage}
      menu={[]}
      selection={{
        label: 'select_tickets',
        changeAll: (getIds) => showBottomSheet(TicketBulkActionPage, { getIds, last }),
      }}
      bloc={bloc}
      row={(ticket, { onEdit }) => <TicketsListItemWidget ticket={ticket} onTap={onEdit} />}
      opensAlways
      openEditor={(ticket) => navigateNamed('/addTicket', { ticket })}
      missing={translate('tickets')}
      addLabel={translate('add_ticket')}
      rowHeight={140}
    />
  );
}
