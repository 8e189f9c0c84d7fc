import { useRef } from 'react';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import { useLogin } from '../../base/AppModule.ts';
import { useBaseState } from '../../base/BaseState.ts';
import type { ListBloc } from '../../base/ListBloc.ts';
import { downloadFile } from '../../common/FileDownloader.ts';
import { DownloadSheet } from '../../widget/DownloadSheet.tsx';
import { useShare } from '../../widget/useShare.ts';
import { useWhatsApp } from '../../widget/useWhatsApp.ts';
import type { Product } from './Product.ts';

/**
 * Sends a product of a list to a customer, one at a time: with its video or its first picture, whichever comes first.
 */
export function useShareProduct(list: ListBloc<Product, any>) {
  const { config, translate, showSnackBar, showBottomSheet } = useBaseState();
  const analytics = useLogin().app.get(AnalyticsHelper);
  const shareOnWhatsApp = useWhatsApp();
  const shareElsewhere = useShare();
  const isSharing = useRef(false);

  const share = async (product: Product) => {
    if (!(await config.phone.canOpenUrl('whatsapp://send')))
      return showSnackBar(translate('common_text_install_whatsapp'), { isError: true });
    const { id, name, message, media } = product;
    analytics.track('CLICKED_PRODUCT_SHARE', { 'Product Id': id, 'Product Name': name });
    const shown = media.find(({ mimetype }) => mimetype);
    if (!shown) await shareOnWhatsApp(message);
    else if (shown.mimetype?.includes('video/mp4'))
      await shareOnWhatsApp(`${message} \n\n_Product Video_\n${shown.url}`);
    else {
      const url = shown.thumbnail.size500x500 || shown.url;
      const file = await showBottomSheet(DownloadSheet, {
        title: translate('share_product'),
        download: downloadFile(config, url, `${id}.jpg`),
        message: translate('product_text_downloading_image'),
        failure: translate('product_text_downloading_image_failed'),
        otherwise: {
          label: translate('share_without_product_image'),
          onTap: () => void shareOnWhatsApp([message, url].filter(Boolean).join('\n')),
        },
      });
      if (file && !(await config.phone.shareImageOnWhatsApp(message, file))) await shareElsewhere(message, [file]);
    }
  };
  return (product: Product) => {
    if (isSharing.current) return;
    if (list.awaits(product)) return showSnackBar(translate('please_wait'));
    isSharing.current = true;
    void share(product).finally(() => (isSharing.current = false));
  };
}
