import { asDialled } from '../toolkit/numbers.ts';
import { validate } from './EmailValidator.ts';
import { parseUrl } from './links.ts';
import { VIDEO_CHECKS } from './ProductVideo.ts';

export const checkValidLength = (text = '') => text.trim().length >= 4;

export const isValidEmailId = (text: string) => validate(text.trim());

/** The phone number of a text that begins with a calling code, if it can be called. */
export async function parseNumber(text: string) {
  const { parsePhoneNumberFromString } = await import('libphonenumber-js/max');
  // A mobile number of Brazil that begins with its 9 may lack any other digit: it would become that of a stranger.
  const dialled = /^55\d\d9\d{7}$/.test(text) ? text : asDialled(text);
  const phone = parsePhoneNumberFromString(`+${dialled}`, { extract: false });
  return phone?.isValid() ? phone : undefined;
}

/**
 * The whole number, from the calling code on, of one that was typed for the country with this two-letter code. It may
 * have the zero that is dialled only inside some countries, or the calling code once more. Gives null when it can't be
 * called there.
 */
export async function toWholeNumber(regionCode: string, dialCode: string, number: string) {
  if (number.length < 5) return null;
  const { getCountryCallingCode, isSupportedCountry } = await import('libphonenumber-js/max');
  const region = regionCode.toUpperCase();
  if (!isSupportedCountry(region)) return null;
  const code = getCountryCallingCode(region); // without the digits that some countries share it by
  const bare = number.replace(/^0+/, '');
  const readings = [dialCode + number, number, dialCode + bare, code + bare, bare].map(parseNumber);
  const [typed, whole, ...others] = (await Promise.all(readings)).map((phone) =>
    phone?.countryCallingCode === code && phone.number.startsWith(`+${dialCode}`) ? phone : undefined,
  );
  const isMobile = (phone: typeof typed) => phone?.getType()?.includes('MOBILE');
  // In some countries nearly every text could also be that of a landline.
  const phone = isMobile(whole) && !isMobile(typed) ? whole : (typed ?? whole ?? others.find(Boolean));
  return phone?.number.slice(1) ?? null;
}

const DOMAIN = /^(?:[\w-]+\.)+(?:[a-z]{2,}|xn--[\w-]+)$/;

/** Whether a text is the whole address of a web page, on a host that anyone can reach. */
export function isValidUrl(text = '') {
  const url = /^https?:\/\/[^\s/]\S*$/.test(text) && text.length <= 2083 && parseUrl(text);
  if (!url || url.port === '0') return false;
  const { hostname } = url;
  return DOMAIN.test(hostname) || hostname.startsWith('[') || (/^[\d.]+$/.test(hostname) && text.includes(hostname));
}

export const checkVideoURL = (text: string) => VIDEO_CHECKS.some(([, check]) => check(text).isValid);
