import { ButtonBase, Portal, Snackbar, SnackbarContent } from '@mui/material';
import { createContext, use, useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { filter, interval, take } from 'rxjs';
import { ErrorBoundary } from './ErrorBoundary.tsx';
import type { BackHandler, NamedPages, Navigator, Route } from './Navigator.ts';
import { OverlayFrame } from './OverlayFrame.tsx';
import { keepFocus, PageFrame } from './PageFrame.tsx';
import { PlaceContext, usePlace } from './place.ts';
import { scrollFromOutside } from './scrolling.ts';
import { dropStrayTaps } from './strayTaps.ts';
import { useStream } from './streams.ts';
import { showTouches } from './touches.ts';

const RouteContext = createContext<Route | null>(null);

/** The route that this component stands in. It never changes, so nothing is drawn again when others open or close. */
export function useRoute() {
  const route = use(RouteContext);
  if (!route) throw new Error('Only what a Navigator shows has a route');
  return route;
}

/** Loads the code of pages that are probably opened next, half a second after this one is there. */
export function useNext(...names: readonly (keyof NamedPages)[]) {
  const { pages } = useRoute().navigator;
  const [wanted] = useState(names);
  useEffect(() => {
    // When that fails, the page says so itself.
    const preload = () => wanted.forEach((name) => void pages[name].preload().catch(() => {}));
    const timer = setTimeout(preload, 500);
    return () => clearTimeout(timer);
  }, [pages, wanted]);
}

/** Gives what tells whether this component is in front: its route on top, and its tab shown. */
export function useInFront() {
  const route = useRoute();
  const { shown } = usePlace();
  return () => shown.value && route.navigator.routes.value.at(-1) === route;
}

/**
 * Replaces what the back button does while this component's route is on top and its tab shown, as long as there is a
 * handler.
 */
export function useBack(handler: BackHandler | undefined) {
  const route = useRoute();
  const place = usePlace();
  const isHandled = !!handler;
  const onBack = useEffectEvent((isTapOutside: boolean) => handler?.(isTapOutside));
  useEffect(
    () => (isHandled ? route.navigator.handleBack(route, place, (isTapOutside) => onBack(isTapOutside)) : undefined),
    [route, place, isHandled],
  );
}

type Props = {
  navigator: Navigator;
  /** Takes the place of a page, dialog or sheet that can't be drawn. */
  failure: (retry: () => void) => ReactNode;
};

/** Shows every open route. What stands below the top page stays alive, only out of sight. */
export function NavigatorView({ navigator, failure }: Props) {
  const routes = useStream(navigator.routes);
  const [leaving, forget] = useLeaving(routes);
  const topPage = routes.findLastIndex((route) => route.kind === 'page');
  useEffect(() => navigator.followBackButton(), [navigator]);
  useEffect(() => {
    addEventListener('resize', keepFieldInSight);
    return () => removeEventListener('resize', keepFieldInSight);
  }, []);
  useEffect(scrollFromOutside, []);
  useEffect(() => dropStrayTaps(navigator), [navigator]);
  useEffect(() => keepFocus(navigator), [navigator]);
  useEffect(showTouches, []);
  return (
    <>
      {[...routes, ...leaving].map((route) => {
        const content = <ErrorBoundary failure={failure}>{route.content}</ErrorBoundary>;
        return (
          <RouteContext key={route.id} value={route}>
            <PlaceContext value={route.place}>
              {route.kind === 'page' ? (
                <PageFrame isVisible={route === routes[topPage]}>{content}</PageFrame>
              ) : (
                <OverlayFrame route={route} isOpen={routes.indexOf(route) > topPage} onGone={() => forget(route)}>
                  {content}
                </OverlayFrame>
              )}
            </PlaceContext>
          </RouteContext>
        );
      })}
      <SnackBar navigator={navigator} />
    </>
  );
}

/** The dialogs and sheets that have closed but are still on their way out of sight. */
function useLeaving(routes: readonly Route[]) {
  const [before, setBefore] = useState(routes);
  const [leaving, setLeaving] = useState<readonly Route[]>([]);
  if (before !== routes) {
    setBefore(routes);
    setLeaving([...leaving, ...before.filter((route) => route.kind !== 'page' && !routes.includes(route))]);
  }
  const forget = (gone: Route) => setLeaving((current) => current.filter((route) => route !== gone));
  return [leaving, forget] as const;
}

/** The on-screen keyboard takes a part of the window, and with it perhaps the field that it has opened for. */
const keepFieldInSight = () =>
  document.querySelector(':is(input, textarea, [contenteditable]):focus')?.scrollIntoView({ block: 'nearest' });

/** How long a message stands, in tenths of a second. */
const READING = 40;

const messageStyle = (isAtTop: boolean) => ({
  '&&': {
    ...(isAtTop
      ? { top: 'calc(8px + env(safe-area-inset-top, 0px))', bottom: 'auto' }
      : { bottom: 'calc(76px + env(safe-area-inset-bottom, 0px))' }),
    insetInline: 'calc(var(--left) + 8px) calc(var(--right) + 8px)',
    // There are no buttons, but the field that is typed in.
    '@media (max-height: 260px)': { top: 'auto', bottom: 8 },
  },
});

/**
 * It stands above the buttons at the foot of a page, so that a refused save can be tried again at once, or at the top when
 * it was said over the choices of a sheet. Whoever is in another application reads it when they are back. It stands outside
 * the page, since an open dialog or sheet keeps screen readers from that.
 */
function SnackBar({ navigator }: { navigator: Navigator }) {
  const message = useStream(navigator.snackBar);
  useEffect(() => {
    if (!message) return;
    const inFront = interval(100).pipe(filter(() => !document.hidden));
    const subscription = inFront.pipe(take(READING)).subscribe({ complete: () => navigator.snackBar.next(null) });
    return () => subscription.unsubscribe();
  }, [navigator, message]);
  const tap = () => {
    navigator.snackBar.next(null);
    message?.onTap?.();
  };
  return (
    message && (
      <Portal key={message.id}>
        <Snackbar open sx={messageStyle(message.isAtTop)}>
          <SnackbarContent
            onClick={tap}
            message={message.onTap ? <ButtonBase sx={{ textAlign: 'start' }}>{message.text}</ButtonBase> : message.text}
            sx={{ color: 'white', bgcolor: message.isError ? 'error.main' : 'rgb(0 0 0 / 87%)' }}
          />
        </Snackbar>
      </Portal>
    )
  );
}
