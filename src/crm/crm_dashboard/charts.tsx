/*
 * Draws the two kinds of charts of the customer dashboard from the parts of MUI X Charts.
 * CRMDashboardBloc loads this module with import(), and CRMDashboardPage passes it down, so other
 * code should take no more than types from it if it is to stay a separate download. Both charts
 * count a missing figure as 0 and identify their items by position.
 */
import { Box } from '@mui/material';
import { BarPlot, FocusedBar } from '@mui/x-charts/BarChart';
import { ChartsContainer } from '@mui/x-charts/ChartsContainer';
import { ChartsDataProvider } from '@mui/x-charts/ChartsDataProvider';
import { ChartsGrid } from '@mui/x-charts/ChartsGrid';
import { ChartsSurface } from '@mui/x-charts/ChartsSurface';
import { ChartsXAxis } from '@mui/x-charts/ChartsXAxis';
import { ChartsYAxis } from '@mui/x-charts/ChartsYAxis';
import { FocusedPieArc, PIE_CHART_PLUGINS, PiePlot, type PieChartPluginSignatures } from '@mui/x-charts/PieChart';
import { number } from '../../base/records.ts';
import { useLanguage, useTranslate } from '../../base/useTranslate.ts';
import { figuresAxis } from '../../store/dashboard/figuresAxis.ts';
import type { Counter } from '../../store/dashboard/StoreDashBoardData.ts';
import { getColorFromCode } from '../../widget/ColorPickerWidget.tsx';
import { getTicketPriorityColor, TicketPriorityWidget } from '../tickets/TicketPriority.tsx';
import type { CrmChart } from './CRMDashboardRepo.ts';

/**
 * The side of the square in pixels, from which the grey ring is derived too. With no margin the
 * pie has a radius of 88, and an inner radius of 72% leaves arcs 88 × 0.28 = 24.64 wide. The
 * border in middleStyle is 176 × 0.14 = 24.64, so it lies exactly under the arcs. If one of the
 * two factors changes, the other must follow.
 */
const RING = 176;

/** How the tickets are shared out among the priorities. */
export function TicketPriorityChartWidget({ counters }: { counters: readonly Counter[] }) {
  const translate = useTranslate();
  // The position serves as the id of an arc, and the counter's own id picks its colour. The values
  // are text and are read as numbers; one that can't be had becomes 0 and takes no part of the
  // ring.
  const data = counters.map(({ id, label, value }, index) => ({
    id: index,
    label,
    value: number.fromJson(value) ?? 0,
    color: getTicketPriorityColor(id),
  }));
  // The outer box is the frame for the middle, which is placed absolutely and fills it. The text
  // is therefore centred in the ring without any measuring.
  return (
    <Box sx={{ position: 'relative', width: RING, height: RING, mx: 'auto' }}>
      <Box sx={middleStyle}>
        <span aria-hidden>
          <TicketPriorityWidget priority="low" />
        </span>
        <b>{translate('ticket_priority')}</b>
      </Box>
      <ChartsDataProvider<'pie', PieChartPluginSignatures>
        plugins={PIE_CHART_PLUGINS}
        width={RING}
        height={RING}
        margin={0}
        series={[{ type: 'pie', data, innerRadius: '72%' }]}
      >
        <ChartsSurface>
          <PiePlot />
          <FocusedPieArc />
        </ChartsSurface>
      </ChartsDataProvider>
    </Box>
  );
}

/** The ring can be seen also where there are no tickets. */
const middleStyle = {
  position: 'absolute',
  inset: 0,
  display: 'flex',
  flexDirection: 'column',
  alignItems: 'center',
  justifyContent: 'center',
  gap: '4px',
  px: 4,
  border: `${RING * 0.14}px solid var(--grey-75)`,
  borderRadius: '50%',
  fontSize: 12,
  textAlign: 'center',
} as const;

/** How many there are of each, in columns. They stand by their position, since names may be the same. */
export function FunnelChartWidget({ columns, height }: { columns: CrmChart; height: number }) {
  const language = useLanguage();
  return (
    <ChartsContainer
      height={height}
      margin={{ top: 20, right: 16, bottom: 4, left: 8 }}
      series={[
        {
          type: 'bar',
          data: columns.map(({ y }) => y ?? 0),
          // Colours each bar by itself instead of the whole series. The data has one entry for
          // each column, so dataIndex always finds one.
          colorGetter: ({ dataIndex }) => getColorFromCode(columns[dataIndex]!.color, 'var(--primary)'),
        },
      ]}
      xAxis={[
        {
          scaleType: 'band',
          data: columns.map((_, index) => index),
          // Turns a position back into its name for the axis. Two columns both called "New" are
          // the bands 0 and 1 and get the same label; given by name, they would fall into a single
          // band.
          valueFormatter: (index: number) => columns[index]!.x,
          categoryGapRatio: 0.7,
          height: 84,
          tickLabelStyle: { angle: -45, textAnchor: 'end' },
        },
      ]}
      yAxis={[figuresAxis(language)]}
    >
      <ChartsGrid horizontal />
      <BarPlot />
      <FocusedBar />
      <ChartsXAxis disableTicks />
      <ChartsYAxis disableLine disableTicks />
    </ChartsContainer>
  );
}
