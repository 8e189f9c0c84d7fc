import type { OrderPartialData } from './Order.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { PlaceholderPage } from '../../widget/PlaceholderPage.tsx';

export const OrderDetailsPage = (_props: {
  orderPartialData: OrderPartialData;
  isFromNotification: boolean;
  close: Close<boolean>;
}) => <PlaceholderPage title="orders" />;
