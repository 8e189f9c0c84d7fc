import { StatusWidget } from '../../widget/StatusWidget.tsx';
import type { OrderStatus } from './OrderStatus.ts';

/** How far an order, or its payment, has come, as lists show it. */
export const OrderStatusWidget = ({ status: { name, color } }: { status: OrderStatus }) => (
  <StatusWidget color={color}>
    <span style={{ fontSize: 10 }}>{name}</span>
  </StatusWidget>
);
