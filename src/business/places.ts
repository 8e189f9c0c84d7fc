/*
 * Declares the records for countries, currencies and time zones, a fixed list of page languages,
 * and the texts under which choices are shown. The types are derived from the records and the
 * list, so a field added there reaches its type too. Countries alone pass through a mapper, which
 * brings their code into one form.
 */
import { mapper, numberText, record, text } from '../base/records.ts';

const CountryGraphQlEntity = record({ id: numberText, name: text, iso: text, callingCode: numberText });

/**
 * The code is put in lower case, "IN" becoming "in", because splitNumber compares it with a
 * lower-cased one. A country built without this mapper could miss that match.
 */
export const CountryGraphQlEntityMapper = mapper(CountryGraphQlEntity, (country) => ({
  ...country,
  iso: country.iso.toLowerCase(),
}));

export type Country = ReturnType<typeof CountryGraphQlEntityMapper.map>;

/**
 * The calling code is kept without its plus, which is added here: "+91 - India".
 */
export const countryText = ({ callingCode, name }: Country) => `+${callingCode} - ${name}`;

export const CurrencyGraphQlEntity = record({ id: numberText, currency: text, symbol: text, abbreviation: text });

export type Currency = ReturnType<typeof CurrencyGraphQlEntity.fromJson>;

export const currencyText = ({ currency, abbreviation, symbol }: Currency) =>
  `${currency} - ${abbreviation} - ${symbol}`;

export const TimezoneGraphQlEntity = record({ id: numberText, name: text });

export type Timezone = ReturnType<typeof TimezoneGraphQlEntity.fromJson>;

/** The languages in which a business's page can be shown; the first one is whatever the visitor reads. */
export const languages = [
  { locale: 'automatic', name: 'Automatic', enName: '' },
  { locale: 'en', name: 'English', enName: 'English' },
  { locale: 'hi', name: 'हिन्दी', enName: 'Hindi' },
  { locale: 'es', name: 'Español', enName: 'Spanish' },
  { locale: 'fr', name: 'Français', enName: 'French' },
  { locale: 'he', name: 'עברית', enName: 'Hebrew' },
  { locale: 'pt', name: 'Português', enName: 'Portuguese' },
  { locale: 'ar', name: 'عربى', enName: 'Arabic' },
  { locale: 'it', name: 'Italiano', enName: 'Italian' },
] as const;

export type Language = (typeof languages)[number];

/** The language with this code. One that isn't listed is shown as the first. */
export const languageOf = (code: string): Language => languages.find(({ locale }) => locale === code) ?? languages[0];

/**
 * A language without an English name is shown by its own name alone, another by both, as in
 * "Español - Spanish".
 */
export const languageText = ({ name, enName }: Language) => (enName ? `${name} - ${enName}` : name);
