/*
 * Draws one order line as a list row, with its unit price, quantity and price, and supplies the
 * text for its size or variant, which the dialogs can use as well. A simple product is described
 * by its measurement, any other by the attributes of the line.
 */
import { toStringAsFixedAndTrim } from '../../../toolkit/formats.ts';
import { ListRow } from '../../../widget/ListRow.tsx';
import { ProductPicture } from '../../product/ProductItemWidget.tsx';
import type { OrderProduct } from '../Order.ts';

/** In which size or variant something is ordered. */
export const variantText = ({ product, attributes }: OrderProduct) =>
  product.type === 'simple' ? product.measurementWithUnit : attributes;

type Props = { item: OrderProduct; currencySymbol: string; onTap: () => void };

/** One line of an order. */
export function OrderProductItemWidget({ item, currencySymbol, onTap }: Props) {
  // The price is shown as it was received, not worked out from unitPrice and qty, so the two texts
  // need not multiply out exactly.
  const { name, product, unitPrice, qty, price } = item;
  return (
    <ListRow
      leading={<ProductPicture product={product} width={48} />}
      title={name}
      subtitle={variantText(item)}
      detail={
        <div style={{ textAlign: 'end' }}>
          {`${currencySymbol}${toStringAsFixedAndTrim(unitPrice)} x ${toStringAsFixedAndTrim(qty)}`}
          <div style={{ marginTop: 2, fontSize: 14, fontWeight: 700, color: 'black' }}>
            {currencySymbol + toStringAsFixedAndTrim(price)}
          </div>
        </div>
      }
      onTap={onTap}
    />
  );
}
