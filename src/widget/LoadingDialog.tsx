import { Box, CircularProgress } from '@mui/material';
import { useRef } from 'react';
import { defer, last, type ObservableInput } from 'rxjs';
import type { TextKey } from '../base/AppLocalizations.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useAction } from '../base/useBloc.ts';
import { useTranslate } from '../base/useTranslate.ts';
import { useUiState } from '../base/useUiState.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useRoute } from '../toolkit/NavigatorView.tsx';
import { titleId } from '../toolkit/OverlayFrame.tsx';
import { useOnce } from '../toolkit/lifetime.ts';
import { useHold, useStay } from '../toolkit/useStay.ts';

type Action = () => ObservableInput<unknown>;

type Props = {
  action: Action;
  failure: TextKey;
  /** Whether the answer is waited for, however long that takes. */
  isHeld: boolean;
  onFail: (error: string) => void;
  close: Close<boolean>;
};

function LoadingDialog({ action, failure, isHeld, onFail, close }: Props) {
  const translate = useTranslate();
  const route = useRoute();
  const running = useAction(() => defer(action).pipe(last()));
  const fail = (error = '') => {
    onFail(error);
    close(false);
  };
  useUiState(running.states, () => close(true), fail, failure);
  useOnce(running.start);
  useHold(isHeld);
  useStay(true);
  return (
    <Box role="status" sx={{ display: 'flex', alignItems: 'center', gap: '12px', p: 2 }}>
      <CircularProgress size={28} />
      <span id={titleId(route)}>{translate('please_wait')}</span>
    </Box>
  );
}

/**
 * Runs an action behind a dialog, and gives whether it was done while the user waited for that. If not, the user is told
 * why: by `failure` when the error has no text of its own.
 */
export function useLoadingDialog(isHeld = false) {
  const { showDialog } = useBaseState();
  const { navigator } = useRoute();
  const takeBack = useRef(() => {});
  const onFail = (error: string) => void (takeBack.current = navigator.showError(error));
  return async (action: Action, failure: TextKey = 'common_text_generic_error') => {
    const isDone = (await showDialog(LoadingDialog, { action, failure, isHeld, onFail })) === true;
    if (isDone) takeBack.current();
    return isDone;
  };
}
