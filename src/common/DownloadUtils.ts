import type { AppConfig } from '../base/AppConfig.ts';

/** Saves an order's invoice among the user's documents; gives null when that fails. */
export function downloadInvoicePDF(
  { phone }: AppConfig,
  url: string,
  order: { readonly orderId: string },
  store: { readonly name: string },
  invoiceType: string,
  signal?: AbortSignal,
) {
  const storeName = store.name.replaceAll(' ', '-').toLowerCase() || 'store';
  const name = `${storeName}_order_${order.orderId}_${invoiceType}.pdf`;
  return phone.download(url, name.replace(/[/\\\p{Cc}]/gu, '-'), undefined, signal);
}
