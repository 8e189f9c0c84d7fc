import type { CSSProperties, ReactNode } from 'react';

type Props = {
  color: string;
  /** By default a light shade of the text's colour. */
  backgroundColor?: string;
  padding?: CSSProperties['padding'];
  radius?: number;
  minWidth?: number;
  onTap?: () => void;
  children: ReactNode;
};

/** What is in use or advisable, what isn't, and what can't be yet. */
export const statusColors = { good: 'var(--success)', idle: 'var(--accent)', unset: 'var(--text-hint)' };

/** The state of something in one word, in the colour that stands for it. */
export function StatusWidget(props: Props) {
  const {
    color,
    backgroundColor = `color-mix(in srgb, ${color} 15%, transparent)`,
    padding = '4px 8px',
    radius = 22,
    minWidth,
    onTap,
    children,
  } = props;
  const chip = (
    <span
      style={{
        display: 'inline-flex',
        justifyContent: 'center',
        minWidth,
        padding,
        borderRadius: radius,
        fontSize: 12,
        color,
        backgroundColor,
      }}
    >
      {children}
    </span>
  );
  if (!onTap) return chip;
  return (
    <button onClick={onTap} style={buttonStyle}>
      {chip}
    </button>
  );
}

/** A finger hits more than what can be seen. */
const buttonStyle = {
  margin: '-8px 0',
  padding: '8px 0',
  border: 0,
  borderRadius: 22,
  font: 'inherit',
  background: 'none',
};

/** Whether something is in use, as the service says it. */
export function ActiveStatusWidget({ status }: { status: string }) {
  const look = LOOKS[status];
  return look && <StatusWidget {...look} minWidth={66} />;
}

const LOOKS: Partial<Record<string, Props>> = {
  active: { children: 'Active', color: '#15803D', backgroundColor: '#F0FDF4' },
  inactive: { children: 'Inactive', color: statusColors.idle, backgroundColor: 'var(--accent-50)' },
};
