import { filter, fromEvent } from 'rxjs';
import type { Phone } from './Phone.ts';

export const presence: Phone['presence'] = {
  isInFront: () => !document.hidden,
  cameToFront: fromEvent(document, 'visibilitychange').pipe(filter(() => !document.hidden)),
  isOnline: () => navigator.onLine,
  cameOnline: fromEvent(window, 'online'),
};
