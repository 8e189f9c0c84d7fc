import type { StoreData } from '../Store.ts';
import type { ProductPartialData } from './Product.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const ProductDetailsPage = (_props: {
  storeData: StoreData;
  productPartialData: ProductPartialData;
  close: Close<boolean>;
}) => <PlaceholderPage title="products" />;
