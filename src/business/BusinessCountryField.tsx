import { useEffect } from 'react';
import { useBloc } from '../base/BaseBloc.ts';
import type { FormBloc } from '../base/FormBloc.ts';
import { useStream } from '../toolkit/streams.ts';
import { CountryBloc } from './LookupBloc.ts';
import { CountryField } from './LookupField.tsx';
import type { Country } from './places.ts';

/** The country of a business. That of the phone takes the place of one that is missing or no longer offered. */
export function BusinessCountryField({ form }: { form: FormBloc<any> }) {
  const bloc = useBloc((login) => new CountryBloc(login, form));
  const own: Country | null = useStream(form.values, ({ country }) => country);
  const found = useStream(bloc.found.state);
  const phones = useStream(bloc.selectedCountry);
  const isOffered =
    found.state === 'completed' && found.data.some(({ id, callingCode }) => id === own?.id && callingCode);
  useEffect(() => {
    if (phones && !isOffered) form.fill({ country: phones });
  }, [form, phones, isOffered]);
  return <CountryField form={form} name="country" offered={bloc.found} />;
}
