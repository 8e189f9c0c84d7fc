/** A further address on the business's page. */
export type Link = { readonly id: string; readonly title: string; readonly url: string };
