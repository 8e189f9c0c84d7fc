import { firstValueFrom, isObservable, tap, type Observable } from 'rxjs';
import { News } from '../base/News.ts';
import { useShared } from '../base/useLogin.ts';
import { useLoadingDialog } from './LoadingDialog.tsx';

/**
 * Gives something, such as a row, as it may be sent to a customer. When it has to be loaded again first, the user waits for
 * that behind a dialog; whoever doesn't, or was told why it can't be loaded, gets nothing.
 */
export function useUpToDate() {
  const run = useLoadingDialog();
  const news = useShared(News);
  return async <T extends object>(thing: T | Observable<T>): Promise<T | undefined> => {
    let found: T | undefined;
    const latest = isObservable(thing) ? thing : news.upToDate(thing);
    const arrival = firstValueFrom(latest.pipe(tap((now) => (found = now))));
    return found || (await run(() => arrival)) ? found : undefined;
  };
}
