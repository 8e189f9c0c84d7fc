/** A code that makes an order cheaper. */
export type Coupons = { readonly id: string; readonly code: string };
