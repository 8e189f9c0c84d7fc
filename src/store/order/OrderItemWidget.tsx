import type { ComponentProps, ReactNode } from 'react';
import { ListRow } from '../../widget/ListRow.tsx';
import { PriceWidget } from '../../widget/PriceWidget.tsx';
import type { Order } from './Order.ts';
import { OrderStatusWidget } from './OrderStatusWidget.tsx';

type Props = {
  order: Order;
  currencySymbol: string;
  onTap?: () => void;
  /** How the total is written, where that isn't as usual. */
  totalStyle?: Pick<ComponentProps<typeof PriceWidget>, 'textStyle' | 'decimalTextStyle'>;
  /** Stand at the end of the last line and are no part of what a tap on the order opens. */
  buttons?: ReactNode;
  /** What else a list says of its orders. */
  children: ReactNode;
};

/** An order in a list: its number and total, how far it and its payment have come, and more. */
export function OrderItemWidget({ order, currencySymbol, totalStyle = usual, onTap, buttons, children }: Props) {
  const { orderId, total, orderStatus, paymentStatus } = order;
  return (
    <div style={{ position: 'relative' }}>
      <ListRow
        onTap={onTap}
        title={
          <>
            <div style={lineStyle}>
              {orderStatus.id === '1' && <span style={dotStyle} />}
              <b style={{ flex: 1 }}>#{orderId}</b>
              <PriceWidget price={total} currencySymbol={currencySymbol} {...totalStyle} />
            </div>
            <div style={{ ...lineStyle, justifyContent: 'space-between', margin: '8px 0' }}>
              <OrderStatusWidget status={orderStatus} />
              <OrderStatusWidget status={paymentStatus} />
            </div>
          </>
        }
        subtitle={children}
        trailing={buttons && <div style={buttonsStyle}>{buttons}</div>}
      />
    </div>
  );
}

const usual = { textStyle: { fontSize: 16 } };
const lineStyle = { display: 'flex', alignItems: 'center', gap: 8 };
/** Marks what waits for the user. */
const dotStyle = { width: 8, height: 8, borderRadius: '50%', background: 'var(--accent)' };
const buttonsStyle = { position: 'absolute', right: 0, bottom: 12, display: 'flex', gap: 8 } as const;
