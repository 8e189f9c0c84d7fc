import { useEffect } from 'react';
import { useLogin } from '../base/AppModule.ts';
import { OneSignalHelper } from '../push/OneSignalHelper.ts';

/** Starts the push service once nothing is awaited any more: until it is ready, the phone answers nothing else. */
export function usePushStart(isReady: boolean) {
  const push = useLogin().app.get(OneSignalHelper);
  useEffect(() => {
    if (isReady) push.start();
  }, [push, isReady]);
}
