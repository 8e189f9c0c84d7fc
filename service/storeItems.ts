import { pageOf, type Collection, type PageArguments, type Row, type Scope } from './Collection.ts';
import type { Context } from './feature.ts';

type Kind<T extends Row, Data> = {
  /** The name of the list, and of an item in the changes. */
  list: string;
  item: string;
  /** The GraphQL type of an item, and its fields without the id. */
  type: string;
  fields: string;
  rows: (data: Data) => Collection<T>;
  /** Refuses what can't be saved. */
  check: (input: T) => void;
};

/** What the service does with items that a store lists in an order of its own. */
export function storeItems<T extends Row, Data>({ list, item, type, fields, rows, check }: Kind<T, Data>) {
  const store = 'campaignId: Int!, storeId: Int!';
  return {
    typeDefs: /* GraphQL */ `
      type ${type} { id: ID! ${fields} }
      ${pageOf(type)}
      input ${item}Input { ${fields} }
      extend type Query { ${list}(${store}, page: Int, perPage: Int): ${type}Page! }
      extend type Mutation {
        upsert${item}(${store}, id: Int, input: ${item}Input!): ${type}!
        delete${item}(${store}, id: Int): Boolean
        reorder${item}(${store}, ids: [Int]): Boolean
      }
    `,
    operations: {
      [list]: (page: PageArguments, { data }: Context<Data>) => rows(data).page(page),
      [`upsert${item}`]: ({ input, ...scope }: Scope & { input: T }, { data }: Context<Data>) => {
        check(input);
        return rows(data).save({ ...input, ...scope });
      },
      [`delete${item}`]: (scope: Scope, { data }: Context<Data>) => rows(data).delete(scope),
      [`reorder${item}`]: (order: Scope & { ids: number[] }, { data }: Context<Data>) => rows(data).reorder(order),
    },
  };
}
