/*
 * Draws a grey likeness of the home page from blocks of fixed height, with the shimmers of the
 * checklist and the analytics between two white sections. The sections and their rows carry no
 * styles of their own: pageStyle reaches them by selectors, so the nesting of section, div and
 * span decides the layout. The light is a pseudo-element of the outer box, which the shine
 * keyframes move.
 */
import { Box, keyframes } from '@mui/material';
import { CheckListShimmer } from '../checklist/CheckListSlider.tsx';
import { AnalyticsShimmerWidget } from './StoreAnalyticsWidget.tsx';

/**
 * Without a width, a block takes flex 1 and shares what its row has left; with one, it keeps it.
 * In the row of 44, 100% and 100%, the last two divide the rest evenly.
 */
const Block = ({ height, width = '100%' }: { height: number; width?: number | string }) => (
  <div
    style={{ flex: width === '100%' ? '1' : 'none', height, width, borderRadius: 8, background: 'var(--grey-200)' }}
  />
);

/**
 * The percentages refer to the light's own width, which is the page's, so it runs from just
 * outside one edge to just outside the other.
 */
const shine = keyframes({ from: { transform: 'translateX(-100%)' }, to: { transform: 'translateX(100%)' } });

/** What is to come on the home page, in grey and in its place. One light runs over all of it. */
export const HomePageShimmerWidget = () => (
  <Box aria-busy="true" sx={pageStyle}>
    <section>
      <div>
        <Block height={70} width={70} />
        <span>
          <Block height={14} width={100} />
          <Block height={8} width={200} />
        </span>
      </div>
      <div>
        <Block height={44} width={44} />
        <Block height={44} />
        <Block height={10} />
      </div>
    </section>
    <CheckListShimmer name="storeCheckList" />
    <AnalyticsShimmerWidget />
    <section>
      <div>
        <Block height={26} width={60} />
        <Block height={28} width={28} />
      </div>
      {[1, 2, 3].map((row) => (
        <div key={row}>
          {[1, 2, 3, 4].map((tile) => (
            <Block key={tile} height={32} width={32} />
          ))}
        </div>
      ))}
    </section>
  </Box>
);

/**
 * The relative position makes this box the frame of the light, and the hidden overflow cuts it off
 * while it is outside.
 */
const pageStyle = {
  position: 'relative',
  flex: 1,
  display: 'flex',
  flexDirection: 'column',
  gap: 2,
  overflow: 'hidden',
  p: 2,
  bgcolor: 'grey.100',
  '& section': { p: 2, borderRadius: 2, bgcolor: 'white' },
  '& section > div': {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 1,
    mb: 1,
  },
  '& section span': { flex: 1, display: 'grid', gap: 1, ml: 1 },
  '& .MuiSkeleton-root::after': { content: 'none' }, // its own light
  '&::after': {
    content: '""',
    position: 'absolute',
    inset: 0,
    background: 'linear-gradient(90deg, transparent, rgb(255 255 255 / 50%), transparent)',
    animation: `${shine} 2s linear infinite`,
    transform: 'translateX(-100%)', // where it begins, and stays for whoever wants less motion
  },
};
