/*
 * Runs a contact sync for as long as the sheet is open and shows how far it is. Creating the bloc
 * starts the sync; its completed states feed the progress stream that the bar is drawn from, and
 * its last state closes the sheet as the result. Leaving goes through a question inside the same
 * sheet, and a yes closes it without a result.
 */
import { Box, Button, CircularProgress, LinearProgress } from '@mui/material';
import { useState } from 'react';
import { BehaviorSubject, last, tap } from 'rxjs';
import type { LoginModule } from '../base/AppModule.ts';
import { BaseBloc } from '../base/BaseBloc.ts';
import { uiStates, type BaseUiState } from '../base/BaseUiState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useTranslate } from '../base/useTranslate.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useBack } from '../toolkit/NavigatorView.tsx';
import { useStream } from '../toolkit/streams.ts';
import { BaseBottomSheet } from '../widget/BaseBottomSheet.tsx';
import type { AppliedContactFilter } from './ContactProfile.ts';
import { SyncHelper, type SyncProgress } from './SyncHelper.ts';

/**
 * close takes the final state of the sync, which may be an error as well as a success. Called with
 * nothing, it means that the user stopped it.
 */
type Sync = { filters: AppliedContactFilter; prefix: string; close: Close<BaseUiState<SyncProgress>> };

/**
 * Listening begins in the constructor, so making this bloc is what starts the sync; there is no
 * separate start call.
 */
class ContactsSyncBloc extends BaseBloc {
  /** There is none yet while both sides are read. */
  readonly progress = new BehaviorSubject<SyncProgress | null>(null);

  constructor(login: LoginModule, { filters, prefix, close }: Sync) {
    super(login);
    // Each completed state carries new counts and moves the bar on. Other states are not written
    // to progress, so the counts shown last stay.
    const states = uiStates(login.get(SyncHelper).sync)(filters, prefix).pipe(
      tap((state) => state.state === 'completed' && this.progress.next(state.data)),
    );
    // last() holds everything back until the stream ends and then passes on one state. Without it,
    // the first state would already close the sheet.
    this.listen(states.pipe(last()), close);
  }
}

/** Syncs the contacts from its opening on. It closes with how that ended, or with nothing when the user stops it. */
export function ContactSyncBottomSheet(sync: Sync) {
  const translate = useTranslate();
  const bloc = useBloc((login) => new ContactsSyncBloc(login, sync));
  const progress = useStream(bloc.progress);
  // Swaps the content of the sheet and nothing else. The sync goes on behind the question and may
  // close the sheet before it is answered; a no returns to the progress reached by then.
  const [isLeaving, setLeaving] = useState(false);
  // A tap outside gives true and does not bring up the question; going back in another way does.
  useBack((isTapOutside) => isTapOutside || setLeaving(true));
  return (
    <BaseBottomSheet title={translate('sync_castova_contacts')} close={() => setLeaving(true)}>
      <Box sx={{ minHeight: 80 }}>
        {isLeaving ? (
          <>
            {translate('contact_text_confirm_cancel_sync')}
            <Box sx={{ display: 'flex', justifyContent: 'end', '& button': { textTransform: 'uppercase' } }}>
              <Button onClick={() => setLeaving(false)}>{translate('no')}</Button>
              <Button onClick={() => sync.close()}>{translate('yes')}</Button>
            </Box>
          </>
        ) : progress ? (
          <ProgressBar {...progress} />
        ) : (
          <Box role="status" sx={{ display: 'flex', alignItems: 'center', gap: 2 }}>
            <CircularProgress size={28} />
            {translate('contact_text_loading_for_sync')}
          </Box>
        )}
      </Box>
    </BaseBottomSheet>
  );
}

/**
 * With 30 of 120 synced the bar stands at 30 * 100 / 120 = 25. With a total of 0, total && yields
 * 0 and avoids 0 / 0, which would be NaN.
 */
function ProgressBar({ synced, total }: SyncProgress) {
  const translate = useTranslate();
  return (
    <>
      <Box sx={{ display: 'flex', justifyContent: 'space-between', mb: 1 }}>
        {translate('sync')}
        <Box sx={{ color: 'primary.main' }}>{`${synced} / ${total}`}</Box>
      </Box>
      <LinearProgress variant="determinate" value={total && (synced * 100) / total} sx={{ bgcolor: 'grey.100' }} />
    </>
  );
}
