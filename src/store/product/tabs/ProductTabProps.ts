import type { ListMainBloc } from '../../../base/ListMainBloc.ts';
import type { StoreData } from '../../Store.ts';
import type { Product } from '../Product.ts';

/**
 * What each tab of a product gets. The lists whose rows can be put into order take `main` as theirs: the page's app bar
 * switches its reorder mode.
 */
export type ProductTabProps = { product: Product; storeData: StoreData; main: ListMainBloc<object> };
