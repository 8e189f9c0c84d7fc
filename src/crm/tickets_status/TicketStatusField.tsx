/*
 * Offers the ticket statuses in a drop-down of a form once their list has loaded. Until then a
 * skeleton takes the place of the field; after that `UiStateWidget` hands the items to its child,
 * which draws a dot before each name.
 */
import { Skeleton } from '@mui/material';
import type { Loaded } from '../../base/Loaded.ts';
import type { FieldProps } from '../../base/useField.ts';
import { DropDownField } from '../../widget/DropDownField.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import type { TicketStatus } from './TicketStatus.ts';
import { StatusDot } from './TicketsStatusWidget.tsx';

/**
 * The form holds the whole status, or null for none, and not just its id.
 */
type Props<Values extends object> = FieldProps<Values, TicketStatus | null> & {
  statuses: Loaded<readonly TicketStatus[]>;
};

/** Lets the user say how far a ticket has come. */
export const TicketStatusField = <Values extends object>({ statuses, ...field }: Props<Values>) => (
  <UiStateWidget loaded={statuses} placeholder={<Skeleton variant="rounded" height={71} />}>
    {(items) => (
      <DropDownField {...field} label="status" items={items}>
        {({ name, color }) => (
          <span style={{ display: 'flex', alignItems: 'center', gap: 8 }}>
            <StatusDot color={color} />
            <span style={{ overflow: 'hidden', textOverflow: 'ellipsis' }}>{name}</span>
          </span>
        )}
      </DropDownField>
    )}
  </UiStateWidget>
);
