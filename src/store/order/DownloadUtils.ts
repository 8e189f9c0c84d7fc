/*
 * Names an invoice file after its store, order and type, then downloads it.
 */
import type { AppConfig } from '../../base/AppConfig.ts';
import { downloadFile } from '../../common/FileDownloader.ts';

/** Saves an order's invoice among the user's documents. */
export function downloadInvoicePDF(
  config: AppConfig,
  url: string,
  order: { readonly orderId: string },
  store: { readonly name: string },
  invoiceType: string,
) {
  const storeName = store.name.replaceAll(' ', '-').toLowerCase() || 'store';
  const name = `${storeName}_order_${order.orderId}_${invoiceType}.pdf`;
  // Slashes, backslashes and control characters would break the file name, so each becomes a
  // hyphen: order 12/7 gives 12-7.
  return downloadFile(config, url, name.replace(/[/\\\p{Cc}]/gu, '-'), config.phone.download);
}
