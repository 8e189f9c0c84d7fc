import type { Navigator, Route } from './Navigator.ts';

/**
 * Drops the second tap of a double tap when the first one has opened or closed something: it isn't meant for what has
 * come under the finger. Only pages may be left one after the other that fast. Gives the function that ends this.
 */
export function dropStrayTaps(navigator: Navigator) {
  let tapped: Route | undefined;
  const onClick = (event: MouseEvent) => {
    const top = navigator.routes.value.at(-1);
    if (event.detail < 2) tapped = top;
    if (!top || !tapped || top === tapped || (tapped.kind === 'page' && top.id < tapped.id)) return;
    event.preventDefault();
    event.stopPropagation();
  };
  addEventListener('click', onClick, true);
  return () => removeEventListener('click', onClick, true);
}
