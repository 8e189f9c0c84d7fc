/** A place that the store delivers to, and for how much. */
export type StoreShipping = { readonly id: string; readonly name: string };
