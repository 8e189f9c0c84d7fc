/*
 * Lists what one contact has ordered from a store, and opens an order's details when its row is
 * tapped. Search and filters come from outside through main, and OrdersBloc joins them with the
 * contact's id and the store to load the rows. Each row is the common order widget with the
 * delivery, age and payment of the order placed inside it.
 */
import nothing from '../../assets/images/no_products_data.png';
import type { ListMainBloc } from '../base/ListMainBloc.ts';
import { useBaseState } from '../base/useBaseState.ts';
import { useBloc } from '../base/useBloc.ts';
import { useNow } from '../base/useNow.ts';
import { useLanguage } from '../base/useTranslate.ts';
import type { CSContact } from '../common/CSContact.ts';
import { toPartialData, type AppliedFilter, type Order } from '../store/order/Order.ts';
import { OrderItemWidget } from '../store/order/OrderItemWidget.tsx';
import { OrdersBloc } from '../store/order/OrdersBloc.ts';
import type { StoreData } from '../store/Store.ts';
import { getRelativeTime, joined } from '../toolkit/formats.ts';
import { lines } from '../widget/lines.ts';
import { ListView } from '../widget/ListView.tsx';
import { StatusWidget } from '../widget/StatusWidget.tsx';

/**
 * The caller owns main and shows the search and filter buttons that change it; the list here just
 * follows.
 */
type Props = { contact: CSContact; storeData: StoreData; main: ListMainBloc<AppliedFilter> };

/** What a contact has ordered from the store. */
export function ContactOrdersPage({ contact, storeData, main }: Props) {
  const { translate, navigateNamed } = useBaseState();
  // The contact's id is handed over apart from main, whose filters therefore need not name the
  // contact.
  const bloc = useBloc((login) => new OrdersBloc(login, storeData, { main, contactId: contact.id }));
  // Used for the text of an empty list. A name ' Asha ' gives "Asha's", and a blank name gives way
  // to the international number.
  const name = contact.name.trim() || contact.mobile.internationalFormat;
  return (
    <ListView
      bloc={bloc}
      row={(order, { onTap }) => (
        <OrderItemWidget
          order={order}
          currencySymbol={storeData.store.currency.symbol}
          totalStyle={{ textStyle: totalStyle, decimalTextStyle: totalStyle }}
          onTap={onTap}
        >
          <Delivery order={order} />
        </OrderItemWidget>
      )}
      open={(order) => void navigateNamed('/orderDetails', { orderPartialData: toPartialData(order, storeData) })}
      empty={joined(`${name}'s`, translate('orders'), translate('will_show_here'))}
      picture={nothing}
      rowHeight={130}
    />
  );
}

/**
 * The same style serves the whole and the decimal part of the total, so both look alike.
 */
const totalStyle = { fontSize: 14, fontWeight: 700 };

/** How an order reaches the contact, when it was placed and how it is paid. */
function Delivery({ order: { shipping, placedAt, orderPaymentMode } }: { order: Order }) {
  // The age of an order depends on the current time and the language. Without placedAt the span is
  // empty but still rendered, because space-between would move the payment label to the left if it
  // were the sole child.
  const language = useLanguage();
  const now = useNow();
  return (
    <>
      <div style={{ ...lines(2), minHeight: 12 }}>{shipping.name}</div>
      <div style={{ display: 'flex', alignItems: 'center', justifyContent: 'space-between', marginTop: 4 }}>
        <span>{placedAt && getRelativeTime(placedAt, now, language)}</span>
        <StatusWidget color="var(--primary)" radius={4}>
          <span style={{ fontSize: 11 }}>{orderPaymentMode.name}</span>
        </StatusWidget>
      </div>
    </>
  );
}
