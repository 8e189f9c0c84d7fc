import { amountsOf, type Order } from '../amounts.ts';
import type { Scope } from '../Collection.ts';
import type { Context, Data } from '../feature.ts';

type Request = Scope & { duration: { start: string; end: string } };

export const typeDefs = /* GraphQL */ `
  input Duration {
    start: String!
    end: String!
    preset: String
  }
  type Counter {
    id: String
    label: String
    value: String
  }
  type ChartPoint {
    x: String
    y: String
  }
  type Chart {
    id: String
    label: String
    value: [ChartPoint!]!
  }
  type StoreDashboard {
    counters: [Counter!]!
    orderRevenueChart: Chart!
  }
  type VisitorAnalytics {
    views: Int
    productPageViews: Int
  }
  extend type Query {
    storeDashboard(campaignId: Int!, storeId: Int!, duration: Duration!): StoreDashboard!
    matomoStoreAnalytics(campaignId: Int!, duration: Duration!): VisitorAnalytics!
  }
`;

const day = 86_400_000;
const cancelled = 7;

/** The orders of a business in a period. */
export function ordersIn({ campaignId, storeId, duration }: Request, { orders }: Data) {
  const [start, end] = [Number(duration.start) * 1000, Number(duration.end) * 1000];
  const found = orders.rows.filter(
    (order) =>
      order.campaignId === campaignId &&
      order.storeId === (storeId ?? order.storeId) &&
      order.placedAt >= start &&
      order.placedAt <= end,
  );
  return { start, end: Math.min(end, Date.now()), found };
}

export const revenueOf = (orders: readonly Order[]) =>
  orders.reduce((total, order) => total + amountsOf(order).total, 0);

export const operations = {
  storeDashboard: (request: Request, { data }: Context) => {
    const { start, end, found } = ordersIn(request, data);
    const kept = found.filter(({ orderStatusId }) => orderStatusId !== cancelled);
    const days = Array.from({ length: Math.max(0, Math.ceil((end - start) / day)) }, (_, index) => start + index * day);
    return {
      counters: [
        { id: 'net_revenue', label: 'Net revenue', value: revenueOf(kept).toFixed(2) },
        { id: 'gross_revenue', label: 'Gross revenue', value: revenueOf(found).toFixed(2) },
        { id: 'orders', label: 'Orders', value: String(found.length) },
      ],
      orderRevenueChart: {
        id: 'revenue',
        label: 'Revenue',
        value: days.map((time) => ({
          x: String(time / 1000),
          y: revenueOf(kept.filter(({ placedAt }) => placedAt >= time && placedAt < time + day)).toFixed(2),
        })),
      },
    };
  },
  matomoStoreAnalytics: (request: Request, { data }: Context) => {
    const { length } = ordersIn(request, data).found;
    return { views: length * 17, productPageViews: length * 41 };
  },
};
