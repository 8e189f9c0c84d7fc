/*
 * Shows the details of one order line and lets the user edit or remove it. The line and order
 * given at opening are only a start: both are looked up again in the streams of the shared bloc,
 * so a reload shows up here while the dialog is open. Closing with an object tells the opener that
 * something may have changed; closing with nothing tells it that nothing did.
 */
import { Box, Button, IconButton, Typography } from '@mui/material';
import { Children, type ReactNode } from 'react';
import icDelete from '../../../../assets/images/ic_delete.svg';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useShared } from '../../../base/useLogin.ts';
import { decimalText } from '../../../toolkit/formats.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useListen, useStream } from '../../../toolkit/streams.ts';
import { AppDialog, useConfirmationDialog } from '../../../widget/AppDialog.tsx';
import { IconWidget } from '../../../widget/IconWidget.tsx';
import { useLoadingDialog } from '../../../widget/LoadingDialog.tsx';
import { useRolePermission } from '../../../widget/useRolePermission.ts';
import { orderVariables, type ChangedOrder, type OrderDetailsData, type OrderProduct } from '../Order.ts';
import type { OrderDetailsMainBloc } from '../OrderDetailsMainBloc.ts';
import { OrderRepo } from '../OrderRepo.ts';
import { lineOf } from './OrderItemBloc.ts';
import { UpdateOrderItemDialog } from './UpdateOrderItemDialog.tsx';

type Props = {
  item: OrderProduct;
  order: OrderDetailsData;
  bloc: OrderDetailsMainBloc;
  close: Close<ChangedOrder>;
};

/** All about one line of an order, with what can be done to it. */
export function ShowOrderDialog({ item: given, order: opened, bloc, close }: Props) {
  const { translate, showDialog, showSnackBar } = useBaseState();
  const { deleteOrderItem } = useShared(OrderRepo);
  const ifAllowed = useRolePermission();
  const confirm = useConfirmationDialog();
  const run = useLoadingDialog();
  // While the details are loading or have failed, the order given at opening stands in, so the
  // code below has an order in every state.
  const order = useStream(bloc.details.state, (details) => (details.state === 'completed' ? details.data : opened));
  // Kept apart from the order above, which may be an older one: this decides whether the buttons
  // can be used.
  const isLatest = useStream(bloc.details.latest, ({ state }) => state === 'completed');
  // The lookup starts from the given line each time. If it finds none, the given line is still
  // drawn, and the listener below deals with the loss.
  const item = useStream(bloc.products, (lines) => lineOf(given, lines)) ?? given;
  const { productId, name, unitPrice, product, variant, charges } = item;
  const { symbol } = order.storeData.store.currency;
  // When new lines no longer hold this one, the dialog says so and closes without a result, as the
  // user has changed nothing here.
  useListen(bloc.products, (lines) => {
    if (lineOf(given, lines)) return;
    showSnackBar(translate('common_text_gone'), { isError: true });
    close();
  });

  // Hands over the current item and order, not those from the opening, so the form starts from the
  // newest values. If the edit is cancelled, changes is undefined and this dialog stays open.
  const edit = async () => {
    const changes = await showDialog(UpdateOrderItemDialog, { item, order, bloc });
    if (changes) close(changes);
  };
  // Nothing is sent unless the user confirms. The request is awaited before closing, so the opener
  // hears of the change only once the attempt is over. The empty object matters: it is truthy,
  // unlike the undefined of a plain close.
  const remove = async () => {
    if (!(await confirm('remove_item', 'order_text_confirm_remove_item', 'ok'))) return;
    await run(() => deleteOrderItem({ ...orderVariables(order), productId }));
    close({}); // also after an error: the answer alone may have been lost
  };
  // Facts counts its children: an empty list of attributes or charges counts as 0 and hides the
  // title too. A false condition does count as a child, so the first block is always drawn. A flat
  // charge of 5 is written with the currency symbol, any other type as 5%.
  return (
    <AppDialog title={name} close={() => close()}>
      <Facts>
        <Row label={translate('category')}>{product.category[0]?.name}</Row>
        <Row label={translate('price')}>
          <b>{symbol + decimalText(unitPrice)}</b>
        </Row>
        {product.type === 'simple' && product.measurementWithUnit && (
          <Row label={translate('measurement')}>{product.measurementWithUnit}</Row>
        )}
        {product.sku && <Row label={translate('sku')}>{product.sku}</Row>}
      </Facts>
      <Facts title={translate('attributes')}>
        {variant.attributes.map((attribute) => (
          <Row key={attribute.name} label={attribute.name}>
            {attribute.value}
          </Row>
        ))}
      </Facts>
      <Facts title={translate('charges')}>
        {charges.map((charge) => (
          <Row key={charge.name} label={charge.name}>
            {charge.type === 'flat' ? symbol + charge.value : `${charge.value}%`}
          </Row>
        ))}
      </Facts>
      {/* An old line must not be written back. */}
      <Box inert={!isLatest} sx={{ display: 'flex', gap: 1, mt: 2, opacity: isLatest ? 1 : 0.3 }}>
        <IconButton
          aria-label={translate('remove_item')}
          onClick={ifAllowed('delete', () => void remove(), 'ORDER_ITEM')}
          sx={{ width: 44, borderRadius: 1, bgcolor: 'error.50', color: 'error.main' }}
        >
          <IconWidget src={icDelete} size={18} />
        </IconButton>
        <Button fullWidth variant="contained" onClick={ifAllowed('upsert', () => void edit(), 'ORDER_ITEM')}>
          {translate('edit')}
        </Button>
      </Box>
    </AppDialog>
  );
}

/** Names with their values, under a title when there are any. */
const Facts = ({ title, children }: { title?: string; children: ReactNode }) =>
  Children.count(children) > 0 && (
    <>
      {title && (
        <Typography component="h3" sx={{ mt: 2, fontSize: 14, fontWeight: 600 }}>
          {title}
        </Typography>
      )}
      <dl style={{ margin: 0 }}>{children}</dl>
    </>
  );

/**
 * Must stand inside the dl that Facts draws, where HTML allows a div around each dt and dd pair.
 * The zero minimum width lets long values wrap instead of widening the row.
 */
const Row = ({ label, children }: { label: string; children: ReactNode }) => (
  <Box sx={{ display: 'flex', gap: 2, py: '10px', borderBottom: '1px solid', borderColor: 'divider', fontSize: 14 }}>
    <Box component="dt" sx={{ color: 'text.secondary' }}>
      {label}
    </Box>
    <Box component="dd" sx={{ flex: 1, minWidth: 0, m: 0, textAlign: 'end', overflowWrap: 'anywhere' }}>
      {children}
    </Box>
  </Box>
);
