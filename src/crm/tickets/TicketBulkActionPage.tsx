/*
 * Changes the priority or the status of all ticked tickets in one request. The form starts from
 * the last choice, which lives in an object owned by the caller, and each change is written back
 * there. A listener keeps priority and status from both being set, and the action sends whichever
 * one is left.
 */
import { EMPTY, pairwise } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import type { Action } from '../../base/BaseBloc.ts';
import { FormBloc } from '../../base/FormBloc.ts';
import { useBloc, useLoaded } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { BulkSheet, type GetIds } from '../../widget/BulkSheet.tsx';
import type { TicketStatus } from '../tickets_status/TicketStatus.ts';
import { TicketStatusField } from '../tickets_status/TicketStatusField.tsx';
import { TicketStatusRepo } from '../tickets_status/TicketStatusRepo.ts';
import { PriorityField } from './TicketPriority.tsx';
import { TicketsRepo } from './TicketsRepo.ts';

/** What is chosen for the ticked tickets: a priority or a status. */
export type BulkChange = { priority: string; status: TicketStatus | null };

class TicketBulkBloc extends FormBloc<BulkChange> {
  readonly changing: Action<void, unknown>;

  constructor(login: LoginModule, getIds: GetIds, last: { current: BulkChange }) {
    super(login, last.current);
    const tickets = login.get(TicketsRepo);
    this.changing = this.does(() => {
      // The ids are asked for when the action starts, not when the bloc is built.
      const ids = getIds();
      const { priority, status } = this.values.value;
      if (status) return tickets.updateTicketStatusBatch({ ids, input: { statusId: status.id } });
      // With nothing chosen, EMPTY completes without a value and no request is sent.
      return priority ? tickets.updateTicketPriorityBatch({ ids, input: { priority } }) : EMPTY;
    });
    // Two successive values are needed to tell which field changed. Going from priority "high"
    // without a status to "high" with one, the status differs, so the priority is cleared. After
    // that only one is set and the listener returns early.
    this.listen(this.values.pipe(pairwise()), ([before, now]) => {
      // This comes before the early return, so that a single choice is remembered too.
      last.current = now;
      if (!now.priority || !now.status) return;
      // The newer choice counts.
      if (now.status === before.status) this.set('status', null);
      else this.set('priority', '');
    });
  }
}

type Props = {
  getIds: GetIds;
  /** What was chosen last, which is shown again. */
  last: { current: BulkChange };
  close: Close<boolean>;
};

/** Gives all ticked tickets the same priority or status. */
export function TicketBulkActionPage({ getIds, last, close }: Props) {
  const bloc = useBloc((login) => new TicketBulkBloc(login, getIds, last));
  const statuses = useLoaded((login) => login.get(TicketStatusRepo).getFirstStatuses());
  // Tells the sheet what was changed, with the status first, in the same order as the action
  // decides.
  const updated = () => {
    const { priority, status } = bloc.values.value;
    return status ? { status } : { priority };
  };
  return (
    <BulkSheet
      kind="TICKET"
      getIds={getIds}
      changing={bloc.changing}
      onUpdate={bloc.changing.start}
      updated={updated}
      close={close}
    >
      <PriorityField form={bloc} name="priority" isClearable />
      <TicketStatusField form={bloc} name="status" statuses={statuses} />
    </BulkSheet>
  );
}
