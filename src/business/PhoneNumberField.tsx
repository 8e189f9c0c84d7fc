import { Box } from '@mui/material';
import type { InputEvent, ReactNode } from 'react';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { FormOf } from '../base/FormBloc.ts';
import { useBloc } from '../base/useBloc.ts';
import { useListen } from '../toolkit/streams.ts';
import { CustomFormTextField } from '../widget/CustomFormTextField.tsx';
import { CountryBloc } from './LookupBloc.ts';
import { CallingCodeField } from './LookupField.tsx';
import { countryOf, readMobile, type PhoneValues } from './phoneNumber.ts';

type Props = { form: FormOf<PhoneValues>; label: TextKey };

/** A phone number beside the country whose calling code stands in front of it: at first that where the phone is used. */
export function PhoneNumberField({ form, label }: Props) {
  const countries = useBloc((login) => new CountryBloc(login, form));
  useListen(countries.offered.state, (offer) => {
    const isMissing = form.values.value.country === null;
    if (isMissing && offer.state === 'completed') form.fill({ country: offer.data.local ?? null });
  });
  return (
    <Box sx={besideStyle}>
      <CallingCodeField form={countryOf(form)} name="country" offered={countries.offered} />
      <MobileField form={form} label={label} />
    </Box>
  );
}

/** The number alone, in a form whose country has a field of its own. */
export function MobileField({ form, ...field }: Props & { prefix?: ReactNode }) {
  /** What takes the place of the whole text is another number: the first one goes, and with it the country it brought. */
  const onInput = ({ nativeEvent, currentTarget: { value } }: InputEvent<HTMLInputElement>) => {
    if (nativeEvent.data === value && readMobile(value) !== form.values.value.mobile) form.set('mobile', '');
  };
  return (
    <CustomFormTextField
      {...field}
      form={form}
      name="mobile"
      format={readMobile}
      input={{ inputMode: 'numeric', onInput }}
    />
  );
}

/** The boxes stand on one line, also where a label needs two. Only the first box takes room from the number. */
const besideStyle = {
  display: 'grid',
  gridTemplateColumns: 'minmax(128px, max-content) 1fr',
  columnGap: 1,
  '& > [role=alert]': { gridColumn: '1 / -1', order: 1 },
  '& > :not([role])': { display: 'grid', gridTemplateRows: 'subgrid', gridRow: 'span 3', alignItems: 'start' },
  '& > * > :is(label, div[id])': { alignSelf: 'end' },
  '& > :first-of-type > :not(button)': { contain: 'inline-size' },
};
