/*
 * Lets a product come in variants, which are themselves rows of products, with the type "variant"
 * and a productId. The attributeIds of the product say what a variant must choose, and its choices
 * pair each attribute with an option. Saving a variant and toggling an attribute keep the two
 * lists in step, so an attribute of the product has a choice in each variant. The fields at the
 * end turn these ids into attributes and options for clients.
 */
import { GraphQLError } from 'graphql';
import { pageOf, reordered, type PageArguments, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import type { Choice } from './attributes.ts';
import {
  bare,
  checkDetails,
  mediaOfProduct,
  productOf,
  toggle,
  variantsOf,
  type OfProduct,
  type Product,
} from './products.ts';

/**
 * The arguments that the queries and mutations here share.
 */
const store = 'campaignId: Int!, storeId: Int!';
const common = `sku: String price: Float regularPrice: Float status: String isOutOfStock: Boolean manageInventory: Boolean`;

export const typeDefs = /* GraphQL */ `
  type ProductVariantAttribute {
    attribute: ProductAttribute
    option: ProductAttributeOption
    name: String
    value: String
  }
  type ProductVariant { id: ID! ${common} stock: Int media: [Media!]! attributes: [ProductVariantAttribute!]! }
  ${pageOf('ProductVariant')}
  type AssignedProductAttribute { attribute: ProductAttribute options: [ProductAttributeOption!]! }
  type AssignedProductAttributes { data: [ProductAttribute!]! }
  input ProductVariantAttributeInput { attributeId: Int! optionId: Int }
  input ProductVariantInput {
    variantId: Int ${common} mediaIds: [Int] attributeInput: [ProductVariantAttributeInput]
  }
  extend type Product {
    variantCount: Int
    variants: [ProductVariant!]!
    """
    What the row of a variant shows besides what all products have.
    """
    variant: ProductVariant
    attributes: [AssignedProductAttribute!]!
  }
  extend type Query {
    productVariants(${store}, productId: Int!, page: Int!, perPage: Int!): ProductVariantPage!
    productVariant(${store}, variantId: Int!): ProductVariant!
    productAssignedAttributes(${store}, productId: Int!): AssignedProductAttributes!
  }
  extend type Mutation {
    upsertProductVariant(${store}, productId: Int!, input: ProductVariantInput!): Boolean
    deleteProductVariant(${store}, id: Int!): Boolean
    toggleProductAttribute(${store}, productId: Int!, attributeId: Int!, optionId: Int): Boolean
    reorderProductAssignedAttribute(${store}, productId: Int!, ids: [Int]): Boolean
  }
`;

/**
 * Without a variantId, or with null, a new variant is made. The other optional parts fall back to
 * what the variant has already.
 */
type Input = Partial<Pick<Product, 'sku' | 'regularPrice' | 'status' | 'isOutOfStock' | 'manageInventory'>> & {
  variantId?: number | null;
  price: number;
  mediaIds?: number[] | null;
  attributeInput?: Choice[] | null;
};

/**
 * The result follows the order of attributeIds and not that of the rows, which is what makes
 * reordering visible. An id without an attribute is dropped, since flatMap leaves out the empty
 * list.
 */
const attributesOf = ({ attributeIds }: Product, { attributes }: Data) =>
  attributeIds.flatMap((id) => attributes.rows.find((attribute) => attribute.id === id) ?? []);

export const operations = {
  productVariants: ({ productId, ...page }: PageArguments & OfProduct, { data }: Context) =>
    data.products.page(page, (variant) => variant.productId === productId),
  productVariant: ({ variantId, ...scope }: Scope & { variantId: number }, { data }: Context) =>
    data.products.find({ ...scope, id: variantId }),
  // Everything that can be refused is tested first, and the row is saved as the last step, so a
  // refused input changes nothing.
  upsertProductVariant: ({ productId, input, ...scope }: OfProduct & { input: Input }, { data }: Context) => {
    const { variantId, attributeInput, mediaIds, ...details } = input;
    const product = productOf({ ...scope, productId }, data);
    const variants = variantsOf(product, data);
    // Searched only among the variants of this product; the id of a variant of another product
    // counts as one that no longer exists.
    const old = variantId ? variants.find(({ id }) => id === variantId) : undefined;
    if (variantId && !old) throw new GraphQLError('This item no longer exists');
    checkDetails(details);
    // A change that doesn't mention attributes keeps the old choices. A new variant without any
    // ends up with an empty list, which is refused below.
    const choices = attributeInput ?? old?.choices ?? [];
    // The result isn't used; the lookup is there to fail for an option outside this store.
    for (const { optionId } of choices) if (optionId !== null) data.attributeOptions.find({ ...scope, id: optionId });
    // The length needs its own test, because every is true for an empty list. So a product without
    // attributes can't have variants.
    if (
      !product.attributeIds.length ||
      !product.attributeIds.every((id) => choices.some(({ attributeId }) => attributeId === id))
    )
      throw invalid({ attributeInput: 'Choose an option of each attribute.' });
    // The order of the choices doesn't matter: options 3 and 7 clash with another variant that has
    // 7 and 3. The variant being changed is left out, or saving it unchanged would clash with
    // itself.
    const isTaken = variants.some(
      (other) =>
        other !== old && choices.every(({ optionId }) => other.choices.some((choice) => choice.optionId === optionId)),
    );
    if (isTaken) throw invalid({ attributeInput: 'There is such a variant already.' });
    // Variants without an SKU don't clash with each other. Only those of the same product are
    // compared.
    if (variants.some((other) => other !== old && other.sku != null && other.sku === details.sku))
      throw invalid({ sku: 'Another variant has this SKU.' });
    const { name, categoryIds } = product;
    // Later parts replace earlier ones. An old variant is the base of its own change, while a new
    // one starts from bare with the name and categories of the product. Missing or null mediaIds
    // keep the media, but an empty list is truthy and removes them.
    data.products.save({
      ...(old ?? { ...bare, type: 'variant', productId, name, categoryIds }),
      ...details,
      ...scope,
      choices,
      ...(mediaIds && { mediaIds }),
    });
    return true;
  },
  deleteProductVariant: (scope: Scope, { data }: Context) => data.products.delete(scope),
  /** Variants that there are already need an option of a new attribute, and keep those that they have. */
  toggleProductAttribute: ({ attributeId, optionId, ...scope }: OfProduct & Choice, { data }: Context) => {
    const product = productOf(scope, data);
    const variants = variantsOf(product, data);
    data.attributes.find({ ...scope, id: attributeId });
    // With variants an attribute can only be added, since taking one away could leave two variants
    // with the same choices. Without variants the optionId isn't used.
    if (variants.length) {
      if (product.attributeIds.includes(attributeId))
        throw new GraphQLError('There are variants that need this. Delete them first.');
      data.attributeOptions.find({ ...scope, id: optionId });
      // Each variant gets the same option, so those that differed before still differ. With
      // attribute 2 and option 9, a variant with the choice of option 4 for attribute 1 then has
      // both pairs.
      for (const variant of variants) variant.choices = [...variant.choices, { attributeId, optionId }];
    }
    // Comes after the lookups, so a wrong attribute or option leaves the product as it was.
    product.attributeIds = toggle(product.attributeIds, attributeId);
    return true;
  },
  reorderProductAssignedAttribute: ({ ids, ...scope }: OfProduct & { ids: number[] }, { data }: Context) => {
    const product = productOf(scope, data);
    product.attributeIds = reordered(product.attributeIds, ids);
    return true;
  },
  productAssignedAttributes: (scope: OfProduct, { data }: Context) => ({
    data: attributesOf(productOf(scope, data), data),
  }),
};

export const rights = {
  upsertProductVariant: 'PRODUCT_VARIANT',
  deleteProductVariant: 'PRODUCT_VARIANT',
  toggleProductAttribute: 'PRODUCT_ATTRIBUTE',
  reorderProductAssignedAttribute: 'PRODUCT_ATTRIBUTE',
};

export const fields = {
  Product: {
    variants: (product: Product, _: unknown, { data }: Context) => variantsOf(product, data),
    variantCount: (product: Product, _: unknown, { data }: Context) => variantsOf(product, data).length,
    // Products and their variants are rows of the same type; this is null for those that aren't
    // variants.
    variant: (product: Product) => (product.type === 'variant' ? product : null),
    /** Only the options that the product is made in. */
    attributes: (product: Product, _: unknown, { data }: Context) => {
      // The set holds each option once, however many variants share it. A product without variants
      // still lists its attributes, but with no options.
      const used = new Set(variantsOf(product, data).flatMap(({ choices }) => choices.map(({ optionId }) => optionId)));
      return attributesOf(product, data).map((attribute) => ({
        attribute,
        options: data.attributeOptions.rows.filter(
          ({ id, attributeId }) => attributeId === attribute.id && used.has(id),
        ),
      }));
    },
  },
  ProductVariant: {
    media: mediaOfProduct,
    attributes: ({ choices }: Product, _: unknown, { data }: Context) =>
      choices.map(({ attributeId, optionId }) => {
        // The attribute has to exist, as its name is read without a test. An option that isn't
        // found only leaves option and value empty.
        const attribute = data.attributes.rows.find(({ id }) => id === attributeId)!;
        const option = data.attributeOptions.rows.find(({ id }) => id === optionId);
        return { attribute, option, name: attribute.name, value: option?.label };
      }),
  },
};
