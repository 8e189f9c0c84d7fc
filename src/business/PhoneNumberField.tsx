import { Box } from '@mui/material';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useBloc } from '../base/BaseBloc.ts';
import type { FormBloc } from '../base/FormBloc.ts';
import { useListen } from '../toolkit/streams.ts';
import { CustomFormTextField } from '../widget/CustomFormTextField.tsx';
import { CountryBloc } from './LookupBloc.ts';
import { CallingCodeField, EmptyField } from './LookupField.tsx';
import { digitsOf, type PhoneValues } from './phoneNumber.ts';

type Props<Values extends PhoneValues> = { form: FormBloc<Values>; label: TextKey };

/** A phone number beside the country whose calling code stands in front of it. */
export function PhoneNumberField<Values extends PhoneValues>({ form, label }: Props<Values>) {
  const fields: FormBloc<any> = form;
  return (
    <Box sx={besideStyle}>
      <CallingCodeField form={fields} name="country" placeholder={<DefaultCountry form={fields} />} />
      <CustomFormTextField
        form={fields}
        name="mobile"
        label={label}
        format={(typed) => digitsOf(typed).slice(0, 14)}
        input={{ inputMode: 'numeric' }}
      />
    </Box>
  );
}

/** The boxes stand on one line, also where a label needs two. */
const besideStyle = {
  display: 'grid',
  gridTemplateColumns: 'minmax(128px, max-content) 1fr',
  columnGap: 1,
  '& > div': { display: 'grid', gridTemplateRows: 'subgrid', gridRow: 'span 3', alignItems: 'start' },
  '& > div > :is(label, div[id])': { alignSelf: 'end' },
};

/** Chooses the country in which the phone is used, as soon as that is known. */
function DefaultCountry({ form }: { form: FormBloc<any> }) {
  const bloc = useBloc((login) => new CountryBloc(login));
  useListen(bloc.selectedCountry, (country) => {
    if (country) form.fill({ country });
  });
  return <EmptyField offered={bloc.found} />;
}
