import type { ComponentProps } from 'react';
import { getColorFromCode } from '../../widget/ColorPickerWidget.tsx';
import { StatusWidget } from '../../widget/StatusWidget.tsx';
import type { StoreBadges } from './StoreBadges.ts';

type Props = { badge: Pick<StoreBadges, 'name' | 'color'> } & Pick<ComponentProps<typeof StatusWidget>, 'padding'>;

/** A badge as customers see it. One without a known colour is grey. */
export const BadgeChip = ({ badge: { name, color }, padding }: Props) => (
  <StatusWidget color={getColorFromCode(color)} padding={padding}>
    {name}
  </StatusWidget>
);
