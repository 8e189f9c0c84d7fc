import type { Changed } from '../../base/EditorBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';
import type { ProductCategory } from '../category/ProductCategory.ts';
import type { StoreData } from '../Store.ts';
import type { Product, ProductType } from './Product.ts';

type Props = { storeData: StoreData; type: ProductType; category?: ProductCategory; close: Close<Changed<Product>> };

/** Makes a new product. It isn't built yet. */
export const AddProductPage = (_props: Props) => <PlaceholderPage title="add_product" />;
