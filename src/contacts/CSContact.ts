/** A customer, as contacts, orders, tickets and polls know them. */
export type CSContact = { readonly id: string; readonly name: string };

/** What a contact list is narrowed to. */
export type AppliedContactFilter = {
  readonly tags?: readonly { readonly id: string; readonly name: string }[];
  readonly funnels?: readonly { readonly id: string; readonly name: string }[];
};
