import { createContext, use, useLayoutEffect } from 'react';
import { BehaviorSubject, combineLatest, distinctUntilChanged, type Observable } from 'rxjs';

/** What a role has rights for. The application adds its modules to this type. */
export interface PermissionModules {}
type PermissionModule = keyof PermissionModules;

/** What a component stands in: an open page, dialog or sheet, or one of a page's tabs. */
export class Place {
  /** Whether it is the open tab; outside tabs that is always so. */
  readonly shown = new BehaviorSubject(true);
  /** Whether it can be seen: its tab is open, and no page covers it. */
  readonly inSight = new BehaviorSubject(false);
  /** Ends with the page; a tab that is made anew each time ends when it is left. */
  readonly closed: Promise<unknown>;
  readonly #opener: Place | undefined;
  #module: PermissionModule | undefined;
  #business: string | undefined;
  /** For how many reasons the user is kept here. */
  readonly held = new BehaviorSubject(0);
  #isEdited = () => false;

  /** `around` tells whether what it stands in can be seen. */
  constructor(closed: Promise<unknown>, around: Observable<boolean>, opener?: Place) {
    this.closed = closed;
    this.#opener = opener;
    const sight = combineLatest([around, this.shown], (...all) => all.every(Boolean)).pipe(distinctUntilChanged());
    const following = sight.subscribe((isSeen) => this.inSight.next(isSeen));
    void closed.then(() => following.unsubscribe());
  }

  /** Names the permission module of its actions. */
  belongTo = (module: PermissionModule) => void (this.#module = module);

  /** The module whose rights count: what names none belongs to what it was opened from. */
  moduleOfActions = (): PermissionModule | undefined => this.#module ?? this.#opener?.moduleOfActions();

  /** Names the business that this is about, where that may be another one than the current. */
  beAbout = (business: string) => void (this.#business = business);

  /** What names none is about the business of what it was opened from, and in the end about the current one. */
  business = (): string | undefined => this.#business ?? this.#opener?.business();

  /** Tells when there is something here that the user would lose. */
  keepWhile = (isEdited: () => boolean) => void (this.#isEdited = isEdited);

  isEdited = () => this.#isEdited();

  isHeld = () => this.held.value > 0;

  /** Keeps the user from leaving, until the function is called that this gives. */
  hold = () => {
    this.held.next(this.held.value + 1);
    return () => this.held.next(this.held.value - 1);
  };
}

/** A part of a page that may end before it. */
export function openPart(page: Place) {
  let close = () => {};
  const left = new Promise<void>((resolve) => (close = resolve));
  return { place: new Place(Promise.race([page.closed, left]), page.inSight, page), close };
}

export const PlaceContext = createContext<Place | null>(null);

export function usePlace() {
  const place = use(PlaceContext);
  if (!place) throw new Error('Only what a Navigator shows has a place');
  return place;
}

/** Keeps what the user has entered here from being lost by a stray tap. */
export function useUnsaved(isEdited: () => boolean) {
  const place = usePlace();
  useLayoutEffect(() => place.keepWhile(isEdited), [place, isEdited]);
}

/** Says which business a page is about, as soon as that is known. */
export function useAbout(business: string | undefined) {
  const place = usePlace();
  useLayoutEffect(() => {
    if (business) place.beAbout(business);
  }, [place, business]);
}
