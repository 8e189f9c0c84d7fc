import { finalize, type Observable } from 'rxjs';
import type { LoginModule } from '../../../base/AppModule.ts';
import { uiStates } from '../../../base/BaseUiState.ts';
import { ListBloc } from '../../../base/ListBloc.ts';
import type { Media } from '../../../common/Media.ts';
import { storeVariables } from '../../Store.ts';
import type { ProductTabProps } from '../ProductDetailMainBloc.ts';
import { ProductRepo, ProductUiStateManager } from '../ProductRepo.ts';

/**
 * The pictures and videos of a product. They are loaded again after each change, wherever the user is by then, and also
 * when it failed: perhaps only its answer was lost.
 */
export class ProductImagesBloc extends ListBloc<Media, object> {
  readonly addImage: (file: File, name?: string) => Observable<Media>;
  readonly addVideo: (url: string) => Observable<Media>;
  readonly remove: (media: Media) => Observable<unknown>;
  /** What the tab waits for. */
  readonly changing = this.does(uiStates((change: Observable<unknown>) => change));

  constructor(login: LoginModule, { product, storeData, main }: ProductTabProps) {
    const owner = { ...storeVariables(storeData), productId: product.id };
    const { getProductImages, reorderProductImage } = login.get(ProductUiStateManager);
    super(main, {
      load: (request) => getProductImages({ ...owner, ...request }),
      reorder: (ids) => {
        main.onProductChanged();
        return reorderProductImage({ ...owner, ids });
      },
    });
    const { addProductImage, addProductVideo, deletePicture } = login.get(ProductRepo);
    const followed = <T>(change: Observable<T>) =>
      change.pipe(
        finalize(() => {
          this.reload();
          main.onProductChanged();
        }),
      );
    this.addImage = (file, name = '') => followed(addProductImage({ ...owner, file, name }));
    this.addVideo = (url) => followed(addProductVideo({ ...owner, input: { url } }));
    this.remove = (media) => followed(deletePicture(media));
  }
}
