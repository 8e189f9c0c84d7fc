import { Button, CircularProgress, Stack, Typography } from '@mui/material';
import { BehaviorSubject, filter, firstValueFrom, startWith, switchMap, type Observable } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc } from '../base/BaseBloc.ts';
import { useBloc } from '../base/useBloc.ts';
import { useTranslate } from '../base/useTranslate.ts';
import type { DownloadData } from '../common/FileDownloader.ts';
import type { SavedFile } from '../phone/Phone.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useBack, useRoute } from '../toolkit/NavigatorView.tsx';
import { useStream } from '../toolkit/streams.ts';
import { BaseBottomSheet } from './BaseBottomSheet.tsx';
import { CustomButton } from './buttons.tsx';

const START: DownloadData = { state: 'downloading', progress: 0 };

class DownloadBloc extends BaseBloc {
  readonly data = new BehaviorSubject(START);
  readonly #tries = new BehaviorSubject(undefined);

  constructor(login: LoginModule, download: Observable<DownloadData>, onCompleted: (file: SavedFile) => void) {
    super(login);
    this.listen(this.#tries.pipe(switchMap(() => download.pipe(startWith(START)))), (data) => {
      this.data.next(data);
      if (data.state === 'completed') onCompleted(data.file);
    });
  }

  retry = () => this.#tries.next(undefined);
}

type Props = {
  title: string;
  download: Observable<DownloadData>;
  /** What is said meanwhile. */
  message?: string;
  failure: string;
  /** What can be done after a failure, besides trying again. */
  otherwise?: { label: string; onTap: () => void };
  close: Close<SavedFile>;
};

/** Waits for a file and closes with it. Who closes it first wants none. */
export function DownloadSheet({ title, download, message, failure, otherwise, close }: Props) {
  const translate = useTranslate();
  const route = useRoute();
  /** Nothing is shared over another page that was opened meanwhile: it goes on when the user is back. */
  const finish = async (file: SavedFile) => {
    await firstValueFrom(route.navigator.routes.pipe(filter((routes) => routes.at(-1) === route)));
    close(file);
  };
  const leave = () => {
    otherwise?.onTap();
    close();
  };
  const bloc = useBloc((login) => new DownloadBloc(login, download, (file) => void finish(file)));
  const data = useStream(bloc.data);
  useBack((isTapOutside) => isTapOutside || close()); // a finger that moves a little would end it
  const progress = data.state === 'downloading' ? data.progress : 100;
  return (
    <BaseBottomSheet title={title} close={close}>
      {data.state === 'error' ? (
        <Stack spacing={2}>
          <Typography role="alert" color="error" align="center">
            {failure}
          </Typography>
          <CustomButton onPressed={bloc.retry}>{translate('try_again')}</CustomButton>
          {otherwise && (
            <Button color="secondary" variant="contained" onClick={leave}>
              {otherwise.label}
            </Button>
          )}
        </Stack>
      ) : (
        <Stack spacing={2} sx={{ alignItems: 'center' }}>
          {message && <Typography>{message}</Typography>}
          <CircularProgress variant={progress ? 'determinate' : 'indeterminate'} value={progress} />
        </Stack>
      )}
    </BaseBottomSheet>
  );
}
