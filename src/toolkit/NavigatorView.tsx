import { Box, Snackbar, SnackbarContent } from '@mui/material';
import { createContext, use, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { BackHandler, Navigator, Route } from './Navigator.ts';
import { OverlayFrame } from './OverlayFrame.tsx';
import { dropStrayTaps } from './strayTaps.ts';
import { useStream } from './streams.ts';

const RouteContext = createContext<Route | null>(null);

/** The route that this component stands in. It never changes, so nothing is drawn again when others open or close. */
export function useRoute() {
  const route = use(RouteContext);
  if (!route) throw new Error('Only what a Navigator shows has a route');
  return route;
}

/** Replaces what the back button does while this component's route is on top, and as long as there is a handler. */
export function useBack(handler: BackHandler | undefined) {
  const route = useRoute();
  const isHandled = !!handler;
  const onBack = useEffectEvent((isTapOutside: boolean) => handler?.(isTapOutside));
  useEffect(
    () => (isHandled ? route.navigator.handleBack(route, (isTapOutside) => onBack(isTapOutside)) : undefined),
    [route, isHandled],
  );
}

/** Shows every open route. Pages below the top one stay alive, only out of sight. */
export function NavigatorView({ navigator }: { navigator: Navigator }) {
  const routes = useStream(navigator.routes);
  const [leaving, forget] = useLeaving(routes);
  const visible = routes.findLast((route) => route.kind === 'page');
  useEffect(() => navigator.followBackButton(), [navigator]);
  useEffect(() => {
    addEventListener('resize', keepFieldInSight);
    return () => removeEventListener('resize', keepFieldInSight);
  }, []);
  useEffect(() => dropStrayTaps(navigator), [navigator]);
  return (
    <>
      {[...routes, ...leaving].map((route) => (
        <RouteContext key={route.id} value={route}>
          {route.kind === 'page' ? (
            <PageFrame route={route} isVisible={route === visible} />
          ) : (
            <OverlayFrame route={route} isOpen={!leaving.includes(route)} onGone={() => forget(route)} />
          )}
        </RouteContext>
      ))}
      <SnackBar navigator={navigator} />
    </>
  );
}

/** A page finds the focus again that it had when another one was opened over it. */
function PageFrame({ route, isVisible }: { route: Route; isVisible: boolean }) {
  const focused = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    if (isVisible) focused.current?.focus({ preventScroll: true });
    else focused.current = document.querySelector(':focus:not(input, textarea)'); // those would open the keyboard again
  }, [isVisible]);
  return (
    <Box component="main" inert={!isVisible} sx={pageStyle}>
      {route.content}
    </Box>
  );
}

/**
 * The ref of a page's title. It takes the focus when the page opens, so that screen readers say where the user is now.
 */
export function focusTitle(title: HTMLElement | null) {
  const isFree = document.activeElement === document.body || document.activeElement?.closest('[inert]');
  if (!title || !isFree) return;
  title.tabIndex = -1;
  title.style.outline = 'none';
  title.focus({ preventScroll: true });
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
const keepFieldInSight = () => document.activeElement?.scrollIntoView({ block: 'nearest' });

/** A page hides those below it as soon as it has something to show. */
const pageStyle = {
  position: 'fixed',
  inset: 'env(safe-area-inset-top, 0) 0 env(safe-area-inset-bottom, 0)',
  display: 'flex',
  flexDirection: 'column',
  '&:not(:has(> [data-loading]))': { bgcolor: 'background.default' },
  '&:has(~ main > :not([data-loading]))': { visibility: 'hidden' },
};

/** It stands above the buttons at the foot of a page, so that a refused save can be tried again at once. */
function SnackBar({ navigator }: { navigator: Navigator }) {
  const message = useStream(navigator.snackBar);
  return (
    message && (
      <Snackbar
        open
        sx={{ bottom: 76 }}
        key={message.text}
        autoHideDuration={4000}
        onClose={() => navigator.snackBar.next(null)}
      >
        <SnackbarContent
          message={message.text}
          sx={{ color: 'white', bgcolor: message.isError ? 'error.main' : 'rgb(0 0 0 / 87%)' }}
        />
      </Snackbar>
    )
  );
}
