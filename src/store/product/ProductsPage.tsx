import type { StoreData } from '../Store.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const ProductsPage = (_props: { storeData: StoreData; close: Close<boolean> }) => (
  <PlaceholderPage title="products" />
);
