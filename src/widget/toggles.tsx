import Flag from '@mui/icons-material/Flag';
import { Box, ButtonBase, Checkbox, FormControlLabel, Radio, Switch } from '@mui/material';
import type { ReactNode } from 'react';

export type ToggleProps<T> = {
  value: T;
  isSelected: boolean;
  selectedColor: string;
  title: string;
  /** Gets the value when the button is chosen, and nothing when the choice is taken back. */
  onChanged: (value: T | undefined) => void;
};

/** One of several choices in a filter or form, with a line of explanation where it needs one. */
export function CustomToggleButton<T>(props: ToggleProps<T> & { subtitle?: string }) {
  const { value, isSelected, selectedColor, title, subtitle, onChanged } = props;
  const ground = `color-mix(in srgb, ${selectedColor} 15%, transparent)`;
  return (
    <ButtonBase
      aria-pressed={isSelected}
      onClick={() => onChanged(isSelected ? undefined : value)}
      sx={{
        display: 'block',
        px: 1,
        py: 1,
        textAlign: 'start',
        borderRadius: 1,
        border: `1px solid ${isSelected ? ground : 'var(--grey-250)'}`,
        bgcolor: isSelected ? ground : 'white',
        color: isSelected ? selectedColor : 'grey.450',
      }}
    >
      <Box sx={{ fontSize: 12 }}>{title}</Box>
      {subtitle && <Box sx={{ fontSize: 10, fontWeight: 300 }}>{subtitle}</Box>}
    </ButtonBase>
  );
}

/** One of the priorities, in its colour. */
export function CustomPriorityButton<T>(props: ToggleProps<T> & { color: string }) {
  const { value, isSelected, color, selectedColor, title, onChanged } = props;
  return (
    <ButtonBase
      aria-pressed={isSelected}
      onClick={() => onChanged(isSelected ? undefined : value)}
      sx={{
        height: 30,
        mr: '12px',
        px: 1,
        gap: '1px',
        borderRadius: 1,
        fontSize: 12,
        fontWeight: 500,
        bgcolor: isSelected ? selectedColor : color,
        color: isSelected ? 'white' : 'grey.600',
        // It can be hit more easily than it looks.
        '&::after': { content: '""', position: 'absolute', inset: '-5px' },
      }}
    >
      {isSelected && <Flag sx={{ fontSize: 16 }} />}
      {title}
    </ButtonBase>
  );
}

type RadioProps<T> = { label: ReactNode; value: T; groupValue: T; onChanged: (value: T) => void };

export const CustomRadio = <T,>({ label, value, groupValue, onChanged }: RadioProps<T>) => (
  <FormControlLabel
    label={label}
    control={<Radio checked={value === groupValue} onChange={() => onChanged(value)} />}
    sx={{ '& .MuiFormControlLabel-label': { fontSize: 14 } }}
  />
);

type SwitchProps = { value: boolean; onToggle: (value: boolean) => void; label?: string };

/** A switch that stands in a row; `label` names it where the row's own text doesn't. */
export const CustomSwitch = ({ value, onToggle, label }: SwitchProps) => (
  <Switch
    checked={value}
    onChange={(_, isOn) => onToggle(isOn)}
    slotProps={{ input: { 'aria-label': label } }}
    sx={{
      width: 48,
      height: 24,
      p: 0,
      // It can be hit more easily than it looks.
      overflow: 'clip visible',
      '& .MuiSwitch-input': { top: -10, height: 44 },
      '& .MuiSwitch-switchBase': {
        p: '4px',
        color: 'grey.400',
        '&.Mui-checked': { color: 'white', transform: 'translateX(24px)' },
        '&.Mui-checked + .MuiSwitch-track': { bgcolor: 'primary.main', opacity: 1 },
      },
      '& .MuiSwitch-thumb': { width: 16, height: 16, boxShadow: 'none' },
      '& .MuiSwitch-track': { borderRadius: 8, bgcolor: 'grey.200', opacity: 1 },
    }}
  />
);

type CheckboxProps = { title: string; value: boolean; onChanged: (value: boolean) => void };

export const CustomCheckboxListTile = ({ title, value, onChanged }: CheckboxProps) => (
  <FormControlLabel
    label={title}
    labelPlacement="start"
    control={<Checkbox checked={value} onChange={(_, isOn) => onChanged(isOn)} />}
    sx={{ display: 'flex', justifyContent: 'space-between', ml: 2, mr: 1, overflowWrap: 'anywhere' }}
  />
);

/** A label that can't be tapped. */
export const CustomChipWidget = ({ label }: { label: string }) => (
  <Box
    component="span"
    sx={{
      mx: '2px',
      px: 1,
      py: '6px',
      borderRadius: 1,
      fontSize: 14,
      overflowWrap: 'anywhere',
      color: 'white',
      bgcolor: 'primary.main',
    }}
  >
    {label}
  </Box>
);
