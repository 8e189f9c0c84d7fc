import { useShared } from '../base/AppModule.ts';
import { useUiState } from '../base/BaseUiState.ts';
import { Doubts } from '../base/Doubts.ts';
import { useInFront } from '../toolkit/NavigatorView.tsx';
import { useStay } from '../toolkit/useStay.ts';

/**
 * Lets a page act on something that it changes, as `useUiState` does, and keeps the user there until the answer, but for
 * no more than ten seconds. What is open below is loaded again when one comes after that.
 */
export function useRunning<T>(...[states, ...handlers]: Parameters<typeof useUiState<T>>) {
  const isRunning = useUiState(states, ...handlers);
  useStay(isRunning);
  return isRunning;
}

/**
 * Tells whether the user still waits here for an answer. Whoever has gone on to another page or tab isn't taken away from
 * that, and what lies below is loaded again.
 */
export function useAwaited() {
  const { raise } = useShared(Doubts);
  const isInFront = useInFront();
  return () => {
    const isAwaited = isInFront();
    if (!isAwaited) raise();
    return isAwaited;
  };
}
