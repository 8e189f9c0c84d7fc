import { Box, keyframes, Tab, Tabs } from '@mui/material';
import { useEffect, useRef, useState, type ReactNode, type TouchEvent, type UIEvent } from 'react';
import { flushSync } from 'react-dom';
import { TYPED } from './keyboard.ts';
import { useGone } from './lifetime.ts';
import { useRoute } from './NavigatorView.tsx';
import { openPart, PlaceContext, usePlace, type Place } from './place.ts';
import { isWide } from './scrolling.ts';
import './fading.css';

type PageTab = {
  id: string;
  label: string;
  page: ReactNode;
  /** What stands in the header while the tab is open. */
  actions?: ReactNode;
};

type Props = {
  tabs: readonly PageTab[];
  /** The tab that is open at first. */
  initial?: string;
  /** For many or long labels: the row can be scrolled. */
  isScrollable?: boolean;
  /** Each tab is made anew whenever it is opened, unless it was edited. Otherwise it stays alive from then on. */
  maySend?: boolean;
  /** Stands above the tab row. */
  header?: (actions: ReactNode) => ReactNode;
  /** The header makes room while the page is scrolled down; the tab row stays. */
  isPinned?: boolean;
};

/** A tab row over its pages, which can be swiped, too. While something runs in the open tab, the others wait. */
export function PageTabs(props: Props) {
  const { tabs, initial, isScrollable = false, maySend = false, header, isPinned } = props;
  const page = usePlace();
  const [wanted, setWanted] = useState(initial);
  /** From where the open tab has come in. */
  const [side, setSide] = useState<keyof typeof sides>();
  const [opened, setOpened] = useState<ReadonlyMap<string, ReturnType<typeof openTab>>>(new Map());
  const headerBox = useRef<HTMLElement>(null);
  const [headerHeight, setHeaderHeight] = useState(0);
  /** What is scrolled so far that the header is out of sight. */
  const [scrolled, setScrolled] = useState<Element | null>(null);
  const chosen = tabs.find(({ id }) => id === wanted) ?? tabs[0];
  const id = chosen?.id;

  // What is open changes with the choice, and with the tabs themselves: a category may be gone.
  const isGone = (tab: string) =>
    !tabs.some((other) => other.id === tab) || (maySend && tab !== id && !opened.get(tab)?.place.isEdited());
  const isOutdated = (id !== undefined && !opened.has(id)) || [...opened.keys()].some(isGone);
  if (isOutdated) {
    const kept = [...opened].filter(([tab]) => !isGone(tab));
    setOpened(new Map(id === undefined || opened.has(id) ? kept : [...kept, [id, openTab(page)]]));
  }
  const before = useRef(opened);
  useEffect(() => {
    for (const [tab, { close }] of before.current) if (!opened.has(tab)) close();
    before.current = opened;
    // What is left rests before the next one begins: it must not follow what that changes for both.
    for (const isShown of [false, true])
      for (const [tab, { place }] of opened)
        if ((tab === id) === isShown && place.shown.value !== isShown) place.shown.next(isShown);
  }, [opened, id]);

  const route = useRoute();
  useGone(() => {
    // The tabs of a page that has closed end with it: it may still wait for an answer that one of them gets.
    if (!route.navigator.routes.value.includes(route)) return;
    for (const { close } of before.current.values()) close();
  });

  const placeOf = (tab?: string) => tabs.findIndex((other) => other.id === tab);
  const open = (next?: string) => {
    if (!next || next === id || (id && opened.get(id)?.place.isHeld())) return;
    setWanted(next);
    setSide(placeOf(next) < placeOf(id) ? 'left' : 'right');
    setScrolled(null);
    page.inSight.next(page.inSight.value); // the user looks again at what belongs to the page itself
  };
  // What was entered isn't left by a finger that has slipped.
  const swipe = useSwipe((step) => id && !opened.get(id)?.place.isEdited() && open(tabs[placeOf(id) + step]?.id));
  const onScroll = ({ target, currentTarget }: UIEvent) => {
    const scroller = target as Element;
    // What drops down over the page scrolls, too, and so does a hidden tab when it gets another height.
    if (!currentTarget.contains(scroller) || scroller.matches('textarea, [contenteditable], [inert] *')) return;
    const height = headerBox.current!.offsetHeight;
    // On a turned phone the header leaves next to nothing of the page, and goes at once.
    const limit = innerHeight < 500 ? 0 : height;
    const isAway = scroller === scrolled;
    // Without it there is less to scroll; it must not come back by that.
    const isLong = isAway || scroller.scrollHeight - scroller.clientHeight > height + limit;
    const { scrollTop } = scroller;
    // Where it has gone, a finger that isn't quite still doesn't bring it back.
    const isFar = scrollTop > limit * (isAway ? 0.1 : 1.25);
    if (!height || !isLong || isFar === isAway) return;
    flushSync(() => {
      setHeaderHeight(height);
      setScrolled(isAway ? null : scroller);
    });
    // The text stays under the finger, but whoever has gone to the very top is there.
    if (scrollTop) scroller.scrollTop = scrollTop + (isAway ? limit : -limit);
  };
  useEffect(() => {
    if (!scrolled) return;
    const observer = new ResizeObserver(() => {
      // What was scrolled may be gone, as a list is when nothing is found. An unfolded phone has a lower header, and one
      // that lies has none while its keyboard is open.
      if (scrolled.clientHeight) setHeaderHeight((before) => headerBox.current!.offsetHeight || before);
      else setScrolled(null);
    });
    observer.observe(scrolled);
    return () => observer.disconnect();
  }, [scrolled]);
  const place = id === undefined ? undefined : opened.get(id)?.place;
  return (
    <>
      {header && (
        <Box
          component="header"
          ref={headerBox}
          onFocus={() => setScrolled(null)}
          sx={{ flex: 'none', mt: scrolled ? `-${headerHeight}px` : 0 }}
        >
          {header(<PlaceContext value={place ?? page}>{chosen?.actions}</PlaceContext>)}
        </Box>
      )}
      <Tabs
        value={id ?? false}
        onChange={(_, next: string) => open(next)}
        variant={isScrollable ? 'scrollable' : 'fullWidth'}
        scrollButtons={false}
        className="fading"
        sx={{
          flex: 'none',
          position: 'relative',
          borderBottom: '1px solid var(--grey-450)',
          minHeight: 50,
          bgcolor: 'background.default',
          zIndex: 1,
          '& .MuiTabs-scroller': { overflowX: 'auto !important', scrollbarWidth: 'none' }, // large letters need more room
          ...(isScrollable && rowStyle),
        }}
      >
        {tabs.map((tab) => (
          <Tab
            key={tab.id}
            value={tab.id}
            label={tab.label}
            sx={{ minHeight: 50, fontSize: 16, ...(isScrollable ? wholeName : { px: 1, minWidth: 'min-content' }) }}
          />
        ))}
      </Tabs>
      <Box
        sx={{ flex: 1, minHeight: 0, position: 'relative' }}
        onScrollCapture={isPinned ? onScroll : undefined}
        {...swipe}
      >
        {tabs.map((tab) => {
          const own = opened.get(tab.id)?.place;
          return (
            own && (
              <PlaceContext key={tab.id} value={own}>
                <Box role="tabpanel" inert={tab.id !== id} sx={tab.id === id ? shownStyle(side) : hiddenStyle}>
                  {tab.page}
                </Box>
              </PlaceContext>
            )
          );
        })}
      </Box>
    </>
  );
}

/** Names with the same gaps between them, from the page's margin on. That of the open tab doesn't fade. */
const wholeName = { minWidth: 0, maxWidth: 'none', px: '12px', whiteSpace: 'nowrap' } as const;
const rowStyle = {
  '& .MuiTabs-list': { width: 'max-content', minWidth: 1, px: '4px' },
  '& .MuiTabs-scroller': { scrollPaddingInline: '52px' },
} as const;

const panelStyle = { position: 'absolute', inset: 0, display: 'flex', flexDirection: 'column' } as const;
const hiddenStyle = { ...panelStyle, visibility: 'hidden', transition: 'visibility 0s 220ms' } as const;
const comeFrom = (place: number) => keyframes({ from: { transform: `translateX(${place}px)` } });
const sides = { left: comeFrom(-60), right: comeFrom(60) };
const shownStyle = (side?: keyof typeof sides) => ({
  ...panelStyle,
  zIndex: 1, // over the one that is left
  bgcolor: 'background.default',
  animation: side && `${sides[side]} 220ms ease-out`,
});

function openTab(page: Place) {
  const tab = openPart(page);
  tab.place.shown.next(false);
  return tab;
}

/**
 * Whether something in the page goes along with a finger that is drawn to the side: what scrolls that way, what follows
 * fingers itself and has told the browser so, a switch, or the cursor of a text.
 */
function isMoved(element: Element, page: Element): boolean {
  if (element === page) return false;
  const isOwn = getComputedStyle(element).touchAction !== 'auto' || element.matches(`${TYPED}, .MuiSwitch-root`);
  return isOwn || isWide(element) || isMoved(element.parentElement!, page);
}

/** Tells that a finger was drawn to one side: to the next page with 1, back with -1. */
function useSwipe(onSwipe: (step: 1 | -1) => void) {
  const start = useRef<Touch | null>(null);
  const forget = () => void (start.current = null);
  const wayOf = ({ nativeEvent }: TouchEvent) => {
    const [finger] = nativeEvent.changedTouches;
    const { clientX, clientY } = start.current ?? finger!;
    return [finger!.clientX - clientX, finger!.clientY - clientY] as const;
  };
  return {
    onTouchStart: ({ nativeEvent, target, currentTarget }: TouchEvent) => {
      const [finger, another] = nativeEvent.touches;
      // What drops down over the page belongs to it, but stands elsewhere.
      const touched = target as Element;
      const isTaken = another || !currentTarget.contains(touched) || isMoved(touched, currentTarget);
      start.current = isTaken ? null : (finger ?? null);
    },
    onTouchMove: (event: TouchEvent) => {
      const [x, y] = wayOf(event);
      if (Math.abs(y) > 30 && Math.abs(y) > Math.abs(x)) forget(); // it scrolls, wherever it ends
    },
    onTouchEnd: (event: TouchEvent) => {
      const [x, y] = wayOf(event);
      forget();
      if (Math.abs(x) > 60 && Math.abs(x) > 2 * Math.abs(y)) onSwipe(x < 0 ? 1 : -1);
    },
    onTouchCancel: forget,
  };
}
