import { Collection, pageOf, type PageArguments, type Row } from '../Collection.ts';
import type { Context } from '../feature.ts';

type Order = Row & {
  campaignId: number;
  storeId: number;
  orderStatusId: number;
  total: number;
  /** In milliseconds since 1970. */
  placedAt: number;
};

export const typeDefs = /* GraphQL */ `
  type Order {
    id: ID!
    total: Float
  }
  ${pageOf('Order')}
  input OrderFilter {
    orderStatusId: Int
  }
  extend type Query {
    orders(campaignId: Int!, storeId: Int!, page: Int, perPage: Int, filters: OrderFilter): OrderPage!
  }
`;

const hour = 3_600_000;
const stores = [
  { id: 1, count: 300, average: 640 },
  { id: 2, count: 90, average: 260 },
  { id: 3, count: 40, average: 420 },
];

/** Each store has sold something every few hours. The newest orders are open, almost all others closed. */
export const createData = () => ({
  orders: new Collection<Order>(
    stores.flatMap(({ id, count, average }) =>
      Array.from({ length: count }, (_, index) => ({
        id: id * 1000 + index,
        campaignId: id,
        storeId: id,
        orderStatusId: index < 7 ? 1 : index < 12 ? 2 : index % 19 === 0 ? 7 : 6,
        total: average * (0.4 + (((index * 7919) % 97) / 97) * 1.5),
        placedAt: Date.now() - (index * 7 + ((index * 31) % 11)) * hour,
      })),
    ),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = {
  orders: (page: PageArguments, { data }: Context) =>
    data.orders.page(page, ({ orderStatusId }) => orderStatusId === (page.filters?.orderStatusId ?? orderStatusId)),
};
