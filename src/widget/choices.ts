import type { FieldProps } from '../base/useField.ts';

/** Something to choose among others: a text stands for itself, a record is known by its id. */
export type Choice = string | { readonly id: string };

/** Ties a field to what is chosen: one of the items, or '' among texts and null among records. */
export type ChoiceProps<Values extends object, Item extends Choice> = FieldProps<
  Values,
  Item extends string ? string : Item | null
> & { items: readonly Item[] };

export const idOf = (choice: Choice | null) => (typeof choice === 'string' ? choice : (choice?.id ?? ''));

/** The ref of a row that is longer than most screens are wide: it starts where the chosen one is in sight. */
export function showChosen(row: HTMLElement | null) {
  const chosen = row?.querySelector<HTMLElement>(':has(> :checked), [aria-pressed=true]');
  if (row && chosen) row.scrollLeft = chosen.offsetLeft - row.clientWidth / 2;
}
