/*
 * Builds the lists of countries, currencies and time zones from one table and serves them as pages
 * that can be searched. Ids are given by place in the table, before the lists are sorted by name,
 * so moving a row changes ids. `phoneNumber` uses the same calling codes to split a full number
 * into country and rest.
 */
import { formatIncompletePhoneNumber } from 'libphonenumber-js/max';
import { Collection, pageOf, type PageArguments } from '../Collection.ts';

/** Code, calling code, currency and time zones of each country; of two with one calling code the first one has it. */
const places = `
  US 1 USD America/New_York America/Chicago America/Denver America/Los_Angeles America/Anchorage Pacific/Honolulu
  CA 1 CAD America/Toronto America/Winnipeg America/Edmonton America/Vancouver America/Halifax America/St_Johns
  IN 91 INR Asia/Kolkata|GB 44 GBP Europe/London|DE 49 EUR Europe/Berlin|FR 33 EUR Europe/Paris
  ES 34 EUR Europe/Madrid Atlantic/Canary|PT 351 EUR Europe/Lisbon Atlantic/Azores|IT 39 EUR Europe/Rome
  NL 31 EUR Europe/Amsterdam|BE 32 EUR Europe/Brussels|IE 353 EUR Europe/Dublin|AT 43 EUR Europe/Vienna
  GR 30 EUR Europe/Athens|FI 358 EUR Europe/Helsinki|CH 41 CHF Europe/Zurich|SE 46 SEK Europe/Stockholm
  NO 47 NOK Europe/Oslo|DK 45 DKK Europe/Copenhagen|IS 354 ISK Atlantic/Reykjavik|PL 48 PLN Europe/Warsaw
  CZ 420 CZK Europe/Prague|HU 36 HUF Europe/Budapest|RO 40 RON Europe/Bucharest|BG 359 EUR Europe/Sofia
  RS 381 RSD Europe/Belgrade|UA 380 UAH Europe/Kyiv|TR 90 TRY Europe/Istanbul|IL 972 ILS Asia/Jerusalem
  AE 971 AED Asia/Dubai|SA 966 SAR Asia/Riyadh|QA 974 QAR Asia/Qatar|KW 965 KWD Asia/Kuwait|OM 968 OMR Asia/Muscat
  BH 973 BHD Asia/Bahrain|JO 962 JOD Asia/Amman|LB 961 LBP Asia/Beirut|IQ 964 IQD Asia/Baghdad|EG 20 EGP Africa/Cairo
  MA 212 MAD Africa/Casablanca|TN 216 TND Africa/Tunis|DZ 213 DZD Africa/Algiers|NG 234 NGN Africa/Lagos
  GH 233 GHS Africa/Accra|KE 254 KES Africa/Nairobi|TZ 255 TZS Africa/Dar_es_Salaam|UG 256 UGX Africa/Kampala
  RW 250 RWF Africa/Kigali|ET 251 ETB Africa/Addis_Ababa|SN 221 XOF Africa/Dakar|ZM 260 ZMW Africa/Lusaka
  ZA 27 ZAR Africa/Johannesburg|MU 230 MUR Indian/Mauritius|PK 92 PKR Asia/Karachi|BD 880 BDT Asia/Dhaka
  LK 94 LKR Asia/Colombo|NP 977 NPR Asia/Kathmandu|MV 960 MVR Indian/Maldives|TH 66 THB Asia/Bangkok
  VN 84 VND Asia/Ho_Chi_Minh|KH 855 KHR Asia/Phnom_Penh|MY 60 MYR Asia/Kuala_Lumpur|SG 65 SGD Asia/Singapore
  ID 62 IDR Asia/Jakarta Asia/Makassar Asia/Jayapura|PH 63 PHP Asia/Manila|HK 852 HKD Asia/Hong_Kong
  TW 886 TWD Asia/Taipei|CN 86 CNY Asia/Shanghai|KR 82 KRW Asia/Seoul|JP 81 JPY Asia/Tokyo
  AU 61 AUD Australia/Sydney Australia/Brisbane Australia/Adelaide Australia/Perth|NZ 64 NZD Pacific/Auckland
  MX 52 MXN America/Mexico_City America/Tijuana|CO 57 COP America/Bogota|PE 51 PEN America/Lima
  EC 593 USD America/Guayaquil|CL 56 CLP America/Santiago|AR 54 ARS America/Argentina/Buenos_Aires
  UY 598 UYU America/Montevideo|CR 506 CRC America/Costa_Rica|JM 1876 JMD America/Jamaica
  BR 55 BRL America/Sao_Paulo America/Manaus America/Fortaleza`
  .trim()
  .split(/[|\n]/)
  .map((line) => line.trim().split(' ') as [string, string, string, ...string[]]);

/**
 * Compares code units, not letters by the rules of a language, so an accented capital sorts after
 * Z.
 */
const byName = (one: { name: string }, other: { name: string }) => (one.name < other.name ? -1 : 1);
/**
 * Names come from the language data of the runtime, so the table needs the codes alone.
 */
const countryNames = new Intl.DisplayNames('en', { type: 'region' });
const currencyNames = new Intl.DisplayNames('en', { type: 'currency' });

/**
 * Keeps the order of `places`: US is 1, CA 2, IN 3. The time zones below find their country by the
 * same index.
 */
export const countries = places.map(([iso, callingCode], index) => ({
  id: index + 1,
  name: countryNames.of(iso)!,
  iso,
  countryCode: iso,
  callingCode,
}));

/**
 * Keeps the first row of each currency: EUR stays with DE, and the later rows with EUR drop out.
 */
const firstPlaces = places.filter(([, , code], index) => index === places.findIndex((other) => other[2] === code));

/**
 * Ids count the rows that were kept, so CHF follows EUR as 6, although several countries stand
 * between them in the table.
 */
export const currencies = firstPlaces.map(([iso, , abbreviation], index) => ({
  id: index + 1,
  name: currencyNames.of(abbreviation)!,
  abbreviation,
  country: countries.find((country) => country.iso === iso),
}));

/**
 * The first `index` is the row of the country, the second counts the zones themselves.
 * `America/Argentina/Buenos_Aires` becomes 'Buenos Aires, Argentina', as the last part is taken
 * however many slashes there are.
 */
export const timezones = places
  .flatMap(([, , , ...zones], index) => zones.map((timezone) => ({ timezone, country: countries[index]!.name })))
  .map(({ timezone, country }, index) => ({
    id: index + 1,
    name: `${timezone.split('/').at(-1)!.replaceAll('_', ' ')}, ${country}`,
    timezone,
  }));

/**
 * Longer codes come first, or Jamaica's 1876 would be taken for the 1 of the US. The sort is
 * stable, so US stays ahead of CA, and it works on a copy, so `countries` keeps the order that its
 * ids follow.
 */
const byCallingCode = countries.toSorted((one, other) => other.callingCode.length - one.callingCode.length);

/** A phone number as the service answers it, from its text with the calling code in front. */
export function phoneNumber(text: string) {
  const digits = text.replaceAll(/\D/g, '');
  // The digits 18765550100 match 1876 and leave 5550100 as the number; 12125550100 falls through
  // to 1 and leaves 2125550100.
  const country = byCallingCode.find((other) => digits.startsWith(other.callingCode));
  // Without a matching code this is '', and the slice below then keeps the digits whole. A text
  // without digits gives an empty number and an empty format, and the formatter isn't called.
  const callingCode = country?.callingCode ?? '';
  const number = digits.slice(callingCode.length);
  return {
    country,
    callingCode,
    number,
    numberWithCallingCode: digits,
    internationalFormat: digits && formatIncompletePhoneNumber(`+${digits}`),
  };
}

export const typeDefs = /* GraphQL */ `
  type Country {
    id: ID!
    name: String
    iso: String
    countryCode: String
    callingCode: String
  }
  type Currency {
    id: ID!
    currency: String
    abbreviation: String
    symbol: String
    country: Country
  }
  type StoreCurrency {
    id: ID!
    currency: String
    abbreviation: String
    symbol: String
  }
  type Timezone {
    id: ID!
    name: String
    timezone: String
  }
  type PhoneCountry {
    name: String
    iso: String
  }
  type PhoneNumber {
    internationalFormat: String
    callingCode: String
    number: String
    numberWithCallingCode: String
    country: PhoneCountry
  }
  ${['Country', 'Currency', 'Timezone'].map(pageOf).join('\n')}
  extend type Query {
    countries(page: Int, perPage: Int, search: String): CountryPage!
    currencies(page: Int, perPage: Int, search: String): CurrencyPage!
  }
  extend type OpenQuery {
    timezones(page: Int, perPage: Int, search: String): TimezonePage!
  }
`;

/**
 * Sorted copies, made once on load and shared by all requests. The ids were given earlier, so they
 * don't follow this order.
 */
const lists = {
  countries: new Collection(countries.toSorted(byName), 'name', 'iso', 'callingCode'),
  currencies: new Collection(currencies.toSorted(byName), 'name', 'abbreviation'),
  timezones: new Collection(timezones.toSorted(byName), 'name', 'timezone'),
};

export const operations = {
  /** A calling code is found with its plus, too. */
  countries: ({ search, ...page }: PageArguments) =>
    lists.countries.page({ ...page, search: search?.replace('+', '') }),
  currencies: (page: PageArguments) => lists.currencies.page(page),
  timezones: (page: PageArguments) => lists.timezones.page(page),
};

/**
 * Shared by both currency types, so a row behind either needs `name` and `abbreviation`. The API
 * calls the name `currency`.
 */
const ofCurrency = {
  currency: ({ name }: { name: string }) => name,
  // Formats a zero and picks out the part that is the currency: '$' for USD, '₹' for INR. Where no
  // symbol is known, the code itself comes back, as for CHF.
  symbol: ({ abbreviation: currency }: { abbreviation: string }) =>
    new Intl.NumberFormat('en', { style: 'currency', currency, currencyDisplay: 'narrowSymbol' })
      .formatToParts(0)
      .find(({ type }) => type === 'currency')!.value,
};
export const fields = { Currency: ofCurrency, StoreCurrency: ofCurrency };
