import ArrowDown from '@mui/icons-material/KeyboardArrowDown';
import { Box, InputBase, MenuItem, Select } from '@mui/material';
import { useState, type ReactNode } from 'react';
import { useTranslate } from '../base/AppLocalizations.ts';
import { hideKeyboard } from '../toolkit/keyboard.ts';
import { useBack } from '../toolkit/NavigatorView.tsx';
import { box, ErrorText } from './fields.tsx';

type Props<T> = {
  items: readonly T[];
  /** Tells the items apart. */
  idOf: (item: T) => string;
  /** How an item looks, in the list and in the closed field. */
  children: (item: T) => ReactNode;
  value: T | null | undefined;
  onChanged: (item: T) => void;
  hint?: string;
  errorText?: string;
  label?: string;
};

/** One of a few items, chosen from a list that drops down. */
export function CustomDropDown<T>(props: Props<T>) {
  const { items, idOf, children, value, onChanged, hint, errorText, label } = props;
  const translate = useTranslate();
  const [isOpen, setOpen] = useState(false);
  const isChosen = value !== null && value !== undefined; // an empty text may stand for "all"
  useBack(isOpen ? () => setOpen(false) : undefined);
  const choose = (id: string) => {
    const item = items.find((other) => idOf(other) === id);
    hideKeyboard();
    if (item) onChanged(item);
  };
  return (
    <Box sx={{ width: '100%' }}>
      <Select
        displayEmpty
        variant="standard"
        open={isOpen}
        onOpen={() => setOpen(true)}
        onClose={() => setOpen(false)}
        value={isChosen ? idOf(value) : ''}
        input={<InputBase sx={{ ...box, height: 44 }} />}
        IconComponent={(icon) => <ArrowDown {...icon} sx={{ fontSize: 18, color: '#9CA3AF', mr: 1 }} />}
        renderValue={() =>
          isChosen ? children(value) : <Box sx={{ color: '#9CA3AF' }}>{hint ?? translate('select')}</Box>
        }
        inputProps={{ 'aria-label': label }}
        onChange={({ target }) => choose(target.value)}
      >
        {items.map((item) => (
          <MenuItem key={idOf(item)} value={idOf(item)} sx={{ whiteSpace: 'normal', overflowWrap: 'anywhere' }}>
            {children(item)}
          </MenuItem>
        ))}
      </Select>
      <ErrorText error={errorText} />
    </Box>
  );
}
