/*
 * Shows the open steps of a checklist as cards to swipe through, with a row of dots beneath that
 * marks the current one. CheckList follows the state of the bloc's `checkLists` and picks a
 * placeholder, an error row or the slider; a tap goes back to the bloc's `open`. The placeholder
 * instead reads `mayBeOpen` from CheckListRepo, which can be known before the list itself has
 * loaded.
 */
import { Box, ButtonBase, Skeleton } from '@mui/material';
import { useState, type UIEvent } from 'react';
import { useShared } from '../base/useLogin.ts';
import { useStream } from '../toolkit/streams.ts';
import { carouselStyle } from '../widget/carouselStyle.ts';
import { lines } from '../widget/lines.ts';
import { ErrorRowWidget } from '../widget/states.tsx';
import type { CheckListBloc } from './CheckListBloc.ts';
import { CheckListRepo, type CheckListData, type ItemData } from './CheckListRepo.ts';

type Props = { bloc: CheckListBloc };

/**
 * The name picks the list out of the loaded data. The id is the key under which CheckListRepo asks
 * for that same list, and `open` uses it only for the analytics event, so the two must be kept in
 * step.
 */
export const StoreCheckListPage = ({ bloc }: Props) => (
  <CheckList bloc={bloc} name="storeCheckList" checklistId="STORE_ONBOARDING" />
);

export const CrmCheckListPage = ({ bloc }: Props) => (
  <CheckList bloc={bloc} name="crmCheckList" checklistId="CRM_ONBOARDING" />
);

type ListProps = { name: keyof CheckListData };

/** Keeps the room of a checklist, as long as that may have open steps. */
export function CheckListShimmer({ name }: ListProps) {
  // Only an explicit false gives up the room. As long as nothing is known about the list, its
  // entry is undefined and the placeholder shows.
  const mayBeOpen = useStream(useShared(CheckListRepo).mayBeOpen, (lists) => lists[name] !== false);
  return mayBeOpen && <Skeleton variant="rounded" height={130} sx={{ mb: '5px', borderRadius: 2 }} />;
}

/** The open steps of one checklist, within the usual margin of a page; nothing when all are done. */
function CheckList({ bloc, name, checklistId }: Props & ListProps & { checklistId: string }) {
  const state = useStream(bloc.checkLists.state);
  if (state.state === 'loading') return <CheckListShimmer name={name} />;
  if (state.state === 'error') return <ErrorRowWidget error={state.error} onRetry={bloc.checkLists.reload} />;
  const items = state.data[name];
  // The double negation matters: with a bare `items.length`, React would print a 0 for an empty
  // list.
  return !!items.length && <CheckListSlider items={items} onTap={(item) => bloc.open(item, checklistId)} />;
}

type SliderProps = { items: readonly ItemData[]; onTap: (item: ItemData) => void };

function CheckListSlider({ items, onTap }: SliderProps) {
  const [current, setCurrent] = useState(0);
  // The scrolled share of the whole width, times the number of cards, gives the index. With 4
  // cards of 300 px and gaps of 8 px, the width is 1224; at 308 the result is 1.007, so the second
  // dot (index 1) lights up. Rounding moves the mark about halfway between two cards.
  const onScroll = ({ currentTarget: { scrollLeft, scrollWidth } }: UIEvent) =>
    setCurrent(Math.round((scrollLeft / scrollWidth) * items.length));
  return (
    <div>
      <Box onScroll={onScroll} sx={sliderStyle}>
        {items.map((item) => (
          <ButtonBase key={item.id} onClick={() => onTap(item)} sx={cardStyle}>
            <img src={item.icon || undefined} width={30} height={30} alt="" />
            <span>
              <Box
                component="span"
                style={lines(2)}
                sx={{ mb: '4px', fontSize: 16, fontWeight: 700, color: 'accent.dark' }}
              >
                {item.title}
              </Box>
              <Box component="span" style={lines(3)} sx={{ fontSize: 14, color: 'text.secondary' }}>
                {item.desc}
              </Box>
            </span>
          </ButtonBase>
        ))}
      </Box>
      <Box aria-hidden sx={{ display: 'flex', justifyContent: 'center', gap: 1, mt: 1 }}>
        {items.map(({ id }, index) => (
          <Box
            key={id}
            sx={{ width: 5, height: 5, borderRadius: '50%', bgcolor: 'black', opacity: index === current ? 0.9 : 0.4 }}
          />
        ))}
      </Box>
    </div>
  );
}

/**
 * The values after the spread override those of `carouselStyle`. The minimum height keeps the row
 * from collapsing when the texts are short.
 */
const sliderStyle = { ...carouselStyle, gap: 1, minHeight: 122 };

/**
 * Each card takes the full width of the slider and doesn't shrink. The index computed in
 * `onScroll` relies on the cards being equally wide.
 */
const cardStyle = {
  flex: '0 0 100%',
  justifyContent: 'start',
  gap: 2,
  p: 2,
  textAlign: 'start',
  scrollSnapAlign: 'start',
  borderRadius: 2,
  bgcolor: 'white',
};
