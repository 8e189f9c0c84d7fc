import { list, mapper, number, record, text } from '../../base/records.ts';

const CounterGraphQlEntity = record({ id: text, label: text, value: text });

/** One figure of a dashboard, with its name. */
export type Counter = ReturnType<typeof CounterGraphQlEntity.fromJson>;

const OrderChartRevenueValueGraphQlEntity = record({ x: number, y: number });

/** A point of a chart; `x` is a time, in seconds since 1970. */
export type Value = ReturnType<typeof OrderChartRevenueValueGraphQlEntity.fromJson>;

export const StoreDashBoardGraphQlEntity = record({
  counters: list(CounterGraphQlEntity),
  orderRevenueChart: record({ value: list(OrderChartRevenueValueGraphQlEntity) }),
});

/** What visitors did in the store. */
export const MatomoStoreAnalyticsEntity = record({ views: number });

export const StoreDashBoardGraphqlResponse = record({
  storeDashboard: StoreDashBoardGraphQlEntity,
  matomoStoreAnalytics: MatomoStoreAnalyticsEntity,
});

export const StoreDashBoardGraphQlResponseMapper = mapper(
  StoreDashBoardGraphqlResponse,
  ({ storeDashboard, matomoStoreAnalytics }) => ({ ...storeDashboard, matomoStoreAnalytics }),
);

/** How a store did in a period. */
export type StoreDashBoardData = ReturnType<typeof StoreDashBoardGraphQlResponseMapper.map>;
