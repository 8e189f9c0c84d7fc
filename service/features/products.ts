/*
 * Holds the products of the stores, with variants as rows in the same Collection that point to
 * their product by productId. Operations on a whole product therefore go through withVariants,
 * which gathers all rows concerned before the first is changed. Badges, charges, categories and
 * media are kept as lists of ids and resolved to their rows when a field is asked for. The stock
 * of a product with variants is likewise summed up on request. Other features reach products
 * through productOf, mediaOfProduct and the shared Data.
 */
import { GraphQLError } from 'graphql';
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { goods, type Good } from '../goods.ts';
import { urlOf } from './businesses.ts';
import { chargesOn } from './charges.ts';
import { keepFile, keepLink, mediaOf } from './media.ts';
import { demoBadges } from './tags.ts';

/** What is saved of products and variants alike. */
export type Details = {
  sku?: string | null;
  price: number;
  regularPrice?: number | null;
  status?: string | null;
  isOutOfStock?: boolean | null;
  manageInventory?: boolean | null;
};
type Input = Scope &
  Details & {
    name?: string | null;
    desc?: string | null;
    type?: string | null;
    moreUrl?: string | null;
    allowQty?: boolean | null;
    measurementWithUnit?: string | null;
    categoryIds?: number[] | null;
  };
/**
 * Where Good and Input both have a field, the type from Good holds. The ids of campaign and store
 * are declared again as required, since a saved row has both.
 */
export type Product = Row &
  Good &
  Omit<Input, keyof Good | keyof Scope> & {
    campaignId: number;
    mediaIds: number[];
    stock?: number | null;
    badgeIds: number[];
    chargeIds: number[];
  };
export type OfProduct = Scope & { productId: number };

const store = 'campaignId: Int!, storeId: Int!';
/**
 * Goes into both the Product type and ProductInput, so a field added here can be read and written
 * at once. The price stays outside because only the input requires it.
 */
const common = `sku: String name: String desc: String regularPrice: Float status: String type: String
  moreUrl: String allowQty: Boolean measurementWithUnit: String isOutOfStock: Boolean manageInventory: Boolean`;

export const typeDefs = /* GraphQL */ `
  type Product {
    id: ID! price: Float ${common} stock: Int archivedAt: String message: String storeId: Int store: Store campaign: Campaign
    category: [ProductCategory!]! tags: [Tag!]! media: [Media!]!
  }
  ${pageOf('Product')}
  type ProductCharge { id: ID! charge: StoreCharge }
  ${pageOf('ProductCharge')}
  type StockChange { stock: Int product: Product }
  input ProductFilter { type: [String!] categoryId: Int archived: Boolean isOutOfStock: String status: String }
  input ProductInput { campaignId: Int! storeId: Int! id: Int price: Float! ${common} categoryIds: [Int] }
  input ProductStatusInput { status: String }
  input StockInput { stock: Int }
  extend type Query {
    products(${store}, page: Int!, perPage: Int!, search: String, filters: ProductFilter): ProductPage!
    product(${store}, id: Int!): Product
    productCharges(${store}, productId: Int!, page: Int, perPage: Int): ProductChargePage!
  }
  extend type Mutation {
    upsertProduct(input: ProductInput!): Product!
    deleteProduct(${store}, id: Int!, action: String!): Boolean
    updateProductStatusBatch(${store}, id: [Int]!, input: ProductStatusInput!): Boolean
    deleteProductBatch(${store}, id: [Int]!): Boolean
    reorderProduct(${store}, ids: [Int]): ProductPage!
    toggleProductTag(${store}, productId: Int!, tagId: Int): Boolean
    toggleProductCharge(${store}, productId: Int!, chargeId: Int!): Boolean
    updateStock(${store}, productId: Int!, input: StockInput!): StockChange!
  }
`;

/** What has nothing yet. */
export const bare = { mediaIds: [], badgeIds: [], chargeIds: [], attributeIds: [], choices: [] };

/** Some products are cheaper than they were, some are sold out, some aren't sold at present. One begins with a video. */
export function createData(data: Data) {
  /** A variant may have a picture of its product. */
  const kept = new Map<Blob, number>();
  // The Map compares Blobs by identity, so a picture is shared only if product and variant refer
  // to the same object. Two Blobs with equal bytes are kept twice.
  const keep = (campaignId: number, file: Blob) => {
    const id = kept.get(file) ?? keepFile(data, campaignId, file).id;
    kept.set(file, id);
    return id;
  };
  const rows = goods.map(({ badges, pictures, ...good }, index): Product => {
    // Stock is counted for variants and for most simple products. The others have null, which
    // means not counted and isn't the same as 0.
    const isCounted = good.type === 'variant' || (good.type === 'simple' && index % 7 !== 5);
    // Spreads the amounts from 0 to 42 in steps of 3: index 1 gives 21, index 2 gives 42, index 3
    // gives 18. Every fifteenth index gives 0, and only such a counted product is marked as sold
    // out below.
    const stock = isCounted ? ((index * 7) % 15) * 3 : null;
    return {
      ...bare,
      ...good,
      sku: isCounted ? `${good.name.slice(0, 3).toUpperCase()}-${good.id}` : null,
      regularPrice: index % 4 === 1 ? Math.round(good.price / 8) * 10 : null,
      status: index % 11 === 9 ? 'inactive' : 'active',
      allowQty: good.type === 'simple',
      manageInventory: isCounted,
      isOutOfStock: stock === 0,
      stock,
      mediaIds: pictures.map((file) => keep(good.campaignId, file)),
      badgeIds: demoBadges.flatMap(({ id, name }) => (badges.includes(name) ? [id] : [])),
      chargeIds: chargesOn(good).map(({ id }) => id),
    };
  });
  const film = keepLink(data, 1, 'https://www.youtube.com/watch?v=aqz-KE-bpKQ', 'video/mp4');
  // Needs a product whose name begins like this, or the start fails. Changing the list in place is
  // fine here, as map made a new one for each row.
  rows.find(({ name }) => name.startsWith('Repotting'))!.mediaIds.unshift(film.id);
  return { products: new Collection(rows, 'name', 'sku') };
}

declare module '../feature.ts' {
  interface Data {
    products: Collection<Product>;
  }
}

/**
 * The id is set after the spread because scope may carry an id of something else, such as that of
 * a content in upsertProductContent.
 */
export const productOf = ({ productId, ...scope }: OfProduct, { products }: Data) =>
  products.find({ ...scope, id: productId });

/**
 * Searches by productId alone and gives an empty list for a product without variants, or for a
 * variant itself.
 */
export const variantsOf = ({ id }: Row, { products }: Data) =>
  products.rows.filter(({ productId }) => productId === id);

/** These products with their variants. Nothing is changed when one of them is missing. */
const withVariants = (scope: Scope, ids: readonly number[], data: Data) =>
  ids.map((id) => data.products.find({ ...scope, id })).flatMap((product) => [product, ...variantsOf(product, data)]);

/** Puts an id into a list, or takes it out. */
export const toggle = (ids: number[], id: number) =>
  ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];

export function checkDetails({ price, status }: Partial<Details>) {
  // A missing price, 0 and NaN are all caught by the first test, negative ones by the second.
  if (!price || price < 0) throw invalid({ price: 'The price has to be above 0.' });
  // No status at all is accepted.
  if (status && !['active', 'inactive'].includes(status)) throw invalid({ status: 'This is not a status.' });
}

type Filter = {
  type?: string[];
  categoryId?: number | null;
  isOutOfStock?: string | null;
  status?: string | null;
};

export const operations = {
  products: (page: PageArguments & { filters?: Filter | null }, { data }: Context) => {
    // Each filter that is missing lets everything through, except that variants appear only when
    // type asks for them. The value of isOutOfStock is a text: '0' isn't empty, so it does filter,
    // and it matches products where the flag is false, as both become the number 0.
    const { type, categoryId, isOutOfStock, status } = page.filters ?? {};
    return data.products.page(
      page,
      (product) =>
        (type ? type.includes(product.type) : product.type !== 'variant') &&
        (!categoryId || product.categoryIds.includes(categoryId)) &&
        (!isOutOfStock || Number(isOutOfStock) === Number(product.isOutOfStock)) &&
        (!status || product.status === status),
    );
  },
  // Searches with a predicate, so an unknown id gives undefined, which the nullable field answers
  // with null.
  product: (scope: Scope, { data }: Context) => data.products.in(scope).find(({ id }) => id === scope.id),
  upsertProduct: ({ input: { name, categoryIds, ...input } }: { input: Input }, { data }: Context) => {
    if (!name?.trim()) throw invalid({ name: 'The name is required.' });
    checkDetails(input);
    if (!categoryIds?.length) throw invalid({ categoryIds: 'Choose a category.' });
    // The result isn't used. The call is there to fail on a category that the store doesn't have,
    // before anything is saved.
    for (const id of categoryIds) data.categories.find({ ...input, id });
    const shared = { name, categoryIds };
    // Spreading bare copies references, so new products may share its empty lists. Code that adds
    // to such a list has to replace it, as toggle does. The input comes after bare so that its
    // values win.
    if (!input.id) return data.products.save({ ...bare, ...input, ...shared, type: input.type ?? 'simple' });
    // Name and categories go to the product and its variants, so that they stay alike. The rest,
    // such as price and sku, goes to the one row with this id, and fields that weren't sent keep
    // their values.
    for (const product of withVariants(input, [Number(input.id)], data)) Object.assign(product, shared);
    return Object.assign(data.products.find(input), input);
  },
  deleteProduct: ({ action, ...scope }: Scope & { action: string }, { data }: Context) => {
    // The rows are gathered before the loop begins, so the variants are already known when the
    // action reaches their product.
    for (const { id } of withVariants(scope, [Number(scope.id)], data)) data.products.act({ ...scope, id, action });
    return true;
  },
  updateProductStatusBatch: (
    { id, input: { status = 'active' }, ...scope }: Omit<Scope, 'id'> & { id: number[]; input: { status?: string } },
    { data }: Context,
  ) => {
    // All ids are looked up before the first status is set, so an unknown one leaves every product
    // as it was. Variants aren't included unless their own ids are sent.
    for (const product of id.map((one) => data.products.find({ ...scope, id: one }))) product.status = status;
    return true;
  },
  deleteProductBatch: ({ id, ...scope }: Omit<Scope, 'id'> & { id: number[] }, { data }: Context) => {
    for (const product of withVariants(scope, id, data)) data.products.delete({ ...scope, id: product.id });
    return true;
  },
  reorderProduct: (order: Scope & { ids: number[] }, { data }: Context) => {
    data.products.reorder(order);
    return data.products.page(order);
  },
  toggleProductTag: ({ tagId, ...scope }: OfProduct & { tagId: number }, { data }: Context) => {
    const product = productOf(scope, data);
    // The tag is looked up first, so an unknown id isn't put into the list. With [3, 5], tag 5
    // leaves [3], and a second call puts it back at the end.
    product.badgeIds = toggle(product.badgeIds, data.tags.find({ ...scope, id: tagId }).id);
    return true;
  },
  productCharges: (scope: PageArguments & OfProduct, { data }: Context) => {
    const { chargeIds } = productOf(scope, data);
    const page = data.storeCharges.page(scope, ({ id }) => chargeIds.includes(id));
    // Each charge is wrapped as the schema wants it and lends its id to the wrapper. The other
    // values of the page stay as they are.
    return { ...page, data: page.data.map((charge) => ({ id: charge.id, charge })) };
  },
  toggleProductCharge: ({ chargeId, ...scope }: OfProduct & { chargeId: number }, { data }: Context) => {
    const product = productOf(scope, data);
    product.chargeIds = toggle(product.chargeIds, data.storeCharges.find({ ...scope, id: chargeId }).id);
    return true;
  },
  /** Adds to the stock, or takes from it. */
  updateStock: (
    { input: { stock }, ...scope }: OfProduct & { input: { stock?: number | null } },
    { data }: Context,
  ) => {
    // Only a missing number is refused; 0 is a valid change.
    if (stock == null) throw invalid({ stock: 'By how much does the stock change?' });
    const product = productOf(scope, data);
    // The stock shown for such a product is the sum of its variants, so a number saved on its own
    // row would never appear.
    if (product.type === 'variable') throw new GraphQLError('Change the stock of its variants.');
    // The input is a difference, not the new amount: 12 and -3 give 9, and null counts as 0. The
    // stock in the answer is that difference as well, while the product in it carries the new
    // amount.
    product.stock = (product.stock ?? 0) + stock;
    return { stock, product };
  },
};

export const rights = {
  upsertProduct: 'PRODUCT',
  deleteProduct: 'PRODUCT',
  updateProductStatusBatch: 'PRODUCT',
  deleteProductBatch: 'PRODUCT',
  reorderProduct: 'PRODUCT',
  toggleProductTag: 'BADGE',
  toggleProductCharge: 'PRODUCT_CHARGE',
  updateStock: 'INVENTORY',
};

/**
 * Keeps the order of mediaIds and drops ids that no longer lead to media, since the schema allows
 * no nulls in the list.
 */
export const mediaOfProduct = ({ campaignId, mediaIds }: Product, _: unknown, { data }: Context) =>
  mediaIds.flatMap((id) => mediaOf(data, campaignId, id) ?? []);

export const fields = {
  Product: {
    store: ({ storeId, campaignId }: Product, _: unknown, { data }: Context) =>
      data.stores.find({ campaignId, id: storeId }),
    campaign: ({ campaignId }: Product, _: unknown, { data }: Context) => data.businesses.find({ id: campaignId }),
    // Follows the order of categoryIds and skips categories that are gone. The tags below come in
    // the order of the tag list instead.
    category: ({ categoryIds }: Product, _: unknown, { data }: Context) =>
      categoryIds.flatMap((id) => data.categories.rows.find((category) => category.id === id) ?? []),
    tags: ({ badgeIds }: Product, _: unknown, { data }: Context) =>
      data.tags.rows.filter(({ id }) => badgeIds.includes(id)),
    media: mediaOfProduct,
    /** That of a product with variants is what there is of them all. */
    stock: (product: Product, _: unknown, { data }: Context) => {
      if (product.type !== 'variable') return product.stock;
      // Variants that aren't counted are skipped: 12, null and 3 make 15. If none is counted the
      // result is null, not 0, which would read as sold out.
      const stocks = variantsOf(product, data).flatMap(({ stock }) => stock ?? []);
      return stocks.length ? stocks.reduce((sum, stock) => sum + stock) : null;
    },
    message: ({ id, campaignId, storeId, name, price, desc }: Product, _: unknown, context: Context) => {
      const { data } = context;
      const { currency } = data.stores.find({ campaignId, id: storeId });
      // Without the minimum, 20 dollars would read $20.00 and not $20. The currency of the store
      // has to be a valid code, or the formatting throws.
      const amount = price.toLocaleString('en', { style: 'currency', currency, minimumFractionDigits: 0 });
      const link = `${urlOf(data.businesses.find({ id: campaignId }), context)}/product/${id}`;
      // A product without a description gets no empty line.
      return [`*${name}*`, amount, desc, link].filter(Boolean).join('\n');
    },
  },
};
