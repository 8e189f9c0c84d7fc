/*
 * Asks the service for the figures of the customer dashboard and gives them their types. The
 * operation 'crmDashboard' serves two methods that read different parts of its answer, so the
 * priorities can be loaded for another ticket status without the other counters. The three lists
 * of what is used most share one shape and one set of variables.
 */
import { list, mapper, needed, number, numberText, record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { DURATION } from '../../store/dashboard/DashboardRepo.ts';
import { CounterGraphQlEntity } from '../../store/dashboard/StoreDashBoardData.ts';

/**
 * The same shape serves all the blocks, so one card widget can show any of them.
 */
const CrmDashboardCounterGraphqlEntity = record({ title: text, counters: list(CounterGraphQlEntity) });

const CRMDashboardGraphQlEntity = record({
  contacts: CrmDashboardCounterGraphqlEntity,
  messages: CrmDashboardCounterGraphqlEntity,
  contactNotes: CrmDashboardCounterGraphqlEntity,
  tickets: CrmDashboardCounterGraphqlEntity,
  reminders: CrmDashboardCounterGraphqlEntity,
});

/**
 * Takes the list out of its value field, so that callers get the columns themselves.
 */
const CrmChartGraphQlEntity = needed(
  mapper(record({ value: list(record({ x: numberText, y: number, color: text })) }), ({ value }) => value),
);

/** The columns of a chart: what is counted, how many there are, and the name of a colour, if it has one. */
export type CrmChart = ReturnType<typeof CrmChartGraphQlEntity.fromJson>;

/**
 * With as const, 'Int' keeps its literal type instead of widening to string.
 */
const OF_BUSINESS = { campaignId: 'Int' } as const;

export class CRMDashboardRepo extends GraphQlSource {
  /**
   * The filter is fixed here, so callers give only the duration, unlike in getTicketPriorities.
   */
  getCounters = this.asks(
    'crmDashboard',
    { ...OF_BUSINESS, ...DURATION, filters: '= { ticketStatus: "" }' },
    needed(CRMDashboardGraphQlEntity),
  );
  /** How urgent the tickets of a status are. */
  getTicketPriorities = this.asks(
    'crmDashboard',
    { ...OF_BUSINESS, ...DURATION, filters: { ticketStatus: 'String' } },
    mapper(record({ ticketPriorities: CrmDashboardCounterGraphqlEntity }), ({ ticketPriorities }) => ticketPriorities),
  );
  topSentQuickReplies = this.asks('topSentQuickReplies', OF_BUSINESS, CrmChartGraphQlEntity);
  topContactTags = this.asks('topContactTags', OF_BUSINESS, CrmChartGraphQlEntity);
  topFunnels = this.asks('topFunnels', OF_BUSINESS, CrmChartGraphQlEntity);
}
