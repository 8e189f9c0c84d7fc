import ArrowDown from '@mui/icons-material/KeyboardArrowDown';
import ArrowUp from '@mui/icons-material/KeyboardArrowUp';
import { Box, ButtonBase, FormHelperText, InputBase, type InputBaseProps } from '@mui/material';
import { useId, type ChangeEvent, type ReactNode } from 'react';
import { describeField, lineInput } from '../toolkit/keyboard.ts';
import { useNumberInput } from './useNumberInput.ts';

/** The look of everything that takes a value: a grey box. */
export const box = {
  width: '100%',
  borderRadius: 1,
  bgcolor: 'grey.100',
  color: 'text.primary',
  px: '12px',
  gap: 1,
  '&.Mui-focused': { outline: '1px solid var(--primary)' },
  '&.Mui-disabled': { color: 'var(--grey-600)' },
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
  /**
   * Makes it a field for a number with at most so many decimals. Its value is the number that was read, or a text that
   * `isNoNumber` knows.
   */
  decimals?: number;
  /** Whether the number may have a minus. */
  isSigned?: boolean;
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
  const {
    value,
    onChanged,
    hint,
    errorText,
    note,
    lines = 1,
    prefix,
    suffix,
    decimals,
    isSigned,
    label,
    input,
  } = props;
  const { type = 'text', format = (typed: string) => typed } = props;
  const number = useNumberInput(value, onChanged, { decimals: decimals ?? 0, isSigned });
  const change = ({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => {
    const formatted = format(target.value);
    if (formatted !== target.value) {
      const { length } = format(target.value.slice(0, target.selectionEnd!));
      target.value = formatted; // if React did it, the cursor would jump to the end
      target.setSelectionRange(length, length);
    }
    onChanged(formatted);
  };
  const text = { value, onChange: change };
  return (
    <Box sx={{ width: '100%' }}>
      <Box sx={{ display: 'flex', gap: 1 }}>
        <InputBase
          type={type}
          placeholder={hint}
          error={!!errorText}
          disabled={props.isEnabled === false}
          multiline={lines > 1}
          rows={lines > 1 ? lines : undefined}
          startAdornment={prefix}
          endAdornment={suffix}
          inputProps={{
            ...(decimals === undefined ? text : number.attributes),
            'aria-label': label,
            readOnly: props.isReadOnly,
            ...(lines === 1 && lineInput),
            ...input,
          }}
          sx={{
            ...box,
            minHeight: 44,
            py: lines > 1 ? '10px' : 0,
            '& .MuiInputBase-input': { textOverflow: 'ellipsis' },
            ...((prefix || suffix) && besideOthers),
          }}
        />
        {isSigned && <SignButton onTap={number.negate} />}
      </Box>
      <ErrorText error={errorText} note={note} />
    </Box>
  );
}

/** In large letters, what stands before or after a text may leave no room for it. */
const besideOthers = { flexWrap: 'wrap', '& > input': { flex: '1 80px' } } as const;

/** Stands beside a number that may have a minus. */
const SignButton = ({ onTap }: { onTap: () => void }) => (
  <ButtonBase
    aria-label="±"
    onClick={onTap}
    sx={{ flex: 'none', width: 44, height: 44, borderRadius: 1, fontSize: 20, bgcolor: 'grey.100' }}
  >
    ±
  </ButtonBase>
);

/** What is wrong with the field above it, or an explanation. */
export function ErrorText({ error, note }: { error?: string; note?: string }) {
  const id = useId();
  return (
    (error || note) && (
      <FormHelperText key={error ? 'error' : 'note'} error={!!error} id={id} ref={describeField} sx={{ fontSize: 12 }}>
        {error || note}
      </FormHelperText>
    )
  );
}

/** Why something wasn't done. It is said at once, since the focus leads to no field. */
export const RefusalText = ({ error }: { error?: string }) =>
  error && (
    <FormHelperText error role="alert">
      {error}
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
      <ArrowDown sx={{ fontSize: 18, color: 'grey.400' }} />
    </ButtonBase>
  );
};

type StockProps = Pick<TextProps, 'value' | 'onChanged' | 'errorText' | 'note' | 'label'> & {
  onIncrease: () => void;
  onDecrease: () => void;
};

/** A quantity to add or, with a minus, to take away. What its arrows do is the owner's. */
export const CustomTextFieldAdjustStock = ({ onIncrease, onDecrease, ...field }: StockProps) => (
  <CustomTextField
    {...field}
    decimals={0}
    isSigned
    suffix={
      <Box sx={{ display: 'flex', flexDirection: 'column', my: '-2px', color: 'rgb(0 0 0 / 45%)' }}>
        <ButtonBase aria-label="+" onClick={onIncrease} sx={{ p: '1px' }}>
          <ArrowUp sx={{ fontSize: 22 }} />
        </ButtonBase>
        <ButtonBase aria-label="-" onClick={onDecrease} sx={{ p: '1px' }}>
          <ArrowDown sx={{ fontSize: 22 }} />
        </ButtonBase>
      </Box>
    }
  />
);
