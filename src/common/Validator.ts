import { validate } from './EmailValidator.ts';
import { parseUrl } from './links.ts';
import { VIDEO_CHECKS } from './ProductVideo.ts';

export const checkValidLength = (text = '') => text.trim().length >= 4;

export const isValidEmailId = (text: string) => validate(text.trim());

/**
 * A number as it follows the calling code: without the zero that is dialled only inside some countries. Gives null when
 * it can't be called in the country with this two-letter code.
 */
export async function toNationalNumber(regionCode: string, dialCode: string, number: string) {
  if (number.length < 5) return null;
  const { getCountryCallingCode, isSupportedCountry, parsePhoneNumberFromString } =
    await import('libphonenumber-js/max');
  const phone = parsePhoneNumberFromString(`+${dialCode}${number}`, { extract: false });
  const region = regionCode.toUpperCase();
  if (!phone?.isValid() || !isSupportedCountry(region)) return null;
  return getCountryCallingCode(region) === phone.countryCallingCode ? phone.nationalNumber : null;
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
