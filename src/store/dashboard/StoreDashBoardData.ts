import { list, mapper, number, numberText, orElse, part, readableList, record } from '../../base/records.ts';
import { ContactGraphQlEntity, ContactGraphQlEntityMapper } from '../../common/CSContact.ts';
import { pictureOf } from '../../common/Media.ts';
import { ProductGraphQlEntity } from '../product/Product.ts';

export const CounterGraphQlEntity = record({ id: numberText, label: numberText, value: numberText, icon: numberText });

/** One figure of a dashboard, with its name. It is shown as the service writes it. */
export type Counter = ReturnType<typeof CounterGraphQlEntity.fromJson>;

/** A day of a graph, and what came in on it. */
export type TimeSeriesSales = { readonly time: Date; readonly sales: number };

/** A graph leaves out what has no number. */
const OrderChartRevenueGraphQlEntity = mapper(
  record({ value: readableList(record({ x: number, y: number })) }),
  ({ value }): readonly TimeSeriesSales[] =>
    value.flatMap(({ x, y }) => (x === null || y === null ? [] : [{ time: new Date(Math.trunc(x) * 1000), sales: y }])),
);

/** Where no picture is shown, the service isn't asked for one. */
const PlainCounters = list({ ...CounterGraphQlEntity, selection: 'id label value' });

export const StoreDashBoardGraphQlEntity = record({
  counters: list(CounterGraphQlEntity),
  orderByPaymentStatus: PlainCounters,
  orderByStatus: PlainCounters,
  orderRevenueChart: OrderChartRevenueGraphQlEntity,
  orderCountChart: OrderChartRevenueGraphQlEntity,
});

/** The same in short. */
export const StoreAnalyticsGraphQlEntity = record({
  counters: PlainCounters,
  orderRevenueChart: OrderChartRevenueGraphQlEntity,
});

const amount = orElse(number, 0);

export const TopProductGraphQlEntity = mapper(
  record({
    ...part(ProductGraphQlEntity, 'id', 'name', 'price', 'measurementWithUnit').fields,
    media: list(pictureOf('id size { _200x200 _500x500 }')),
    storeAnalytics: record({ sales: orElse(numberText, '0'), revenue: amount }),
  }),
  ({ storeAnalytics, ...product }) => ({ ...product, ...storeAnalytics }),
);

/** One of the products that brought in most. */
export type TopProduct = ReturnType<typeof TopProductGraphQlEntity.fromJson>;

export const TopCustomerGraphQlEntity = mapper(
  record({
    ...ContactGraphQlEntity.fields,
    storeAnalytics: record({ orders: orElse(numberText, '0'), revenue: amount }),
  }),
  ({ storeAnalytics, ...contact }) => ({ ...ContactGraphQlEntityMapper.map(contact), ...storeAnalytics }),
);

/** One of the customers who spent most. */
export type TopCustomer = ReturnType<typeof TopCustomerGraphQlEntity.fromJson>;
