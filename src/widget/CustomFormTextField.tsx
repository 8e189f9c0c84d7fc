import { Box } from '@mui/material';
import { useId, type ComponentProps, type ReactNode } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useInput, type FieldProps } from '../base/useField.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { CustomTextField } from './fields.tsx';

export type LabelProps = {
  label: TextKey | { readonly text: string };
  isOptional?: boolean;
  /** An explanation under the field. */
  note?: TextKey;
};

type Props<Values extends object> = FieldProps<Values, string> &
  LabelProps & {
    hint?: TextKey;
    isCapitalized?: boolean;
    /** Stands at the end of the box, as a button does. */
    beside?: ReactNode;
    /** Says what looks wrong with a text that is sent all the same. */
    doubt?: (text: string) => TextKey | undefined;
  } & Pick<
    ComponentProps<typeof CustomTextField>,
    'prefix' | 'suffix' | 'lines' | 'decimals' | 'isSigned' | 'format' | 'type' | 'input' | 'isEnabled'
  >;

/** A field of a form, with its label. What is wrong with it is shown as soon as it was touched. */
export function CustomFormTextField<Values extends object>(props: Props<Values>) {
  const { form, name, label, isOptional, note, hint, isCapitalized, beside, doubt, input, ...field } = props;
  const translate = useTranslate();
  const labelText = useLabel({ label, isOptional });
  const { value, error, onChanged } = useInput<string>(form, name);
  const doubtful = doubt?.(value);
  const id = useId();
  return (
    <div>
      <FieldLabel htmlFor={id}>{labelText}</FieldLabel>
      <Box sx={{ display: 'flex', gap: 1 }}>
        <CustomTextField
          {...field}
          value={value}
          errorText={error ?? (doubtful && translate(doubtful))}
          note={note && translate(note)}
          hint={hint && translate(hint)}
          onChanged={onChanged}
          input={{ id, autoCapitalize: isCapitalized ? 'characters' : undefined, ...input }}
        />
        {beside}
      </Box>
    </div>
  );
}

/** The name of a field, above it. */
export const FieldLabel = (props: { id?: string; htmlFor?: string; children: ReactNode }) => (
  <Box
    component={props.htmlFor ? 'label' : 'div'}
    {...props}
    sx={{ display: 'block', ml: '2px', mb: '6px', fontSize: 14, color: 'text.secondary' }}
  />
);

export function useLabel({ label, isOptional }: LabelProps) {
  const translate = useTranslate();
  const text = typeof label === 'string' ? translate(label) : label.text;
  return isOptional ? `${text} (${translate('optional')})` : text;
}
