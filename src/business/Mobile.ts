/** A number under which customers reach the business. */
export type Mobile = { readonly id: string; readonly name: string; readonly mobile: string };
