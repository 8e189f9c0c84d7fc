import type { Json } from '../base/records.ts';

/** The page that an opened notification leads to, and what that page is about. */
export type RedirectData =
  | {
      readonly screen: 'order_details';
      readonly orderId: string;
      readonly storeId: string;
      readonly campaignId: string;
    }
  | { readonly screen: 'whats_new'; readonly url: string; readonly title: string }
  | { readonly screen: 'poll_voters'; readonly pollId: string };

/** Gives nothing when the notification lacks what its page needs. */
export function getRedirectWidget(data: Json, homeUrl: string): RedirectData | null {
  const [orderId, storeId, campaignId] = [textOf(data.order_id), textOf(data.store_id), textOf(data.campaign_id)];
  const pollId = textOf(data.poll_id);
  switch (data.screen) {
    case 'order_details':
      return orderId && storeId && campaignId ? { screen: data.screen, orderId, storeId, campaignId } : null;
    case 'whats_new':
      return { screen: data.screen, url: textOf(data.url) || homeUrl, title: textOf(data.title) || "What's New" };
    case 'poll_voters':
      return pollId ? { screen: data.screen, pollId } : null;
    default:
      return null;
  }
}

/** Notifications may write an id as a number. */
export const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');
