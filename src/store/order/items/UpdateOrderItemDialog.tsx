/*
 * Lets the user change the price, quantity and note of a line that is already in an order. The
 * form belongs to an OrderItemBloc, which gets two functions from here: one brings the order up to
 * date and checks that the line still exists, the other supplies the starting values. What the
 * save returns goes straight to the opener.
 */
import { Stack } from '@mui/material';
import { tap } from 'rxjs';
import { News } from '../../../base/News.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { decimalText } from '../../../toolkit/formats.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { CustomFormTextField } from '../../../widget/CustomFormTextField.tsx';
import { SaveDialog } from '../../../widget/SaveDialog.tsx';
import type { ChangedOrder, OrderDetailsData, OrderProduct } from '../Order.ts';
import type { OrderDetailsMainBloc } from '../OrderDetailsMainBloc.ts';
import { lineOf, OrderItemBloc } from './OrderItemBloc.ts';
import { OrderItemFields, OrderItemHeader } from './OrderItemFields.tsx';
import { variantText } from './OrderProductItemWidget.tsx';

type Props = {
  item: OrderProduct;
  order: OrderDetailsData;
  bloc: OrderDetailsMainBloc;
  close: Close<ChangedOrder>;
};

/**
 * The quantity field takes no decimals, so a quantity of 2.9 starts as 2. An unknown one starts
 * empty rather than as 0.
 */
const valuesOf = ({ unitPrice, qty }: OrderProduct) => ({
  unitPrice: decimalText(unitPrice),
  qty: qty === null ? '' : String(Math.trunc(qty)),
});

/** Changes the price and quantity of what is in an order. */
export function UpdateOrderItemDialog({ item, order, bloc: main, close }: Props) {
  const { productId, name, product } = item;
  const bloc = useBloc((login) => {
    // A function, so that each call looks in the lines as they are then, not as they were when the
    // dialog opened.
    const getLine = () => lineOf(item, main.products.value);
    const checkLine = () => {
      if (!getLine()) throw login.get(News).gone(); // it would be added anew
    };
    // An error thrown inside tap becomes an error of the stream, so whatever waits for the update
    // fails instead of going on with a line that is gone.
    const upToDate = () => main.details.upToDate().pipe(tap(checkLine));
    // Falls back to the item from the opening, so there are values even when the line can't be
    // found. The productId has no field; it travels with the values to name the line.
    return new OrderItemBloc(login, { order, upToDate }, () => ({ productId, ...valuesOf(getLine() ?? item) }));
  });
  return (
    <SaveDialog title={product.name} bloc={bloc} onSaved={close} onClose={close}>
      <Stack spacing={2}>
        <OrderItemHeader product={product} name={name} details={product.category[0]?.name && variantText(item)} />
        <OrderItemFields form={bloc} currencySymbol={order.storeData.store.currency.symbol} />
        <CustomFormTextField form={bloc} name="note" label="note" lines={5} />
      </Stack>
    </SaveDialog>
  );
}
