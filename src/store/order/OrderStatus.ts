import { mapper, numberText, record, text } from '../../base/records.ts';

/** How far an order, or its payment, has come. */
export type OrderStatus = {
  readonly id: string;
  readonly name: string;
  readonly color: string;
  readonly emoji: string;
};

const [ORANGE, GREEN, RED] = ['var(--accent-light)', 'var(--success)', 'var(--error)'];

export const orderStatuses: readonly OrderStatus[] = [
  { id: '1', name: 'Open', color: ORANGE, emoji: '🔶' },
  { id: '2', name: 'Processing', color: ORANGE, emoji: '🚧' },
  { id: '3', name: 'Shipped', color: GREEN, emoji: '🚚' },
  { id: '4', name: 'Delivered', color: GREEN, emoji: '📦' },
  { id: '5', name: 'Returned', color: RED, emoji: '🔙' },
  { id: '6', name: 'Closed', color: GREEN, emoji: '✅' },
  { id: '7', name: 'Cancelled', color: RED, emoji: '❌' },
];

export const paymentStatuses: readonly OrderStatus[] = [
  { id: '1', name: 'Unpaid', color: ORANGE, emoji: '⚠️' },
  { id: '2', name: 'Paid', color: GREEN, emoji: '💰' },
  { id: '3', name: 'Refund', color: RED, emoji: '💸' },
];

/** The service names a status; how it looks is known here. */
const among = (statuses: readonly OrderStatus[]) =>
  mapper(record({ id: numberText, name: text }), (status): OrderStatus => ({
    color: ORANGE,
    emoji: '',
    ...statuses.find(({ id }) => id === status.id),
    ...status,
  }));
export const OrderStatusGraphQlEntityMapper = among(orderStatuses);
export const OrderPaymentStatusGraphQlEntityMapper = among(paymentStatuses);

/** The emoji of a status that a dashboard calls "open" or "paid". */
export const getStatusIcon = (statuses: readonly OrderStatus[], key: string) =>
  statuses.find(({ name }) => name.toLowerCase() === key)?.emoji ?? '';
