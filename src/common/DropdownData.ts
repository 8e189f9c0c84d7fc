import { firstCapital } from '../toolkit/formats.ts';

/** A choice of a list or filter, with the text by which the service knows it. */
export type DropdownData = { readonly title: string; readonly apiValue: string };

export const choicesOf = (...values: string[]): readonly DropdownData[] =>
  values.map((apiValue) => ({ title: firstCapital(apiValue), apiValue }));

/** The choice of a filter that leaves everything in the list. */
export const all: DropdownData = { title: 'All', apiValue: '' };

export const filterChoicesOf = (...values: string[]): readonly DropdownData[] => [all, ...choicesOf(...values)];
