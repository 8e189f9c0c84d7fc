import { EMPTY, pairwise } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { useLoaded, type Action } from '../../base/BaseBloc.ts';
import { FormBloc } from '../../base/FormBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { BulkSheet } from '../../widget/BulkSheet.tsx';
import type { TicketStatus } from '../tickets_status/TicketStatus.ts';
import { TicketStatusField } from '../tickets_status/TicketStatusField.tsx';
import { TicketUiStateManager } from '../tickets_status/TicketStatusRepo.ts';
import { PriorityField } from './TicketPriority.tsx';
import { TicketsUiStateManager } from './TicketsRepo.ts';

type Change = { priority: string; status: TicketStatus | null };

/** What is done to ticked tickets. It lives longer than its sheet, which therefore shows the last choice again. */
export class TicketBulkBloc extends FormBloc<Change> {
  readonly changing: Action<readonly string[], unknown>;

  constructor(login: LoginModule) {
    super({ priority: '', status: null });
    const tickets = login.get(TicketsUiStateManager);
    this.changing = this.does((ids) => {
      const { priority, status } = this.values.value;
      if (status) return tickets.updateTicketStatusBatch({ ids, input: { statusId: status.id } });
      return priority ? tickets.updateTicketPriorityBatch({ ids, input: { priority } }) : EMPTY;
    });
    // One of the two is changed: the one that was chosen last.
    this.listen(this.values.pipe(pairwise()), ([before, { priority, status }]) => {
      if (!priority || !status) return;
      if (status === before.status) this.set('status', null);
      else this.set('priority', '');
    });
  }
}

type Props = { bloc: TicketBulkBloc; ids: readonly string[]; close: Close<boolean> };

/** Gives all ticked tickets the same priority or status. */
export function TicketBulkActionPage({ bloc, ids, close }: Props) {
  const statuses = useLoaded((login) => login.get(TicketUiStateManager).getTicketsStatus(15));
  return (
    <BulkSheet changing={bloc.changing} onUpdate={() => bloc.changing.start(ids)} close={close}>
      <PriorityField form={bloc} name="priority" isClearable />
      <TicketStatusField form={bloc} name="status" statuses={statuses} />
    </BulkSheet>
  );
}
