import type { StoreData } from '../store/Store.ts';
import type { Close } from '../toolkit/Navigator.ts';
import { PlaceholderPage } from '../widget/PlaceholderPage.tsx';

export const AddBadgePage = (_props: { storeData: StoreData; close: Close<boolean> }) => (
  <PlaceholderPage title="add_badge" />
);
