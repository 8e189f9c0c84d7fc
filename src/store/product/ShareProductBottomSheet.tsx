/*
 * Sends a product's message to WhatsApp, with a link to its video or with a picture file. A
 * picture has to be on the phone before it can be shared, so a bottom sheet downloads it and
 * closes with the saved file, which the hook then passes on. If the download fails, the sheet
 * offers another attempt or the text with the picture's address. Closing the sheet without a file
 * ends the sharing there.
 */
import { Button, CircularProgress, FormHelperText, Stack, Typography } from '@mui/material';
import { useRef } from 'react';
import { BehaviorSubject, startWith, switchMap } from 'rxjs';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import { useLogin, type LoginModule } from '../../base/AppModule.ts';
import { BaseBloc, useBloc } from '../../base/BaseBloc.ts';
import { useBaseState } from '../../base/BaseState.ts';
import type { ListBloc } from '../../base/ListBloc.ts';
import { downloadFile, type DownloadData } from '../../common/FileDownloader.ts';
import type { SavedFile } from '../../phone/Phone.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useListen, useStream } from '../../toolkit/streams.ts';
import { BaseBottomSheet } from '../../widget/BaseBottomSheet.tsx';
import { CustomButton } from '../../widget/buttons.tsx';
import { useShare } from '../../widget/useShare.ts';
import { useWhatsApp } from '../../widget/useWhatsApp.ts';
import type { Product } from './Product.ts';

/**
 * Serves as the first value of `progress` and again as the start of each attempt.
 */
const waiting: DownloadData = { state: 'downloading', progress: 0 };

/**
 * Downloads one picture and tells how far it is. The number in `#attempts` has no use but to start
 * a download whenever it changes.
 */
class ShareProductBloc extends BaseBloc {
  readonly progress = new BehaviorSubject(waiting);
  readonly #attempts = new BehaviorSubject(1);

  /**
   * A BehaviorSubject emits its value on subscription, so the first download starts without a call
   * of `retry`. With `switchMap` a new attempt ends the one before, and `startWith` replaces an
   * error on the screen by the waiting state at once. A product with the id 12 is saved as
   * "12.jpg".
   */
  constructor({ app: { config } }: LoginModule, { id }: Product, url: string) {
    super();
    const attempt = () => downloadFile(config, url, `${id}.jpg`).pipe(startWith(waiting));
    this.listen(this.#attempts.pipe(switchMap(attempt)), (progress) => this.progress.next(progress));
  }

  retry = () => this.#attempts.next(this.#attempts.value + 1);
}

type Props = { product: Product; url: string; close: Close<SavedFile> };

/** Closes with the picture at an address, unless it is left out. */
function ShareProductBottomSheet({ product, url, close }: Props) {
  const { translate } = useBaseState();
  const shareOnWhatsApp = useWhatsApp();
  const bloc = useBloc((login) => new ShareProductBloc(login, product, url));
  const progress = useStream(bloc.progress);
  // The sheet closes by itself as soon as the file is there; the user has nothing to confirm.
  useListen(bloc.progress, (download) => download.state === 'completed' && close(download.file));
  // Closes without a file, which tells the waiting `share` to send nothing more. Otherwise the
  // customer would get the message twice.
  const shareText = () => {
    // An empty message is left out, so that the text doesn't begin with a blank line.
    void shareOnWhatsApp([product.message, url].filter(Boolean).join('\n'));
    close();
  };
  // At a progress of 0 the circle just turns; from the first other number, such as 40, it shows
  // that share.
  return (
    <BaseBottomSheet title={translate('share_product')} close={close}>
      {progress.state === 'error' ? (
        <Stack spacing={2}>
          <FormHelperText error>{translate('product_text_downloading_image_failed')}</FormHelperText>
          <CustomButton onPressed={bloc.retry}>{translate('try_again')}</CustomButton>
          <Button fullWidth color="secondary" variant="contained" onClick={shareText}>
            {translate('share_without_product_image')}
          </Button>
        </Stack>
      ) : (
        <Stack spacing={2} sx={{ alignItems: 'center', py: 2 }}>
          <Typography>{translate('product_text_downloading_image')}</Typography>
          <CircularProgress
            variant={progress.state === 'downloading' && progress.progress ? 'determinate' : 'indeterminate'}
            value={progress.state === 'downloading' ? progress.progress : 100}
          />
        </Stack>
      )}
    </BaseBottomSheet>
  );
}

/**
 * Sends a product of a list to a customer, one at a time: with its video or its first picture, whichever comes first.
 */
export function useShareProduct(list: ListBloc<Product, any>) {
  const { config, translate, showSnackBar, showBottomSheet } = useBaseState();
  const analytics = useLogin().app.get(AnalyticsHelper);
  const shareOnWhatsApp = useWhatsApp();
  const shareElsewhere = useShare();
  // A ref changes at once and without a render, so even a second tap that comes right after the
  // first one sees it.
  const isSharing = useRef(false);

  const share = async (product: Product) => {
    if (!(await config.phone.canOpenUrl('whatsapp://send')))
      return showSnackBar(translate('common_text_install_whatsapp'), { isError: true });
    const { id, name, message, media } = product;
    analytics.track('CLICKED_PRODUCT_SHARE', { 'Product Id': id, 'Product Name': name });
    // Media without a `mimetype` are passed over. If the first one that has it is a video, its
    // address goes out as text; a video is never downloaded here.
    const shown = media.find(({ mimetype }) => mimetype);
    if (!shown) await shareOnWhatsApp(message);
    else if (shown.mimetype?.includes('video/mp4'))
      await shareOnWhatsApp(`${message} \n\n_Product Video_\n${shown.url}`);
    else {
      // The smaller picture is preferred, and the full one is taken if there is none.
      const url = shown.thumbnail.size500x500 || shown.url;
      const file = await showBottomSheet(ShareProductBottomSheet, { product, url });
      // When the phone reports that it couldn't share straight to WhatsApp, the same file and
      // message go to the general share function.
      if (file && !(await config.phone.shareImageOnWhatsApp(message, file))) await shareElsewhere(message, [file]);
    }
  };
  return (product: Product) => {
    if (isSharing.current) return;
    if (list.awaits(product)) return showSnackBar(translate('please_wait'));
    isSharing.current = true;
    // `finally` frees the lock however the sharing ends: sent, given up, failed, or stopped
    // because WhatsApp can't be opened.
    void share(product).finally(() => (isSharing.current = false));
  };
}
