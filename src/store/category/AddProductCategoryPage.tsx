import type { Changed } from '../../base/EditorBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';
import type { StoreData } from '../Store.ts';
import type { ProductCategory } from './ProductCategory.ts';

type Props = { storeData: StoreData; category?: ProductCategory; close: Close<Changed<ProductCategory>> };

export const AddProductCategoryPage = (_props: Props) => <PlaceholderPage title="categories" />;
