/*
 * Hands out a function that shares one product on WhatsApp and ignores calls while an earlier
 * share is still running. A share checks that WhatsApp can be opened, fetches the current product
 * and lets its media decide the path: the message alone, the message with a video link, or a
 * picture that is downloaded in a sheet first.
 */
import { useRef } from 'react';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useLogin } from '../../base/useLogin.ts';
import { downloadFile } from '../../common/FileDownloader.ts';
import { DownloadSheet } from '../../widget/DownloadSheet.tsx';
import { useShare } from '../../widget/useShare.ts';
import { useUpToDate } from '../../widget/useUpToDate.ts';
import { useWhatsApp } from '../../widget/useWhatsApp.ts';
import type { Product } from './Product.ts';

/**
 * Sends a product of a list to a customer, one at a time: with its video or its first picture, whichever comes first.
 */
export function useShareProduct() {
  const { config, translate, showSnackBar, showBottomSheet } = useBaseState();
  const analytics = useLogin().app.get(AnalyticsHelper);
  const shareOnWhatsApp = useWhatsApp();
  const shareElsewhere = useShare();
  const getUpToDate = useUpToDate();
  // A ref and not a state, because it changes at once: a second tap before the next render already
  // sees it.
  const isSharing = useRef(false);

  const share = async (shown: Product) => {
    if (!(await config.phone.canOpenUrl('whatsapp://send')))
      return showSnackBar(translate('common_text_install_whatsapp'), { isError: true });
    const product = await getUpToDate(shown);
    // Without a current product the share ends here, before anything is tracked or sent.
    if (!product) return;
    const { id, name, message, media } = product;
    analytics.track('CLICKED_PRODUCT_SHARE', { 'Product Id': id, 'Product Name': name });
    // Entries without a mimetype are passed over. A list of one such entry and then a picture
    // yields the picture, and if none has a mimetype, only the message is sent.
    const first = media.find(({ mimetype }) => mimetype);
    if (!first) await shareOnWhatsApp(message);
    else if (first.mimetype?.includes('video/mp4'))
      await shareOnWhatsApp(`${message} \n\n_Product Video_\n${first.url}`);
    else {
      const url = first.thumbnail.size500x500 || first.url;
      const file = await showBottomSheet(DownloadSheet, {
        title: translate('share_product'),
        download: downloadFile(config, url, `${id}.jpg`),
        message: translate('product_text_downloading_image'),
        failure: translate('product_text_downloading_image_failed'),
        otherwise: {
          label: translate('share_without_product_image'),
          // The filter drops an empty message, so that the text doesn't begin with a line break.
          onTap: () => void shareOnWhatsApp([message, url].filter(Boolean).join('\n')),
        },
      });
      // No file means there is nothing left to send. The general share is tried only after the
      // phone reports that the picture didn't go to WhatsApp.
      if (file && !(await config.phone.shareImageOnWhatsApp(message, file))) await shareElsewhere(message, [file]);
    }
  };
  return (product: Product) => {
    if (isSharing.current) return;
    isSharing.current = true;
    // `finally` also runs after the early returns and after an error; otherwise one failed share
    // would block all later ones.
    void share(product).finally(() => (isSharing.current = false));
  };
}
