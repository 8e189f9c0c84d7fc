import Flag from '@mui/icons-material/FlagSharp';
import type { FieldProps } from '../../base/useField.ts';
import { firstCapital } from '../../toolkit/formats.ts';
import { ChipsField } from '../../widget/ChipsField.tsx';
import { CustomPriorityButton } from '../../widget/toggles.tsx';

/** How urgent a ticket can be, each with its colour. */
const ticketPriorityList: Readonly<Record<string, string>> = {
  low: '#607D8B',
  medium: 'var(--primary)',
  high: '#FF9800',
  urgent: '#F44336',
};

/** What dashboards call the priority of tickets that have none. */
const NONE = 'priority_not_assign_ticket';

/** The colour of "low", which dashboards call "low_priority_ticket", and so on. */
export const getTicketPriorityColor = (priority: string) =>
  priority === NONE
    ? 'var(--grey-75)'
    : (ticketPriorityList[priority.replace('_priority_ticket', '')] ?? 'var(--grey-450)');

type Props<Values extends object> = FieldProps<Values, string> & { isOptional?: boolean; isClearable?: boolean };

/** Lets the user say how urgent something is. */
export const PriorityField = <Values extends object>(props: Props<Values>) => (
  <ChipsField {...props} label="priority" items={Object.keys(ticketPriorityList)}>
    {(priority, chip) => (
      <CustomPriorityButton
        {...chip}
        title={firstCapital(priority)}
        color="color-mix(in srgb, var(--grey-300) 80%, transparent)"
        selectedColor={getTicketPriorityColor(priority)}
      />
    )}
  </ChipsField>
);

/** A flag in the colour of a priority; a grey one where none was chosen. */
export function TicketPriorityWidget({ priority }: { priority: string }) {
  const color = getTicketPriorityColor(priority);
  return (
    <span
      role="img"
      aria-hidden={!priority}
      aria-label={firstCapital(priority)}
      style={{
        ...flagStyle,
        ...(priority === NONE
          ? { color: 'var(--grey-100)', background: 'color-mix(in srgb, var(--text) 60%, transparent)' }
          : { color, background: `color-mix(in srgb, ${color} 10%, transparent)` }),
      }}
    >
      <Flag style={{ fontSize: 18 }} />
    </span>
  );
}

const flagStyle = {
  flex: 'none',
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  width: 30,
  height: 30,
  borderRadius: '50%',
};
