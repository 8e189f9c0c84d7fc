import { defer, switchMap, type Observable } from 'rxjs';
import { AppException } from '../base/AppException.ts';
import { AppLocalizations, type TextKey } from '../base/AppLocalizations.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { passes, required, type Checks } from '../base/FormBloc.ts';
import { checkValidLength, toNationalNumber } from '../common/Validator.ts';
import { usualDigits } from '../toolkit/numbers.ts';
import type { Mobile } from './Mobile.ts';
import { CountryGraphQlEntityMapper, type Country } from './places.ts';

/** What a form has for a phone number: the digits, and the country whose calling code stands in front of them. */
export type PhoneValues = { readonly country: Country | null; readonly mobile: string };

export const digitsOf = (text: string) => usualDigits(text).replaceAll(/\D/g, '');

/** The number as the service takes it. */
export const withCallingCode = ({ country, mobile }: PhoneValues) => `${country?.callingCode}${mobile}`;

/** The country of a number that is kept, without which it would be taken for one of another country. */
export const countryOf = ({ country, callingCode }: Pick<Mobile, 'country' | 'callingCode'>) =>
  callingCode ? CountryGraphQlEntityMapper.map({ id: '', callingCode, ...country }) : null; // the service tells no id

/** The check that leaves the number itself to the service. */
export const callingCodeCheck = {
  country: (country) => (country?.callingCode ? undefined : 'common_validation_country_code'),
} satisfies Checks<PhoneValues>;

/** The checks of a phone number; `missing` is said when there is none. */
export const phoneChecks = (missing: TextKey) =>
  ({
    ...callingCodeCheck,
    mobile: (text) => required(missing)(text) ?? passes(checkValidLength, 'contact_validation_length')(text),
  }) satisfies Checks<PhoneValues>;

/** Sends a form's number as it follows the calling code. When it can't be called in its country, the form says so. */
export const ifCallable =
  <Values extends PhoneValues, T>({ app }: LoginModule, send: (values: Values) => Observable<T>) =>
  (values: Values) =>
    defer(() => toNationalNumber(values.country?.iso ?? '', values.country?.callingCode ?? '', values.mobile)).pipe(
      switchMap((mobile) => {
        if (mobile) return send({ ...values, mobile });
        const message = app.get(AppLocalizations).translate('common_validation_country_code');
        throw new AppException(message, { country: message });
      }),
    );
