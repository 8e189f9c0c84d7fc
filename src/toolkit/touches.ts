import './touches.css';

/**
 * Darkens a button, a row or an item of a menu from where it is touched. One element does that for all, so that the rows of
 * a long list need nothing for it. Gives the function that ends this.
 */
export function showTouches() {
  const shade = document.createElement('i');
  shade.className = 'touch';
  const onTouch = ({ target, clientX, clientY }: PointerEvent) => {
    const touched = (target as Element).closest('button, .MuiListItemButton-root, [role=menuitem]');
    if (!touched) return;
    const { left, top, width, height } = touched.getBoundingClientRect();
    const size = 2 * Math.hypot(width, height); // enough from each corner
    shade.style.cssText = `--x: ${clientX - left}px; --y: ${clientY - top}px; --size: ${size}px`;
    touched.append(shade);
  };
  const onScroll = () => shade.remove();
  addEventListener('pointerdown', onTouch);
  addEventListener('pointercancel', onScroll);
  return () => {
    removeEventListener('pointerdown', onTouch);
    removeEventListener('pointercancel', onScroll);
  };
}
