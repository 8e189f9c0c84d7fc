import type { CSSProperties } from 'react';
import { hexToColor } from '../../common/AppUtils.ts';
import { getColorFromCode } from '../../widget/ColorPickerWidget.tsx';
import type { AttributeDetails, AttributeOption } from './Attribute.ts';

/** The colour of an option: a name, or like "#EF4444". Nothing stands for one that isn't known. */
export const optionColor = (value: string) =>
  value.startsWith('#') ? hexToColor(value) : getColorFromCode(value, 'transparent');

export const OptionColor = ({ value, size }: { value: string; size: number }) => (
  <span
    style={{
      flex: 'none',
      width: size,
      height: size,
      boxSizing: 'border-box',
      borderRadius: '50%',
      border: '1px solid var(--grey-300)',
      background: optionColor(value),
    }}
  />
);

type Props = { attribute: Pick<AttributeDetails, 'uiElement'>; option: AttributeOption };

/** What an option is called, beside its colour if it is one. */
export const OptionLabel = ({ attribute, option }: Props) => (
  <span style={labelStyle}>
    {attribute.uiElement === 'color-palette' && <OptionColor value={option.value} size={15} />}
    <span style={{ overflow: 'hidden', textOverflow: 'ellipsis' }}>{option.label}</span>
  </span>
);

const labelStyle: CSSProperties = { display: 'flex', alignItems: 'center', gap: 8 };
