import { useState } from 'react';
import { useBack, useRoute } from './NavigatorView.tsx';
import { useListen } from './streams.ts';

/** What a menu is open under, if it is. It closes with the back button, and when something opens over its page. */
export function useMenu() {
  const route = useRoute();
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const close = () => setAnchor(null);
  useBack(anchor ? close : undefined);
  useListen(route.navigator.routes, (routes) => routes.at(-1) !== route && close());
  return { anchor, close, open: (event: { currentTarget: HTMLElement }) => setAnchor(event.currentTarget) };
}
