import { Box } from '@mui/material';
import { useId, useRef, useState } from 'react';
import { useInput, type FieldProps } from '../../base/useField.ts';
import { useLogin } from '../../base/useLogin.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { formatDate } from '../../toolkit/formats.ts';
import { dayText } from '../../widget/CustomDateField.tsx';
import { FieldLabel, useLabel, type LabelProps } from '../../widget/CustomFormTextField.tsx';
import { ErrorText } from '../../widget/fields.tsx';
import { PickerBox } from '../../widget/PickerBox.tsx';

type Props<Values extends object> = FieldProps<Values, Date | null> & LabelProps & { min?: Date; max?: Date };

/** A moment: its day and its time, each chosen in the phone's own picker. A time without a day is one of today. */
export function CustomDateTimeField<Values extends object>(props: Props<Values>) {
  const { form, name, min, max } = props;
  const translate = useTranslate();
  const label = useLabel(props);
  const { config } = useLogin().app;
  const { value, error, onChanged } = useInput<Date | null>(form, name);
  /** The day that still has no time. */
  const [waitingDay, setWaitingDay] = useState('');
  const day = value ? dayText(value) : waitingDay;
  const time = formatDate(value, 'HH:mm');
  const isTimeMissing = !!day && !time;
  const labelId = useId();
  const timeInput = useRef<HTMLInputElement>(null);

  const pickDay = (picked: string) => {
    setWaitingDay(picked);
    if (value) onChanged(picked ? new Date(`${picked}T${time}`) : null);
    else if (picked) openPicker(timeInput.current!);
  };
  const pickTime = (picked: string) => {
    setWaitingDay(day);
    if (picked || value) onChanged(picked ? new Date(`${day || dayText(config.now())}T${picked}`) : null);
  };
  return (
    <div role="group" aria-labelledby={labelId}>
      <FieldLabel id={labelId}>{label}</FieldLabel>
      <Box sx={{ display: 'flex', flexWrap: 'wrap', gap: 1 }}>
        <PickerBox
          type="date"
          label={translate('date')}
          value={day}
          min={dayText(min)}
          max={dayText(max)}
          onPicked={pickDay}
        />
        <PickerBox
          ref={timeInput}
          type="time"
          label={translate('time')}
          value={time}
          isMissing={isTimeMissing}
          onPicked={pickTime}
        />
      </Box>
      <ErrorText error={isTimeMissing ? translate('common_validation_time') : error} />
    </div>
  );
}

function openPicker(input: HTMLInputElement) {
  try {
    input.showPicker();
  } catch {
    // Some time after the last tap a browser waits for another one.
  }
}
