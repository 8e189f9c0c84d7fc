/*
 * Fetches a store's sales figures and its visitor statistics in a single GraphQL query. The source
 * turns the dates into text and sends them with the ids of business and store; the repo passes the
 * answer through a mapper, and the last class wraps the repo for the user interface.
 */
import { LoginSingleton } from '../../base/AppModule.ts';
import { mapped, uiStatesOf } from '../../base/BaseUiState.ts';
import type { FilterDates } from '../../common/FilterHelper.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import {
  MatomoStoreAnalyticsEntity,
  StoreDashBoardGraphQlEntity,
  StoreDashBoardGraphqlResponse,
  StoreDashBoardGraphQlResponseMapper,
} from '../dashboard/StoreDashBoardData.ts';
import { storeVariables, type StoreData } from '../Store.ts';

/**
 * Milliseconds become whole seconds, rounded down: 1,700,000,000,999 gives "1700000000". A null
 * date counts as 0 and gives "0".
 */
const secondsAt = (time: Date | null) => String(Math.floor(Number(time) / 1000));

class AnalyticsGraphQlSource extends GraphQlSource {
  /**
   * Both parts share the same period, and the second is asked by campaign alone.
   */
  getStoreAnalytics = (storeData: StoreData, { startDate, endDate }: FilterDates) =>
    this.queryAll(
      `query storeDashboard($campaignId: Int!, $storeId: Int!, $start: String!, $end: String!, $preset: String) {
        storeDashboard(campaignId: $campaignId, storeId: $storeId,
                       duration: { start: $start, end: $end, preset: $preset }) {
          ${StoreDashBoardGraphQlEntity.selection}
        }
        matomoStoreAnalytics(campaignId: $campaignId, duration: { start: $start, end: $end, preset: $preset }) {
          ${MatomoStoreAnalyticsEntity.selection}
        }
      }`,
      { ...storeVariables(storeData), start: secondsAt(startDate), end: secondsAt(endDate), preset: 'custom' },
      StoreDashBoardGraphqlResponse,
    );
}

/** The figures of a store in short. */
export class AnalyticsRepo extends LoginSingleton {
  getStoreAnalytics = mapped(
    this.login.get(AnalyticsGraphQlSource).getStoreAnalytics,
    StoreDashBoardGraphQlResponseMapper.map,
  );
}

export class AnalyticsUiStateManager extends uiStatesOf(AnalyticsRepo) {}
