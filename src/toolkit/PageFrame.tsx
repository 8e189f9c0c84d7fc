import { Box, keyframes } from '@mui/material';
import { useLayoutEffect, useRef, type ReactNode } from 'react';
import type { Navigator } from './Navigator.ts';

const slideRight = keyframes({ from: { transform: 'translateX(-100%)' } });

/**
 * A page hides those below it as soon as it has something to show. One that is marked so comes in from the left.
 * Classes are named in `:has`, since with an attribute or `:not` there, each new row of a list is compared with it.
 */
const pageStyle = {
  position: 'fixed',
  inset: 'env(safe-area-inset-top, 0) var(--right) env(safe-area-inset-bottom, 0) var(--left)',
  overflow: 'clip', // a header that makes room isn't seen under the phone's clock
  display: 'flex',
  flexDirection: 'column',
  '&:not(:has(> .loading))': { bgcolor: 'background.default' },
  '&[inert]': { visibility: 'hidden' },
  '&:has(+ main > .loading)': { visibility: 'visible' },
  '&:has(> .slides-in)': { animation: `${slideRight} 300ms ease-out` },
  '&:has(~ main > .slides-in)': { transition: 'visibility 0s 300ms' },
};

/** The frame of a page, which finds the focus again that it had when another one was opened over it. */
export function PageFrame({ isVisible, children }: { isVisible: boolean; children: ReactNode }) {
  const focused = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    if (isVisible) focused.current?.focus({ preventScroll: true });
    else focused.current = document.querySelector(':focus:not(input, textarea)'); // those would open the keyboard again
  }, [isVisible]);
  return (
    <Box component="main" inert={!isVisible} sx={pageStyle}>
      {children}
    </Box>
  );
}

/** Leaves the focus to the next title. */
export const leaveFocus = () => (document.activeElement as HTMLElement | null)?.blur();

/**
 * Takes the focus to the title of the page in front when what had it is gone: a row, a search field, the button of a dialog.
 * Else nothing would say where one is. Gives the function that ends this.
 */
export function keepFocus(navigator: Navigator) {
  const find = () => {
    // An open dialog sees to the focus itself.
    if (!document.querySelector('[role=dialog]:not([inert])'))
      focusTitle(document.querySelector('main:not([inert]) h1'));
  };
  // By then, what has closed has given the focus back where it could.
  const changes = navigator.routes.subscribe(() => setTimeout(find));
  const onLost = ({ target }: FocusEvent) =>
    setTimeout(() => {
      const element = target as Element;
      // Rows also go when they are scrolled out of sight.
      if (!element.isConnected && !element.closest('[role=listitem]')) find();
    });
  document.addEventListener('focusout', onLost);
  return () => {
    changes.unsubscribe();
    document.removeEventListener('focusout', onLost);
  };
}

/**
 * The ref of a page's title. It takes the focus when the page opens, so that screen readers say where the user is now.
 */
export function focusTitle(title: HTMLElement | null) {
  const isFree = document.activeElement === document.body || document.activeElement?.closest('[inert]');
  if (!title || !isFree) return;
  title.tabIndex = -1;
  title.style.outline = 'none';
  title.focus({ preventScroll: true });
}
