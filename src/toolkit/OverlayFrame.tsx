import { Dialog, SwipeableDrawer } from '@mui/material';
import { useRef } from 'react';
import type { Route } from './Navigator.ts';

/** How long a sheet is on its way, in milliseconds. */
const SLIDE = 200;

type Props = {
  route: Route;
  isOpen: boolean;
  /** Called when a closed one is out of sight. */
  onGone: () => void;
};

/** The frame of a dialog or bottom sheet. A finger pulls a sheet down, by its header or by content that is at its top. */
export function OverlayFrame({ route, isOpen, onGone }: Props) {
  const { navigator, kind, content } = route;
  const root = useRef<HTMLDivElement>(null);
  const leave = (_event: object, reason?: string) => {
    if (!isOpen) return;
    navigator.back(reason === 'backdropClick');
    const isRefused = navigator.routes.value.includes(route);
    if (isRefused) root.current!.querySelector<HTMLElement>('[role=dialog]')!.style.transform = 'none';
  };
  const common = { ref: root, open: isOpen, onClose: leave, onTransitionExited: onGone };
  const paper = { inert: !isOpen, 'aria-labelledby': titleId(route) };
  if (kind === 'dialog')
    return (
      <Dialog fullWidth {...common} slotProps={{ paper }}>
        {content}
      </Dialog>
    );
  return (
    <SwipeableDrawer
      {...common}
      anchor="bottom"
      disableSwipeToOpen
      disableBackdropTransition
      hysteresis={0.3}
      onOpen={() => {}}
      slotProps={{
        paper,
        transition: { appear: true, timeout: SLIDE, easing: 'ease-out' },
        backdrop: { transitionDuration: SLIDE },
      }}
    >
      {content}
    </SwipeableDrawer>
  );
}

/** The id of the heading that names a dialog or sheet. */
export const titleId = ({ id }: Route) => `title-${id}`;
