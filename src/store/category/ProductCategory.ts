/*
 * Defines the fields of a category and turns its media list into a single `media`, so that other
 * code needs no list handling: [a, b] becomes a, and an empty list becomes null through the
 * destructuring default.
 */
import { list, mapper, number, numberText, record, text } from '../../base/records.ts';
import { pictureOf } from '../../common/Media.ts';

export const ProductCategoryGraphQlEntity = record({
  id: numberText,
  name: text,
  status: text,
  archivedAt: text,
  media: list(pictureOf('id url mimetype size { _200x200 }')),
  categoryStatistics: record({
    productCount: number,
    activeProductCount: number,
    inactiveProductCount: number,
    outOfStockProductCount: number,
  }),
});

/** A category has one picture or none. */
export const ProductCategoryGraphQlEntityMapper = mapper(
  ProductCategoryGraphQlEntity,
  ({ media: [media = null], ...category }) => ({ ...category, media }),
);

/** A shelf of the store. */
export type ProductCategory = ReturnType<typeof ProductCategoryGraphQlEntityMapper.map>;
