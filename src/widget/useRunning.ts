import { useUiState } from '../base/useUiState.ts';
import { useStay } from '../toolkit/useStay.ts';

/**
 * Lets a page act on something that it changes, as `useUiState` does, and keeps the user there until the answer, but for
 * no more than ten seconds.
 */
export function useRunning<T>(...[states, ...handlers]: Parameters<typeof useUiState<T>>) {
  const isRunning = useUiState(states, ...handlers);
  useStay(isRunning);
  return isRunning;
}
