/** Listens once, when the first handler comes, and passes what happens to the newest handler. */
export function newest<Event>(listen: (pass: (event: Event) => void) => void) {
  let newestHandler: ((event: Event) => void) | undefined;
  return (handler: (event: Event) => void) => {
    const isFirst = !newestHandler;
    newestHandler = handler;
    if (isFirst) listen((event) => newestHandler?.(event));
  };
}

/**
 * In the browser, events of the phone come from the window, so that one can try what follows them:
 * `dispatchEvent(new CustomEvent('castova-link', { detail: 'https://…' }))`
 */
export const fromWindow =
  <Event>(type: `castova-${string}`) =>
  (pass: (event: Event) => void) =>
    addEventListener(type, (event) => pass((event as CustomEvent<Event>).detail));
