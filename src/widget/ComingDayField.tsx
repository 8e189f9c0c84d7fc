import { useLogin } from '../base/AppModule.ts';
import { useInput, type FieldProps } from '../base/useField.ts';
import { CustomDateField } from './CustomDateField.tsx';
import type { LabelProps } from './CustomFormTextField.tsx';

/** A day from today to New Year's Day after the chosen one; a chosen day that is over counts as today. */
export function ComingDayField<Values extends object>(props: FieldProps<Values, Date | null> & LabelProps) {
  const { value } = useInput<Date | null>(props.form, props.name);
  const today = useLogin().app.config.now();
  const start = value && value > today ? value : today;
  return <CustomDateField {...props} min={today} max={new Date(start.getFullYear() + 1, 0, 1)} />;
}
