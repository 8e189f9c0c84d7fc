import { of, switchMap, type Observable } from 'rxjs';
import type { TextKey } from '../base/AppLocalizations.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { passes, required, wrongAt, type Checks, type FormOf } from '../base/FormBloc.ts';
import { checkValidLength, parseNumber, toWholeNumber } from '../common/Validator.ts';
import { asDialled, usualDigits } from '../toolkit/numbers.ts';
import { BusinessRepo } from './BusinessRepo.ts';
import type { Mobile } from './Mobile.ts';
import { CountryGraphQlEntityMapper, type Country } from './places.ts';

/**
 * What a form has for a phone number: the digits, and the country whose calling code stands in front of them. That is
 * null until one is chosen or that of the phone is known, and undefined for a number that is kept without one. A + before
 * the digits says that they begin with another calling code, whose country isn't known yet.
 */
export type PhoneValues = { readonly country: Country | null | undefined; readonly mobile: string };

/** A form whose country may be undefined, for a field that shows that like none. */
export const countryOf = (form: FormOf<Pick<PhoneValues, 'country'>>) => form as FormOf<{ country: Country | null }>;

const digitsOf = (text: string) => usualDigits(text).replaceAll(/\D/g, '');

/** What a form has for a number that is typed or pasted. A whole one takes the place of what was there. */
export function readMobile(typed: string) {
  const text = usualDigits(typed).replace(/^[^\d+]*00/, '+');
  const start = text.search(/\+\D*\d|^\D*\+/);
  if (start < 0) return digitsOf(text).slice(0, 14);
  const whole = `+${digitsOf(text.slice(start))}`;
  // Without groups, which only a pasted number has, the last digit may still be to come.
  return /\d{4}\D\d{4}\D*$/.test(text) ? asDialled(whole) : whole;
}

/** Takes a whole number apart; what is none gives nothing. Its country is missing when it isn't offered. */
export async function splitNumber(
  { country, mobile }: PhoneValues,
  offered: readonly Country[],
): Promise<PhoneValues | undefined> {
  const phone = await parseNumber(digitsOf(mobile));
  if (!phone) return undefined;
  const fitting = [...(country ? [country] : []), ...offered].filter(
    ({ callingCode }) => callingCode && phone.number.startsWith(`+${callingCode}`),
  );
  const own = fitting.find(({ iso }) => iso === phone.country?.toLowerCase()) ?? fitting[0];
  return { country: own, mobile: phone.number.slice(1 + (own?.callingCode.length ?? 0)) };
}

const callable = ({ country, mobile }: PhoneValues) =>
  toWholeNumber(country?.iso ?? '', country?.callingCode ?? '', mobile);

/**
 * What a form has for a number that is kept. Without its country, whose id the service doesn't tell, it would be taken for
 * one of another country.
 */
export const phoneValues = ({ country, callingCode, number }: Mobile): PhoneValues => ({
  country: callingCode ? CountryGraphQlEntityMapper.map({ id: '', callingCode, ...country }) : undefined,
  mobile: digitsOf(number),
});

const isSame = (one: PhoneValues, other: PhoneValues) =>
  one.mobile === other.mobile && one.country?.iso === other.country?.iso;

/**
 * A number with its country. One that isn't known yet comes with the countries, also after the form was sent. An editor needs
 * three things for its number: it `prepares` that with this function, else a save that waits for the countries would undo
 * what others have saved meanwhile; it keeps `country` and `mobile` `together`, unless they are new; and it sends what
 * `withCallingCode` makes of them.
 */
export const located = (login: LoginModule, values: PhoneValues): Observable<PhoneValues> =>
  values.country === null || values.mobile.startsWith('+')
    ? login.get(BusinessRepo).countries.pipe(
        switchMap(async ({ all, local }) => {
          const phone = { ...values, country: values.country ?? local };
          return (values.mobile.startsWith('+') && (await splitNumber(phone, all))) || phone;
        }),
      )
    : of(values);

const wrongCountry = (login: LoginModule) => wrongAt('country', 'common_validation_country_code', login);

/**
 * The number as the service takes it, which judges one that doesn't seem to be right. A number that is kept goes out as
 * it is, until the user changes it.
 */
export const withCallingCode = (login: LoginModule, values: PhoneValues, kept?: Mobile): Observable<string> =>
  kept?.mobile && isSame(values, phoneValues(kept))
    ? of(kept.mobile)
    : located(login, values).pipe(
        switchMap(async (phone) => {
          const { country, mobile } = phone;
          if (mobile && (!country?.callingCode || mobile.startsWith('+'))) throw wrongCountry(login);
          return (await callable(phone)) ?? `${country?.callingCode ?? ''}${mobile}`;
        }),
      );

/** The check of a phone number; `missing` is said when there is none. Whether it has a country turns out when it is sent. */
export const phoneChecks = (missing: TextKey) =>
  ({
    mobile: (text) => required(missing)(text) ?? passes(checkValidLength, 'contact_validation_length')(text),
  }) satisfies Checks<PhoneValues>;

/** Sends a form with its number as the service takes it. When that can't be called in its country, the form says so. */
export const ifCallable =
  <Values extends PhoneValues, T>(login: LoginModule, send: (number: string, values: Values) => Observable<T>) =>
  (values: Values) =>
    located(login, values).pipe(
      switchMap(callable),
      switchMap((number) => {
        if (number) return send(number, values);
        throw wrongCountry(login);
      }),
    );
