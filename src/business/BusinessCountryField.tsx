import { useEffect } from 'react';
import { useBloc } from '../base/useBloc.ts';
import type { FormBloc } from '../base/FormBloc.ts';
import { useStream } from '../toolkit/streams.ts';
import { CountryBloc } from './LookupBloc.ts';
import { CountryField } from './LookupField.tsx';
import type { Country } from './places.ts';

/** The country of a business. That of the phone takes the place of one that is missing or no longer offered. */
export function BusinessCountryField({ form }: { form: FormBloc<any> }) {
  const bloc = useBloc((login) => new CountryBloc(login, form));
  const own: Country | null = useStream(form.values, ({ country }) => country);
  const offer = useStream(bloc.offered.state);
  const { all = [], local } = offer.state === 'completed' ? offer.data : {};
  const isOffered = all.some(({ id, callingCode }) => id === own?.id && callingCode);
  useEffect(() => {
    if (local && !isOffered) form.fill({ country: local });
  }, [form, local, isOffered]);
  return <CountryField form={form} name="country" offered={bloc.offered} />;
}
