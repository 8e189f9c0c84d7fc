import { Box, CircularProgress } from '@mui/material';
import { defer, last, type ObservableInput } from 'rxjs';
import { useTranslate, type TextKey } from '../base/AppLocalizations.ts';
import { BaseBloc, useBloc } from '../base/BaseBloc.ts';
import { useBaseState } from '../base/BaseState.ts';
import { uiStates, type BaseUiState } from '../base/BaseUiState.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { useBack } from '../toolkit/NavigatorView.tsx';

type Action = () => ObservableInput<unknown>;
type End = BaseUiState<unknown>;

/** Runs the action once, from the opening of the dialog on, and closes it with the last state. */
class LoadingBloc extends BaseBloc {
  constructor(action: Action, close: Close<End>) {
    super();
    this.listen(uiStates(() => defer(action))().pipe(last()), close);
  }
}

function LoadingDialog({ action, close }: { action: Action; close: Close<End> }) {
  const translate = useTranslate();
  useBloc(() => new LoadingBloc(action, close));
  useBack(() => {});
  return (
    <Box role="status" sx={{ display: 'flex', alignItems: 'center', gap: '12px', p: 2 }}>
      <CircularProgress size={28} />
      {translate('please_wait')}
    </Box>
  );
}

/**
 * Runs an action behind a dialog that can't be left, and gives whether it was done. If not, the user is told why: by
 * `failure` when the error has no text of its own.
 */
export function useLoadingDialog() {
  const { translate, showDialog, showSnackBar } = useBaseState();
  return async (action: Action, failure: TextKey = 'common_text_generic_error') => {
    const end = await showDialog(LoadingDialog, { action });
    if (end?.state === 'completed') return true;
    if (end) showSnackBar(('error' in end && end.error) || translate(failure), { isError: true });
    return false;
  };
}
