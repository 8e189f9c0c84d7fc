import type { Business } from '../../business/Business.ts';

/** What a page needs to load an order: its id, or the code by which it was shared. */
export type OrderPartialData = {
  readonly orderId?: string;
  readonly shareHash?: string;
  readonly campaignId: string;
  readonly storeId: string;
  readonly business?: Business;
};
