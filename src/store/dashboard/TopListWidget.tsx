import { Box, Skeleton } from '@mui/material';
import type { ReactNode } from 'react';
import type { TextKey } from '../../base/AppLocalizations.ts';
import type { Loaded } from '../../base/Loaded.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import { useStream } from '../../toolkit/streams.ts';
import { CustomTitleDescWidget } from '../../widget/cards.tsx';
import { carouselStyle } from '../../widget/carouselStyle.ts';
import { ErrorRowWidget } from '../../widget/states.tsx';
import { DashboardCard, DashboardHeading } from './DashboardMainCardWidget.tsx';

type Props<Item> = {
  title: TextKey;
  loaded: Loaded<readonly Item[]>;
  height: number;
  /** Draws what stands on the card of an item. */
  children: (item: Item) => ReactNode;
};

/** The best of something, on cards side by side. */
export function TopListWidget<Item>({ title, loaded, height, children }: Props<Item>) {
  const translate = useTranslate();
  const state = useStream(loaded.state);
  return (
    <section>
      <DashboardHeading title={translate(title)} onRefresh={loaded.reload} />
      {state.state === 'loading' && <Skeleton variant="rounded" height={height} aria-busy="true" />}
      {state.state === 'error' && (
        <DashboardCard height={height}>
          <ErrorRowWidget error={state.error} onRetry={loaded.reload} />
        </DashboardCard>
      )}
      {state.state === 'completed' && !state.data.length && (
        <DashboardCard height={height}>
          <Box sx={{ m: 'auto', fontSize: 14 }}>{translate('no_data_found')}</Box>
        </DashboardCard>
      )}
      {state.state === 'completed' && state.data.length > 0 && (
        <Box tabIndex={0} sx={cardsStyle}>
          {state.data.map((item, index) => (
            <DashboardCard key={index} height={height}>
              {children(item)}
            </DashboardCard>
          ))}
        </Box>
      )}
    </section>
  );
}

const cardsStyle = {
  ...carouselStyle,
  gap: 1,
  '& > *': { width: '90%', scrollSnapAlign: 'start' },
};

type FiguresProps = { label: TextKey; count: string; revenue: number; currencySymbol: string };

/** How many of something there were, and what they brought in. */
export function TopFigures({ label, count, revenue, currencySymbol }: FiguresProps) {
  const translate = useTranslate();
  return (
    <Box sx={{ display: 'flex', mt: '12px', pt: '12px', borderTop: '1px solid var(--grey-200)' }}>
      <CustomTitleDescWidget title={translate(label)} description={count} />
      <CustomTitleDescWidget title={translate('revenue')} description={currencySymbol + revenue.toFixed(2)} />
    </Box>
  );
}
