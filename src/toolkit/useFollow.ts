import { useState } from 'react';
import { asapScheduler, merge, observeOn, switchMap, type BehaviorSubject } from 'rxjs';
import { useRoute } from './NavigatorView.tsx';
import { useListen } from './streams.ts';

/**
 * Calls the handler once with each target that waits in the subject, and takes it out. The page that it opens stands over
 * all dialogs and sheets; the back button leads to them again. Only a dialog that can't be left is waited for.
 */
export function useFollow<T>(waiting: BehaviorSubject<T | null>, handler: (target: T) => void) {
  const route = useRoute();
  const { navigator } = route;
  const [changes] = useState(() => {
    const onTop = navigator.routes.pipe(switchMap((routes) => routes.at(-1)!.place.held));
    return merge(waiting, onTop.pipe(observeOn(asapScheduler)));
  });
  useListen(changes, () => {
    const target = waiting.value;
    const routes = navigator.routes.value; // this page may just have been replaced by the login page
    const { kind, place } = routes.at(-1)!;
    if (target === null || !routes.includes(route) || (kind !== 'page' && place.isHeld())) return;
    waiting.next(null);
    handler(target);
  });
}
