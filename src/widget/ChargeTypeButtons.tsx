import { ButtonBase } from '@mui/material';
import { useInput, type FieldProps } from '../base/useField.ts';
import { useTranslate } from '../base/useTranslate.ts';

type Props<Values extends object> = FieldProps<Values, string> & { currencySymbol: string };

/** Stands beside a number and says whether that is an amount of money ("flat") or a percentage. */
export function ChargeTypeButtons<Values extends object>({ form, name, currencySymbol }: Props<Values>) {
  const translate = useTranslate();
  const { value, onChanged } = useInput<string>(form, name);
  const types = [
    ['flat', currencySymbol],
    ['percentage', '%'],
  ] as const;
  return types.map(([type, symbol]) => (
    <ButtonBase
      key={type}
      aria-label={translate(type)}
      aria-pressed={value === type}
      onClick={() => onChanged(type)}
      sx={{
        flex: 'none',
        width: 44,
        height: 44,
        borderRadius: 1,
        fontSize: 16,
        bgcolor: value === type ? '#06B6D4' : 'grey.100',
        color: value === type ? 'white' : 'grey.600',
      }}
    >
      {symbol}
    </ButtonBase>
  ));
}
