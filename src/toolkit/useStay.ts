import { useEffect, useState } from 'react';
import { useBack } from './NavigatorView.tsx';
import { usePlace } from './place.ts';

/** How long, in milliseconds, the user is kept at most. */
const PATIENCE = 10_000;

/**
 * Keeps the user here while something runs: neither the back button nor another tab leads away. Gives whether it still
 * does, since an answer may never come.
 */
export function useStay(isRunning: boolean) {
  const place = usePlace();
  const [isLate, setLate] = useState(false);
  const isStaying = isRunning && !isLate;
  useBack(isStaying ? () => {} : undefined);
  useEffect(() => (isStaying ? place.hold() : undefined), [place, isStaying]);
  useEffect(() => {
    if (!isRunning) return;
    const timer = setTimeout(() => setLate(true), PATIENCE);
    return () => {
      clearTimeout(timer);
      setLate(false);
    };
  }, [isRunning]);
  return isStaying;
}
