import { Dialog, SwipeableDrawer } from '@mui/material';
import { useRef, type ReactNode } from 'react';
import type { Route } from './Navigator.ts';

/** How long a sheet is on its way, in milliseconds. */
const SLIDE = 200;

type Props = {
  route: Route;
  /** Whether it can be seen: a page may have been opened over it. */
  isOpen: boolean;
  /** Called when it is out of sight. */
  onGone: () => void;
  children: ReactNode;
};

/** The frame of a dialog or bottom sheet. A finger pulls a sheet down, by its header or by content that is at its top. */
export function OverlayFrame({ route, isOpen, onGone, children }: Props) {
  const { navigator, kind } = route;
  const root = useRef<HTMLDivElement>(null);
  const leave = (_event: object, reason?: string) => {
    if (!isOpen) return;
    const isTapOutside = reason !== 'escapeKeyDown'; // a pull at a sheet has no reason
    // What was entered isn't lost by a stray tap.
    if (!isTapOutside || !route.place.isEdited()) navigator.back(isTapOutside);
    const isRefused = navigator.routes.value.includes(route);
    if (isRefused) root.current!.querySelector<HTMLElement>('[role=dialog]')!.style.transform = 'none';
  };
  const common = { ref: root, open: isOpen, keepMounted: true, onClose: leave, onTransitionExited: onGone };
  const paper = { inert: !isOpen, 'aria-labelledby': titleId(route) };
  // Around a dialog's paper, it would take the focus back from the page that opens over it.
  const container = { inert: !isOpen };
  // Outside of a section, its header and footer would count as those of the whole application.
  const content = <section style={{ display: 'contents' }}>{children}</section>;
  if (kind === 'dialog')
    return (
      <Dialog fullWidth {...common} slotProps={{ paper, container }}>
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
