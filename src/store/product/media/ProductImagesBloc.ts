import { catchError, defer, finalize, of, switchMap, tap, throwError, type Observable } from 'rxjs';
import { NoAnswerException } from '../../../base/AppException.ts';
import type { LoginModule } from '../../../base/AppModule.ts';
import { ListBloc } from '../../../base/ListBloc.ts';
import { without } from '../../../base/ListMainBloc.ts';
import type { Paged } from '../../../base/records.ts';
import type { Media } from '../../../common/Media.ts';
import { storeVariables } from '../../Store.ts';
import type { ProductTabProps } from '../tabs/ProductTabProps.ts';
import { ProductRepo } from '../ProductRepo.ts';

/** The pictures and videos of a product. Lists that show the first one wait for it after each change. */
export class ProductImagesBloc extends ListBloc<Media, object> {
  readonly addImage: (file: File, name?: string) => Observable<unknown>;
  readonly addVideo: (url: string) => Observable<unknown>;
  readonly remove: (media: Media) => Observable<unknown>;
  /** What the tab waits for. */
  readonly changing = this.does((change: Observable<unknown>) => change);

  constructor(login: LoginModule, { product, storeData, main }: ProductTabProps) {
    const owner = { ...storeVariables(storeData), productId: product.id };
    const { getProductImages, reorderProductImage } = login.get(ProductRepo);
    super(login, {
      main,
      load: (request) => getProductImages({ ...owner, ...request }),
      reorder: (order) => followed(reorderProductImage({ ...owner, ...order })),
    });
    const { addProductImage, addProductVideo, deletePicture, getProductImages: getAll } = login.get(ProductRepo);
    const tellOfProduct = () => this.tell({ kind: 'PRODUCT', ids: [product.id], done: 'saved' });
    const followed = <T>(change: Observable<T>) =>
      defer(() => {
        tellOfProduct();
        return change.pipe(finalize(tellOfProduct));
      });
    const addOnce = once(() => getAll({ ...owner, page: 1, perPage: -1 }));
    this.addImage = (file, name = '') => followed(addOnce(file, addProductImage({ ...owner, file, name })));
    this.addVideo = (url) => followed(addOnce(url, addProductVideo({ ...owner, input: { url } })));
    this.remove = (media) =>
      followed(deletePicture(media).pipe(tap(() => this.follow({ ids: [media.id], done: 'delete' }))));
  }
}

/**
 * Adds something that must not be there twice. When its answer is lost, what there is tells whether it has arrived: at
 * once, and again before the next try.
 */
function once(getAll: () => Observable<Paged<Media>>) {
  /** The ids that were there before a file or link was sent of which nothing was heard. */
  const before = new Map<File | string, readonly string[]>();
  const answered = new Set<string>();
  const end = (sent: File | string, id: string) => {
    answered.add(id);
    before.delete(sent);
  };
  const unlessArrived = (sent: File | string, next: (ids: readonly string[]) => Observable<unknown>) =>
    getAll().pipe(
      switchMap(({ items }) => {
        const ids = items.map(({ id }) => id);
        const [arrived] = without(ids, [...(before.get(sent) ?? ids), ...answered]);
        if (!arrived) return next(ids);
        end(sent, arrived);
        return of(true);
      }),
    );
  return (sent: File | string, add: Observable<Media>) =>
    unlessArrived(sent, (ids) =>
      add.pipe(
        tap(({ id }) => end(sent, id)),
        catchError((error: unknown) => {
          const fail = () => throwError(() => error);
          if (!(error instanceof NoAnswerException)) return fail();
          if (!before.has(sent)) before.set(sent, ids);
          return unlessArrived(sent, fail).pipe(catchError(fail));
        }),
      ),
    );
}
