import { Box, CircularProgress } from '@mui/material';
import { useId, type ReactNode } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { FormOf } from '../base/FormBloc.ts';
import type { Loaded } from '../base/Loaded.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useLoaded } from '../base/useBloc.ts';
import { useInput, type FieldProps } from '../base/useField.ts';
import { useTranslate } from '../base/useTranslate.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useListen, useStream } from '../toolkit/streams.ts';
import { FieldLabel } from '../widget/CustomFormTextField.tsx';
import { ChoiceBox, ErrorText } from '../widget/fields.tsx';
import { ErrorRowWidget } from '../widget/states.tsx';
import { BusinessRepo } from './BusinessRepo.ts';
import { CountryBottomSheet, CurrencyBottomSheet, TimezoneBottomSheet } from './LookupBottomSheet.tsx';
import { countryText, currencyText, type Country, type Currency } from './places.ts';

type Props<Values extends object, Item> = FieldProps<Values, Item | null> & {
  /** From these the first choice is made, unless the form has one. */
  offered?: Loaded<any>;
};
type Sheet<Item> = (props: { selected?: Item; close: Close<Item> }) => ReactNode;

/** Makes the field in which a form keeps an item that is chosen in a sheet. */
const lookupField = <Item,>(label: TextKey, sheet: Sheet<Item>, textOf: (item: Item) => string) =>
  function LookupField<Values extends object>({ form, name, offered }: Props<Values, Item>) {
    const { translate, showBottomSheet } = useBaseState();
    const { value, error, onChanged } = useInput<Item | null>(form, name);
    const offer = useStream(offered?.state, (state) => state);
    const id = useId();
    const choose = async () => {
      const chosen = await showBottomSheet(sheet, { selected: value ?? undefined });
      if (chosen) onChanged(chosen);
    };
    return (
      <>
        <div>
          <FieldLabel id={id}>{translate(label)}</FieldLabel>
          <ChoiceBox labelledBy={id} onTap={() => void choose()}>
            {value ? textOf(value) : <EmptyField offered={offered} />}
          </ChoiceBox>
          <ErrorText error={error} />
        </div>
        {!value && offer?.state === 'error' && <ErrorRowWidget error={offer.error} onRetry={offered!.reload} />}
      </>
    );
  };

/** What stands in a field while nothing is chosen. */
export function EmptyField({ offered, hint = 'select' }: { offered?: Loaded<any>; hint?: TextKey }) {
  const translate = useTranslate();
  const isLoading = useStream(offered?.state, ({ state }) => state === 'loading');
  return isLoading ? (
    <CircularProgress size={20} />
  ) : (
    <Box component="span" sx={{ color: 'grey.600' }}>
      {translate(hint)}
    </Box>
  );
}

export const CountryField = lookupField('country', CountryBottomSheet, countryText);
export const CurrencyField = lookupField('currency', CurrencyBottomSheet, currencyText);
export const TimezoneField = lookupField('timezone', TimezoneBottomSheet, ({ name }) => name);
/** The same in short, for the place beside a number. */
export const CallingCodeField = lookupField(
  'country_code',
  CountryBottomSheet,
  ({ iso, callingCode }: Country) => `${iso.toUpperCase()} +${callingCode}`,
);

/** Asks for a first currency, and offers that of the country where the phone is used. */
export function FirstCurrencyField({ form }: { form: FormOf<{ currency: Currency | null }> }) {
  const offered = useLoaded((login) => login.get(BusinessRepo).currencies);
  useListen(offered.state, (offer) => {
    if (offer.state === 'completed' && offer.data.local) form.fill({ currency: offer.data.local });
  });
  return <CurrencyField form={form} name="currency" offered={offered} />;
}
