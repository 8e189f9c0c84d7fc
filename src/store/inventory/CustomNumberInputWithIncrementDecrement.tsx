import Add from '@mui/icons-material/Add';
import Remove from '@mui/icons-material/Remove';
import { type CSSProperties, type KeyboardEvent } from 'react';
import type { BehaviorSubject } from 'rxjs';
import { useTranslate } from '../../base/useTranslate.ts';
import { lineInput } from '../../toolkit/keyboard.ts';
import { isNoNumber } from '../../toolkit/numbers.ts';
import { useStream } from '../../toolkit/streams.ts';
import { ErrorText } from '../../widget/fields.tsx';
import { useNumberInput } from '../../widget/useNumberInput.ts';

type Props = {
  /** The text of the field. Its owner may read and change it at any time. */
  controller: BehaviorSubject<string>;
  min: number;
  label: string;
};

/** A whole number that is typed, or changed in steps. */
export function CustomNumberInputWithIncrementDecrement({ controller, min, label }: Props) {
  const translate = useTranslate();
  const text = useStream(controller);
  const isSigned = min < 0;
  const { attributes, negate } = useNumberInput(text, (changed) => controller.next(changed), { decimals: 0, isSigned });
  const value = /^-?\d+$/.test(text) ? Number(text) : null;
  const range = value !== null && value < min ? `Value should be between ${min} and Infinity` : undefined;
  const error = isNoNumber(text) ? translate('please_provide_valid_number') : range;

  const step = (by: number) => {
    if (value !== null) controller.next(String(Math.max(value + by, min)));
  };
  const stepByKey = (event: KeyboardEvent<HTMLInputElement>) => {
    const by = { ArrowUp: 1, ArrowDown: -1 }[event.key];
    if (!by) return void lineInput.onKeyDown(event);
    event.preventDefault();
    step(by);
  };
  return (
    <div>
      <div style={{ display: 'flex', alignItems: 'center' }}>
        <button type="button" tabIndex={-1} aria-label="−" onClick={() => step(-1)} style={buttonStyle}>
          <Remove style={iconStyle} />
        </button>
        <input
          {...attributes}
          role="spinbutton"
          aria-label={label}
          aria-valuenow={value ?? undefined}
          aria-valuemin={min}
          aria-invalid={!!error}
          enterKeyHint="done"
          onKeyDown={stepByKey}
          style={fieldStyle}
        />
        <button type="button" tabIndex={-1} aria-label="+" onClick={() => step(1)} style={buttonStyle}>
          <Add style={iconStyle} />
        </button>
        {isSigned && (
          <button type="button" tabIndex={-1} aria-label="±" onClick={negate} style={buttonStyle}>
            <span style={signStyle}>±</span>
          </button>
        )}
      </div>
      <ErrorText error={error} />
    </div>
  );
}

/** A finger may miss the box by a little. */
const buttonStyle: CSSProperties = { flex: 'none', padding: '5px 2px', border: 0, background: 'none', fontSize: 0 };
const iconStyle: CSSProperties = {
  boxSizing: 'content-box',
  padding: 7,
  fontSize: 20,
  color: 'var(--primary)',
  background: 'var(--primary-100)',
  borderRadius: 3,
};
const signStyle: CSSProperties = {
  ...iconStyle,
  display: 'grid',
  placeItems: 'center',
  width: 20,
  height: 20,
  lineHeight: 0,
};
const fieldStyle: CSSProperties = {
  flex: 1,
  minWidth: 0,
  height: 34,
  padding: 0,
  border: 0,
  borderRadius: 3,
  background: 'var(--grey-100)',
  outlineColor: 'var(--primary)',
  font: 'inherit',
  textAlign: 'center',
};
