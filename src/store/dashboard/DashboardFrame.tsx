import FilterList from '@mui/icons-material/FilterList';
import { Box, ButtonBase } from '@mui/material';
import type { ReactNode } from 'react';
import { useBaseState } from '../../base/useBaseState.ts';
import { useLanguage } from '../../base/useTranslate.ts';
import { datesToDisplay } from '../../common/FilterHelper.ts';
import { PullToRefresh } from '../../toolkit/PullToRefresh.tsx';
import { useStream } from '../../toolkit/streams.ts';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { ToolbarButton } from '../../widget/ToolbarButton.tsx';
import { DashboardFilterWidget } from './DashboardFilterWidget.tsx';
import { dashboardDurations, type PeriodBloc } from './PeriodBloc.ts';

/** The page of a dashboard: its period, and what belongs to that. */
export function DashboardFrame({ bloc, children }: { bloc: PeriodBloc; children: ReactNode }) {
  const { translate, showBottomSheet } = useBaseState();
  const language = useLanguage();
  const filter = useStream(bloc.filter);
  const isRefreshing = useStream(bloc.isRefreshing);
  const choose = async () => {
    const chosen = await showBottomSheet(DashboardFilterWidget, { filter });
    if (chosen) bloc.setDashboardFilter(chosen);
  };
  return (
    <>
      <DravikAppBar
        title={translate('dashboard')}
        actions={<ToolbarButton label={translate('filter')} icon={<FilterList />} onTap={() => void choose()} />}
      />
      <PullToRefresh onRefresh={bloc.refresh} isRefreshing={isRefreshing}>
        <Box sx={{ display: 'flex', flexDirection: 'column', minHeight: 1, p: 2, bgcolor: 'grey.100' }}>
          <ButtonBase
            onClick={() => void choose()}
            sx={{
              justifyContent: 'space-between',
              minHeight: 48,
              px: 2,
              borderRadius: 1,
              fontSize: 14,
              bgcolor: 'white',
            }}
          >
            <Box sx={{ fontWeight: 500 }}>{dashboardDurations.find(({ id }) => id === filter.duration)!.name}</Box>
            <Box sx={{ color: 'text.secondary' }}>{datesToDisplay(filter.duration, filter, language)}</Box>
          </ButtonBase>
          {children}
        </Box>
      </PullToRefresh>
    </>
  );
}
