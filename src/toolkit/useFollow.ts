import { useState } from 'react';
import { asapScheduler, merge, observeOn, type BehaviorSubject } from 'rxjs';
import { useRoute } from './NavigatorView.tsx';
import { useListen } from './streams.ts';

/**
 * Calls the handler once with each target that waits in the subject, and takes it out. A page can be opened then: what
 * covers the page in front is left first. A dialog that has to stay, as while it saves, is waited for.
 */
export function useFollow<T>(waiting: BehaviorSubject<T | null>, handler: (target: T) => void) {
  const route = useRoute();
  const { navigator } = route;
  const [changes] = useState(() => merge(waiting, navigator.routes.pipe(observeOn(asapScheduler))));
  useListen(changes, () => {
    const target = waiting.value;
    const isOpen = navigator.routes.value.includes(route); // it may just have been replaced by the login page
    if (target === null || !isOpen || !navigator.uncoverPage()) return;
    waiting.next(null);
    handler(target);
  });
}
