import type { ReactNode } from 'react';
import { useInput } from '../base/useField.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { idOf, type Choice, type ChoiceProps } from './choices.ts';
import { CustomDropDown } from './CustomDropDown.tsx';
import { FieldLabel, useLabel, type LabelProps } from './CustomFormTextField.tsx';
import { ErrorText } from './fields.tsx';

type Props<Values extends object, Item extends Choice> = ChoiceProps<Values, Item> &
  LabelProps & {
    /** How an item looks. */
    children: (item: Item) => ReactNode;
  };

/** One of a few items in a form, chosen from a list that drops down. */
export function DropDownField<Values extends object, Item extends Choice>(props: Props<Values, Item>) {
  const { form, name, items, note, children } = props;
  const translate = useTranslate();
  const label = useLabel(props);
  const { value, error, onChanged } = useInput<Choice | null>(form, name);
  return (
    <div>
      <FieldLabel>{label}</FieldLabel>
      <CustomDropDown
        items={items}
        idOf={idOf}
        label={label}
        value={items.find((item) => idOf(item) === idOf(value))}
        onChanged={onChanged}
      >
        {children}
      </CustomDropDown>
      <ErrorText error={error} note={note && translate(note)} />
    </div>
  );
}
