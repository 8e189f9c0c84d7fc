/** The number in a text that was typed; null when there is none. */
export const toNumber = (typed: string) => (typed.trim() ? Number(typed) : null);

/** An amount as number fields show it, with at least one decimal. */
export const decimalText = (amount: number | null = null) =>
  amount === null ? '' : Number.isInteger(amount) ? amount.toFixed(1) : String(amount);

/** An amount of money: two decimals, which are left out when they are zero. */
export const toStringAsFixedAndTrim = (amount: number | null) => (amount ?? 0).toFixed(2).replace(/\.00$/, '');

/** A large number in short: 1.23K, or 1,23 mil in Spanish. */
export const toRoundValue = (amount: number, language: string) =>
  amount.toLocaleString(language, { notation: 'compact', minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** Texts in a row, with one blank between them whether or not they bring it. */
export const joined = (...texts: string[]) => texts.map((text) => text.trim()).join(' ');

export const firstCapital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** Reads a local time, written as in "2024-05-07 05:30:00". */
export function toTime(text: string) {
  const [year, month, day, hour, minute, second] = text.split(/[- :]/).map(Number);
  const time = new Date(year!, month! - 1, day, hour, minute, second);
  if (Number.isNaN(time.getTime())) throw new TypeError(`Expected a time, got "${text}"`);
  return time;
}

/** Writes a local time as `toTime` reads it. */
export const timeText = (time: Date) => time.toLocaleString('sv-SE');

/** A time that the service counts in seconds, with ten digits, or in milliseconds. */
export function convertToDateTime(epoch: number | null) {
  if (epoch === null) return null;
  const milliseconds = String(epoch).length === 10 ? epoch * 1000 : epoch;
  if (String(milliseconds).length < 14) return new Date(milliseconds);
  throw new TypeError(`Epoch time: ${milliseconds} does't seems to be in seconds or milliseconds`);
}

const DATE_PARTS: Record<string, (time: Date, language: string) => string | number> = {
  yyyy: (time) => time.getUTCFullYear(),
  yy: (time) => twoDigits(time.getUTCFullYear() % 100),
  MMM: (time, language) => time.toLocaleDateString(language, { month: 'short', timeZone: 'UTC' }),
  MM: (time) => twoDigits(time.getUTCMonth() + 1),
  dd: (time) => twoDigits(time.getUTCDate()),
  d: (time) => time.getUTCDate(),
  HH: (time) => twoDigits(time.getUTCHours()),
  hh: (time) => twoDigits(time.getUTCHours() % 12 || 12),
  mm: (time) => twoDigits(time.getUTCMinutes()),
  ss: (time) => twoDigits(time.getUTCSeconds()),
  a: (time) => (time.getUTCHours() < 12 ? 'AM' : 'PM'),
};

/** A local time in a pattern such as "dd/MM/yyyy hh:mm a". Only the names of months ("MMM") need the language. */
export const formatDate = (time: Date | null, pattern: string, language = 'en') =>
  formatUtcDate(time && new Date(time.getTime() - time.getTimezoneOffset() * 60_000), pattern, language);

/** The same for the time that it is in UTC. */
export const formatUtcDate = (time: Date | null, pattern: string, language = 'en') =>
  time
    ? pattern.replace(/yyyy|yy|MMM|MM|dd|d|HH|hh|mm|ss|a/g, (part) => String(DATE_PARTS[part]!(time, language)))
    : '';

const twoDigits = (number: number) => String(number).padStart(2, '0');

const DAY = 86_400;
/** Each unit with its seconds, and with the seconds from which the next one is used. */
const UNITS = [
  ['minute', 60, 45 * 60],
  ['hour', 3600, DAY],
  ['day', DAY, 30 * DAY],
  ['month', 30 * DAY, 365 * DAY],
  ['year', 365 * DAY, Infinity],
] as const;
const ONE = { minute: 'a minute', hour: 'about an hour', day: 'a day', month: 'about a month', year: 'about a year' };

/** How long ago something was, as in "2 hours ago". */
export const getRelativeTime = (time: Date, now: Date, language: string) =>
  getRelativesTime(time < now ? time : now, now, language);

/** The same for what may lie ahead, as in "3 days from now". */
export function getRelativesTime(time: Date, now: Date, language: string) {
  const passed = (now.getTime() - time.getTime()) / 1000;
  const seconds = Math.abs(passed);
  const [unit, size] = UNITS.find(([, , end]) => seconds < end)!;
  const whole = size < DAY || seconds >= 2 * size ? Math.round(seconds / size) : 1;
  const count = seconds < 45 ? 0 : whole;
  if (language === 'en') {
    const words = count > 1 ? `${count} ${unit}s` : count ? ONE[unit] : 'a moment';
    return `${words} ${passed < 0 ? 'from now' : 'ago'}`;
  }
  const format = new Intl.RelativeTimeFormat(language, { numeric: count ? 'always' : 'auto' });
  return format.format(passed < 0 ? count : -count, count ? unit : 'second');
}
