import Refresh from '@mui/icons-material/Refresh';
import { Box, IconButton, Skeleton, Stack } from '@mui/material';
import type { ReactNode } from 'react';
import { useTranslate } from '../../base/useTranslate.ts';
import { getStatusIcon, type OrderStatus } from '../order/OrderStatus.ts';
import type { Counter } from './StoreDashBoardData.ts';

/** Stands above a card of a dashboard. What is loaded on its own can be loaded again. */
export function DashboardHeading({ title, onRefresh }: { title: string; onRefresh?: () => void }) {
  const translate = useTranslate();
  return (
    <Box sx={{ display: 'flex', justifyContent: 'space-between', alignItems: 'center', mt: '12px', minHeight: 40 }}>
      <Box component="h2" sx={{ m: 0, fontSize: 14, fontWeight: 400, color: 'grey.600' }}>
        {title}
      </Box>
      {onRefresh && (
        <IconButton edge="end" aria-label={`${translate('refresh')} ${title}`} onClick={onRefresh}>
          <Refresh />
        </IconButton>
      )}
    </Box>
  );
}

/** Large texts may make it higher. */
export const DashboardCard = ({ height, children }: { height?: number; children: ReactNode }) => (
  <Box sx={cardStyle} style={{ minHeight: height }}>
    {children}
  </Box>
);

const cardStyle = {
  flex: 'none',
  boxSizing: 'border-box',
  display: 'flex',
  flexDirection: 'column',
  overflow: 'hidden',
  border: '1px solid var(--grey-200)',
  borderRadius: 1,
  bgcolor: 'white',
  // What a chart gives the focus to can't be seen itself.
  '& .MuiChartsSurface-root:has(:focus-visible)': { outline: '2px solid var(--primary)', outlineOffset: '-2px' },
};

type Props = {
  title: string;
  counters: readonly Counter[];
  /** For counters that stand for a status: they have its emoji, others a picture of the service. */
  statuses?: readonly OrderStatus[];
};

/** Figures in a card, one below the other. */
export const DashboardMainCardWidget = ({ title, counters, statuses }: Props) => (
  <section>
    <DashboardHeading title={title} />
    <DashboardCard>
      {counters.map((counter, index) => (
        <Box key={index} sx={rowStyle}>
          {statuses ? <StatusRow counter={counter} statuses={statuses} /> : <IconRow counter={counter} />}
        </Box>
      ))}
    </DashboardCard>
  </section>
);

const rowStyle = {
  display: 'flex',
  alignItems: 'center',
  gap: '12px',
  px: 2,
  py: '12px',
  fontSize: 14,
  '& + &': { borderTop: '1px solid var(--grey-200)' },
};

const StatusRow = ({ counter, statuses }: { counter: Counter; statuses: readonly OrderStatus[] }) => (
  <>
    <span>{getStatusIcon(statuses, counter.id)}</span>
    <Box sx={{ flex: 1, color: '#64748B' }}>{counter.label}</Box>
    <b>{counter.value || '0'}</b>
  </>
);

const IconRow = ({ counter: { icon, label, value } }: { counter: Counter }) => (
  <>
    <Box sx={badgeStyle}>
      {/* It comes from anywhere: as a background it is a picture and nothing else, and none when it can't be loaded. */}
      <Box sx={iconStyle} style={{ backgroundImage: `url(${JSON.stringify(icon)})` }} />
    </Box>
    <div>
      <Box sx={{ color: 'text.secondary' }}>{label}</Box>
      <Box sx={{ mt: '2px', fontSize: 16, fontWeight: 600 }}>{value}</Box>
    </div>
  </>
);

const badgeStyle = { flex: 'none', width: 40, height: 40, borderRadius: '50%', bgcolor: '#E0E7FF', overflow: 'hidden' };

/** The picture stands beside the badge, and in it a shadow in the right colour. */
const iconStyle = {
  width: 40,
  height: 40,
  background: 'no-repeat center / 24px',
  transform: 'translateX(-40px)',
  filter: 'drop-shadow(40px 0 var(--primary))',
};

/** Placeholders in the shape of the cards. */
export const DashboardShimmerWidget = () => (
  <Stack aria-busy="true" spacing={2} sx={{ mt: 3 }}>
    {[300, 150, 300].map((height, index) => (
      <Stack key={index} spacing={1}>
        <Skeleton width={100} />
        <Skeleton variant="rounded" height={height} />
      </Stack>
    ))}
  </Stack>
);
