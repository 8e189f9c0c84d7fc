import { useEffect, useState } from 'react';
import { useBack } from './NavigatorView.tsx';
import { PATIENCE } from './patience.ts';
import { usePlace } from './place.ts';

/**
 * Keeps the user here while something runs: neither the back button nor another tab leads away. Since an answer may never
 * come, that ends after a while.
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
}
