import { formatDate } from '../toolkit/formats.ts';

/** The first and the last second of a period; there are none when the user chooses the days. */
export type FilterDates = { readonly startDate: Date | null; readonly endDate: Date | null };

/** The local days of a named period. Weeks begin on Sunday. */
export function getDateTimesFor(period: string, now: Date): FilterDates {
  const [year, month, day] = [now.getFullYear(), now.getMonth(), now.getDate()];
  const between = (startMonth: number, startDay: number, endMonth: number, endDay: number) => ({
    startDate: new Date(year, startMonth, startDay),
    endDate: new Date(year, endMonth, endDay, 23, 59, 59),
  });
  const sunday = day - now.getDay();
  switch (period) {
    case 'today':
      return between(month, day, month, day);
    case 'yesterday':
      return between(month, day - 1, month, day - 1);
    case 'this_week':
      return between(month, sunday, month, sunday + 6);
    case 'this_month':
      return between(month, 1, month + 1, 0);
    case 'this_year':
      return between(0, 1, 11, 31);
    default:
      return { startDate: null, endDate: null };
  }
}

/** What a period is called beside its name, as in "Dec 1-31". */
export const getDateToDisplay = (period: string | undefined, now: Date, language: string) =>
  datesToDisplay(period, getDateTimesFor(period ?? '', now), language);

/** The same for the days that a period had when somebody asked for it. */
export function datesToDisplay(period: string | undefined, { startDate, endDate }: FilterDates, language: string) {
  const start = formatDate(startDate, 'MMM d', language);
  switch (period) {
    case 'today':
    case 'yesterday':
      return start;
    case 'this_week':
    case 'this_month':
      return `${start}-${formatDate(endDate, 'd')}`;
    case 'this_year':
      return formatDate(startDate, 'yyyy');
    default:
      return [startDate, endDate].flatMap((day) => (day ? formatDate(day, 'dd MMM yy', language) : [])).join(' - ');
  }
}
