import type { OrderDetailsData } from '../Order.ts';

type Props = {
  order: OrderDetailsData;
  /**
   * Takes what was loaded or changed of the order, such as the amounts that come with its products. The other tabs and
   * the list show them, too, and `order` is the changed one then.
   */
  show: (changes: Partial<OrderDetailsData>) => void;
};

/** What an order holds, and what it comes to. It isn't built yet. */
export const OrderItemsPage = (_props: Props) => null;
