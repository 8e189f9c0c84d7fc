import ArrowDown from '@mui/icons-material/KeyboardArrowDown';
import ArrowUp from '@mui/icons-material/KeyboardArrowUp';
import { Box, ButtonBase, FormHelperText, InputBase } from '@mui/material';
import type { InputBaseProps } from '@mui/material';
import { useId, type ReactNode } from 'react';
import { useLanguage } from '../base/AppLocalizations.ts';
import { decimalMark } from '../toolkit/formats.ts';

/** The look of everything that takes a value: a grey box. */
export const box = {
  width: '100%',
  borderRadius: 1,
  bgcolor: '#F3F4F6',
  color: 'text.primary',
  px: '12px',
  gap: 1,
  '&.Mui-focused': { outline: '1px solid #304FFE' },
  '&.Mui-disabled': { color: 'text.secondary' },
} as const;

type TextProps = {
  value: string;
  onChanged: (text: string) => void;
  hint?: string;
  /** What is wrong with the text, shown under the box. */
  errorText?: string;
  /** An explanation, in the same place while nothing is wrong. */
  note?: string;
  lines?: number;
  prefix?: ReactNode;
  suffix?: ReactNode;
  /** Makes it a field for a number with at most so many decimals, after the language's own mark or a point. */
  decimals?: number;
  /** What becomes of a text that is typed or pasted. */
  format?: (typed: string) => string;
  /** Names the field where no label stands beside it. */
  label?: string;
  isReadOnly?: boolean;
  isEnabled?: boolean;
  type?: 'text' | 'password' | 'search';
  input?: InputBaseProps['inputProps'];
};

/** A text, an amount or a count. */
export function CustomTextField(props: TextProps) {
  const { value, onChanged, hint, errorText, note, lines = 1, prefix, suffix, decimals, label, input } = props;
  const { type = 'text', format = (typed: string) => typed } = props;
  const language = useLanguage();
  const noteId = useId();
  const change = (typed: string) => {
    if (decimals === undefined) return onChanged(format(typed));
    const number = typed.replace(decimalMark(language), '.');
    // A stored number may have more decimals. It can be shortened until it has not.
    const isShortened = number.length < value.length && !isNumberText(value, decimals);
    if (isNumberText(number, isShortened ? Infinity : decimals)) onChanged(number);
  };
  return (
    <Box sx={{ width: '100%' }}>
      <InputBase
        value={value}
        type={type}
        placeholder={hint}
        error={!!errorText}
        disabled={props.isEnabled === false}
        multiline={lines > 1}
        rows={lines > 1 ? lines : undefined}
        startAdornment={prefix}
        endAdornment={suffix}
        inputProps={{
          'aria-label': label,
          'aria-describedby': errorText || note ? noteId : undefined,
          readOnly: props.isReadOnly,
          inputMode: decimals === undefined ? undefined : decimals ? 'decimal' : 'numeric',
          ...input,
        }}
        onChange={({ target }) => change(target.value)}
        sx={{
          ...box,
          minHeight: 44,
          py: lines > 1 ? '10px' : 0,
          '& .MuiInputBase-input': { textOverflow: 'ellipsis' },
        }}
      />
      <ErrorText id={noteId} error={errorText} note={note} />
    </Box>
  );
}

/** Whether a text is, or may become, a number with at most so many decimals. */
function isNumberText(text: string, decimals: number) {
  const [whole = '', fraction, ...more] = text.split('.');
  if (more.length || !/^\d*$/.test(whole + (fraction ?? ''))) return false;
  return fraction === undefined || (decimals > 0 && fraction.length <= decimals);
}

export const ErrorText = ({ error, note, id }: { error?: string; note?: string; id?: string }) =>
  (error || note) && (
    <FormHelperText error={!!error} id={id} sx={{ fontSize: 12 }}>
      {error || note}
    </FormHelperText>
  );

/** Shows what is chosen; a tap lets the user choose something else. */
export const ChoiceBox = (props: { labelledBy: string; onTap: () => void; children: ReactNode }) => {
  const id = useId();
  return (
    <ButtonBase
      id={id}
      aria-labelledby={`${props.labelledBy} ${id}`}
      onClick={props.onTap}
      sx={{ ...box, minHeight: 44, justifyContent: 'space-between', textAlign: 'start', fontSize: 16 }}
    >
      <span style={{ display: 'flex' }}>{props.children}</span>
      <ArrowDown sx={{ fontSize: 18, color: '#9CA3AF' }} />
    </ButtonBase>
  );
};

type StockProps = Pick<TextProps, 'value' | 'onChanged' | 'errorText' | 'note' | 'label'> & {
  onIncrease: () => void;
  onDecrease: () => void;
};

/** A quantity to add or, with a minus, to take away. What its arrows do is the owner's. */
export const CustomTextFieldAdjustStock = ({ onChanged, onIncrease, onDecrease, ...field }: StockProps) => (
  <CustomTextField
    {...field}
    input={{ inputMode: 'numeric' }}
    onChanged={(text) => /^-?\d*$/.test(text) && onChanged(text)}
    suffix={
      <Box sx={{ display: 'flex', flexDirection: 'column', color: 'rgb(0 0 0 / 45%)' }}>
        <ButtonBase aria-label="+" onClick={onIncrease}>
          <ArrowUp sx={{ fontSize: 22 }} />
        </ButtonBase>
        <ButtonBase aria-label="-" onClick={onDecrease}>
          <ArrowDown sx={{ fontSize: 22 }} />
        </ButtonBase>
      </Box>
    }
  />
);
