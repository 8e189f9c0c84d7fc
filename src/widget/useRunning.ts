import { useEffect, useEffectEvent } from 'react';
import type { Observable } from 'rxjs';
import { useLateRefusal, useUiState, type BaseUiState } from '../base/BaseUiState.ts';
import { useStay } from '../toolkit/useStay.ts';

/**
 * Keeps the user while an operation runs, and gives whether it does. Whoever leaves after that, because no answer comes,
 * hears of a refusal later.
 */
export function useRunning<T>(states: Observable<BaseUiState<T>>, onCompleted?: (data: T) => void) {
  const isRunning = useUiState(states, onCompleted);
  const refusalsOf = useLateRefusal();
  useStay(isRunning);
  const onLeft = useEffectEvent(() => {
    if (isRunning) refusalsOf(states).subscribe();
  });
  useEffect(() => () => onLeft(), []);
  return isRunning;
}
