import { Box } from '@mui/material';
import { useTranslate } from '../../base/AppLocalizations.ts';
import { useBloc } from '../../base/BaseBloc.ts';
import type { Changed } from '../../base/EditorBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useBack } from '../../toolkit/NavigatorView.tsx';
import { useStream } from '../../toolkit/streams.ts';
import { ProfilePicture } from '../../widget/CustomImage.tsx';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { FormWidgetShimmer } from '../../widget/states.tsx';
import { StatusWidget } from '../../widget/StatusWidget.tsx';
import { TabbedPage } from '../../widget/TabbedPage.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { OrderItemsPage } from './items/OrderItemsPage.tsx';
import { getCustomerName, getMobileNumber, type Order, type OrderDetailsData, type OrderPartialData } from './Order.ts';
import { OrderDetailsMainBloc } from './OrderDetailsMainBloc.ts';

type Props = { orderPartialData: OrderPartialData; isFromNotification?: boolean; close: Close<Changed<Order>> };

/** One order with all that belongs to it. Closes with the order as it then is. */
export function OrderDetailsPage({ orderPartialData, close }: Props) {
  const translate = useTranslate();
  const bloc = useBloc((login) => new OrderDetailsMainBloc(login, orderPartialData));
  const isLoaded = useStream(bloc.details.state, ({ state }) => state === 'completed');
  useBack(() => close(bloc.order && { item: bloc.order, done: 'saved' }));
  return (
    <>
      {!isLoaded && <DravikAppBar title={translate('order')} />}
      <UiStateWidget loaded={bloc.details} placeholder={<FormWidgetShimmer />}>
        {(order) => <OrderTabs order={order} bloc={bloc} />}
      </UiStateWidget>
    </>
  );
}

function OrderTabs({ order, bloc }: { order: OrderDetailsData; bloc: OrderDetailsMainBloc }) {
  const translate = useTranslate();
  return (
    <TabbedPage
      title={{ text: `${translate('order')} ${order.orderId}` }}
      isFresh
      isPinned
      tabs={[
        { label: 'details', screen: ScreenConstants.ORDER_DETAILS_PAGE, page: null },
        {
          label: 'items',
          screen: ScreenConstants.ORDER_ITEMS_PAGE,
          page: <OrderItemsPage order={order} show={bloc.show} />,
        },
        { label: 'activity', screen: ORDER_ACTIVITY_PAGE, page: null },
      ]}
    >
      <OrderHeader order={order} />
    </TabbedPage>
  );
}

const ORDER_ACTIVITY_PAGE = {
  name: 'order-details-activity-page',
  className: 'OrderDetailsActivityPage',
  module: 'ORDER',
};

/** Who has ordered, and how far the order and its payment have come. */
function OrderHeader({ order }: { order: OrderDetailsData }) {
  const { customer, orderStatus, paymentStatus } = order;
  const name = getCustomerName(order);
  return (
    <Box sx={{ px: 2, pb: '12px' }}>
      <Box sx={{ display: 'flex', alignItems: 'center', gap: '12px', mb: '12px' }}>
        <ProfilePicture media={customer.picture} name={name} />
        <Box sx={{ minWidth: 0, overflowWrap: 'anywhere' }}>
          <Box sx={{ fontWeight: 600 }}>{name}</Box>
          <Box sx={{ fontSize: 12, color: 'text.secondary' }}>{getMobileNumber(order)}</Box>
        </Box>
      </Box>
      <Box sx={{ display: 'flex', gap: 1 }}>
        {[orderStatus, paymentStatus].map(({ color, emoji, name: status }, place) => (
          <StatusWidget key={place} color={color} onTap={() => {}}>{`${emoji} ${status}`}</StatusWidget>
        ))}
      </Box>
    </Box>
  );
}
