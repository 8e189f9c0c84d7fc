/*
 * Serves the categories that group a store's products: schema, demo rows, operations and the
 * fields worked out on request. The rows sit in one Collection in the shared Data, and the
 * operations pass their arguments on to it, the upsert after a check. A row holds just the id of
 * its picture, and the counts aren't stored at all: they come from the categoryIds of the products
 * whenever someone asks.
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { categories } from '../goods.ts';
import { keepFile, mediaOf } from './media.ts';
import { storeOf } from './stores.ts';

type Category = Row & { campaignId: number; storeId: number; name: string; status: string; mediaId?: number | null };

export const typeDefs = /* GraphQL */ `
  type ProductCategoryStatistics {
    productCount: Int
    activeProductCount: Int
    inactiveProductCount: Int
    outOfStockProductCount: Int
  }
  type ProductCategory {
    id: ID!
    name: String
    status: String
    archivedAt: String
    media: [Media!]!
    categoryStatistics: ProductCategoryStatistics
  }
  ${pageOf('ProductCategory')}
  input ProductCategoryFilter {
    archived: Boolean
  }
  input ProductCategoryInput {
    campaignId: Int!
    storeId: Int!
    id: Int
    name: String!
    status: String!
    mediaId: [Int]
  }
  extend type Query {
    productCategories(
      campaignId: Int!
      storeId: Int!
      page: Int
      perPage: Int
      search: String
      filters: ProductCategoryFilter
    ): ProductCategoryPage!
  }
  extend type Mutation {
    upsertProductCategory(input: ProductCategoryInput!): ProductCategory!
    deleteProductCategory(campaignId: Int!, storeId: Int!, id: Int!, action: String!): Boolean
    reorderProductCategory(campaignId: Int!, storeId: Int!, ids: [Int]): ProductCategoryPage!
  }
`;

/** The shelves of the stores, and one that the first store has put away. */
export const createData = (data: Data) => ({
  categories: new Collection<Category>(
    [...categories, { ...storeOf(1), name: 'Festival lights', picture: null }].map(
      ({ campaignId, storeId, name, picture }, index) => ({
        id: index + 1,
        campaignId,
        storeId,
        name,
        status: name === 'Fruit trees' ? 'inactive' : 'active',
        mediaId: picture && keepFile(data, campaignId, picture).id,
        archivedAt: picture ? null : '2025-11-20T09:00:00.000Z',
      }),
    ),
    'name',
  ),
});

/**
 * Makes data.categories known to the other features by merging it into the shared Data type. The
 * key has to match the one createData returns.
 */
declare module '../feature.ts' {
  interface Data {
    categories: Collection<Category>;
  }
}

export const operations = {
  productCategories: (page: PageArguments, { data }: Context) => data.categories.page(page),
  upsertProductCategory: (
    { input: { mediaId, ...input } }: { input: Scope & { name: string; status: string; mediaId?: (number | null)[] } },
    { data }: Context,
  ) => {
    // The name is trimmed for this check only and saved as typed. The mediaId was split off
    // because it arrives as a list while a row holds one: of [12, 13] only 12 is looked up, and
    // without a list no mediaId is passed to save.
    if (!input.name.trim()) throw invalid({ name: 'The name is required.' });
    // The id of a deleted picture stands for none.
    return data.categories.save({
      ...input,
      ...(mediaId && { mediaId: mediaOf(data, input.campaignId!, mediaId[0])?.id }),
    });
  },
  deleteProductCategory: (action: Scope & { action: string }, { data }: Context) => data.categories.act(action),
  reorderProductCategory: (order: Scope & { ids: number[] }, { data }: Context) => {
    // Has to come before the page is read, so that the answer shows the new order.
    data.categories.reorder(order);
    return data.categories.page(order);
  },
};

export const rights = {
  upsertProductCategory: 'PRODUCT_CATEGORY',
  deleteProductCategory: 'PRODUCT_CATEGORY',
  reorderProductCategory: 'PRODUCT_CATEGORY',
};

export const fields = {
  ProductCategory: {
    // The schema promises a list without nulls, so a category without a picture has to give an
    // empty list, not [null].
    media: ({ campaignId, mediaId }: Category, _: unknown, { data }: Context) =>
      [mediaOf(data, campaignId, mediaId)].filter(Boolean),
    // Variants and archived products are left out. Whatever isn't 'active' counts as inactive, a
    // missing status too, so the two counts add up to productCount: 5 products with 3 active give
    // 2 inactive. Being out of stock is counted apart from the status.
    categoryStatistics: ({ id }: Category, _: unknown, { data }: Context) => {
      const products = data.products.rows.filter(
        ({ type, archivedAt, categoryIds }) => type !== 'variant' && !archivedAt && categoryIds.includes(id),
      );
      const count = (isMeant: (product: (typeof products)[number]) => boolean) => products.filter(isMeant).length;
      return {
        productCount: products.length,
        activeProductCount: count(({ status }) => status === 'active'),
        inactiveProductCount: count(({ status }) => status !== 'active'),
        outOfStockProductCount: count(({ isOutOfStock }) => Boolean(isOutOfStock)),
      };
    },
  },
};
