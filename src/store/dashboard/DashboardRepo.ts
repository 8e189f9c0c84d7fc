import { map, type ObservedValueOf } from 'rxjs';
import { list, mapper, needed, number, record, text, type Reader } from '../../base/records.ts';
import type { FilterDates } from '../../common/FilterHelper.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { STORE, storeVariables, type StoreData } from '../Store.ts';
import {
  StoreAnalyticsGraphQlEntity,
  StoreDashBoardGraphQlEntity,
  TopCustomerGraphQlEntity,
  TopProductGraphQlEntity,
} from './StoreDashBoardData.ts';

/** The arguments by which the service finds a period, and their values: seconds since 1970. */
export const DURATION = { duration: { start: 'String', end: 'String', preset: '= "custom"' } } as const;
export const durationOf = ({ startDate, endDate }: FilterDates) => ({
  start: startDate && secondsAt(startDate),
  end: endDate && secondsAt(endDate),
});
const secondsAt = (time: Date) => String(Math.floor(time.getTime() / 1000));

const TOP = { ...STORE, ...DURATION, sort: '= { by: "revenue" }', perPage: '= 5' } as const;
const topOf = <T>(entity: Reader<T>) => mapper(record({ data: list(entity) }), ({ data }) => data);

/** What the service knows about the store and the application as a whole. */
export class DashboardRepo extends GraphQlSource {
  /** Tells the service which version is in use. */
  getAppVersionUpdate = this.asks(
    'appVersionUpdateType',
    { os: 'String', version: 'String' },
    needed(record({ type: text })),
  );

  /** Makes what asks for figures of a store in a period, and how often the store was seen. */
  readonly #figures = <T extends object>(figures: Reader<T>) => {
    const answer = mapper(
      record({ storeDashboard: needed(figures), matomoStoreAnalytics: record({ views: number }) }),
      ({ storeDashboard, matomoStoreAnalytics }) => ({ ...storeDashboard, ...matomoStoreAnalytics }),
    );
    return (storeData: StoreData, period: FilterDates) =>
      this.queryAll(
        `query storeDashboard($campaignId: Int!, $storeId: Int!, $start: String, $end: String) {
          storeDashboard(campaignId: $campaignId, storeId: $storeId,
                         duration: { start: $start, end: $end, preset: "custom" }) { ${figures.selection} }
          matomoStoreAnalytics(campaignId: $campaignId,
                               duration: { start: $start, end: $end, preset: "custom" }) { views }
        }`,
        { ...storeVariables(storeData), ...durationOf(period) },
        answer,
      ).pipe(map((found) => ({ ...found, period })));
  };
  getCounters = this.#figures(StoreDashBoardGraphQlEntity);
  getStoreAnalytics = this.#figures(StoreAnalyticsGraphQlEntity);

  getTopSellingProducts = this.asks('topSellingProducts', TOP, topOf(TopProductGraphQlEntity));
  getTopStoreCustomers = this.asks('storeCustomers', TOP, topOf(TopCustomerGraphQlEntity));
}

/** How a store does, in short. */
export type StoreAnalytics = ObservedValueOf<ReturnType<DashboardRepo['getStoreAnalytics']>>;
