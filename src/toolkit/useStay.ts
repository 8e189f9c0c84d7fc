import { useEffect, useState } from 'react';
import { useBack } from './NavigatorView.tsx';
import { PATIENCE } from './patience.ts';
import { usePlace } from './place.ts';

/** Keeps the user here as long as it is wanted: neither the back button nor another tab leads away. */
export function useHold(isHeld: boolean) {
  const place = usePlace();
  useBack(isHeld ? () => {} : undefined);
  useEffect(() => (isHeld ? place.hold() : undefined), [place, isHeld]);
}

/** The same while something runs that is waited for. Gives whether it is. */
export function useStay(isRunning: boolean) {
  const isKept = useAwaited(isRunning);
  useHold(isKept);
  return isKept;
}

/** Whether something runs for which the user is to wait. Since an answer may never come, that ends after a while. */
export function useAwaited(isRunning: boolean) {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    if (!isRunning) return;
    const timer = setTimeout(() => setLate(true), PATIENCE);
    return () => {
      clearTimeout(timer);
      setLate(false);
    };
  }, [isRunning]);
  return isRunning && !isLate;
}
