import { createContext, use } from 'react';
import { BehaviorSubject } from 'rxjs';

/** What a component stands in: an open page, dialog or sheet, or one of a page's tabs. */
export class Place {
  /** Whether it is the open tab; outside tabs that is always so. */
  readonly shown = new BehaviorSubject(true);
  /** Ends with the page; a tab that is made anew each time ends when it is left. */
  readonly closed: Promise<unknown>;
  readonly #opener: Place | undefined;
  #module: string | undefined;
  #held = 0;

  constructor(closed: Promise<unknown>, opener?: Place) {
    this.closed = closed;
    this.#opener = opener;
  }

  /** Names the permission module of its actions. */
  belongTo = (module: string) => void (this.#module = module);

  /** The module whose rights count: what names none belongs to what it was opened from. */
  moduleOfActions = (): string | undefined => this.#module ?? this.#opener?.moduleOfActions();

  isHeld = () => this.#held > 0;

  /** Keeps the user from leaving, until the function is called that this gives. */
  hold = () => {
    this.#held++;
    return () => void (this.#held -= 1);
  };
}

export const PlaceContext = createContext<Place | null>(null);

export function usePlace() {
  const place = use(PlaceContext);
  if (!place) throw new Error('Only what a Navigator shows has a place');
  return place;
}
