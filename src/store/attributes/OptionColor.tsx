import { hexToColor } from '../../common/AppUtils.ts';
import { getColorFromCode } from '../../widget/ColorPickerWidget.tsx';

/** The colour of an option: a name, or like "#EF4444". */
export const optionColor = (value: string) => (value.startsWith('#') ? hexToColor(value) : getColorFromCode(value));

export const OptionColor = ({ value, size }: { value: string; size: number }) => (
  <span
    style={{
      flex: 'none',
      width: size,
      height: size,
      boxSizing: 'border-box',
      borderRadius: '50%',
      border: '1px solid #D1D5DB',
      background: optionColor(value),
    }}
  />
);
