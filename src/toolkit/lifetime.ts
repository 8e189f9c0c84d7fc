import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';

/** Does something once, as soon as the component is there and `isDue`. React may run an effect more often: see StrictMode. */
export function useOnce(act: () => void, isDue = true) {
  const isDone = useRef(false);
  const onDue = useEffectEvent(act);
  useEffect(() => {
    if (!isDue || isDone.current) return;
    isDone.current = true;
    onDue();
  }, [isDue]);
}

/** Does something once the component is gone for good, and not when React only ends its effects to begin them again. */
export function useGone(act: () => void) {
  const isThere = useRef(false);
  const onGone = useEffectEvent(act);
  useLayoutEffect(() => {
    isThere.current = true;
    return () => {
      isThere.current = false;
      queueMicrotask(() => isThere.current || onGone());
    };
  }, []);
}
