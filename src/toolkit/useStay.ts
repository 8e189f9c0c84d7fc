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

/** The same while something runs. Since an answer may never come, that ends after a while. Gives whether it lasts. */
export function useStay(isRunning: boolean) {
  const [isLate, setLate] = useState(false);
  const isKept = isRunning && !isLate;
  useHold(isKept);
  useEffect(() => {
    if (!isRunning) return;
    const timer = setTimeout(() => setLate(true), PATIENCE);
    return () => {
      clearTimeout(timer);
      setLate(false);
    };
  }, [isRunning]);
  return isKept;
}
