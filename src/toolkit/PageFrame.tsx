import { Box, keyframes } from '@mui/material';
import type { ReactNode } from 'react';
import { TYPED } from './keyboard.ts';
import type { Navigator } from './Navigator.ts';

const slideLeft = keyframes({ from: { transform: 'translateX(100%)' } });
const slideRight = keyframes({ from: { transform: 'translateX(-100%)' } });

/**
 * A page comes in over those below it as soon as it has something to show, and then hides them. One that is marked so comes
 * in from the left. Classes are named in `:has`, since with an attribute or `:not` there, each new row of a list is compared
 * with it.
 */
const pageStyle = {
  position: 'fixed',
  inset: 'env(safe-area-inset-top, 0) var(--right) env(safe-area-inset-bottom, 0) var(--left)',
  overflow: 'clip', // a header that makes room isn't seen under the phone's clock
  display: 'flex',
  flexDirection: 'column',
  '&:not(:has(> .loading))': { bgcolor: 'background.default' },
  '&[inert]': { visibility: 'hidden', transition: 'visibility 0s 300ms' },
  '&:has(+ main > .loading)': { visibility: 'visible' },
  'main + &:not(:has(> .loading))': { animation: `${slideLeft} 220ms ease-out` },
  'main + &:has(> .slides-in)': { animation: `${slideRight} 300ms ease-out` },
  'main:first-of-type:has(> .loading) + &': { animation: 'none' }, // the first page of all
};

export const PageFrame = ({ isVisible, children }: { isVisible: boolean; children: ReactNode }) => (
  <Box component="main" inert={!isVisible} sx={pageStyle}>
    {children}
  </Box>
);

/** Leaves the focus to the next title. */
export const leaveFocus = () => (document.activeElement as HTMLElement | null)?.blur();

/** What stands in it can't have the focus: a page behind another one, a form or a button until the answer. */
const OUT_OF_REACH = '[inert], :disabled';
const FRAME = 'main, [role=dialog]';

/**
 * Finds the focus again: else nothing would say where one is. What was only out of reach has it back afterwards, unless
 * something else has it. The title of the page in front gets it when its element is gone (a row, a search field, the button
 * of a dialog), or would open the keyboard again. Gives the function that ends this.
 */
export function keepFocus(navigator: Navigator) {
  /** What had the focus in a part that is out of reach. */
  const focused = new WeakMap<Node, HTMLElement>();
  /** What had it last in a page or dialog: whoever has gone on from there isn't fetched back. */
  const latest = new WeakMap<Element, EventTarget>();
  const onFound = ({ target }: FocusEvent) => {
    const frame = (target as Element).parentElement?.closest(FRAME);
    if (frame) latest.set(frame, target!);
  };
  const find = () => {
    // An open dialog sees to the focus itself.
    if (!document.querySelector('[role=dialog]:not([inert])'))
      focusTitle(document.querySelector('main:not([inert]) h1'));
  };
  // By then, what has closed has given the focus back where it could.
  const changes = navigator.routes.subscribe(() => setTimeout(find));
  const onLost = ({ target }: FocusEvent) => {
    const element = target as HTMLElement;
    const part = element.closest(OUT_OF_REACH);
    if (part) focused.set(part, element);
    setTimeout(() => {
      // Rows also go when they are scrolled out of sight.
      if (!element.isConnected && !element.closest('[role=listitem]')) find();
    });
  };
  const parts = new MutationObserver((mutations) => {
    for (const { target } of mutations) {
      const element = focused.get(target);
      if (!element || (target as Element).matches(OUT_OF_REACH)) continue;
      focused.delete(target);
      // An open dialog has the focus itself while nothing in it has.
      if (!document.activeElement?.contains(element) || latest.get(element.closest(FRAME)!) !== element) continue;
      if (element.matches(TYPED)) find();
      else element.focus({ preventScroll: true });
    }
  });
  parts.observe(document.body, { subtree: true, attributeFilter: ['inert', 'disabled'] });
  document.addEventListener('focusout', onLost);
  document.addEventListener('focusin', onFound);
  return () => {
    changes.unsubscribe();
    parts.disconnect();
    document.removeEventListener('focusout', onLost);
    document.removeEventListener('focusin', onFound);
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
