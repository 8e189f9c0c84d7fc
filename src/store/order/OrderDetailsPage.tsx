/*
 * Builds the page of one order: a bloc loads it, and then three tabs show its summary, its items
 * and its activities, with a common header. Rights are checked in two layers, one around the bloc
 * for a business known beforehand and one around the tabs for the business of the loaded order.
 * Header and tabs work on the same `order` and `bloc`, so a change made through `bloc.follow`
 * comes back to them as a new `order`. When the bloc emits `deleted`, the page closes.
 */
import { Box, Skeleton } from '@mui/material';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useListen, useStream } from '../../toolkit/streams.ts';
import { ProfilePicture } from '../../widget/CustomImage.tsx';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { PermissionWiseWidget } from '../../widget/PermissionWiseWidget.tsx';
import { StatusWidget } from '../../widget/StatusWidget.tsx';
import { TabbedPage } from '../../widget/TabbedPage.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { useRolePermission } from '../../widget/useRolePermission.ts';
import { OrderItemsPage } from './items/OrderItemsPage.tsx';
import { getCustomerName, getMobileNumber, type OrderDetailsData, type OrderPartialData } from './Order.ts';
import { OrderDetailsActivityPage } from './OrderDetailsActivityPage.tsx';
import { OrderDetailsMainBloc } from './OrderDetailsMainBloc.ts';
import { OrderDetailsSummary } from './OrderDetailsSummary.tsx';
import { OrderReceiptMenu } from './OrderReceiptMenu.tsx';
import type { OrderStatus } from './OrderStatus.ts';
import { UpdateOrderStatusDialog, UpdatePaymentStatusDialog } from './UpdateOrderDialogs.tsx';

type Props = { orderPartialData: OrderPartialData; isFromNotification?: boolean; close: Close<undefined> };
/**
 * `order` is a snapshot that is only read. Changes go through `bloc`, which also tells other pages
 * about them.
 */
type Shown = { order: OrderDetailsData; bloc: OrderDetailsMainBloc };

/** One order with all that belongs to it. Only when it is loaded, a shared link tells whose rights count. */
export const OrderDetailsPage = (props: Props) => {
  // Both forms of the partial data declare `campaignId`, so it can be read without telling them
  // apart first. For a shared link it is undefined; then no module is named here, and the check
  // for `ORDER` is left to the inner widget in `OrderDetails`.
  const { campaignId } = props.orderPartialData;
  return (
    <PermissionWiseWidget module={campaignId ? 'ORDER' : undefined} title="order" business={campaignId}>
      <OrderDetails {...props} />
    </PermissionWiseWidget>
  );
};

function OrderDetails({ orderPartialData, isFromNotification = false, close }: Props) {
  const translate = useTranslate();
  const bloc = useBloc((login) => new OrderDetailsMainBloc(login, orderPartialData, isFromNotification));
  useListen(bloc.deleted, () => close()); // whichever tab is open by then
  // While the order is loading, or when that has failed, the page needs a bar of its own.
  // Afterwards `TabbedPage` has the title, and a second bar would repeat it.
  const isLoaded = useStream(bloc.details.state, ({ state }) => state === 'completed');
  return (
    <>
      {!isLoaded && <DravikAppBar title={translate('order')} line={false} />}
      <UiStateWidget loaded={bloc.details} placeholder={<OrderDetailsMainShimmerPage />}>
        {(order) => (
          <PermissionWiseWidget module="ORDER" title="order" business={order.storeData.business.id}>
            <OrderTabs order={order} bloc={bloc} />
          </PermissionWiseWidget>
        )}
      </UiStateWidget>
    </>
  );
}

function OrderTabs({ order, bloc }: Shown) {
  const translate = useTranslate();
  const actions = <OrderReceiptMenu order={order} bloc={bloc} />;
  // The title shows `orderId`, the number that people know, but the activities are asked for by
  // `id`, that of the row. The two must not be swapped.
  return (
    <TabbedPage
      title={{ text: `${translate('order')} ${order.orderId}` }}
      maySend
      isPinned
      tabs={[
        {
          label: 'details',
          screen: ScreenConstants.ORDER_DETAILS_PAGE,
          page: <OrderDetailsSummary order={order} bloc={bloc} />,
          actions,
        },
        {
          label: 'items',
          screen: ScreenConstants.ORDER_ITEMS_PAGE,
          page: <OrderItemsPage order={order} bloc={bloc} />,
          actions,
        },
        { label: 'activity', screen: ACTIVITY, page: <OrderDetailsActivityPage id={order.id} />, actions },
      ]}
    >
      <OrderHeader order={order} bloc={bloc} />
    </TabbedPage>
  );
}

/**
 * `OrderTabs` reads this only when it renders, after the whole module has run, so it may stand
 * below it. `as const` keeps `module` the literal 'ORDER' instead of any string.
 */
const ACTIVITY = {
  name: 'order-details-activity-page',
  className: 'OrderDetailsActivityPage',
  module: 'ORDER',
} as const;

/** Who has ordered, and how far the order and its payment have come, which a tap changes. */
function OrderHeader({ order, bloc }: Shown) {
  const { showDialog } = useBaseState();
  const ifAllowed = useRolePermission();
  // Falls back to `N/A`, so the picture and the heading have a text in any case. For a buyer with
  // neither a name nor a WhatsApp name, the line below reads `Contact` instead of a number.
  const name = getCustomerName(order);
  // The promise of the dialog goes straight to `follow`. If it resolves to undefined, nothing
  // happens; otherwise the changes are merged into the order and told to other pages. Both dialogs
  // must take the same props, since the type of one stands for both.
  const chip = ({ emoji, name: status, color }: OrderStatus, dialog: typeof UpdateOrderStatusDialog) => (
    <StatusWidget
      color={color}
      onTap={ifAllowed('upsert', () => void bloc.follow(order, showDialog(dialog, { order })), 'ORDER')}
    >
      {`${emoji} ${status}`}
    </StatusWidget>
  );
  return (
    <Box sx={{ px: 2, pb: 1 }}>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: '12px', mb: '12px' }}>
        <ProfilePicture media={order.customer.picture} name={name} />
        <Box sx={{ minWidth: 0, overflowWrap: 'anywhere' }}>
          <Box sx={{ fontWeight: 600 }}>{name}</Box>
          <Box sx={{ fontSize: 12, color: 'text.secondary' }}>{getMobileNumber(order)}</Box>
        </Box>
      </Box>
      <Box sx={{ display: 'flex', gap: 1 }}>
        {chip(order.orderStatus, UpdateOrderStatusDialog)}
        {chip(order.paymentStatus, UpdatePaymentStatusDialog)}
      </Box>
    </Box>
  );
}

/** Has the shape of an order, so that nothing moves when that arrives. */
const OrderDetailsMainShimmerPage = () => (
  <Box aria-busy="true" sx={{ px: 2, overflow: 'hidden' }}>
    <Box sx={{ display: 'flex', alignItems: 'center', gap: '12px' }}>
      <Skeleton variant="circular" width={40} height={40} />
      <Skeleton width={160} />
    </Box>
    <Skeleton variant="rounded" width={124} height={26} sx={{ mt: '12px', mb: '80px', borderRadius: '22px' }} />
    {Array.from({ length: 12 }, (_, row) => (
      <Skeleton key={row} height={22} sx={{ mb: 3 }} />
    ))}
  </Box>
);
