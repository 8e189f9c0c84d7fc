/*
 * Wraps CustomDropDown, which deals in whole options, for callers that deal in ids: chosenId is
 * looked up among the options, and a choice is reported by its id.
 */
import { CustomDropDown } from '../../widget/CustomDropDown.tsx';
import { FieldLabel } from '../../widget/CustomFormTextField.tsx';
import type { AttributeDetails, AttributeOption } from './Attribute.ts';
import { OptionLabel } from './OptionColor.tsx';

type Props = {
  attribute: AttributeDetails;
  options: readonly AttributeOption[];
  /**
   * If this is absent, or none of the options has it, the drop-down gets no value.
   */
  chosenId?: string;
  onChosen: (id: string) => void;
};

/** Lets the user choose one option of an attribute. */
export const OptionDropDown = ({ attribute, options, chosenId, onChosen }: Props) => (
  <div>
    <FieldLabel>{attribute.name}</FieldLabel>
    <CustomDropDown
      items={options}
      idOf={({ id }) => id}
      label={attribute.name}
      value={options.find(({ id }) => id === chosenId)}
      onChanged={({ id }) => onChosen(id)}
    >
      {(option) => <OptionLabel attribute={attribute} option={option} />}
    </CustomDropDown>
  </div>
);
