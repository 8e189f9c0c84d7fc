import { alpha } from '@mui/material';
import type { CSSProperties, ReactNode } from 'react';

type Props = {
  color: string;
  /** By default a light shade of the text's colour. */
  backgroundColor?: string;
  padding?: CSSProperties['padding'];
  radius?: number;
  onTap?: () => void;
  children: ReactNode;
};

/** The state of something in one word, in the colour that stands for it. */
export function StatusWidget(props: Props) {
  const { color, backgroundColor = alpha(color, 0.15), padding = '4px 8px', radius = 22, onTap, children } = props;
  const Tag = onTap ? 'button' : 'span';
  return (
    <Tag
      onClick={onTap}
      style={{
        display: 'inline-flex',
        padding,
        border: 0,
        borderRadius: radius,
        font: 'inherit',
        fontSize: 12,
        color,
        backgroundColor,
      }}
    >
      {children}
    </Tag>
  );
}
