import { firstCapital } from '../../toolkit/formats.ts';
import { getColorFromCode } from '../../widget/ColorPickerWidget.tsx';
import { StatusWidget } from '../../widget/StatusWidget.tsx';
import type { TicketStatus } from './TicketStatus.ts';

/** How far a ticket has come, in one word. */
export const TicketsStatusWidget = ({ status: { name, color } }: { status: TicketStatus }) => (
  <StatusWidget color={getColorFromCode(color, 'var(--accent-light)')} minWidth={0}>
    <span style={nameStyle}>{firstCapital(name)}</span>
  </StatusWidget>
);

const nameStyle = {
  maxWidth: '20ch',
  overflow: 'hidden',
  textOverflow: 'ellipsis',
  whiteSpace: 'nowrap',
  fontSize: 10,
};

/** The colour of a status in front of its name. */
export const StatusDot = ({ color }: { color: string }) => (
  <span style={{ flex: 'none', width: 14, height: 14, borderRadius: '50%', background: getColorFromCode(color) }} />
);
