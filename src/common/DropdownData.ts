import { firstCapital } from '../toolkit/formats.ts';

/** A choice of a list or filter, with the text by which the service knows it. */
export type DropdownData = { readonly title: string; readonly apiValue: string };

export const choicesOf = (...values: string[]): readonly DropdownData[] =>
  values.map((apiValue) => ({ title: firstCapital(apiValue), apiValue }));

/** The choices of a filter, the first of which leaves everything in the list. */
export const filterChoicesOf = (...values: string[]): readonly DropdownData[] => [
  { title: 'All', apiValue: '' },
  ...choicesOf(...values),
];
