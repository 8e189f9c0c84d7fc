/** What a number field takes. */
export type NumberKind = {
  /** How many decimals there may be. */
  readonly decimals: number;
  readonly isSigned?: boolean;
};

/** What keyboards in Arabic, Persian and Hindi write for 0 to 9. */
const OTHER_DIGITS = '٠١٢٣٤٥٦٧٨٩۰۱۲۳۴۵۶۷۸۹०१२३४५६७८९';

/** The same text with the usual digits and marks. */
export const usualDigits = (text: string) =>
  text
    .replace(/[\u0660-\u0669\u06f0-\u06f9\u0966-\u096f]/g, (digit) => String(OTHER_DIGITS.indexOf(digit) % 10))
    .replace('\u066b', '.')
    .replaceAll('\u066c', ',');

/**
 * The digits of a whole phone number, perhaps behind a +, as they are dialled. WhatsApp shows numbers of Mexico with a 1 that
 * was dialled once, and older ones of Brazil without the 9 that all mobile numbers got later.
 */
export const asDialled = (digits: string) =>
  digits.replace(/^(\+?52)1(?=\d{10}$)/, '$1').replace(/^(\+?55\d\d)(?=[689]\d{7}$)/, '$19');

/**
 * What finds a phone number, or that of an order, however it is written. After a calling code, as in "+33 (0)6 12", a zero
 * isn't dialled: what follows it finds the number. So does what follows the digit by which WhatsApp's form of a number
 * differs. Other texts are sought as they are.
 */
export function soughtNumber(text: string) {
  if (/\p{L}/u.test(text)) return text;
  const digits = usualDigits(text).replace(/^(\D*(\+|00)\D*\d{1,3}\D+0\D*|[0\D]+)(?=\d)|\D/g, '');
  return digits.replace(/^521(?=\d{10}$)|^55\d\d(?=[689]\d{7}$)/, '') || text;
}

/** Stands in front of a text that is no number, in the value of a field. */
const NO_NUMBER = '\0';

export const isNoNumber = (value: unknown) => typeof value === 'string' && value.startsWith(NO_NUMBER);

/** A field's value as it is shown until somebody types. */
export const shownNumber = (value: string) => value.replace(NO_NUMBER, '');

/**
 * Reads a number as people type it: in every language, one or two digits after the last comma or point are decimals,
 * since the keys of some phones have only one of the two; before three digits stand thousands. The service counts with at
 * most nine digits. Gives the number with a point, or else the text with a mark that it is none.
 */
export function readNumber(typed: string, { decimals, isSigned = false }: NumberKind, language: string): string {
  const [, minus = '', digits = ''] = /^([-−]?)(.*)$/.exec(usualDigits(typed).trim())!;
  const end = /([.,])(\d{0,2})$/.exec(digits);
  const [, mark = '', fraction = ''] = end ?? [];
  const whole = digits.slice(0, end?.index);
  const isRead =
    (!minus || isSigned) &&
    (!end || (decimals > 0 && /\d/.test(digits))) &&
    fraction.length <= decimals &&
    (decimals > 0 || /^(\D*\d){0,9}$/.test(whole)) &&
    (/^\d*$/.test(whole) || (isGrouped(whole) && !(mark && whole.includes(mark)))) &&
    !isAmbiguous(digits, language);
  if (!isRead) return NO_NUMBER + typed;
  return (minus && '-') + whole.replace(/\D/g, '') + (fraction && `.${fraction}`);
}

/** Whether the marks in a whole number stand between its thousands, as in "1 250", "1.250.000" or "1,25,000". */
const isGrouped = (whole: string) => /^[1-9]\d{0,2}([.,\s])(\d{2,3}\1)*\d{3}$/.test(whole);

/** In English, the point in "1.250" is rather one before decimals; in French, so is either mark. */
const isAmbiguous = (digits: string, language: string) =>
  ({ en: /^\d+\.\d{3}$/, fr: /^\d+[.,]\d{3}$/ })[language]?.test(digits) ?? false;
