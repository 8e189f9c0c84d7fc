import { RadioGroup } from '@mui/material';
import { useId, type ReactNode } from 'react';
import { useInput } from '../base/useField.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { idOf, type Choice, type ChoiceProps } from './choices.ts';
import { FieldLabel, useLabel, type LabelProps } from './CustomFormTextField.tsx';
import { ErrorText } from './fields.tsx';
import { CustomRadio } from './toggles.tsx';

type Props<Values extends object, Item extends Choice> = ChoiceProps<Values, Item> &
  LabelProps & { children: (item: Item) => ReactNode };

/** One of a few items in a form, all of which are in sight. */
export function RadioField<Values extends object, Item extends Choice>(props: Props<Values, Item>) {
  const { form, name, items, note, children } = props;
  const translate = useTranslate();
  const label = useLabel(props);
  const { value, error, onChanged } = useInput<Choice | null>(form, name);
  const id = useId();
  return (
    <div>
      <FieldLabel id={id}>{label}</FieldLabel>
      <RadioGroup row aria-labelledby={id}>
        {items.map((item) => (
          <CustomRadio
            key={idOf(item)}
            label={children(item)}
            value={idOf(item)}
            groupValue={idOf(value)}
            onChanged={() => onChanged(item)}
          />
        ))}
      </RadioGroup>
      <ErrorText error={error} note={note && translate(note)} />
    </div>
  );
}
