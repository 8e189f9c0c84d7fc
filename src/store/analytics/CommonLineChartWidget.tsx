/*
 * Draws daily amounts as a curve with a filled area, in an SVG of 100 by 100 units that is
 * stretched to the space it gets. The ends of the axis are rounded first, then each amount becomes
 * a height between them, and one path string serves both the area and the line.
 */
import { Box, keyframes } from '@mui/material';
import { useLanguage } from '../../base/useTranslate.ts';
import { formatDate } from '../../toolkit/formats.ts';
import type { TimeSeriesSales } from '../dashboard/StoreDashBoardData.ts';

const grow = keyframes({ from: { transform: 'scaleY(0)' } });

/** An area under a curve, for amounts by day. The newest thirty days are shown. */
export function CommonLineChartWidget({ points }: { points: readonly TimeSeriesSales[] }) {
  const language = useLanguage();
  const shown = points.slice(-30);
  if (!shown.length) return null;
  const amounts = shown.map(({ sales }) => sales);
  // At least 1, even when all amounts are zero or negative, so the division by `top - bottom`
  // below never meets zero.
  const top = roundUp(Math.max(...amounts));
  const least = Math.min(...amounts);
  // The axis starts at zero unless an amount is negative: a least amount of -30 gives -50.
  const bottom = least < 0 ? -roundUp(-least) : 0;
  // SVG counts downwards, so the distance from the top is taken: with an axis from 0 to 50, an
  // amount of 30 lies at 40.
  const curve = curveThrough(amounts.map((amount) => ((top - amount) / (top - bottom)) * 100));
  return (
    <Box
      aria-hidden
      sx={{
        height: 1,
        display: 'grid',
        grid: '1fr auto / auto 1fr',
        gap: '6px 8px',
        fontSize: 10,
        color: 'text.secondary',
      }}
    >
      <Box sx={{ my: '-6px', display: 'flex', flexDirection: 'column', justifyContent: 'space-between' }}>
        {[top, (top + bottom) / 2, bottom].map((amount) => (
          <div key={amount}>{amount.toLocaleString(language, { notation: 'compact' })}</div>
        ))}
      </Box>
      <Box
        component="svg"
        viewBox="0 0 100 100"
        preserveAspectRatio="none"
        sx={{
          width: 1,
          height: 1,
          minHeight: 0,
          overflow: 'visible',
          '& path': { transformOrigin: 'bottom', animation: `${grow} 500ms ease-out` },
        }}
      >
        <path d={`${curve} V100 H0 Z`} fill="#637DFE" opacity="0.5" />
        <path d={curve} fill="none" stroke="#637DFE" strokeWidth="2" vectorEffect="non-scaling-stroke" />
      </Box>
      <Box sx={{ gridColumn: 2, display: 'flex', justifyContent: 'space-between' }}>
        {shown.map(({ time }, index) => (
          <Box key={index} sx={{ width: 0, display: 'flex', justifyContent: 'center' }}>
            {index % 5 === 0 && formatDate(time, 'dd')}
          </Box>
        ))}
      </Box>
    </Box>
  );
}

/** The next number that looks well at the end of an axis: 1, 2 or 5 with noughts. */
function roundUp(amount: number) {
  // For 230 the unit is 100 and the result 500; for 700 the factor 10 is needed and gives 1000.
  // Amounts below 1 count as 1, because the logarithm of zero or less is of no use.
  const unit = 10 ** Math.floor(Math.log10(Math.max(amount, 1)));
  return [1, 2, 5, 10].map((digit) => digit * unit).find((end) => end >= amount)!;
}

/** A smooth curve over the whole width, which never swings beyond its points. */
function curveThrough(heights: readonly number[]) {
  const [first, ...rest] = heights;
  // A single point has no step to divide by and becomes a level line.
  if (!rest.length) return `M0 ${first} H100`;
  const step = 100 / rest.length;
  const pieces = rest.map((height, index) => {
    // Both control points lie halfway across, at the heights of the two ends, which makes the
    // curve level at every point. `heights[index]` is the point before `height`, as `rest` begins
    // one later.
    const middle = (index + 0.5) * step;
    return `C${middle} ${heights[index]} ${middle} ${height} ${(index + 1) * step} ${height}`;
  });
  return `M0 ${first} ${pieces.join(' ')}`;
}
