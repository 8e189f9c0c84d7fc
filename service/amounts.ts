import type { Row } from './Collection.ts';

/** An amount of money, or a percentage of another one. */
type Fee = { type: string; value: number };
type Charge = Fee & { name: string };

export type Line = {
  /** The id of the product, or of its variant. */
  productId: number;
  name: string;
  qty: number;
  unitPrice: number;
  charges: Charge[];
};

export type Order = Row & {
  campaignId: number;
  storeId: number;
  /** The number under which people know it. */
  orderId: string;
  /** The code by which it is shared. */
  hash: string;
  /** In milliseconds since 1970. */
  placedAt: number;
  contactId: number;
  orderStatusId: number;
  paymentStatusId: number;
  paymentModeId: number | null;
  lines: Line[];
  discount: Fee | null;
  coupon: (Fee & { code: string; maxDiscount?: number | null }) | null;
  addons: { id: number; name: string; option: { id: number; label: string; rate: number } }[];
  /** Where it is delivered to; nowhere when it is picked up. */
  shipping: { name?: string | null; chargeType: string; rate: number; maxOrderAmount: number } | null;
  shippingCharge: number | null;
  adjustment: number | null;
  adminNote: string | null;
  checkoutForm: {
    email?: string | null;
    customerNote?: string | null;
    address: Record<string, string | null | undefined>;
  };
  customFields: { id: number; inputType: string; name: string; value?: unknown; selectedOptions?: object[] }[];
  /** What happened to it, the latest first. */
  log: { at: number; description: string; value: string }[];
};

const cents = (amount: number) => Math.round(amount * 100) / 100;
const sum = (...amounts: number[]) => cents(amounts.reduce((total, amount) => total + amount, 0));
const amountOf = ({ type, value }: Fee, whole: number) => cents(type === 'percentage' ? (whole * value) / 100 : value);

export const priceOf = ({ qty, unitPrice }: Line) => cents(qty * unitPrice);

export const chargesOf = (line: Line) =>
  line.charges.map((charge) => ({ ...charge, amount: amountOf(charge, priceOf(line)) }));

/** What an order comes to. No more is taken off than the products cost, and the add-ons are among the charges. */
export function amountsOf({ lines, discount, coupon, addons, shippingCharge, adjustment }: Order) {
  const subTotal = sum(...lines.map(priceOf));
  const taxes = sum(...lines.flatMap(chargesOf).map(({ amount }) => amount));
  const additionalCharge = sum(taxes, ...addons.map(({ option }) => option.rate));
  const discountAmount = discount ? Math.min(subTotal, amountOf(discount, subTotal)) : 0;
  const discountedAmount = coupon
    ? Math.min(subTotal - discountAmount, coupon.maxDiscount ?? Infinity, amountOf(coupon, subTotal))
    : 0;
  const total = sum(
    subTotal,
    additionalCharge,
    -discountAmount,
    -discountedAmount,
    shippingCharge ?? 0,
    adjustment ?? 0,
  );
  return { subTotal, taxes, additionalCharge, discountAmount, discountedAmount, total };
}

/** What the delivery of an order costs, when nobody has said otherwise. */
export function shippingChargeOf(order: Order) {
  if (!order.shipping) return null;
  const { chargeType: type, rate: value, maxOrderAmount } = order.shipping;
  const { subTotal } = amountsOf(order);
  return maxOrderAmount && subTotal > maxOrderAmount ? 0 : amountOf({ type, value }, subTotal);
}
