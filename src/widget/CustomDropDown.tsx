import ArrowDown from '@mui/icons-material/KeyboardArrowDown';
import { Box, ButtonBase, Popover } from '@mui/material';
import type { KeyboardEvent, ReactNode } from 'react';
import { useTranslate } from '../base/useTranslate.ts';
import { useMenu } from '../toolkit/useMenu.ts';
import { box } from './fields.tsx';

type Props<T> = {
  items: readonly T[];
  /** Tells the items apart. */
  idOf: (item: T) => string;
  /** How an item looks, in the list and in the closed field. */
  children: (item: T) => ReactNode;
  value: T | null | undefined;
  onChanged: (item: T) => void;
  label?: string;
};

/** One of several items, chosen from a list that drops down. */
export function CustomDropDown<T>(props: Props<T>) {
  const { items, idOf, children, value, onChanged, label } = props;
  const translate = useTranslate();
  const { menu, isOpen, open, close } = useMenu();
  const isChosen = value !== null && value !== undefined; // an empty text may stand for "all"
  const choose = (item: T) => {
    close();
    onChanged(item);
  };
  return (
    <Box sx={{ width: '100%' }}>
      <ButtonBase
        role="combobox"
        aria-label={label}
        aria-haspopup="listbox"
        aria-expanded={isOpen}
        onClick={open}
        sx={{ ...box, height: 44, fontSize: 16, textAlign: 'start' }}
      >
        <Box sx={{ flex: 1, minWidth: 0, overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap' }}>
          {isChosen ? children(value) : <Box sx={{ color: 'grey.400' }}>{translate('select')}</Box>}
        </Box>
        <ArrowDown sx={{ fontSize: 18, color: 'grey.400' }} />
      </ButtonBase>
      <Popover {...menu} anchorOrigin={{ vertical: 'bottom', horizontal: 'left' }}>
        <Box role="listbox" aria-label={label} ref={showChosen} onKeyDown={moveFocus} sx={listStyle}>
          {items.map((item) => (
            <button
              key={idOf(item)}
              role="option"
              aria-selected={isChosen && idOf(item) === idOf(value)}
              tabIndex={-1}
              onClick={() => choose(item)}
            >
              {children(item)}
            </button>
          ))}
          {!items.length && (
            <button role="option" aria-selected={false} aria-disabled tabIndex={-1}>
              {translate('no_data_found')}
            </button>
          )}
        </Box>
      </Popover>
    </Box>
  );
}

function showChosen(list: HTMLElement | null) {
  const option = list?.querySelector<HTMLElement>('[aria-selected=true]') ?? list?.querySelector('button');
  option?.focus();
  option?.scrollIntoView({ block: 'center' });
}

/** The arrow keys lead from one item to the next, a letter to the next one that begins with it. */
function moveFocus(event: KeyboardEvent) {
  const options = [...event.currentTarget.children] as HTMLElement[];
  const place = options.findIndex((option) => option === document.activeElement);
  const steps: Partial<Record<string, number>> = { ArrowDown: place + 1, ArrowUp: place - 1 };
  const beginsSo = (option: HTMLElement, index: number) =>
    index > place && option.textContent.toLowerCase().startsWith(event.key.toLowerCase());
  const next = options[steps[event.key] ?? options.findIndex(beginsSo)];
  if (!next) return;
  event.preventDefault();
  next.focus();
}

/** Items are plain elements of a simple style, so that thousands of them are there at once. */
const listStyle = {
  // The field stays in sight, wherever it stands, and half of an item shows that there are more.
  maxHeight: 'calc(round(down, 40vh, 48px) + 32px)',
  overflowY: 'auto',
  py: 1,
  '& > button': {
    display: 'block',
    width: '100%',
    minHeight: 48,
    px: 2,
    py: '6px',
    font: 'inherit',
    color: 'inherit',
    textAlign: 'start',
    background: 'none',
    border: 0,
    outline: 0,
  },
  '& > [aria-selected=true]': { bgcolor: 'rgb(48 79 254 / 8%)' },
  '& > :focus-visible': { bgcolor: 'grey.100' },
};
