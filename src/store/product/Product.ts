/** What a page needs to load a product. */
export type ProductPartialData = { readonly productId: string; readonly campaignId: string; readonly storeId: string };
