/*
 * Shows the lines of an order with the amounts that lead to its total, and opens the dialogs and
 * the page that change them. The outer component asks the shared bloc for the lines and passes
 * each opened dialog's promise to bloc.follow. The inner one reads two streams of that bloc: the
 * lines, and whether the details are up to date. Lines and amounts stay in view while the details
 * load or after an error, but are dimmed and inert until loading completes.
 */
import EditOutlined from '@mui/icons-material/EditOutlined';
import { Box, Button, ButtonBase } from '@mui/material';
import type { ReactNode } from 'react';
import { useBaseState } from '../../../base/useBaseState.ts';
import { decimalText, toStringAsFixedAndTrim } from '../../../toolkit/formats.ts';
import { useStream } from '../../../toolkit/streams.ts';
import { useOnce } from '../../../toolkit/lifetime.ts';
import { PriceWidget } from '../../../widget/PriceWidget.tsx';
import { CardShimmerWidget, ErrorPage, ErrorRowWidget } from '../../../widget/states.tsx';
import { useRolePermission } from '../../../widget/useRolePermission.ts';
import type { ChangedOrder, OrderDetailsData } from '../Order.ts';
import type { OrderDetailsMainBloc } from '../OrderDetailsMainBloc.ts';
import { ManageAddonDialog } from './ManageAddonDialog.tsx';
import { OrderItemProductPage } from './OrderItemProductPage.tsx';
import { OrderProductItemWidget } from './OrderProductItemWidget.tsx';
import { ShowOrderDialog } from './ShowOrderDialog.tsx';
import { UpdateAdjustmentDialog, UpdateDiscountDialog, UpdateShippingChargeDialog } from './UpdateAmountDialogs.tsx';

type Props = { order: OrderDetailsData; bloc: OrderDetailsMainBloc };

/** What an order holds, and what it comes to. Everything about that can be changed here. */
export function OrderItemsPage({ order, bloc }: Props) {
  const { translate, navigate, showDialog } = useBaseState();
  const ifAllowed = useRolePermission();
  // The lines don't come with the props: Items reads them from bloc.products and shows a
  // placeholder or an error while that is null.
  useOnce(bloc.loadProducts);
  // Takes the promise of a dialog or page, not its result, so the bloc does the waiting. The
  // promise gives undefined when nothing was changed.
  const follow = (changed: Promise<ChangedOrder | undefined>) => void bloc.follow(order, changed);
  // Built once for two places: the footer button and the pen of each addon row. It is checked
  // against CHECKOUT_ADDON, whereas adding a line is checked against ORDER_ITEM and the amounts
  // against ORDER.
  const manageAddons = ifAllowed('upsert', () => follow(showDialog(ManageAddonDialog, { order })), 'CHECKOUT_ADDON');
  return (
    <>
      <Items order={order} bloc={bloc} follow={follow} manageAddons={manageAddons} />
      <Box component="footer" sx={{ flex: 'none', display: 'flex', gap: '12px', p: 2 }}>
        <Button fullWidth variant="contained" color="secondary" onClick={manageAddons}>
          {translate('manage_addons')}
        </Button>
        <Button
          fullWidth
          variant="contained"
          onClick={ifAllowed('upsert', () => follow(navigate(OrderItemProductPage, { order })), 'ORDER_ITEM')}
        >
          {translate('add_order_item')}
        </Button>
      </Box>
    </>
  );
}

type ItemsProps = Props & { follow: (changed: Promise<ChangedOrder | undefined>) => void; manageAddons: () => void };

function Items({ order, bloc, follow, manageAddons }: ItemsProps) {
  const { translate, showDialog } = useBaseState();
  const ifAllowed = useRolePermission();
  const state = useStream(bloc.details.latest);
  const items = useStream(bloc.products);
  // Both loading and error count as not new, so a failed load leaves the old lines locked too,
  // with the retry row above them.
  const isNew = state.state === 'completed';
  const error = state.state === 'error' && { error: state.error, onRetry: bloc.details.refetch };
  // Only null ends here, when no lines have been received yet. An empty array is truthy and goes
  // on: it shows neither lines nor amounts, as the amounts need at least one line.
  if (!items)
    return (
      <Box sx={{ flex: 1, display: 'flex', flexDirection: 'column' }}>
        {error ? <ErrorPage {...error} /> : <CardShimmerWidget height={72} />}
      </Box>
    );

  const { appliedCoupon: coupon, storeData, checkoutAddon } = order;
  const { symbol } = storeData.store.currency;
  const money = (amount: number | null) => symbol + toStringAsFixedAndTrim(amount);
  // For amounts that can go either way. With the symbol $, -5 becomes "- $ " followed by the
  // formatted 5, while 5, 0 and null go through money. Addon rates come in as Number(option.rate)
  // || 0, so text that isn't a number counts as 0 rather than NaN.
  const signed = (amount: number | null) =>
    amount && amount < 0 ? `- ${symbol} ${toStringAsFixedAndTrim(-amount)}` : money(amount);
  // For amounts that are stored as positive but taken off. An amount of 12 with type percentage
  // and value 10 gives a minus, the symbol and 12, then 10% in brackets; a flat one has no
  // brackets. Zero and null get no minus.
  const reduction = (amount: number | null, type: string, value: number | null) =>
    `${amount ? '- ' : ''}${money(amount)}${type === 'percentage' ? ` (${decimalText(value ?? 0)}%)` : ''}`;
  // Typed after one of the three amount dialogs; the others fit because they take the same props.
  // It returns a click handler and opens nothing by itself.
  const edit = (dialog: typeof UpdateDiscountDialog) =>
    ifAllowed('upsert', () => follow(showDialog(dialog, { order })), 'ORDER');
  return (
    <>
      {error && <ErrorRowWidget {...error} />}
      {/* What was loaded before keeps its place, but can't be taken for what is true now, nor changed from there. */}
      <Box
        aria-busy={state.state === 'loading'}
        sx={{ flex: 1, overflowY: 'auto', opacity: isNew ? 1 : 0.3, transition: 'opacity 200ms' }}
      >
        <div inert={!isNew}>
          {items.map((item) => (
            <OrderProductItemWidget
              key={item.productId}
              item={item}
              currencySymbol={symbol}
              onTap={() => follow(showDialog(ShowOrderDialog, { item, order, bloc }))}
            />
          ))}
          {items.length > 0 && (
            <>
              <Amount label={translate('sub_total')}>{money(order.subTotal)}</Amount>
              <Amount label={translate('shipping_charge')} onEdit={edit(UpdateShippingChargeDialog)}>
                {money(order.shippingCharge)}
              </Amount>
              <Amount label={translate('discount')} onEdit={edit(UpdateDiscountDialog)}>
                {reduction(order.discountAmount, order.discountType, order.discountValue)}
              </Amount>
              {coupon.code && (
                <Amount label={`${translate('coupon_discount')}\n(${coupon.code})`}>
                  {reduction(coupon.discountedAmount, coupon.discountType, coupon.discountValue)}
                </Amount>
              )}
              <Amount label={translate('adjustment')} onEdit={edit(UpdateAdjustmentDialog)}>
                {signed(order.adjustment)}
              </Amount>
              {checkoutAddon.map(({ id, name, option }) => (
                <Amount key={id} label={`${name} (${option.label})`} onEdit={manageAddons}>
                  {signed(Number(option.rate) || 0)}
                </Amount>
              ))}
              <Box sx={totalStyle}>
                <Amount label={<b>{translate('total')}</b>}>
                  <PriceWidget price={order.total} currencySymbol={symbol} />
                </Amount>
              </Box>
            </>
          )}
        </div>
      </Box>
    </>
  );
}

/** It stays in sight, except on a turned phone, where it would take the room of the items. */
const totalStyle = {
  '@media (min-height: 500px)': { position: 'sticky', bottom: 0 },
  bgcolor: 'background.default',
  boxShadow: '0 -1px var(--grey-200)',
};

/** A part of what an order comes to. A tap changes it where it has a pen. */
function Amount({ label, onEdit, children }: { label: ReactNode; onEdit?: () => void; children: ReactNode }) {
  // Without onEdit this is a plain div, so it can't be focused or pressed like a button. The last
  // box keeps its 20 pixels even without a pen, so that the values of all rows end at the same
  // place. The line break in the coupon label shows because of pre-line.
  return (
    <Box
      component={onEdit ? ButtonBase : 'div'}
      onClick={onEdit}
      sx={{
        display: 'flex',
        width: '100%',
        minHeight: 44,
        alignItems: 'center',
        gap: 1,
        px: 2,
        py: 1,
        borderBottom: '1px solid',
        borderColor: 'divider',
        fontSize: 14,
        textAlign: 'start',
      }}
    >
      <Box sx={{ flex: 1, minWidth: 0, whiteSpace: 'pre-line', overflowWrap: 'anywhere' }}>{label}</Box>
      <Box sx={{ fontWeight: 600 }}>{children}</Box>
      <Box sx={{ width: 20, height: 20, color: 'primary.main' }}>
        {onEdit && <EditOutlined sx={{ fontSize: 20 }} />}
      </Box>
    </Box>
  );
}
