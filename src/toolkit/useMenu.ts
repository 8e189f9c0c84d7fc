import { useState } from 'react';
import { useBack, useRoute } from './NavigatorView.tsx';
import { useListen } from './streams.ts';

/** How high the phone's own bars are, over which nothing can be tapped. */
function barHeight() {
  const { scrollPaddingTop, scrollPaddingBottom } = getComputedStyle(document.documentElement);
  return Math.max(parseFloat(scrollPaddingTop), parseFloat(scrollPaddingBottom)) || 0;
}

/** What a menu is open under, if it is. It closes with the back button, and when something opens over its page. */
export function useMenu() {
  const route = useRoute();
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const close = () => setAnchor(null);
  useBack(anchor ? close : undefined);
  useListen(route.navigator.routes, (routes) => routes.at(-1) !== route && close());
  const isOpen = !!anchor;
  return {
    close,
    open: (event: { currentTarget: HTMLElement }) => setAnchor(event.currentTarget),
    isOpen,
    /** The properties of the menu: on its way out of sight it takes no tap any more. */
    menu: {
      open: isOpen,
      anchorEl: anchor,
      onClose: close,
      marginThreshold: 16 + barHeight(),
      slotProps: { paper: { inert: !isOpen, style: { minWidth: anchor?.offsetWidth } } },
    },
  };
}
