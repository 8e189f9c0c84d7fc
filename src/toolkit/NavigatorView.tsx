import { Box, Dialog, Drawer, Snackbar, SnackbarContent } from '@mui/material';
import { createContext, use, useEffect, useEffectEvent } from 'react';
import type { Navigator, Route } from './Navigator.ts';
import { dropStrayTaps } from './strayTaps.ts';
import { useStream } from './streams.ts';

const RouteContext = createContext<Route | null>(null);

/** The route that this component stands in. It never changes, so nothing is drawn again when others open or close. */
export function useRoute() {
  const route = use(RouteContext);
  if (!route) throw new Error('Only what a Navigator shows has a route');
  return route;
}

/** Replaces what the back button does while this component's route is on top. */
export function useBack(handler: () => void) {
  const route = useRoute();
  const onBack = useEffectEvent(handler);
  useEffect(() => route.navigator.handleBack(route, () => onBack()), [route]);
}

/** Shows every open route. Pages below the top one stay alive, only out of sight. */
export function NavigatorView({ navigator }: { navigator: Navigator }) {
  const routes = useStream(navigator.routes);
  const visible = routes.findLast((route) => route.kind === 'page');
  useEffect(() => navigator.followBackButton(), [navigator]);
  useEffect(() => dropStrayTaps(navigator), [navigator]);
  return (
    <>
      {routes.map((route) => (
        <RouteContext key={route.id} value={route}>
          {route.kind === 'page' && (
            <Box component="main" inert={route !== visible} sx={pageStyle}>
              {route.content}
            </Box>
          )}
          {route.kind === 'dialog' && (
            <Dialog open fullWidth onClose={() => navigator.back()}>
              {route.content}
            </Dialog>
          )}
          {route.kind === 'sheet' && (
            <Drawer open anchor="bottom" onClose={() => navigator.back()}>
              {route.content}
            </Drawer>
          )}
        </RouteContext>
      ))}
      <SnackBar navigator={navigator} />
    </>
  );
}

/** A page hides those below it as soon as it has something to show. */
const pageStyle = {
  position: 'fixed',
  inset: 0,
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
