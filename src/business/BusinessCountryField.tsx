import type { FormOf } from '../base/FormBloc.ts';
import { useBloc } from '../base/useBloc.ts';
import { BusinessCountryBloc } from './LookupBloc.ts';
import { CountryField } from './LookupField.tsx';
import { countryOf, type PhoneValues } from './phoneNumber.ts';

/** The country of a business. */
export function BusinessCountryField({ form }: { form: FormOf<Pick<PhoneValues, 'country'>> }) {
  const bloc = useBloc((login) => new BusinessCountryBloc(login, form));
  return <CountryField form={countryOf(form)} name="country" offered={bloc.offered} />;
}
