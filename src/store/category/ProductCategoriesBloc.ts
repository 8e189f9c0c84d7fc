/*
 * Connects the list of a store's product categories to its repo: loading and reordering both carry
 * the store's variables, and the list starts with `archived` null.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc, type ArchiveFilter } from '../../base/ListMainBloc.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { ProductCategoriesRepo } from './ProductCategoriesRepo.ts';
import type { ProductCategory } from './ProductCategory.ts';

export class ProductCategoriesBloc extends ListBloc<ProductCategory, ArchiveFilter> {
  constructor(login: LoginModule, storeData: StoreData) {
    const store = storeVariables(storeData);
    const { getProductCategories, reorderCategory } = login.get(ProductCategoriesRepo);
    super(login, {
      main: new ListMainBloc<ArchiveFilter>({ archived: null }, { searchEndsFilter: true }),
      kind: 'CATEGORY',
      // The request is spread last, so it would win over a store variable of the same name.
      load: (request) => getProductCategories({ ...store, ...request }),
      reorder: (order) => reorderCategory({ ...store, ...order }),
    });
  }
}
