import type { TextKey } from '../base/AppLocalizations.ts';
import type { FieldProps } from '../base/useField.ts';
import { CustomFormTextField } from '../widget/CustomFormTextField.tsx';

type Props<Values extends object> = FieldProps<Values, string> & { label: TextKey; note?: TextKey };

/** The address that an account is known by. */
export const EmailField = <Values extends object>(props: Props<Values>) => (
  <CustomFormTextField {...props} input={{ inputMode: 'email', autoComplete: 'email', autoCapitalize: 'none' }} />
);
