import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useLanguage } from '../base/useTranslate.ts';
import { readNumber, shownNumber, type NumberKind } from '../toolkit/numbers.ts';

/**
 * Ties an input to a number. It keeps what is typed as it is; its owner gets the number that is read in it. However it is
 * entered, the number is selected, so that typing replaces that; a further tap sets the cursor.
 */
export function useNumberInput(value: string, onChanged: (value: string) => void, kind: NumberKind) {
  const language = useLanguage();
  const input = useRef<HTMLInputElement>(null);
  const [typed, setTyped] = useState({ text: '', value: '' });
  const isEntered = useRef(false);
  /** Whether the user is only in another application meanwhile. */
  const isAway = useRef(false);
  const text = typed.value === value ? typed.text : shownNumber(value);
  const change = (changed: string) => {
    isEntered.current = false;
    const read = readNumber(changed, kind, language);
    setTyped({ text: changed, value: read });
    onChanged(read);
  };
  const selectIfEntered = () => {
    if (isEntered.current) input.current?.select();
    isEntered.current = false;
  };
  return {
    /** The attributes of the input. */
    attributes: {
      ref: input,
      value: text,
      inputMode: kind.decimals ? ('decimal' as const) : ('numeric' as const),
      onChange: ({ target }: { target: { value: string } }) => change(target.value),
      onFocus: () => {
        isEntered.current = !isAway.current;
        setTimeout(selectIfEntered); // a tap sets the cursor after this
      },
      onBlur: ({ currentTarget }: { currentTarget: HTMLInputElement }) =>
        void (isAway.current = document.activeElement === currentTarget),
      // A finger on what is selected would bring up the phone's menu, and no cursor.
      onMouseDown: ({ currentTarget: field }: { currentTarget: HTMLInputElement }) => {
        if (document.activeElement === field) field.setSelectionRange(field.selectionEnd, field.selectionEnd);
      },
      onClick: selectIfEntered,
    },
    /** Gives the number the other sign, since the keys of some phones have no minus. On 0, it waits for the digits. */
    negate: () => {
      const digits = text.replace(/^[-−]/, '');
      flushSync(() => change(digits === text ? `-${/[1-9]/.test(digits) ? digits : ''}` : digits));
      const { length } = input.current!.value;
      input.current!.focus();
      isEntered.current = false;
      input.current!.setSelectionRange(length, length);
    },
  };
}
