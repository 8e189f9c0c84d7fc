import { map, shareReplay, switchMap, type Observable } from 'rxjs';
import { done, doneWithObject, needed, pagedRecord } from '../../base/records.ts';
import type { Media } from '../../common/Media.ts';
import { MediaRepo } from '../../common/MediaRepo.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE, type ValuesOf } from '../../graphql/operations.ts';
import { STORE } from '../Store.ts';
import { ProductCategoryGraphQlEntityMapper } from './ProductCategory.ts';

type AddProductCategoryRequest = ValuesOf<typeof STORE> & {
  /** A new category has none. */
  id?: string;
  name: string;
  status: string;
  media: Media | null;
  /** The picture that it had before. */
  old?: Media | null;
};

export class ProductCategoriesRepo extends GraphQlSource {
  readonly #media = this.login.get(MediaRepo);
  /** A save that is refused may be tried again without deleting a picture once more. */
  readonly #removals = new WeakMap<Media, Observable<Media>>();
  readonly #upsert = this.sends(
    'upsertProductCategory',
    { input: { ...STORE, id: 'Int?', name: 'String!', status: 'String!', mediaId: '[Int]' } },
    needed(ProductCategoryGraphQlEntityMapper),
  );

  getProductCategories = this.asks(
    'productCategories',
    { ...STORE, ...PAGE, search: 'String', filters: { archived: 'Boolean' } },
    pagedRecord(ProductCategoryGraphQlEntityMapper),
  );

  /** Uploads a new picture, and deletes one that was taken away: its id then still goes out with the category. */
  preparePicture = (media: Media | null, old?: Media | null): Observable<Media | null> =>
    old && !media ? this.#remove(old) : this.#media.uploadPicture(media, 'product_category');
  /** The picture is prepared first, unless it was already. */
  addProductCategory = ({ media, old, ...category }: AddProductCategoryRequest) =>
    this.preparePicture(media, old).pipe(
      switchMap((kept) => this.#upsert({ input: { ...category, mediaId: [kept?.id] } })),
    );
  moveProductCategory = this.sends('deleteProductCategory', { ...STORE, id: 'Int!', action: 'String!' }, done);
  reorderCategory = this.sends('reorderProductCategory', { ...STORE, ids: '[Int]' }, doneWithObject);

  #remove(media: Media) {
    const removal =
      this.#removals.get(media) ??
      this.follows(this.#media.deletePicture(media)).pipe(
        map(() => media),
        shareReplay(1),
      );
    this.#removals.set(media, removal);
    return removal;
  }
}
