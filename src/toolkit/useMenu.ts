import { useRef, useState, type MouseEvent } from 'react';
import { useBack, useRoute } from './NavigatorView.tsx';
import { useListen } from './streams.ts';

/** How far a menu stays away from the edges of the page. */
const MARGIN = 16;
/** The height of a label, which may stand above the anchor. */
const LABEL = 28;

/** Where a menu begins: under its anchor, or above that and its label where there is too little room below. */
function placeOf(menu: HTMLElement, anchor: HTMLElement) {
  const page = document.querySelector('main')!.getBoundingClientRect();
  const { left, top, bottom } = anchor.getBoundingClientRect();
  const [x, y] = [page.right - MARGIN - menu.offsetWidth, page.bottom - MARGIN - menu.offsetHeight];
  const above = Math.max(page.top + MARGIN, top - LABEL - menu.offsetHeight);
  return new DOMRect(Math.min(left, x), bottom > y ? above : bottom);
}

/** A second click beside an open menu doesn't take the keys from it. */
const leaveFocusInMenu = (event: MouseEvent) => event.preventDefault();

/** What a menu is open under, if it is. It closes with the back button, and when something opens over its page. */
export function useMenu() {
  const route = useRoute();
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const paper = useRef<HTMLDivElement>(null);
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
      anchorEl: anchor && { nodeType: 1 as const, getBoundingClientRect: () => placeOf(paper.current!, anchor) },
      onClose: close,
      marginThreshold: MARGIN,
      slotProps: {
        paper: { ref: paper, inert: !isOpen, style: { minWidth: anchor?.offsetWidth } },
        backdrop: { onMouseDown: leaveFocusInMenu },
      },
    },
  };
}
