import { useBloc } from '../base/BaseBloc.ts';
import type { FormBloc } from '../base/FormBloc.ts';
import { useListen } from '../toolkit/streams.ts';
import { CountryBloc } from './LookupBloc.ts';
import { CountryField } from './LookupField.tsx';
import type { Country } from './places.ts';

/**
 * The country of a business. That of the phone stands for one that is missing or isn't listed; the latter is still kept
 * until the user chooses another.
 */
export function BusinessCountryField({ form }: { form: FormBloc<any> }) {
  const bloc = useBloc((login) => new CountryBloc(login));
  useListen(bloc.selectedCountry, (phones) => {
    const own: Country | null = form.values.value.country;
    const found = bloc.found.state.value;
    const listed = found.state === 'completed' ? found.data.find(({ id }) => id === own?.id) : undefined;
    if (phones && !listed?.callingCode) form.fill({ country: { ...phones, id: own?.id ?? phones.id } });
  });
  return <CountryField form={form} name="country" offered={bloc.found} />;
}
