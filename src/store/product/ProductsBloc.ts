/*
 * Ties the general list logic to the product calls of one store. The `main` that is handed in
 * holds the filter, and several of these blocs may share one, as those of the category tabs do.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import type { ListMainBloc } from '../../base/ListMainBloc.ts';
import type { ProductCategory } from '../category/ProductCategory.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import type { AppliedProductFilter, Product } from './Product.ts';
import { ProductRepo } from './ProductRepo.ts';

/** The products of a store, or of one of its categories, in which they have an order. */
export class ProductsBloc extends ListBloc<Product, AppliedProductFilter> {
  constructor(
    login: LoginModule,
    storeData: StoreData,
    main: ListMainBloc<AppliedProductFilter>,
    category?: ProductCategory,
  ) {
    const products = login.get(ProductRepo);
    const store = storeVariables(storeData);
    super(login, {
      main,
      kind: 'PRODUCT',
      // `category` stands last, so that nothing in the request can replace it. Without one the
      // repo sends `categoryId` 0.
      load: (request) => products.getProducts({ ...store, ...request, category }),
      find: ({ id }) => products.getProductDetail({ ...store, id }),
      reorder: category && ((order) => products.reorderProduct({ ...store, ...order })),
    });
    this.hears('INVENTORY', this.follow);
  }
}
