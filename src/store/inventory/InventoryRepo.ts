import { map } from 'rxjs';
import type { ListRequest } from '../../base/ListRequest.ts';
import { News } from '../../base/News.ts';
import { list, mapper, needed, number, pagedRecord, part, record } from '../../base/records.ts';
import { pictureOf } from '../../common/Media.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE, type ValuesOf } from '../../graphql/operations.ts';
import {
  ProductGraphQlEntity,
  toProductFilter,
  VariantsGraphQlEntity,
  type AppliedProductFilter,
} from '../product/Product.ts';
import { ProductRepo } from '../product/ProductRepo.ts';
import { STORE } from '../Store.ts';

const InventoryProductGraphQlEntity = record({
  ...part(ProductGraphQlEntity, 'id', 'name', 'sku', 'isOutOfStock', 'stock', 'type').fields,
  media: list(pictureOf('id size { _100x100 }')),
  variant: {
    ...part(VariantsGraphQlEntity, 'attributes'),
    selection: 'attributes { attribute { name uiElement } option { label value } }',
  },
});
const InventoryProductGraphQlEntityMapper = mapper(
  InventoryProductGraphQlEntity,
  ({ variant: { attributes }, ...product }) => ({ ...product, attributes }),
);

/** What can be counted: a simple product, or a variant with the options in which it is made. */
export type InventoryProduct = ReturnType<typeof InventoryProductGraphQlEntityMapper.map>;

/** How much of each product there is. Products with variants are counted variant by variant. */
export class InventoryRepo extends GraphQlSource {
  override readonly changes = this.login.get(ProductRepo).changes;
  readonly #news = this.login.get(News);
  readonly #products = this.asks(
    'products',
    {
      ...STORE,
      ...PAGE,
      search: 'String',
      filters: {
        archived: 'Boolean',
        categoryId: '= null',
        type: '= ["simple", "variant"]',
        isOutOfStock: 'String',
        status: 'String',
      },
    },
    pagedRecord(InventoryProductGraphQlEntityMapper),
  );

  getInventory = ({ filters, ...request }: ValuesOf<typeof STORE> & ListRequest<AppliedProductFilter>) =>
    this.#products({ ...request, filters: toProductFilter(filters) });

  readonly #updateStock = this.sends(
    'updateStock',
    { ...STORE, productId: 'Int!', input: { stock: 'Int!' } },
    mapper(needed(record({ product: record({ stock: number }) })), ({ product }) => product),
    { shown: 'after' },
  );

  /**
   * Adds to the stock of a product or variant, or takes from it. Tells how much there is now, or nothing when a later change
   * was answered before.
   */
  updateStock = (change: ValuesOf<typeof STORE> & { productId: string; input: { stock: number } }) =>
    this.#news
      .stamped(this.#updateStock(change))
      .pipe(map((product) => (this.#news.isStale(product) ? undefined : product.stock)));
}
