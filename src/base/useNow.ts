import { useStream } from '../toolkit/streams.ts';
import { Clock } from './Clock.ts';
import { useLogin } from './useLogin.ts';

/** The present time, for what is shown relative to it, such as "5 minutes ago". */
export const useNow = () => useStream(useLogin().app.get(Clock).now);
