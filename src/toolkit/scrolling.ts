/** How far each key scrolls, as a part of what can be seen. */
const STEPS: Partial<Record<string, number>> = {
  ArrowUp: -0.06,
  ArrowDown: 0.06,
  PageUp: -0.9,
  PageDown: 0.9,
  ' ': 0.9,
  Home: -1e6,
  End: 1e6,
};

/** What has the focus only to say where the user is, as a title and a sheet do. */
const IDLE = 'body, [tabindex="-1"]:not(button)';

/**
 * Lets the keys and the wheel of a mouse also scroll what is in front from where nothing scrolls: beside the page, and in its
 * header, whose title has the focus at first. Over a row of tabs that goes on, the wheel scrolls that. Gives the function that
 * ends this.
 */
export function scrollFromOutside() {
  const onKey = (event: KeyboardEvent) => {
    const { key, defaultPrevented, ctrlKey, altKey, metaKey, shiftKey } = event;
    const target = event.target as Element;
    const step = STEPS[key];
    if (!step || defaultPrevented || ctrlKey || altKey || metaKey || shiftKey) return;
    if (!target.matches(key === ' ' ? IDLE : `${IDLE}, button`) || scrollerAt(target)) return;
    const scroller = scrollerInFront();
    if (!scroller) return;
    event.preventDefault(); // the browser may still scroll what was clicked last
    scroller.scrollTop += step * scroller.clientHeight;
  };
  const onWheel = ({ target, deltaY, ctrlKey }: WheelEvent) => {
    if (ctrlKey || scrollerAt(target as Element)) return;
    const row = around(target as Element).find(isWide);
    if (row) row.scrollLeft += deltaY;
    else scrollerInFront()?.scrollBy(0, deltaY);
  };
  addEventListener('keydown', onKey);
  addEventListener('wheel', onWheel, { passive: true });
  return () => {
    removeEventListener('keydown', onKey);
    removeEventListener('wheel', onWheel);
  };
}

/** An element and all that it stands in. */
const around = (element: Element | null): Element[] => (element ? [element, ...around(element.parentElement)] : []);

const isLong = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY);
/** Whether it can be scrolled sideways. */
export const isWide = (element: Element) =>
  element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX);

/** What scrolls an element: the page rather than a long field in it. */
const scrollerAt = (element: Element | null) => around(element).findLast(isLong);

/** What is in front covers the middle of the window, be it a page, a dialog or a sheet. */
const scrollerInFront = () => scrollerAt(document.elementFromPoint(innerWidth / 2, innerHeight / 2));
