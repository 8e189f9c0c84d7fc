/*
 * Shows the store's figures and a revenue curve in a strip that scrolls sideways, or a card with
 * the reason why there are none. StoreAnalytics asks for the right first and mounts
 * StoreAnalyticsWidget only with it, so no AnalyticsBloc is made for a user who lacks it. That
 * widget turns the state of the loading into the shimmer, the strip or an error, and valueText
 * gives the figures in the strip their final form.
 */
import { Box, Skeleton } from '@mui/material';
import icAlert from '../../assets/images/ic_alert.svg';
import { number } from '../base/records.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useShared } from '../base/useLogin.ts';
import { useLanguage, useTranslate } from '../base/useTranslate.ts';
import { datesToDisplay } from '../common/FilterHelper.ts';
import { RolePermissions } from '../role_permission/RolePermissions.ts';
import { AnalyticsBloc } from '../store/analytics/AnalyticsBloc.ts';
import { CommonLineChartWidget } from '../store/analytics/CommonLineChartWidget.tsx';
import type { StoreAnalytics as Figures } from '../store/dashboard/DashboardRepo.ts';
import type { Counter } from '../store/dashboard/StoreDashBoardData.ts';
import type { StoreData } from '../store/Store.ts';
import { toRoundValue } from '../toolkit/formats.ts';
import { useStream } from '../toolkit/streams.ts';
import { ProCardWidget } from '../widget/cards.tsx';
import { carouselStyle } from '../widget/carouselStyle.ts';
import { IconWidget } from '../widget/IconWidget.tsx';

/** The store's figures of this month, for those who may see them. */
export function StoreAnalytics({ storeData }: { storeData: StoreData }) {
  const translate = useTranslate();
  const roles = useShared(RolePermissions);
  // The selector ignores the permissions it is handed and asks roles itself; the stream serves to
  // tell when the answer may have changed.
  const isAllowed = useStream(roles.permissions, () => roles.isAllowed('read', 'STORE_DASHBOARD'));
  if (isAllowed) return <StoreAnalyticsWidget storeData={storeData} />;
  return (
    <ProCardWidget title={translate('oops')} icon={<IconWidget src={icAlert} />}>
      {translate('common_text_unauthorized')}
    </ProCardWidget>
  );
}

function StoreAnalyticsWidget({ storeData }: { storeData: StoreData }) {
  const { translate } = useBaseState({ name: 'analytics-widget', className: 'AnalyticsWidget' });
  const bloc = useBloc((login) => new AnalyticsBloc(login, storeData));
  const loaded = useStream(bloc.dashboard.state);
  if (loaded.state === 'loading') return <AnalyticsShimmerWidget />;
  if (loaded.state === 'completed')
    return <AnalyticsStrip data={loaded.data} symbol={storeData.store.currency.symbol} />;
  // Whatever is neither loading nor completed counts as failed, and a general text stands in where
  // the error is missing.
  return (
    <ProCardWidget title={translate('oops')}>{loaded.error ?? translate('common_text_generic_error')}</ProCardWidget>
  );
}

/** The figures, and beside them the revenue by day. */
function AnalyticsStrip({ data, symbol }: { data: Figures; symbol: string }) {
  const translate = useTranslate();
  const language = useLanguage();
  // The views are no counter of their own in the data, so they are given the shape of one. Their
  // id is neither of the revenue ids, which keeps valueText from adding a currency. Without the
  // ??, missing views would read 'undefined'.
  const views = { id: '', label: 'Total Views', value: String(data.views ?? '') };
  // The views come first, then the counters from the last one backwards, up to SHOWN. Counters A,
  // B, C, D and E give the views, E, D and C, in two rows of two. toReversed makes a copy, so the
  // loaded data keeps its order. The contain style makes the curve count as empty when heights are
  // worked out, so that it can't stretch the strip. The tabIndex lets the keyboard scroll it.
  return (
    <Box component="section" sx={{ flex: 'none', minHeight: HEIGHT }}>
      <Box sx={{ display: 'flex', gap: 1, justifyContent: 'space-between', alignItems: 'center', minHeight: 24 }}>
        <Box component="h2" sx={{ m: 0, fontSize: 16, fontWeight: 500 }}>
          {translate('store_analytics')}
        </Box>
        <Box sx={{ flex: 'none', fontSize: 12, color: 'grey.600' }}>
          {datesToDisplay('this_month', data.period, language)}
        </Box>
      </Box>
      <Box tabIndex={0} sx={pagesStyle}>
        <Box sx={{ display: 'grid', grid: 'auto-flow minmax(82px, auto) / repeat(2, minmax(0, 1fr))', gap: 1 }}>
          {[views, ...data.counters.toReversed()].slice(0, SHOWN).map((counter, index) => (
            <Box key={index} sx={{ p: 2, alignContent: 'center', borderRadius: 1, bgcolor: 'white' }}>
              <Box sx={{ fontSize: 18, fontWeight: 600, color: '#1E3A8A' }}>{valueText(counter, symbol, language)}</Box>
              <Box sx={{ mt: '4px', fontSize: 12, color: '#4A6CC8' }}>{counter.label}</Box>
            </Box>
          ))}
        </Box>
        {/* The curve is as high as the figures. */}
        <Box sx={{ contain: 'size', p: 2, borderRadius: 1, bgcolor: 'white' }}>
          <CommonLineChartWidget points={data.orderRevenueChart} />
        </Box>
      </Box>
    </Box>
  );
}

/**
 * The heading's 24, the margin of 16 (mt 2 at MUI's default spacing of 8) and the pages' 180 add
 * up to 220. If one of them changes, this has to follow, or the page jumps when the strip replaces
 * the shimmer.
 */
const HEIGHT = 220;
/** How many figures fit beside the curve. */
const SHOWN = 4;

/** Two pages, of which the second one can be seen to begin. */
const pagesStyle = {
  ...carouselStyle,
  gap: 2,
  mt: 2,
  minHeight: 180,
  '& > *': { flex: 'none', width: 'calc(100% - 25px)', scrollSnapAlign: 'start' },
};

function valueText({ id, value }: Pick<Counter, 'id' | 'value'>, symbol: string, language: string) {
  if (!value) return '0';
  if (id !== 'net_revenue' && id !== 'gross_revenue') return value;
  // An amount needs a decimal point to be found: '1,234.50 INR' gives '1,234.50', which is rounded
  // and put right after the symbol. '500' has none, so it is shown as it came, after the symbol
  // and a blank. An amount that number.fromJson gives nothing for counts as 0.
  const [amount] = /-?\d[\d,]*\.\d*/.exec(value) ?? [];
  const text = amount ? symbol + toRoundValue(number.fromJson(amount) ?? 0, language) : `${symbol} ${value}`;
  return text.replace(/\s/g, ' '); // large text wraps also where some languages have a blank that doesn't break
}

/**
 * HomePageShimmerWidget shows this too and switches off its light by the class MuiSkeleton-root,
 * so it has to remain a MUI Skeleton.
 */
export const AnalyticsShimmerWidget = () => <Skeleton variant="rounded" height={HEIGHT} aria-busy="true" />;
