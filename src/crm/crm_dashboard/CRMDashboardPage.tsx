/*
 * Lays out the figures on customer work: blocks of counters, ticket priorities as a ring with a
 * legend, and three bar charts. CRMDashboardBloc loads the counters together with the chart
 * module, and everything else is drawn inside that result, so the chart components can be passed
 * down as a plain value. The priorities and the three lists each have a loading state of their own
 * within it. Choosing a ticket counter goes back to the bloc, which loads the priorities again.
 */
import { Box, ButtonBase, Skeleton, Stack } from '@mui/material';
import type { TextKey } from '../../base/AppLocalizations.ts';
import type { Loaded } from '../../base/Loaded.ts';
import { number } from '../../base/records.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useLanguage, useTranslate } from '../../base/useTranslate.ts';
import { DashboardFrame } from '../../store/dashboard/DashboardFrame.tsx';
import {
  DashboardCard,
  DashboardHeading,
  DashboardMainCardWidget,
  DashboardShimmerWidget,
} from '../../store/dashboard/DashboardMainCardWidget.tsx';
import type { Counter } from '../../store/dashboard/StoreDashBoardData.ts';
import { toRoundValue } from '../../toolkit/formats.ts';
import { useStream } from '../../toolkit/streams.ts';
import { NoDataFoundWidget } from '../../widget/states.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { TicketPriorityWidget } from '../tickets/TicketPriority.tsx';
import { CRMDashboardBloc } from './CRMDashboardBloc.ts';
import type { CrmChart } from './CRMDashboardRepo.ts';

/**
 * Only the type is taken here, which leaves no import at run time. A normal import of the
 * components would load the chart code with this page and undo the import() in CRMDashboardBloc.
 */
type Charts = typeof import('./charts.tsx');

/** How the work with customers goes in a period. */
export function CRMDashboardPage() {
  useBaseState({ name: 'crm-dashboard-page', className: 'CRMDashboardPage' });
  const bloc = useBloc((login) => new CRMDashboardBloc(login));
  // The outer UiStateWidget gets a pair, since the bloc joins the answer and the chart module with
  // forkJoin. That gives a value only when both have come, so charts is there for every block
  // below, and a failure of either fails the whole. The priorities are loaded separately, so a
  // change of the ticket status leaves the other blocks standing.
  return (
    <DashboardFrame bloc={bloc}>
      <UiStateWidget loaded={bloc.counters} placeholder={<DashboardShimmerWidget />}>
        {([{ contacts, messages, tickets, reminders, contactNotes }, charts]) => (
          <>
            <DashboardMainCardWidget {...contacts} />
            <DashboardMainCardWidget {...messages} />
            <DashboardHeading title={tickets.title} />
            <DashboardCard>
              <TicketCounterWidget counters={tickets.counters} bloc={bloc} />
              <Box sx={{ display: 'flex', minHeight: 230, p: 2 }}>
                <UiStateWidget loaded={bloc.priorities} placeholder={<TicketDashboardShimmerWidget />}>
                  {({ counters }) => <TicketPriorityDashboardWidget counters={counters} charts={charts} />}
                </UiStateWidget>
              </Box>
            </DashboardCard>
            <DashboardMainCardWidget {...reminders} />
            <ChartBlock title="quick_replies" loaded={bloc.quickReplies} charts={charts} />
            <ChartBlock title="funnel" loaded={bloc.funnels} charts={charts} />
            <ChartBlock title="tag" loaded={bloc.tags} charts={charts} />
            <DashboardMainCardWidget {...contactNotes} />
          </>
        )}
      </UiStateWidget>
    </DashboardFrame>
  );
}

/** The tickets whose priorities can be shown. */
const STATUSES = ['total_ticket', 'overdue_ticket', 'closed_ticket'];

/**
 * The ticket counters double as the switch for the priorities below them. A tap hands the
 * counter's id to the bloc, which keeps it in ticketStatus and loads the priorities for it.
 * Counters whose id isn't in STATUSES are shown but can't be pressed. A value that is null or an
 * empty text is shown as 0.
 */
function TicketCounterWidget({ counters, bloc }: { counters: readonly Counter[]; bloc: CRMDashboardBloc }) {
  // The choice lives in the bloc and not in this component, because the request for the priorities
  // reads it there.
  const status = useStream(bloc.ticketStatus);
  return (
    <Box sx={{ display: 'grid', gridTemplateColumns: 'repeat(3, minmax(0, 1fr))', gap: '1px' }}>
      {counters.map(({ id, label, value }, index) => {
        // The bloc starts with 'total_ticket', so the counter with that id is marked before
        // anything is tapped.
        const isChosen = id === status;
        return (
          <ButtonBase
            key={index}
            disabled={!STATUSES.includes(id)}
            aria-pressed={isChosen}
            onClick={() => bloc.setTicketStatusFilter(id)}
            sx={{
              flexDirection: 'column',
              gap: '4px',
              aspectRatio: '2.1',
              py: '3px',
              outline: '1px solid var(--grey-200)',
              fontSize: 12,
              color: isChosen ? 'white' : 'text.secondary',
              bgcolor: isChosen ? 'primary.main' : 'white',
            }}
          >
            {label}
            <Box component="b" sx={{ fontSize: 16 }}>
              {value || '0'}
            </Box>
          </ButtonBase>
        );
      })}
    </Box>
  );
}

/**
 * The ring with its legend. Both are made from the same counters in the same order, and the id of
 * each counter picks its mark here and its colour in the ring. The marks are hidden from screen
 * readers, as the label beside them says the same.
 */
function TicketPriorityDashboardWidget({ counters, charts }: { counters: readonly Counter[]; charts: Charts }) {
  const language = useLanguage();
  // The counts arrive as text, so they are read as numbers first, and one that can't be had counts
  // as 0. The pattern then drops a decimal part of two zeros at the very end: "12.00" and "12,00"
  // both become "12", while "12.50" stays as it is.
  return (
    <Box sx={{ flex: 1, display: 'flex', alignItems: 'center', gap: 2 }}>
      <Box sx={{ flex: 1 }}>
        <charts.TicketPriorityChartWidget counters={counters} />
      </Box>
      <Stack spacing={1} sx={{ width: 130 }}>
        {counters.map(({ id, label, value }, index) => (
          <Box key={index} sx={{ display: 'flex', alignItems: 'center', gap: 1, fontSize: 12 }}>
            <span aria-hidden>
              <TicketPriorityWidget priority={id} />
            </span>
            <div>
              <Box sx={{ color: 'text.secondary' }}>{label}</Box>
              <b>{toRoundValue(number.fromJson(value) ?? 0, language).replace(/[.,]00$/, '')}</b>
            </div>
          </Box>
        ))}
      </Stack>
    </Box>
  );
}

/**
 * Used for the card, its placeholder and the chart alike, so that the block keeps its height when
 * the columns arrive. Change it here and not in one of the three.
 */
const HEIGHT = 332;

/**
 * The title is a key and not yet a text: ChartBlock translates it.
 */
type BlockProps = { title: TextKey; loaded: Loaded<CrmChart>; charts: Charts };

/** What is used most, with a button that loads it again. */
function ChartBlock({ title, loaded, charts }: BlockProps) {
  // Each block has its own loaded, so its refresh button asks for that one list again and leaves
  // the others alone. A list that came but is empty gives the message that nothing was found,
  // instead of a chart with bare axes.
  const translate = useTranslate();
  return (
    <section>
      <DashboardHeading title={translate(title)} onRefresh={loaded.reload} />
      <DashboardCard height={HEIGHT}>
        <UiStateWidget loaded={loaded} placeholder={<Skeleton variant="rectangular" height={HEIGHT} />}>
          {(columns) =>
            columns.length ? (
              <charts.FunnelChartWidget columns={columns} height={HEIGHT} />
            ) : (
              <NoDataFoundWidget message={`${translate('no_data_found')}.`} />
            )
          }
        </UiStateWidget>
      </DashboardCard>
    </section>
  );
}

/**
 * Imitates the ring on the left and the legend on the right, so that little moves when the
 * priorities replace it.
 */
const TicketDashboardShimmerWidget = () => (
  <Box aria-busy="true" sx={{ flex: 1, display: 'flex', alignItems: 'center', justifyContent: 'space-around' }}>
    <Skeleton variant="circular" width={170} height={170} />
    <Stack spacing={2}>
      {[1, 2, 3, 4].map((bar) => (
        <Skeleton key={bar} width={100} />
      ))}
    </Stack>
  </Box>
);
