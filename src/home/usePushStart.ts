import { useEffect } from 'react';
import { useLogin } from '../base/AppModule.ts';
import { OneSignalHelper } from '../push/OneSignalHelper.ts';

/**
 * Starts the push service once nothing is awaited any more: until it is ready, the phone answers nothing else. Only after
 * that does a notification lead anywhere, so it doesn't wait for longer than so many milliseconds.
 */
export function usePushStart(isReady: boolean, atMost = Infinity) {
  const push = useLogin().app.get(OneSignalHelper);
  useEffect(() => {
    if (!isReady && atMost === Infinity) return;
    const timer = setTimeout(() => push.start(), isReady ? 0 : atMost);
    return () => clearTimeout(timer);
  }, [push, isReady, atMost]);
}
