import { defer, switchMap, type Observable } from 'rxjs';
import { AppException } from '../base/AppException.ts';
import { AppLocalizations, type TextKey } from '../base/AppLocalizations.ts';
import type { LoginModule } from '../base/AppModule.ts';
import { passes, required, type Checks } from '../base/FormBloc.ts';
import { checkValidLength, parseNumber, toWholeNumber } from '../common/Validator.ts';
import { usualDigits } from '../toolkit/numbers.ts';
import type { Mobile } from './Mobile.ts';
import { CountryGraphQlEntityMapper, type Country } from './places.ts';

/**
 * What a form has for a phone number: the digits, and the country whose calling code stands in front of them. A + before
 * the digits says that they begin with another one, whose country isn't known yet.
 */
export type PhoneValues = { readonly country: Country | null; readonly mobile: string };

export const digitsOf = (text: string) => usualDigits(text).replaceAll(/\D/g, '');

/** What a form has for a number that is typed or pasted. A whole one takes the place of what was there. */
export function readMobile(typed: string) {
  const text = usualDigits(typed).replace(/^[^\d+]*00/, '+');
  const start = text.search(/\+\D*\d|^\D*\+/);
  return start < 0 ? digitsOf(text).slice(0, 14) : `+${digitsOf(text.slice(start))}`;
}

/** Takes a whole number apart. Its country is null when it isn't offered; nothing is given for what is no such number. */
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
  return { country: own ?? null, mobile: phone.number.slice(1 + (own?.callingCode.length ?? 0)) };
}

const callable = ({ country, mobile }: PhoneValues) =>
  toWholeNumber(country?.iso ?? '', country?.callingCode ?? '', mobile);

/** What a form has for a number that is kept. Without its country, it would be taken for one of another country. */
export const phoneValues = ({ country, callingCode, number }: Mobile): PhoneValues => ({
  country: callingCode ? CountryGraphQlEntityMapper.map({ id: '', callingCode, ...country }) : null, // the service tells no id
  mobile: digitsOf(number),
});

const isSame = (one: PhoneValues, other: PhoneValues) =>
  one.mobile === other.mobile && one.country?.iso === other.country?.iso;

/**
 * The number as the service takes it, which judges one that doesn't seem to be right. A number that is kept goes out as
 * it is, until the user changes it.
 */
export const withCallingCode = (values: PhoneValues, kept?: Mobile) =>
  defer(async () => {
    if (kept?.mobile && isSame(values, phoneValues(kept))) return kept.mobile;
    return (await callable(values)) ?? `${values.country?.callingCode ?? ''}${values.mobile}`;
  });

/** The check that leaves the number itself to the service. */
export const callingCodeCheck = {
  country: (country, { mobile }) =>
    country?.callingCode && !mobile.startsWith('+') ? undefined : 'common_validation_country_code',
} satisfies Checks<PhoneValues>;

/** The checks of a phone number; `missing` is said when there is none. */
export const phoneChecks = (missing: TextKey) =>
  ({
    ...callingCodeCheck,
    mobile: (text) => required(missing)(text) ?? passes(checkValidLength, 'contact_validation_length')(text),
  }) satisfies Checks<PhoneValues>;

/** Sends a form with its number as the service takes it. When that can't be called in its country, the form says so. */
export const ifCallable =
  <Values extends PhoneValues, T>({ app }: LoginModule, send: (number: string, values: Values) => Observable<T>) =>
  (values: Values) =>
    defer(() => callable(values)).pipe(
      switchMap((number) => {
        if (number) return send(number, values);
        const message = app.get(AppLocalizations).translate('common_validation_country_code');
        throw new AppException(message, { country: message });
      }),
    );
