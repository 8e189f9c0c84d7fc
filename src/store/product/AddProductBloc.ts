/*
 * Configures the general editor for products: how one is loaded, turned into form values, checked,
 * saved and moved. The repository does the requests, while the details module supplies the values
 * and checks that variants use as well. After construction two listeners on the form's own values
 * keep the price check and the measurement in step with other fields.
 */
import { distinctUntilChanged, filter, map, of, skip } from 'rxjs';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import { News } from '../../base/News.ts';
import type { ProductCategory } from '../category/ProductCategory.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { changedPrices, detailChecks, detailsOf } from './details.ts';
import type { Product } from './Product.ts';
import { ProductRepo } from './ProductRepo.ts';

/**
 * A new product allows many at a time, whereas an existing one whose allowQty is null counts as
 * not allowing it. The given category is used only if the product brings no list; an empty list
 * stays empty.
 */
const valuesOf = (product?: Product, category?: ProductCategory) => ({
  ...detailsOf(product),
  name: product?.name ?? '',
  categories: product?.categories ?? (category ? [category] : []),
  allowQty: product ? !!product.allowQty : true,
  measurementWithUnit: product?.measurementWithUnit ?? '',
  desc: product?.desc ?? '',
  moreUrl: product?.moreUrl ?? '',
});

const savedProperties = (product: Product) => ({
  'Product Allow Multiple Quantity in Cart': product.allowQty ?? '',
  'Product Description': product.desc,
  'Product Link for more details': product.moreUrl,
  'Product Measurement': product.measurementWithUnit,
  'Product Out of Stock': product.isOutOfStock ?? '',
  'Product Price': product.price,
  'Product Regular Price': product.regularPrice ?? '',
  'Product SKU': product.sku,
  'Product Status': product.status,
  'Product Manage Inventory': product.manageInventory ?? false,
});

type Given = {
  storeData: StoreData;
  /** What is edited; there is none while a new product is made. */
  product?: Product;
  type: string;
  /** The one that a new product begins with. */
  category?: ProductCategory;
};

/** Makes a product, or changes, archives and deletes the given one. */
export class AddProductBloc extends EditorBloc<Product, ReturnType<typeof valuesOf>> {
  readonly type: string;

  constructor(login: LoginModule, { storeData, product, type, category }: Given) {
    const store = storeVariables(storeData);
    const { addProduct, deleteProduct, getProductDetail } = login.get(ProductRepo);
    // Lets the first load answer with the product at hand, provided News agrees. Once it has been
    // handed out, later loads ask the service. Without a product there is no load at all.
    let isNew = true; // its page has just loaded it
    super(login, {
      item: product,
      load:
        product &&
        (() => {
          if (!isNew || !login.get(News).maySend(product)) return getProductDetail({ ...store, id: product.id });
          isNew = false;
          return of(product);
        }),
      values: (edited) => valuesOf(edited, category),
      checks: {
        ...detailChecks,
        name: required('please_provide_valid_name'),
        categories: ({ length }) => (length ? undefined : 'product_validation_category'),
      },
      untrimmed: ['measurementWithUnit'],
      // The type and id come last, so no form value can override them. An undefined id means a new
      // product.
      save: (values, edited) => addProduct({ ...store, ...values, type, id: edited?.id }),
      move: ({ id }, action) => deleteProduct({ ...store, id, action }),
      kind: 'PRODUCT',
      // The detailed properties are added only if isSaved holds; otherwise just the id, name and
      // type are given.
      properties: (changed, isSaved) => ({
        'Product Id': changed.id,
        'Product Name': changed.name,
        'Product Type': changed.type,
        ...(isSaved && savedProperties(changed)),
      }),
    });
    this.type = type;
    this.listen(changedPrices(this.values), () => this.judge('price'));
    // What is sold one at a time isn't measured.
    const allowsMany = this.values.pipe(
      map(({ allowQty }) => allowQty),
      distinctUntilChanged(),
      skip(1),
    );
    // The skip above drops the first value seen, so a form that starts with allowQty false keeps
    // its measurement. Only a later change from true to false empties it, and switching back on
    // doesn't restore it.
    this.listen(allowsMany.pipe(filter((isOn) => !isOn)), () => this.set('measurementWithUnit', ''));
  }
}
