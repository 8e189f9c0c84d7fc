import { list, mapper, number, numberText, part, record, text, time, toInt, type Reader } from '../../base/records.ts';
import { BusinessGraphQlEntityMapper } from '../../business/Business.ts';
import { ContactGraphQlEntityMapper, getUserName } from '../../common/CSContact.ts';
import { getDateTimesFor } from '../../common/FilterHelper.ts';
import { pictureOf } from '../../common/Media.ts';
import { AppliedCouponGraphQlEntity } from '../coupons/Coupons.ts';
import { ProductGraphQlEntity } from '../product/Product.ts';
import { StoreGraphQlEntity, storeVariables, type StoreData } from '../Store.ts';
import {
  OrderPaymentStatusGraphQlEntityMapper,
  OrderStatusGraphQlEntityMapper,
  type OrderStatus,
} from './OrderStatus.ts';

/** What a page needs to load an order: its ids, or the code by which it was shared, which doesn't tell whose it is. */
export type OrderPartialData =
  | { readonly orderId: string; readonly campaignId: string; readonly storeId: string }
  | { readonly shareHash: string; readonly campaignId?: undefined };

/** The periods that order lists can be narrowed to. */
export const orderDurations = [
  { id: 'today', name: 'Today' },
  { id: 'yesterday', name: 'Yesterday' },
  { id: 'this_week', name: 'This week' },
  { id: 'this_month', name: 'This month' },
  { id: 'this_year', name: 'This year' },
] as const;

/** What an order list is narrowed to. */
export type AppliedFilter = {
  readonly duration: (typeof orderDurations)[number] | null;
  readonly paymentStatus: OrderStatus | null;
  readonly orderStatus: OrderStatus | null;
};
export const noFilter: AppliedFilter = { duration: null, paymentStatus: null, orderStatus: null };

/** The first and the last second of a period, as the service takes them. */
export const getOrderDate = (duration = '', now: Date) =>
  Object.values(getDateTimesFor(duration, now))
    .flatMap((date) => (date ? Math.floor(date.getTime() / 1000) : []))
    .join();

const OrderPaymentModeGraphQlEntityMapper = mapper(
  record({ id: numberText, displayName: text }),
  ({ id, displayName }) => ({ id, name: displayName }),
);

/** How an order is paid. */
export type OrderPaymentMode = ReturnType<typeof OrderPaymentModeGraphQlEntityMapper.map>;

export const OrderGraphQlEntity = record({
  id: numberText,
  /** The number under which people know it. Everywhere else `orderId` is the `id` of its row. */
  orderId: numberText,
  orderBy: text,
  placedAt: time,
  orderStatus: OrderStatusGraphQlEntityMapper,
  paymentStatus: OrderPaymentStatusGraphQlEntityMapper,
  orderPaymentMode: OrderPaymentModeGraphQlEntityMapper,
  customer: ContactGraphQlEntityMapper,
  shipping: record({ name: text }),
  total: number,
});

/** An order, as lists show it. */
export type Order = ReturnType<typeof OrderGraphQlEntity.fromJson>;

/** What the page of an order needs when the order and its store are known. */
export const toPartialData = ({ id }: Order, { business, store }: StoreData): OrderPartialData => ({
  orderId: id,
  campaignId: business.id,
  storeId: store.id,
});

/** The first line about a buyer. */
export const getCustomerName = ({ customer }: Order) => getUserName(customer) || 'N/A';

/** The line below, for which there is no number left when it already stands in the first one. */
export const getMobileNumber = ({ customer }: Order) => {
  const { internationalFormat, number: national } = customer.mobile;
  return customer.name.trim() || customer.whatsAppName.trim() ? internationalFormat || national || 'N/A' : 'Contact';
};

const OrderAddons = list(
  record({ id: numberText, name: text, option: record({ id: numberText, label: text, rate: numberText }) }),
);

/** What changes in an order with the products in it. */
const OrderAmountsGraphQlEntity = record({
  id: numberText,
  total: number,
  subTotal: number,
  shippingCharge: number,
  /** Taxes and the charges of the store. */
  additionalCharge: number,
  discountAmount: number,
  /** As it was entered: an amount, or a percentage. */
  discountValue: number,
  discountType: text,
  adjustment: number,
  appliedCoupon: AppliedCouponGraphQlEntity,
  checkoutAddon: {
    ...OrderAddons,
    /** A text in their place counts as none. */
    fromJson: (json: unknown) => OrderAddons.fromJson(typeof json === 'string' ? [] : json),
  },
  receipt: text,
  adminNote: text,
});

const anything: Reader<unknown> = { fromJson: (json) => json };

const CustomFieldsGraphQlEntityMapper = mapper(
  record({
    id: numberText,
    inputType: text,
    name: text,
    value: anything,
    selectedOptions: list(record({ id: numberText, label: text })),
  }),
  ({ value, ...field }) => {
    const { lat, lng } = Object(value);
    const place = { lat: number.fromJson(lat), lng: number.fromJson(lng) };
    return {
      ...field,
      value: typeof value === 'boolean' ? String(value) : numberText.fromJson(typeof value === 'object' ? null : value),
      /** Where a field of the type "map" points to. */
      place: place.lat === null || place.lng === null ? null : { lat: place.lat, lng: place.lng },
    };
  },
);

/** What the store asks its buyers besides their address, with the answer. */
export type CustomField = ReturnType<typeof CustomFieldsGraphQlEntityMapper.map>;

const OrderAddressGraphQlEntity = record({
  name: text,
  address: text,
  addressLine1: text,
  addressLine2: text,
  landmark: text,
  locality: text,
  city: text,
  state: text,
  country: text,
  pincode: text,
  gstNumber: text,
  taxNumber: text,
});

export const OrderDetailsGraphQlEntityMapper = mapper(
  record({
    ...OrderGraphQlEntity.fields,
    ...OrderAmountsGraphQlEntity.fields,
    orderCheckoutForm: record({ email: text, customerNote: text, address: OrderAddressGraphQlEntity }),
    customFields: list(CustomFieldsGraphQlEntityMapper),
    invoiceUrl: text,
    campaign: { ...BusinessGraphQlEntityMapper, selection: 'id name' },
    store: { ...StoreGraphQlEntity, selection: 'id currency { currency symbol abbreviation }' },
  }),
  ({ orderCheckoutForm, campaign, store, ...order }) => ({
    ...order,
    checkoutForm: orderCheckoutForm,
    /** Where it was placed: what is changed about it names these, whatever is open elsewhere. */
    storeData: { business: campaign, store },
  }),
);

/** Everything about an order but the products in it. */
export type OrderDetailsData = ReturnType<typeof OrderDetailsGraphQlEntityMapper.map>;

/** What is different in an order after a change, as far as that is known without asking. */
export type ChangedOrder = Partial<OrderDetailsData>;

/** The values by which the service finds an order to change it. */
export const orderVariables = ({ id, storeData }: OrderDetailsData) => ({
  ...storeVariables(storeData),
  orderId: toInt(id),
});

export const OrderProductGraphQlEntity = record({
  /** The id of the product, or of its variant. */
  productId: numberText,
  name: text,
  qty: number,
  price: number,
  unitPrice: number,
  attributes: text,
  charges: list(record({ name: text, type: text, value: numberText, amount: numberText })),
  variant: record({ attributes: list(record({ name: text, value: text })) }),
  product: record({
    ...part(ProductGraphQlEntity, 'id', 'name', 'type', 'sku', 'measurementWithUnit', 'category').fields,
    media: list(pictureOf('size { _100x100 }')),
  }),
});

/** One line of an order. */
export type OrderProduct = ReturnType<typeof OrderProductGraphQlEntity.fromJson>;

export const ActivityGraphQlEntityMapper = mapper(
  record({ description: numberText, value: text, datetime: time }),
  ({ datetime, ...activity }) => ({ ...activity, time: datetime }),
);

/** Something that happened to an order. */
export type Activity = ReturnType<typeof ActivityGraphQlEntityMapper.map> & { readonly id: string };
