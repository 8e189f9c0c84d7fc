import type { StoreData } from '../Store.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const DashboardPage = (_props: { storeData: StoreData; close: Close<boolean> }) => (
  <PlaceholderPage title="dashboard" />
);
