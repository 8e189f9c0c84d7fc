import { useInput, type FieldProps } from '../base/useField.ts';
import { useLogin } from '../base/useLogin.ts';
import { CustomDateField } from './CustomDateField.tsx';
import type { LabelProps } from './CustomFormTextField.tsx';

/** The same day of the next year. */
export const yearAfter = (day: Date) => new Date(day.getFullYear() + 1, day.getMonth(), day.getDate());

/** A day from today to a year after the chosen one; a chosen day that is over counts as today. */
export function ComingDayField<Values extends object>(props: FieldProps<Values, Date | null> & LabelProps) {
  const { value } = useInput<Date | null>(props.form, props.name);
  const today = useLogin().app.config.now();
  const start = value && value > today ? value : today;
  return <CustomDateField {...props} min={today} max={yearAfter(start)} />;
}
