import { useEffect } from 'react';
import { useLogin } from '../base/useLogin.ts';

/** No recorded session shows the screen while the component is there: it holds a secret. */
export function useUnrecorded() {
  const { recording } = useLogin().app.config.phone;
  useEffect(() => {
    void recording.hideScreen(true).catch(() => {});
    return () => void recording.hideScreen(false).catch(() => {});
  }, [recording]);
}
