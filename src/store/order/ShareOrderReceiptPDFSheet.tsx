/*
 * Runs a download in a bottom sheet, shows its progress, and offers another try if it fails.
 * InvoiceBloc turns the download into a state that the sheet draws; on completion it calls finish,
 * which holds the file until this sheet is on top again and then closes with it.
 */
import { Box, CircularProgress, Typography } from '@mui/material';
import { BehaviorSubject, filter, firstValueFrom, Subject, startWith, switchMap, type Observable } from 'rxjs';
import { useTranslate } from '../../base/AppLocalizations.ts';
import { BaseBloc, useBloc } from '../../base/BaseBloc.ts';
import type { DownloadData } from '../../common/FileDownloader.ts';
import type { SavedFile } from '../../phone/Phone.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useRoute } from '../../toolkit/NavigatorView.tsx';
import { useStream } from '../../toolkit/streams.ts';
import { BaseBottomSheet } from '../../widget/BaseBottomSheet.tsx';
import { CustomButton } from '../../widget/buttons.tsx';

/**
 * Serves as the first state and as the start of every try, so a retry replaces the error with a
 * spinner at once.
 */
const START: DownloadData = { state: 'downloading', progress: 0 };

class InvoiceBloc extends BaseBloc {
  readonly data = new BehaviorSubject(START);
  readonly #tries = new Subject<void>();

  constructor(download: Observable<DownloadData>, onCompleted: (file: SavedFile) => void) {
    super();
    // The added first value starts a try without a tap; later ones come from retry.
    const tries = this.#tries.pipe(startWith(undefined));
    // Each try subscribes to the download again, and switchMap lets go of the one before, so no
    // late progress of an old try gets through.
    this.listen(tries.pipe(switchMap(() => download.pipe(startWith(START)))), (data) => {
      this.data.next(data);
      if (data.state === 'completed') onCompleted(data.file);
    });
  }

  retry = () => this.#tries.next();
}

/** Waits for an invoice and closes with its file. Who closes it first wants none. */
export function ShareOrderReceiptPDFSheet(props: { download: Observable<DownloadData>; close: Close<SavedFile> }) {
  const { download, close } = props;
  const translate = useTranslate();
  const route = useRoute();
  /** Nothing is shared over another page that was opened meanwhile: it goes on when the user is back. */
  const finish = async (file: SavedFile) => {
    await firstValueFrom(route.navigator.routes.pipe(filter((routes) => routes.at(-1) === route)));
    close(file);
  };
  const bloc = useBloc(() => new InvoiceBloc(download, (file) => void finish(file)));
  const data = useStream(bloc.data);
  // At 0 the circle just spins, at 40 it is drawn to 40. A completed download counts as 100, so
  // the circle stays full while finish waits.
  const progress = data.state === 'downloading' ? data.progress : 100;
  return (
    <BaseBottomSheet title={translate('downloading_invoice')} close={close}>
      <Box sx={{ textAlign: 'center' }}>
        {data.state === 'error' ? (
          <>
            <Typography role="alert" color="error" sx={{ mb: 2 }}>
              {translate('could_not_download_invoice')}
            </Typography>
            <CustomButton onPressed={bloc.retry}>{translate('try_again')}</CustomButton>
          </>
        ) : (
          <CircularProgress variant={progress ? 'determinate' : 'indeterminate'} value={progress} />
        )}
      </Box>
    </BaseBottomSheet>
  );
}
