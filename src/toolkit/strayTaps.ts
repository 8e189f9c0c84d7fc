import { filter, merge } from 'rxjs';
import type { Navigator } from './Navigator.ts';

/** So many milliseconds pass before anybody taps what has just come into sight. */
const REACTION = 300;
/** Two taps of a finger this close to each other, in pixels, are meant for the same thing. */
const NEAR = 30;

/**
 * Drops a repeated tap when what was tapped first has gone (a page, a menu, a row), or when something has just opened or
 * closed, or an error was said: it was meant for what was there before. Gives the function that ends this.
 */
export function dropStrayTaps(navigator: Navigator) {
  let changedAt = 0;
  let last: { x: number; y: number; at: number; target?: Element } = { x: 0, y: 0, at: 0 };
  const errors = navigator.snackBar.pipe(filter((message) => !!message?.isError));
  const changes = merge(navigator.routes, errors).subscribe(() => (changedAt = performance.now()));
  const onClick = (event: PointerEvent) => {
    const { clientX: x, clientY: y, timeStamp: at } = event;
    const before = last;
    const isNear = Math.hypot(x - before.x, y - before.y) < NEAR;
    last = { x, y, at, target: event.target as Element };
    // Not every phone counts the taps of a finger as a browser counts the clicks of a mouse.
    const isRepeated = event.detail > 1 || (event.pointerType === 'touch' && isNear);
    const isLate = at > changedAt + REACTION && (isThere(before.target) || at > before.at + REACTION);
    if (!isRepeated || isLate) return;
    last = { ...before, x, y };
    event.preventDefault();
    event.stopPropagation();
  };
  addEventListener('click', onClick, true);
  return () => {
    changes.unsubscribe();
    removeEventListener('click', onClick, true);
  };
}

/** An open menu hides all that it covers only from screen readers. */
const COVERED = '[inert], body > [aria-hidden=true]';

/** Whether an element can still be tapped. */
const isThere = (element?: Element) =>
  !element || (element.checkVisibility({ visibilityProperty: true }) && !element.closest(COVERED));
