/*
 * Shows a store's orders as a searchable list with filter, export, bulk changes and buttons to
 * reach each buyer. OrdersPage checks the permission, and Orders inside it makes the OrdersBloc
 * that feeds ListPage. The row's parts come from OrderItemWidget, with the buyer as its content.
 * The number of open orders above the list comes from a shared bloc, which OrdersBloc tells to
 * count again when the list begins, so the header and the list need no direct link.
 */
import FileDownload from '@mui/icons-material/FileDownloadOutlined';
import icContactPhone from '../../../assets/images/ic_contact_phone.svg';
import icWhatsApp from '../../../assets/images/ic_whatsapp.png';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useShared } from '../../base/useLogin.ts';
import { useNow } from '../../base/useNow.ts';
import { useLanguage } from '../../base/useTranslate.ts';
import { getRelativeTime } from '../../toolkit/formats.ts';
import { useStream } from '../../toolkit/streams.ts';
import { AppExportDialog } from '../../widget/AppExportDialog.tsx';
import { ProfilePicture } from '../../widget/CustomImage.tsx';
import { IconWidget } from '../../widget/IconWidget.tsx';
import { lines } from '../../widget/lines.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { RowButton } from '../../widget/ListRow.tsx';
import { PermissionWiseWidget } from '../../widget/PermissionWiseWidget.tsx';
import { useLaunchURL } from '../../widget/useLaunchURL.ts';
import { useRolePermission } from '../../widget/useRolePermission.ts';
import { useWhatsApp } from '../../widget/useWhatsApp.ts';
import type { StoreData } from '../Store.ts';
import { HandleOrderCountBloc } from './HandleOrderCountBloc.ts';
import { getCustomerName, toPartialData, type Order } from './Order.ts';
import { OrderBulkActionPage } from './OrderBulkActionPage.tsx';
import { OrderDetailsPage } from './OrderDetailsPage.tsx';
import { OrderFilterPage } from './OrderFilterPage.tsx';
import { OrderItemWidget } from './OrderItemWidget.tsx';
import { OrdersBloc } from './OrdersBloc.ts';

const ORDERS_PAGE = { ...ScreenConstants.ORDERS_PAGE, recordedAs: 'Order' };

/**
 * The count is left out unless a caller asks for it.
 */
type Props = { storeData: StoreData; hasCount?: boolean };

/** The orders of a store, under the number of those that are open. */
export const OrdersPage = (props: Props) => (
  <PermissionWiseWidget module="ORDER" title="orders">
    <Orders {...props} />
  </PermissionWiseWidget>
);

/**
 * Stands apart from OrdersPage so that its hooks run, and its bloc is made, only once
 * PermissionWiseWidget renders it.
 */
function Orders({ storeData, hasCount = false }: Props) {
  const { translate, navigate, showDialog, showBottomSheet } = useBaseState(ORDERS_PAGE);
  const ifAllowed = useRolePermission();
  const openUrl = useLaunchURL();
  const openWhatsApp = useWhatsApp();
  const bloc = useBloc((login) => new OrdersBloc(login, storeData));

  // The details page gets only partial data and the store's part of it, not the order from the
  // list.
  const open = (order: Order) => void navigate(OrderDetailsPage, { orderPartialData: toPartialData(order, storeData) });
  // The dialog gets the function and not its result, so the request starts when the dialog calls
  // it. It then takes the search and filters that are applied at that moment.
  const exportAll = () =>
    void showDialog(AppExportDialog, {
      subject: 'orders',
      isSearched: true,
      ask: bloc.askForExport,
      report: 'Order Export',
    });
  // Makes the two buttons anew for each row, since both depend on that order's buyer. The labels
  // include the buyer's name, so that the buttons of different rows can be told apart by those who
  // only hear them.
  const buttonsOf = (order: Order) => {
    const { internationalFormat, number } = order.customer.mobile;
    // An empty international format falls back to the bare number. If both are empty, a tap on the
    // call button does nothing, because the check stops before a `tel:` address without a number
    // is opened.
    const contact = internationalFormat || number;
    return (
      <>
        <RowButton
          label={`${translate('call')} ${getCustomerName(order)}`}
          onTap={() => contact && void openUrl(`tel:${contact}`)}
        >
          <IconWidget src={icContactPhone} size={20} />
        </RowButton>
        <RowButton
          label={`${translate('whatsapp')} ${getCustomerName(order)}`}
          onTap={() => void openWhatsApp('', contact)}
        >
          <img src={icWhatsApp} width={24} alt="" />
        </RowButton>
      </>
    );
  };
  return (
    <ListPage
      title={translate('orders')}
      bloc={bloc}
      filterPage={OrderFilterPage}
      menu={[
        { label: translate('export'), icon: <FileDownload />, onTap: ifAllowed('read', exportAll, 'ORDER_EXPORT') },
      ]}
      selection={{
        label: 'select_orders',
        hasBrackets: true,
        // The bulk page receives getIds as a function and so decides itself when the selection is
        // read.
        changeAll: (getIds) => showBottomSheet(OrderBulkActionPage, { storeData, getIds }),
      }}
      header={hasCount && <OpenOrders />}
      row={(order, { onTap }) => (
        <OrderItemWidget
          order={order}
          currencySymbol={storeData.store.currency.symbol}
          onTap={onTap}
          buttons={buttonsOf(order)}
        >
          <Buyer order={order} />
        </OrderItemWidget>
      )}
      open={open}
      empty={translate('order_text_show_here_error')}
      rowHeight={128}
    />
  );
}

/**
 * Tells three cases apart: a count of 0 shows nothing, a count not yet known takes up an invisible
 * line, and a count of 5 shows the words followed by " : 5".
 */
function OpenOrders() {
  const { translate } = useBaseState();
  // The bloc is shared and not made here, so the number outlives this page and is the same
  // wherever else it is shown.
  const count = useStream(useShared(HandleOrderCountBloc).orderCount);
  // Compares with 0 strictly, because an unknown count is falsy, too, and has to reach the hidden
  // line below. With `!count` the list would jump down as soon as the number came.
  if (count === 0) return null;
  const words = [translate('open'), translate('orders'), translate('count')].join(' ');
  // Until they are counted, it only keeps its place.
  return <div style={{ ...countStyle, visibility: count ? undefined : 'hidden' }}>{`${words} : ${count}`}</div>;
}

const countStyle = { padding: '12px 16px', color: 'var(--accent)', fontSize: 14, fontWeight: 500 };

/** Who has ordered, and how long ago. */
function Buyer({ order }: { order: Order }) {
  // The language and the present moment serve the relative time only. An order without placedAt
  // shows just the name.
  const language = useLanguage();
  const now = useNow();
  // Used both for the text and for the picture, so the two agree.
  const name = getCustomerName(order);
  return (
    <div style={buyerStyle}>
      <ProfilePicture media={order.customer.picture} name={name} />
      <div>
        <div style={{ ...lines(2), color: 'var(--text)', fontSize: 14 }}>{name}</div>
        {order.placedAt && getRelativeTime(order.placedAt, now, language)}
      </div>
    </div>
  );
}

/** The buttons stand beside it. */
const buyerStyle = { display: 'flex', alignItems: 'end', gap: 12, minHeight: 40, paddingRight: 104 };
