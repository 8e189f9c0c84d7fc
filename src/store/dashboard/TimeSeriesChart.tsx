import { Box } from '@mui/material';
import { ChartsDataProvider } from '@mui/x-charts/ChartsDataProvider';
import { ChartsGrid } from '@mui/x-charts/ChartsGrid';
import { ChartsSurface } from '@mui/x-charts/ChartsSurface';
import { ChartsXAxis } from '@mui/x-charts/ChartsXAxis';
import { ChartsYAxis } from '@mui/x-charts/ChartsYAxis';
import { useDrawingArea, useXScale, useYScale } from '@mui/x-charts/hooks';
import { FocusedLineMark, LinePlot, MarkPlot } from '@mui/x-charts/LineChart';
import { useState, type PointerEvent } from 'react';
import { useLanguage } from '../../base/useTranslate.ts';
import { formatDate } from '../../toolkit/formats.ts';
import { figuresAxis } from './figuresAxis.ts';
import type { TimeSeriesSales } from './StoreDashBoardData.ts';

type Props = {
  points: readonly TimeSeriesSales[];
  /** What is said about the day that is touched. */
  describe: (sales: number) => string;
  /** The colour of the touched point, where that isn't the one of the line. */
  dotColor?: string;
  height: number;
};

const BLUE = 'rgb(33 150 243)';
const dayFormat = 'dd/MMM/yy';
/** On the day on which the clocks are put forward. */
const SHORTEST_DAY = 23 * 3_600_000;

/** What came in day by day. A touch tells the nearest day and its figure. */
export function TimeSeriesChart({ points, height, ...touched }: Props) {
  const language = useLanguage();
  if (!points.length) return null;
  const sales = points.map((point) => point.sales);
  return (
    <ChartsDataProvider
      height={height}
      margin={{ top: 16, right: 32, bottom: 8, left: 8 }}
      series={[{ type: 'line', data: sales, color: BLUE, showMark: points.length === 1 }]}
      xAxis={[
        {
          scaleType: 'time',
          height: 30,
          data: points.map(({ time }) => time),
          tickNumber: 4,
          tickMinStep: points.length > 1 ? SHORTEST_DAY : undefined, // a day alone would lose its name
          valueFormatter: (time: Date) => formatDate(time, dayFormat, language),
        },
      ]}
      yAxis={[
        {
          ...figuresAxis(language),
          min: Math.min(0, ...sales),
          max: sales.some(Boolean) ? undefined : 1,
        },
      ]}
      disableAxisListener
    >
      <Box sx={{ position: 'relative' }}>
        <ChartsSurface>
          <ChartsGrid horizontal />
          {/* The line of a year has a point in every pixel. */}
          <LinePlot slotProps={{ line: { strokeWidth: points.length > 100 ? 1 : 2 } }} />
          <MarkPlot />
          <FocusedLineMark />
          <ChartsXAxis />
          <ChartsYAxis disableLine disableTicks />
        </ChartsSurface>
        <TouchedPoint points={points} {...touched} />
      </Box>
    </ChartsDataProvider>
  );
}

/** Lies over the graph and is all that is drawn again while the finger moves. */
function TouchedPoint({ points, describe, dotColor = BLUE }: Omit<Props, 'height'>) {
  const language = useLanguage();
  const { left, top, width, height } = useDrawingArea();
  const xScale = useXScale<'time'>();
  const yScale = useYScale<'linear'>();
  const [touched, setTouched] = useState<TimeSeriesSales>();
  const touch = ({ nativeEvent }: PointerEvent) => {
    const distance = ({ time }: TimeSeriesSales) => Math.abs(xScale(time) - left - nativeEvent.offsetX);
    setTouched(points.reduce((nearest, point) => (distance(point) < distance(nearest) ? point : nearest)));
  };
  const x = touched ? xScale(touched.time) - left : 0;
  const y = touched ? yScale(touched.sales) - top : 0;
  return (
    <Box onPointerDown={touch} onPointerMove={touch} sx={overlayStyle} style={{ left, top, width, height }}>
      {touched && (
        <>
          <Box sx={dotStyle} style={{ left: x, top: y, background: dotColor }} />
          {/* The nearer the point is to an edge, the more of its box stands on the other side of it. */}
          <Box
            role="status"
            sx={boxStyle}
            style={{
              left: x,
              top: y,
              transform: `translate(${(-100 * x) / width}%, ${y < 70 ? '12px' : 'calc(-100% - 12px)'})`,
            }}
          >
            {formatDate(touched.time, dayFormat, language)}
            {'\n'}
            {describe(touched.sales)}
          </Box>
        </>
      )}
    </Box>
  );
}

const overlayStyle = {
  position: 'absolute',
  touchAction: 'pan-y',
  '& *': { position: 'absolute', pointerEvents: 'none' },
  // A finger is wide: the first and the last day can be touched from both sides.
  '&::before': { content: '""', position: 'absolute', inset: '0 -32px' },
};
const dotStyle = { width: 10, height: 10, m: '-5px', borderRadius: '50%' };
const boxStyle = { px: 1, py: '6px', borderRadius: '4px', fontSize: 14, whiteSpace: 'pre', bgcolor: '#E6E6E6' };
