import { Typography } from '@mui/material';
import { useState } from 'react';
import type { Observable } from 'rxjs';
import { AnalyticsHelper } from '../base/AnalyticsHelper.ts';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useAction } from '../base/useBloc.ts';
import { useLogin } from '../base/useLogin.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { useUiState } from '../base/useUiState.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { AppDialog } from './AppDialog.tsx';
import { CustomButton } from './buttons.tsx';
import { RefusalText } from './fields.tsx';
import { DoneWidget } from './states.tsx';

type Props = {
  /** Asks for the file. */
  ask: () => Observable<unknown>;
  /** What the product analytics call it. */
  report: string;
  subject: TextKey;
  /** Whether a search counts for the file, too, and not only the filter. */
  isSearched?: boolean;
  close: Close<undefined>;
};

/** Asks the service for a file with everything of a kind, which it sends by e-mail when it is ready. */
export function AppExportDialog({ ask, report, subject, isSearched, close }: Props) {
  const translate = useTranslate();
  const [isSent, setSent] = useState(false);
  const [error, setError] = useState<string>();
  const analytics = useLogin().app.get(AnalyticsHelper);
  const exporting = useAction(ask, () => analytics.track('EXPORT_REPORT', { 'Report Type': report }));
  const isLoading = useUiState(exporting.states, () => setSent(true), setError);
  return (
    <AppDialog title={translate('export')} close={() => close()}>
      {isSent ? (
        <DoneWidget title={translate('request_sent')}>
          {translate('common_text_generating_file_in_background')}
        </DoneWidget>
      ) : (
        <>
          <Typography sx={{ fontSize: 20, fontWeight: 700 }}>{translate(subject)}</Typography>
          <Typography sx={{ my: 2 }}>
            {translate(isSearched ? 'common_text_export_dialog' : 'common_text_export_filtered')}
          </Typography>
          <CustomButton isLoading={isLoading} onPressed={() => exporting.start()}>
            {translate('generate_file')}
          </CustomButton>
          <RefusalText error={isLoading ? undefined : error} />
        </>
      )}
    </AppDialog>
  );
}
