import { catchError, map, of, switchMap, tap, type Observable } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { wrongAt } from '../../base/FormBloc.ts';
import type { Identified } from '../../base/ListRequest.ts';
import type { Loaded } from '../../base/Loaded.ts';
import type { Media } from '../../common/Media.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { changedPrices, detailChecks, detailsOf, savedDetails } from './details.ts';
import type { Product, Variants } from './Product.ts';
import { ProductRepo, type ProductAssignedAttributeData } from './ProductRepo.ts';

export type Given = {
  storeData: StoreData;
  product: Product;
  /** What is edited; there is none while a new variant is made. */
  variant?: Variants;
  /** Of each of these a new variant has an option. */
  attributes: Loaded<ProductAssignedAttributeData>;
};
type Edited = Identified & Partial<Variants>;

const valuesOf = (variant?: Edited) => ({
  ...detailsOf(variant),
  media: variant?.media ?? null,
  /** The ids of the options of a new variant, by those of their attributes. */
  attributeInput: {} as Readonly<Record<string, string>>,
});

/** Makes a variant of a product, or changes or deletes the given one. Its options stay as they are. */
export class AddProductVariantsBloc extends EditorBloc<Edited, ReturnType<typeof valuesOf>> {
  /** Deletes a picture, unless it is one of the product's own, too, or that can't be told. */
  readonly removePicture: (picture: Media) => Observable<unknown>;

  constructor(login: LoginModule, { storeData, product, variant, attributes }: Given) {
    const store = storeVariables(storeData);
    const ofProduct = { ...store, productId: product.id };
    const { addProductVariant, deleteProductVariant, getProductVariantDetails } = login.get(ProductRepo);
    const { deletePicture, getProductImages, uploadPicture } = login.get(ProductRepo);
    /** Others may have given the product an attribute since, or taken one away. */
    const optionsOf = (chosen: Readonly<Record<string, string>>) =>
      attributes.upToDate().pipe(
        map((now) =>
          now.attributes.map((attribute) => {
            const option = attribute.options.find(({ id }) => id === chosen[attribute.id]);
            if (!option) throw wrongAt('attributeInput', 'product_validation_attribute_option', login);
            return { attribute, option };
          }),
        ),
      );
    super(login, {
      kind: 'PRODUCT_VARIANT',
      load: variant && (() => getProductVariantDetails({ ...store, variantId: variant.id })),
      values: valuesOf,
      checks: detailChecks,
      prepares: ({ media }) => uploadPicture(media),
      save: ({ media, attributeInput, ...details }, edited) =>
        (edited ? of(edited.attributes ?? []) : optionsOf(attributeInput)).pipe(
          switchMap((options) =>
            addProductVariant({ ...ofProduct, variant: edited, media, attributes: options, details }),
          ),
        ),
      sent: (values) => ({ media: values.media, ...savedDetails(values) }),
      move: ({ id }) => deleteProductVariant({ ...store, id }),
    });
    this.listen(changedPrices(this.values), () => this.judge('price'));
    if (!variant) this.refetches(attributes); // the page that has loaded them is out of sight
    // The message about the product names its prices.
    this.outcomes.subscribe(() => this.tell({ kind: 'PRODUCT', ids: [product.id], done: 'saved' }));
    /** It is gone, whether or not the variant is saved after that. */
    const tellOfPicture = () =>
      this.tell({ kind: 'PRODUCT_VARIANT', ids: [variant!.id], done: 'saved', now: { media: null } });
    this.removePicture = (picture) =>
      getProductImages({ ...ofProduct, page: 1, perPage: -1 }).pipe(
        map(({ items }) => items.some(({ id }) => id === picture.id)),
        catchError(() => of(true)),
        switchMap((isShared) => (isShared ? of(true) : deletePicture(picture).pipe(tap(tellOfPicture)))),
      );
  }
}
