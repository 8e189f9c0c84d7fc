/*
 * Works out a store's sales figures, charts and best-selling products from its orders, and lends
 * its helpers to the other dashboards. A request first goes through ordersIn, which picks the
 * orders by business, store and period. The totals, the daily points and the counts by status are
 * then derived from that list. Period bounds are texts in seconds while orders carry milliseconds,
 * and isIn and byDay do the conversion. Counters and chart points leave as text, as the schema
 * wants.
 */
import { amountsOf, priceOf, type Order } from '../amounts.ts';
import type { Scope } from '../Collection.ts';
import type { Context, Data } from '../feature.ts';
import { orderStatuses, paymentStatuses } from '../sales.ts';
import type { Product } from './products.ts';

export type Duration = { start: string; end: string };
type Request = Scope & { duration: Duration };

export const typeDefs = /* GraphQL */ `
  input Duration {
    start: String
    end: String
    preset: String
  }
  type Counter {
    id: String
    label: String
    value: String
    icon: String
  }
  type StatusCounter {
    id: String
    label: String
    value: String
  }
  type ChartPoint {
    x: String
    y: String
    color: String
  }
  type Chart {
    id: String
    title: String
    label: String
    value: [ChartPoint!]!
  }
  type StoreDashboard {
    counters: [Counter!]!
    orderByPaymentStatus: [StatusCounter!]!
    orderByStatus: [StatusCounter!]!
    orderRevenueChart: Chart!
    orderCountChart: Chart!
  }
  type VisitorAnalytics {
    views: Int
    productPageViews: Int
  }
  type ProductAnalytics {
    sales: Int
    revenue: Float
  }
  type TopProducts {
    data: [Product!]!
  }
  input ProductSort {
    by: String
  }
  extend type Product {
    storeAnalytics: ProductAnalytics
  }
  extend type Query {
    storeDashboard(campaignId: Int!, storeId: Int!, duration: Duration!): StoreDashboard!
    matomoStoreAnalytics(campaignId: Int!, duration: Duration!): VisitorAnalytics!
    topSellingProducts(
      campaignId: Int!
      storeId: Int!
      duration: Duration!
      sort: ProductSort
      perPage: Int
    ): TopProducts!
  }
`;

const day = 86_400_000;
/**
 * Status ids count from 1, so this is the seventh entry of orderStatuses.
 */
const cancelled = 7;

/**
 * The extra 999 milliseconds take in the whole last second: an end of '100' accepts times up to
 * 100999.
 */
export const isIn = ({ start, end }: Duration, time: number) =>
  time >= Number(start) * 1000 && time <= Number(end) * 1000 + 999;

/** The orders of a business in a period. */
export const ordersIn = ({ campaignId, storeId, duration }: Request, { orders }: Data) =>
  orders.rows.filter(
    (order) =>
      order.campaignId === campaignId && order.storeId === (storeId ?? order.storeId) && isIn(duration, order.placedAt),
  );

/**
 * No orders give 0.
 */
export const revenueOf = (orders: readonly Order[]) =>
  orders.reduce((total, order) => total + amountsOf(order).total, 0);

/**
 * 1234.5 becomes '1,234.50'.
 */
const written = (amount: number) => amount.toLocaleString('en', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** The address of a small picture in one colour, drawn from lines. */
const icon = (lines: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24"><path d="${lines}" fill="none" stroke="black"
      stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/></svg>`,
  )}`;
/**
 * Path data for a square of 24 by 24, which icon puts into an SVG. The keys are the picture names
 * that countersOf accepts.
 */
const icons = {
  person: 'M12 11a4 4 0 1 0 0-8 4 4 0 0 0 0 8M4 21a8 8 0 0 1 16 0',
  bars: 'M6 20v-8M12 20V4M18 20v-5M3 20h18',
  note: 'M3 6h18v12H3zM12 14.500a2.500 2.500 0 1 0 0-5 2.500 2.500 0 0 0 0 5',
  rise: 'M3 17l6-6 4 4 8-9M15 6h6v6',
  bag: 'M5 8h14l1 13H4zM9 8V6a3 3 0 0 1 6 0v2',
  letter: 'M3 6h18v12H3zl9 7 9-7',
  bell: 'M6 17V11a6 6 0 0 1 12 0v6l2 1H4zM10 21h4',
  pen: 'M4 20l1-5L16 4l4 4L9 19z',
};

/** Figures, each from a text such as "orders: Orders", its value and perhaps a picture. */
export const countersOf = (...all: [name: string, value: number | string, picture?: keyof typeof icons][]) =>
  all.map(([name, value, picture]) => {
    // The id must not contain a colon followed by a space, and a label that did would lose what
    // comes after it.
    const [id, label] = name.split(': ');
    // Without a picture the icon stays undefined, which suits the status counters, whose type has
    // no icon.
    return { id, label, value: String(value), icon: picture && icon(icons[picture]) };
  });

/** A point for each day up to now, with what its orders come to. */
function byDay({ start, end }: Duration, orders: readonly Order[], valueOf: (orders: readonly Order[]) => string) {
  // Days are stretches of 24 hours from the start of the period, so they begin at midnight only if
  // the period does.
  const first = Number(start) * 1000;
  // A begun day counts as one: a past period of 2.5 days gives 3 points. A period that reaches
  // past now is cut off there, and one that starts in the future gives none.
  const length = Math.max(0, Math.ceil((Math.min(Number(end) * 1000, Date.now()) - first) / day));
  // The callback makes a new array for each day; filling with a single one would put every order
  // into every day.
  const days = Array.from({ length }, (): Order[] => []);
  // An order placed 1.2 days after the start goes to index 1. An order outside the days has no
  // array there and is skipped.
  for (const order of orders) days[Math.floor((order.placedAt - first) / day)]?.push(order);
  // Days without orders keep their point, so the chart has no gaps. The x is the start of the day
  // in seconds.
  return days.map((ofDay, index) => ({ x: String((first + index * day) / 1000), y: valueOf(ofDay) }));
}

/** How many orders have each status. */
const byStatus = (statuses: readonly string[], orders: readonly Order[], statusOf: (order: Order) => number) =>
  countersOf(
    ...statuses.map((status, index): [string, number] => [
      `${status.toLowerCase()}: ${status}`,
      orders.filter((order) => statusOf(order) === index + 1).length,
    ]),
  );

export const operations = {
  storeDashboard: (request: Request, { data }: Context) => {
    const found = ordersIn(request, data);
    // Cancelled orders are missing from net revenue, the average and the revenue chart, but they
    // count in gross revenue, customers, the number of orders and the status lists.
    const kept = found.filter(({ orderStatusId }) => orderStatusId !== cancelled);
    const [net, gross] = [revenueOf(kept), revenueOf(found)];
    // With no orders kept, the && yields 0 and the average reads '0.00' instead of NaN. The Set
    // counts a customer with several orders once.
    return {
      counters: countersOf(
        ['average_order: Average order', written(kept.length && net / kept.length), 'bars'],
        ['customers: Customers', new Set(found.map(({ contactId }) => contactId)).size, 'person'],
        ['net_revenue: Net revenue', written(net), 'note'],
        ['gross_revenue: Gross revenue', written(gross), 'rise'],
        ['orders: Orders', found.length, 'bag'],
      ),
      orderByPaymentStatus: byStatus(paymentStatuses, found, ({ paymentStatusId }) => paymentStatusId),
      orderByStatus: byStatus(orderStatuses, found, ({ orderStatusId }) => orderStatusId),
      orderRevenueChart: {
        id: 'revenue',
        label: 'Revenue',
        value: byDay(request.duration, kept, (orders) => revenueOf(orders).toFixed(2)),
      },
      orderCountChart: {
        id: 'orders',
        label: 'Orders',
        value: byDay(request.duration, found, ({ length }) => String(length)),
      },
    };
  },
  // Views are derived from the number of orders: 3 orders give 51 views and 123 product page
  // views.
  matomoStoreAnalytics: (request: Request, { data }: Context) => {
    const { length } = ordersIn(request, data);
    return { views: length * 17, productPageViews: length * 41 };
  },
  // Sums the order lines by product and gives the products with the highest revenue.
  topSellingProducts: ({ perPage, ...request }: Request & { perPage?: number }, { data }: Context) => {
    const sold = new Map<Product, { sales: number; revenue: number }>();
    for (const line of ordersIn(request, data).flatMap(({ lines }) => lines)) {
      // A row that names another product in its productId passes its sales on to that one: if row
      // 12 has productId 4, a line for 12 counts for product 4. When the row is gone or has no
      // productId, the line's own id is used.
      const { productId = line.productId } = data.products.rows.find(({ id }) => id === line.productId) ?? {};
      const product = data.products.rows.find(({ id }) => id === productId);
      // The map is keyed by the product object. Repeated lookups return the same object from the
      // rows, so lines for one product add up; a copy would start a new entry.
      const { sales, revenue } = (product && sold.get(product)) ?? { sales: 0, revenue: 0 };
      // Lines whose product no longer exists are left out. The quantity goes into sales, and
      // priceOf is added once for each line.
      if (product) sold.set(product, { sales: sales + line.qty, revenue: revenue + priceOf(line) });
    }
    // The figures go onto copies, so the stored products never carry the values of one request.
    const products = [...sold].map(([product, storeAnalytics]) => ({ ...product, storeAnalytics }));
    products.sort((one, other) => other.storeAnalytics.revenue - one.storeAnalytics.revenue);
    // Without perPage, slice runs to the end and gives all products sold.
    return { data: products.slice(0, perPage) };
  },
};
