import { filter, merge } from 'rxjs';
import type { Navigator } from './Navigator.ts';

/** So many milliseconds pass before anybody taps what has just come into sight. */
const REACTION = 300;
/** Two taps of a finger this close to each other, in pixels, are meant for the same thing. */
const NEAR = 30;

/**
 * Drops a repeated tap when something has just opened or closed, or an error was said: it was meant for what was there
 * before. Gives the function that ends this.
 */
export function dropStrayTaps(navigator: Navigator) {
  let changedAt = 0;
  let last = { clientX: 0, clientY: 0 };
  const errors = navigator.snackBar.pipe(filter((message) => !!message?.isError));
  const changes = merge(navigator.routes, errors).subscribe(() => (changedAt = performance.now()));
  const onClick = (event: PointerEvent) => {
    const isNear = Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < NEAR;
    last = event;
    // Not every phone counts the taps of a finger as a browser counts the clicks of a mouse.
    const isRepeated = event.detail > 1 || (event.pointerType === 'touch' && isNear);
    if (!isRepeated || event.timeStamp > changedAt + REACTION) return;
    event.preventDefault();
    event.stopPropagation();
  };
  addEventListener('click', onClick, true);
  return () => {
    changes.unsubscribe();
    removeEventListener('click', onClick, true);
  };
}
