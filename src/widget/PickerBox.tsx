import AccessTime from '@mui/icons-material/AccessTime';
import CalendarToday from '@mui/icons-material/CalendarToday';
import { Box } from '@mui/material';
import type { Ref } from 'react';
import { formatDate } from '../toolkit/formats.ts';
import { CustomTextField } from './fields.tsx';

type Props = {
  type: 'date' | 'time';
  /** A day such as "2026-05-07" or a time such as "13:30"; empty when nothing is chosen. */
  value: string;
  min?: string;
  max?: string;
  onPicked: (value: string) => void;
  id?: string;
  /** Names the box where no label stands beside it. */
  label?: string;
  /** Stands in the empty box. */
  hint?: string;
  isMissing?: boolean;
  ref?: Ref<HTMLInputElement>;
};

/** A day or a time. A tap anywhere on it opens the phone's own picker. */
export function PickerBox({ value, label, hint = label, isMissing = false, onPicked, ...input }: Props) {
  const isDay = input.type === 'date';
  const Icon = isDay ? CalendarToday : AccessTime;
  const moment = value ? new Date(isDay ? `${value}T00:00` : `2000-01-01T${value}`) : null;
  return (
    <Box
      sx={{
        position: 'relative',
        flex: '1 1 calc(9.5ch + 52px)', // a day with its icon, also in large text
        borderRadius: 1,
        outline: isMissing ? '1px solid var(--error)' : undefined,
        '&:focus-within': { outline: '1px solid var(--primary)' },
      }}
    >
      <Box inert>
        <CustomTextField
          isReadOnly
          value={formatDate(moment, isDay ? 'dd/MM/yyyy' : 'hh:mm a')}
          hint={hint}
          onChanged={() => {}}
          suffix={<Icon fontSize="small" color="disabled" />}
        />
      </Box>
      <input
        {...input}
        aria-label={label}
        aria-invalid={isMissing}
        value={value}
        onClick={(event) => event.currentTarget.showPicker()}
        onChange={({ target }) => onPicked(target.value)}
        style={{ position: 'absolute', inset: 0, width: '100%', opacity: 0 }}
      />
    </Box>
  );
}
