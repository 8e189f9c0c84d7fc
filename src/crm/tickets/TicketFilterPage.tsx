/*
 * Lays out the ticket filter inside the shared filter sheet: priority, status and a period of due
 * dates. The fields write straight into the sheet's form. The two dates depend on each other, so
 * each limits what can be picked in the other, and choosing a start also fills in an end.
 */
import { Box } from '@mui/material';
import { useId } from 'react';
import type { FormBloc } from '../../base/FormBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useLoaded } from '../../base/useBloc.ts';
import { useField } from '../../base/useField.ts';
import { useListen } from '../../toolkit/streams.ts';
import { yearAfter } from '../../widget/ComingDayField.tsx';
import { CustomDateField } from '../../widget/CustomDateField.tsx';
import { FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { FilterSheet, type FilterProps } from '../../widget/FilterBottomSheet.tsx';
import { TicketStatusField } from '../tickets_status/TicketStatusField.tsx';
import { TicketStatusRepo } from '../tickets_status/TicketStatusRepo.ts';
import { PriorityField } from './TicketPriority.tsx';
import type { AppliedTicketFilter } from './Tickets.ts';

/** Finds tickets by their priority, their status and the days on which they are due. */
export function TicketFilterPage(props: FilterProps<AppliedTicketFilter>) {
  const statuses = useLoaded((login) => login.get(TicketStatusRepo).getTicketsStatus({}));
  return (
    <FilterSheet {...props}>
      {(form) => (
        <>
          <PriorityField form={form} name="priority" />
          <TicketStatusField form={form} name="status" statuses={statuses} />
          <DurationFields form={form} />
        </>
      )}
    </FilterSheet>
  );
}

/**
 * The month counts from 0, so this is 1 January 1970. It bounds both dates as long as no start is
 * chosen.
 */
const EARLIEST = new Date(1970, 0, 1);

/** A period ends now unless the user says otherwise; one that has yet to begin ends on its first day. */
function DurationFields({ form }: { form: FormBloc<AppliedTicketFilter> }) {
  const { config, translate } = useBaseState();
  const labelId = useId();
  const { value: start } = useField(form, 'startDate');
  const { value: end, onChanged: setEnd } = useField(form, 'endDate');
  const now = config.now();
  // The limit is counted from the later of now and the start, so a period that begins in the
  // future still has room for its end.
  const latest = yearAfter(start && start > now ? start : now);
  // The end matters to the request: TicketsRepo sends no period at all without one.
  useListen(form.values, ({ startDate, endDate }) => {
    // An end that is already there is left alone. This also stops the listener from answering its
    // own setEnd.
    if (!startDate || endDate) return;
    // The copy is needed because setHours changes a Date in place and startDate belongs to the
    // form. If now is 1 June, a start on 10 June gives an end at 23:59:59 that day, while a start
    // on 1 May gives an end of now.
    const endOfStart = new Date(startDate);
    endOfStart.setHours(23, 59, 59);
    setEnd(startDate > config.now() ? endOfStart : config.now());
  });
  return (
    <div role="group" aria-labelledby={labelId}>
      <FieldLabel id={labelId}>{translate('due_date')}</FieldLabel>
      <Box sx={{ display: 'grid', gridTemplateColumns: '1fr 1fr', gap: 1 }}>
        <CustomDateField
          form={form}
          name="startDate"
          label="start_date"
          min={EARLIEST}
          max={end ?? latest}
          hint="select"
        />
        <CustomDateField
          form={form}
          name="endDate"
          label="end_date"
          min={start ?? EARLIEST}
          max={latest}
          hint="select"
          isEnd
        />
      </Box>
    </div>
  );
}
