import { flag, list, mapper, number, numberText, part, record, text } from '../../base/records.ts';
import { pictureOf, type Media } from '../../common/Media.ts';
import { AttributeEntity, AttributeOptionEntity } from '../attributes/Attribute.ts';
import { BadgeGraphQlEntity } from '../badges/StoreBadges.ts';
import { ProductCategoryGraphQlEntity } from '../category/ProductCategory.ts';

/** A photo or a video. */
export const ProductMediaGraphQlEntityMapper = pictureOf('id url mimetype size { _200x200 _500x500 }');

const CategoryList = list(part(ProductCategoryGraphQlEntity, 'id', 'name'));

/** What every answer with a product has. The service needs the store for the decimals of the prices. */
export const ProductGraphQlEntity = record({
  id: numberText,
  sku: text,
  name: text,
  status: text,
  manageInventory: flag,
  price: number,
  type: text,
  regularPrice: number,
  measurementWithUnit: text,
  moreUrl: text,
  allowQty: flag,
  desc: text,
  archivedAt: text,
  isOutOfStock: flag,
  stock: number,
  tags: list(part(BadgeGraphQlEntity, 'name', 'status', 'color')),
  category: {
    ...CategoryList,
    /** A single category may come without a list around it. */
    fromJson: (json: unknown) => CategoryList.fromJson(Array.isArray(json) ? json : json && [json]),
  },
  media: list(ProductMediaGraphQlEntityMapper),
  store: record({ name: text }),
  campaign: record({ name: text }),
  variants: list(record({ id: numberText, price: number })),
  message: text,
  storeId: numberText,
});

/** A price of 0 is none. */
const withPrices = <Entity extends { price: number | null; regularPrice: number | null }>(entity: Entity) => ({
  ...entity,
  price: entity.price ?? 0,
  regularPrice: entity.regularPrice || null,
});

export const ProductGraphQlEntityMapper = mapper(ProductGraphQlEntity, ({ category, tags, ...product }) => ({
  ...withPrices(product),
  categories: category,
  badges: tags,
}));

/** What the store sells. */
export type Product = ReturnType<typeof ProductGraphQlEntityMapper.map>;

/** The service keeps the link of a video as a file of this type. */
export const isVideo = ({ mimetype }: Media) => mimetype === 'video/mp4';

/** A "variable" one is sold in variants. */
export type ProductType = 'simple' | 'variable' | 'digital';

export const VariantsGraphQlEntity = record({
  id: numberText,
  sku: text,
  price: number,
  stock: number,
  regularPrice: number,
  isOutOfStock: flag,
  status: text,
  manageInventory: flag,
  media: list(pictureOf('id url size { _100x100 }')),
  attributes: list(
    record({ attribute: part(AttributeEntity, 'id', 'name', 'uiElement'), option: AttributeOptionEntity }),
  ),
});

/** A variant has one picture or none. */
export const VariantsGraphQlEntityMapper = mapper(VariantsGraphQlEntity, ({ media: [media = null], ...variant }) => ({
  ...withPrices(variant),
  media,
}));

/** A product in one option of each of its attributes. It is ordered and counted by its own id, as a product is. */
export type Variants = ReturnType<typeof VariantsGraphQlEntityMapper.map>;

const ProductDetailGraphQlEntity = record({
  ...part(ProductGraphQlEntity, 'id', 'sku', 'name', 'status', 'manageInventory', 'price', 'type', 'regularPrice')
    .fields,
  /** With the options in which the product is made. */
  attributes: list(
    record({ attribute: part(AttributeEntity, 'id', 'name', 'uiElement'), options: list(AttributeOptionEntity) }),
  ),
  variants: list({
    ...VariantsGraphQlEntityMapper,
    selection: `id price isOutOfStock status manageInventory media { size { _200x200 } }
      attributes { attribute { id name } option { id label } }`,
  }),
});

export const ProductDetailGraphQlEntityMapper = mapper(ProductDetailGraphQlEntity, withPrices);

/** What has to be known of a product to add it to an order. */
export type ProductDetail = ReturnType<typeof ProductDetailGraphQlEntityMapper.map>;

const ContentFileGraphQlEntityMapper = pictureOf('id url mimetype size { _100x100 _200x200 }');

export const ProductContentGraphQlEntity = record({
  id: numberText,
  name: text,
  description: text,
  isUrl: flag,
  thumb: ContentFileGraphQlEntityMapper,
  file: ContentFileGraphQlEntityMapper,
});

/** What the buyer of a digital product gets: a link or a file, whose address is that of `file` either way. */
export type ProductContent = ReturnType<typeof ProductContentGraphQlEntity.fromJson>;

/** What a list of products is narrowed to: '' where nothing is chosen. "all" is a choice, though it leaves nothing out. */
export type AppliedProductFilter = {
  readonly archived: boolean;
  /** "0" for what is available, "1" for what is sold out. */
  readonly stock: string;
  readonly status: string;
};
export const noProductFilter: AppliedProductFilter = { archived: false, stock: '', status: '' };

/** The same as the service takes it. */
export const toProductFilter = ({ archived, stock, status }: AppliedProductFilter) => ({
  archived,
  isOutOfStock: stock === 'all' ? '' : stock,
  status: status === 'all' ? '' : status,
});
