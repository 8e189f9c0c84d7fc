import { defer, map, switchMap } from 'rxjs';
import type { ListRequest } from '../../base/ListRequest.ts';
import {
  done,
  list,
  mapper,
  needed,
  number,
  numberText,
  pagedRecord,
  part,
  readableList,
  record,
  toInt,
  total,
} from '../../base/records.ts';
import { convertToBase64 } from '../../common/AppUtils.ts';
import type { Media } from '../../common/Media.ts';
import { MediaRepo } from '../../common/MediaRepo.ts';
import { GraphQlSource, UPLOAD_SECONDS } from '../../graphql/GraphQlSource.ts';
import { PAGE, type ValuesOf } from '../../graphql/operations.ts';
import { AttributeEntity, type Attribute } from '../attributes/Attribute.ts';
import { STORE } from '../Store.ts';
import {
  ProductContentGraphQlEntity,
  ProductDetailGraphQlEntityMapper,
  ProductGraphQlEntity,
  ProductGraphQlEntityMapper,
  ProductMediaGraphQlEntityMapper,
  toProductFilter,
  VariantsGraphQlEntityMapper,
  type AppliedProductFilter,
  type Variants,
} from './Product.ts';

const ITEM = { ...STORE, id: 'Int!' } as const;
const PRODUCT = { ...STORE, productId: 'Int!' } as const;
type OfProduct = ValuesOf<typeof PRODUCT>;

/** What the forms of a product and of a variant have in common. */
const DETAILS = {
  sku: 'String',
  price: 'Float!',
  regularPrice: 'Float',
  status: 'String',
  isOutOfStock: 'Boolean',
  manageInventory: 'Boolean',
} as const;
const PRODUCT_INPUT = {
  ...STORE,
  ...DETAILS,
  id: 'Int',
  name: 'String',
  desc: 'String',
  categoryIds: '[Int]',
  moreUrl: 'String',
  allowQty: 'Boolean',
  type: 'String',
  measurementWithUnit: 'String',
} as const;

type WithId = { readonly id: string };
type GetProductsRequest = ListRequest<AppliedProductFilter> &
  ValuesOf<typeof STORE> & {
    /** Without one, all products are listed. */
    category?: WithId;
  };
type AddProductRequest = Omit<ValuesOf<typeof PRODUCT_INPUT>, 'categoryIds'> & { categories: readonly WithId[] };
type AddProductVariantRequest = OfProduct & {
  /** What is changed; there is none while a new variant is made. */
  variant?: WithId & Partial<Variants>;
  media: Media | null;
  attributes: readonly { attribute: WithId; option: WithId }[];
  details: ValuesOf<typeof DETAILS>;
};

/** A regular price of 0 is none. */
const orNone = <Price>(price: Price) => (Number(price) === 0 ? null : price);

const ProductsGraphQlResponse = pagedRecord(ProductGraphQlEntityMapper);
/** A file may be gone while it is still listed. */
const ProductMedia = mapper(record({ media: needed(ProductMediaGraphQlEntityMapper) }), ({ media }) => media);
const Id = mapper(record({ id: numberText }), ({ id }) => id);
const AssignedAttributes = record({
  productAssignedAttributes: record({ data: list(AttributeEntity) }),
  product: record({ variantCount: number }),
});

/** The attributes by which the variants of a product differ, and how many variants there are. */
export type ProductAssignedAttributeData = {
  readonly attributes: readonly Attribute[];
  readonly variantCount: number | null;
};

/** The products of a store, with all that belongs to one. */
export class ProductRepo extends GraphQlSource {
  readonly #media = this.login.get(MediaRepo);
  readonly #products = this.asks(
    'products',
    {
      ...STORE,
      ...PAGE,
      search: 'String',
      filters: [
        'ProductFilter',
        { archived: 'Boolean', isOutOfStock: 'String?', status: 'String?', categoryId: 'Int' },
      ],
    },
    ProductsGraphQlResponse,
  );
  readonly #upsert = this.sends('upsertProduct', { input: PRODUCT_INPUT }, needed(ProductGraphQlEntityMapper));
  readonly #addImage = this.sends(
    'upsertProductMedia',
    { ...PRODUCT, input: { base64: 'String', name: 'String' } },
    ProductMedia,
    { seconds: UPLOAD_SECONDS, makesNew: true },
  );
  readonly #upsertVariant = this.sends(
    'upsertProductVariant',
    {
      ...PRODUCT,
      input: {
        ...DETAILS,
        variantId: 'Int?',
        mediaIds: '[Int]',
        attributeInput: '[ProductVariantAttributeInput]',
      },
    },
    done,
  );

  getProducts = ({ filters, category, ...request }: GetProductsRequest) =>
    this.#products({ ...request, filters: { ...toProductFilter(filters), categoryId: category?.id ?? 0 } });
  getOrderProducts = this.asks('products', { ...STORE, ...PAGE, search: 'String' }, ProductsGraphQlResponse);
  getProductDetail = this.asks('product', ITEM, needed(ProductGraphQlEntityMapper));
  getProductDetails = this.asks('product', ITEM, needed(ProductDetailGraphQlEntityMapper));
  addProduct = ({ categories, sku, regularPrice, type, measurementWithUnit, ...product }: AddProductRequest) =>
    this.#upsert({
      input: {
        ...product,
        sku: sku || null,
        regularPrice: orNone(regularPrice),
        type: type || null,
        measurementWithUnit: measurementWithUnit || null,
        categoryIds: categories.flatMap(({ id }) => (id ? [id] : [])),
      },
    });
  deleteProduct = this.sends('deleteProduct', { ...ITEM, action: 'String!' }, done);
  updateProductStatusBatch = this.sends(
    'updateProductStatusBatch',
    { ...STORE, id: '[Int]!', input: { status: 'String' } },
    done,
  );
  deleteProductBatch = this.sends('deleteProductBatch', { ...STORE, id: '[Int]!' }, done);
  reorderProduct = this.sends('reorderProduct', { ...STORE, ids: '[Int]' }, total);

  getProductImages = this.asks('productMedias', { ...PRODUCT, ...PAGE }, pagedRecord(ProductMedia, readableList));
  addProductImage = ({ file, name, ...product }: OfProduct & { file: File; name: string }) =>
    defer(() => convertToBase64(file)).pipe(
      switchMap((base64) => this.#addImage({ ...product, input: { base64: `data:image/png;base64,${base64}`, name } })),
    );
  addProductVideo = this.sends(
    'upsertProductMedia',
    { ...PRODUCT, input: { url: 'String', name: '= ""' } },
    ProductMedia,
    { makesNew: true },
  );
  deletePicture = (media: Media) => this.follows(this.#media.deletePicture(media));
  reorderProductImage = this.sends('reorderProductMedia', { ...PRODUCT, ids: '[Int]' }, done);

  getProductVariants = this.asks('productVariants', { ...PRODUCT, ...PAGE }, pagedRecord(VariantsGraphQlEntityMapper));
  getProductVariantDetails = this.asks(
    'productVariant',
    { ...STORE, variantId: 'Int!' },
    needed(VariantsGraphQlEntityMapper),
  );
  uploadPicture = (media: Media | null) => this.#media.uploadPicture(media, 'product');
  /** A new picture is uploaded first. The service doesn't tell the id of a new variant. */
  addProductVariant = ({ variant, media, attributes, details, ...product }: AddProductVariantRequest) => {
    const withoutPicture = variant?.media ? [-1] : []; // how the service is told to take the old one away
    const attributeInput = attributes.map(({ attribute, option }) => ({
      attributeId: toInt(attribute.id),
      optionId: toInt(option.id), // somebody may have deleted it
    }));
    return this.uploadPicture(media).pipe(
      switchMap((picture) =>
        this.#upsertVariant({
          ...product,
          input: {
            ...details,
            sku: details.sku || null, // no two variants may have the same
            regularPrice: orNone(details.regularPrice),
            variantId: variant?.id,
            mediaIds: picture ? [picture.id] : withoutPicture,
            attributeInput,
          },
        }),
      ),
      map(() => ({ id: variant?.id ?? '' })),
    );
  };
  deleteProductVariant = this.sends('deleteProductVariant', ITEM, done);

  getProductAssignedAttributes = (product: OfProduct) =>
    this.queryAll(
      `query GetProductAssignedAttributes($campaignId: Int!, $storeId: Int!, $productId: Int!) {
        productAssignedAttributes(campaignId: $campaignId, storeId: $storeId, productId: $productId) {
          ${AssignedAttributes.fields.productAssignedAttributes.selection}
        }
        product(campaignId: $campaignId, storeId: $storeId, id: $productId) {
          ${AssignedAttributes.fields.product.selection}
        }
      }`,
      Object.fromEntries(Object.entries(product).map(([name, id]) => [name, Number(id)])),
      mapper(
        AssignedAttributes,
        ({ productAssignedAttributes: { data }, product: { variantCount } }): ProductAssignedAttributeData => ({
          attributes: data,
          variantCount,
        }),
      ),
    );
  /** Takes an attribute away if the product has it. One that is new to variants comes with the option of them all. */
  toggleProductAttribute = this.sends(
    'toggleProductAttribute',
    { ...PRODUCT, attributeId: 'Int!', optionId: 'Int' },
    done,
  );
  reorderProductAssignedAttribute = this.sends('reorderProductAssignedAttribute', { ...PRODUCT, ids: '[Int]' }, done);

  /** The ids of the badges that a product carries. */
  getProductBadges = this.asks(
    'product',
    ITEM,
    mapper(record({ tags: list(Id) }), ({ tags }) => tags),
  );
  /** Takes a badge away if the product has it. */
  assignBadgesToProduct = this.sends('toggleProductTag', { ...PRODUCT, tagId: 'Int' }, done, { shown: 'before' });

  /** The ids of the store's charges that a product has, all at once. */
  getProductCharges = this.asks(
    'productCharges',
    { ...PRODUCT, page: '= 1', perPage: '= -1' },
    mapper(record({ data: list(record({ charge: Id })) }), ({ data }) => data.map(({ charge }) => charge)),
  );
  /** Takes a charge away if the product has it. */
  toggleProductCharges = this.sends('toggleProductCharge', { ...PRODUCT, chargeId: 'Int!' }, done, { shown: 'before' });

  getProductContents = this.asks('productContents', { ...PRODUCT, ...PAGE }, pagedRecord(ProductContentGraphQlEntity));
  /** Uploads a file or thumbnail, whose id then goes out with the content. */
  addContentFile = (media: Media) => this.#media.uploadPicture(media, 'digital_product');
  addProductContent = this.sends(
    'upsertProductContent',
    {
      ...PRODUCT,
      id: 'Int',
      input: {
        name: 'String',
        description: 'String',
        isUrl: 'Boolean',
        url: 'String',
        thumbId: 'Int',
        fileId: 'Int',
      },
    },
    needed(part(ProductContentGraphQlEntity, 'id')),
  );
  deleteProductContent = this.sends('deleteProductContent', { ...PRODUCT, id: 'Int!' }, done);

  getSimpleProductStock = this.asks('product', ITEM, needed(part(ProductGraphQlEntity, 'id', 'stock', 'sku')));
}
