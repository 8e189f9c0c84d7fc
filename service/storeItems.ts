import { pageOf, type Collection, type PageArguments, type Row, type Scope } from './Collection.ts';
import type { Context, Data } from './feature.ts';

type Kind<T extends Row> = {
  /** The name of the list, and of an item in the changes. */
  list: string;
  item: string;
  /** The GraphQL type of an item, and its fields without the id. */
  type: string;
  fields: string;
  rows: (data: Data) => Collection<T>;
  /** The module whose right a change needs. */
  module: string;
  /** Refuses what can't be saved. */
  check: (input: T) => void;
};

/** What the service does with items that a store lists in an order of its own. */
export function storeItems<T extends Row>({ list, item, type, fields, rows, module, check }: Kind<T>) {
  const store = 'campaignId: Int!, storeId: Int!';
  return {
    typeDefs: /* GraphQL */ `
      type ${type} { id: ID! ${fields} }
      ${pageOf(type)}
      input ${item}Input { ${fields} }
      extend type Query { ${list}(${store}, page: Int, perPage: Int, search: String): ${type}Page! }
      extend type Mutation {
        upsert${item}(${store}, id: Int, input: ${item}Input!): ${type}!
        delete${item}(${store}, id: Int): Boolean
        reorder${item}(${store}, ids: [Int]): Boolean
      }
    `,
    operations: {
      [list]: (page: PageArguments, { data }: Context) => rows(data).page(page),
      [`upsert${item}`]: ({ input, ...scope }: Scope & { input: T }, { data }: Context) => {
        check(input);
        return rows(data).save({ ...input, ...scope });
      },
      [`delete${item}`]: (scope: Scope, { data }: Context) => rows(data).delete(scope),
      [`reorder${item}`]: (order: Scope & { ids: number[] }, { data }: Context) => rows(data).reorder(order),
    },
    rights: { [`upsert${item}`]: module, [`delete${item}`]: module, [`reorder${item}`]: module },
  };
}
