import Add from '@mui/icons-material/Add';
import Remove from '@mui/icons-material/Remove';
import { useEffect, useEffectEvent, useId, useState, type CSSProperties, type KeyboardEvent } from 'react';
import type { BehaviorSubject } from 'rxjs';
import { useStream } from '../toolkit/streams.ts';
import { ErrorText } from './fields.tsx';

type Props = {
  /** The text of the field. Its owner may read and change it at any time. */
  controller: BehaviorSubject<string>;
  min: number;
  label: string;
  /** Gets what a button gives at once, and what is typed after a pause: nothing when the field was emptied. */
  onChanged?: (value: number | null) => void;
};

/** A whole number that is typed, or changed in steps. */
export function CustomNumberInputWithIncrementDecrement({ controller, min, label, onChanged }: Props) {
  const text = useStream(controller);
  /** What was typed last, until it is reported or a step is taken. */
  const [typed, setTyped] = useState<string>();
  const value = /\d/.test(text) ? Number(text) : null;
  const error = value !== null && value < min ? `Value should be between ${min} and Infinity` : undefined;
  const errorId = useId();

  const set = (changed: number | null) => {
    setTyped(undefined);
    if (changed !== null) controller.next(String(changed));
    onChanged?.(changed);
  };
  const step = (by: number) => {
    if (value !== null) set(Math.max(value + by, min));
  };

  const report = useEffectEvent(() => set(value));
  const isWaiting = text === typed && !error;
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(() => report(), 750);
    return () => clearTimeout(timer);
  }, [isWaiting, text]);

  const stepByKey = (event: KeyboardEvent) => {
    const by = { ArrowUp: 1, ArrowDown: -1 }[event.key];
    if (!by) return;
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
          role="spinbutton"
          aria-label={label}
          aria-valuenow={value ?? undefined}
          aria-valuemin={min}
          aria-invalid={!!error}
          aria-describedby={errorId}
          inputMode="numeric"
          enterKeyHint="done"
          maxLength={15}
          value={text}
          onChange={({ target }) => {
            if (!(min < 0 ? /^-?\d*$/ : /^\d*$/).test(target.value)) return;
            setTyped(target.value);
            controller.next(target.value);
          }}
          onKeyDown={stepByKey}
          style={fieldStyle}
        />
        <button type="button" tabIndex={-1} aria-label="+" onClick={() => step(1)} style={buttonStyle}>
          <Add style={iconStyle} />
        </button>
      </div>
      <ErrorText id={errorId} error={error} />
    </div>
  );
}

/** A finger may miss the box by a little. */
const buttonStyle: CSSProperties = { flex: 'none', padding: '5px 2px', border: 0, background: 'none', fontSize: 0 };
const iconStyle: CSSProperties = {
  boxSizing: 'content-box',
  padding: 7,
  fontSize: 20,
  color: '#304FFE',
  background: '#E6ECFE',
  borderRadius: 3,
};
const fieldStyle: CSSProperties = {
  flex: 1,
  minWidth: 0,
  height: 34,
  padding: 0,
  border: 0,
  borderRadius: 3,
  background: '#F3F4F6',
  outlineColor: '#304FFE',
  font: 'inherit',
  textAlign: 'center',
};
