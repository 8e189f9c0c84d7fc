/*
 * Makes up the orders of the three demo stores when the module loads. For each index a time is
 * worked out first; the order's age then decides which statuses it has gone through, and these
 * shape its payment and its log. Choices come from chance or from remainders of the index, so they
 * repeat from one load to the next, while the times move with the clock and each hash is new.
 */
import { amountsOf, shippingChargeOf, type Order } from './amounts.ts';
import { demoAddons, demoOptions } from './features/checkoutAddons.ts';
import { chargesOn } from './features/charges.ts';
import { createData as createCoupons } from './features/coupons.ts';
import { providerNames } from './features/payments.ts';
import { storeOf } from './features/stores.ts';
import { goods } from './goods.ts';
import { people, placeOf } from './people.ts';

/**
 * The id of a status is its place here plus 1, so "Open" is 1 and "Cancelled" 7. A status put in
 * between changes the ids after it.
 */
export const orderStatuses = ['Open', 'Processing', 'Shipped', 'Delivered', 'Returned', 'Closed', 'Cancelled'];
/**
 * Used by number in orderOf as 1, 2 and 3, so this order has to stay.
 */
export const paymentStatuses = ['Unpaid', 'Paid', 'Refund'];

const hour = 3_600_000;
/**
 * Read once, so that ages, logs and expiry dates are all measured from the same moment.
 */
const now = Date.now();

/** A number from 0 to 1: the same each time, though nobody sees a pattern. */
function chance(...of: number[]) {
  // The numbers are folded into one, in which their order counts: 1, 2 gives another result than
  // 2, 1.
  const number = Math.sin(of.reduce((all, one) => all * 31 + one, 7)) * 10_000;
  return number - Math.floor(number);
}

/** One of them, more often one of the first. */
const pick = <T>(all: readonly T[], ...of: number[]) => all[Math.floor(chance(...of) ** 2 * all.length)]!;

const steps = ['Open', 'Processing', 'Shipped', 'Delivered', 'Closed'];

/** What an order has gone through, by its age. The newest ones are on their way; of the others, a few came back. */
function pathOf(index: number, age: number) {
  if (index > 11 && index % 19 === 0) return ['Open', 'Cancelled'];
  if (index > 25 && index % 41 === 5) return [...steps.slice(0, 4), 'Returned'];
  // An age of 30 hours first lies below 48, the third limit, and so gives three steps, up to
  // "Shipped". Infinity makes sure that a limit is found; without it, an old order would have an
  // empty path.
  return steps.slice(0, 1 + [12, 24, 48, 96, Infinity].findIndex((end) => age < end * hour));
}

const coupons = createCoupons().coupons.rows.filter(
  ({ status, expiryDate }) => status === 'active' && (!expiryDate || Date.parse(expiryDate) > now),
);

function linesOf(campaignId: number, index: number): Order['lines'] {
  // A variable product is not sold itself; its variants are.
  const offered = goods.filter((good) => good.campaignId === campaignId && good.type !== 'variable');
  const count = 1 + Math.floor(chance(campaignId, index) * 4);
  // The same good may be picked twice. The set keeps it once, so an order can have fewer lines
  // than the count.
  const chosen = new Set(Array.from({ length: count }, (_, place) => pick(offered, campaignId, index, place)));
  return [...chosen].map((good, place) => ({
    productId: good.id,
    name: good.name,
    unitPrice: good.price,
    qty: good.price > 250 ? 1 : 1 + Math.floor(chance(index, place) * 3),
    charges: chargesOn(good),
  }));
}

function couponOf(index: number, subTotal: number): Order['coupon'] {
  // Reads a coupon before the next line decides whether the order gets one, so the list must not
  // be empty.
  const { code, discountType, discountValue, minCartValue, maxDiscount } = coupons[index % coupons.length]!;
  if (index % 6 !== 1 || subTotal < (minCartValue ?? 0)) return null;
  return { code: code!, type: discountType!, value: discountValue!, maxDiscount };
}

/** What the first store asks its buyers. Not everybody answers everything. */
function answersOf(index: number, placedAt: number): Order['customFields'] {
  const day = new Date(placedAt + 48 * hour).toISOString().slice(0, 10);
  const chosen = (...labels: string[]) => labels.map((label) => ({ id: label.toLowerCase(), label }));
  // The answers are cut off from the end, so each question keeps its id. Index 11 has all eight,
  // index 6 the first two, and index 4 none.
  return [
    { inputType: 'date', name: 'Delivery date', value: day },
    { inputType: 'textarea', name: 'Message on the card', value: 'Happy birthday!\nMay it grow with you.' },
    { inputType: 'checkbox', name: 'Advice on', selectedOptions: chosen('Light', 'Repotting') },
    { inputType: 'datetime', name: 'Call me', value: `${day}T17:30:00` },
    { inputType: 'map', name: 'Where to find us', value: index % 20 === 1 ? { lat: 18.5362, lng: 73.8939 } : null },
    { inputType: 'radio', name: 'When I am out', selectedOptions: chosen('Leave it with the neighbours') },
    { inputType: 'dropdown', name: 'Floor', selectedOptions: chosen('Fourth or above') },
    { inputType: 'text', name: 'Door code', value: '4711' },
  ]
    .slice(0, index % 10 === 1 ? 8 : index % 4)
    .map((answer, place) => ({ id: place + 1, ...answer }));
}

const adminNotes = ['Pack the herbs separately.', 'Call before the delivery.', 'A regular: add a care card.'];
const talks = ['Asked for a later delivery.', 'The neighbour takes the parcel.', 'Wants the pots in one colour.'];

/** What happened to an order, the latest first. One has been talked about. */
function logOf(index: number, buyer: string, placedAt: number, path: string[], payment: string): Order['log'] {
  const events = [
    { description: `${buyer} placed the order`, value: '' },
    ...(payment ? [{ description: 'Payment received', value: payment }] : []),
    ...path.slice(1).map((status, step) => ({
      description: 'Maya changed the status',
      value: `${path[step]} → ${status}`,
    })),
    ...(index === 1 ? talks : []).map((value) => ({ description: 'Sam added a note', value })),
  ];
  // The events share out the time since the order, but five days at most, so that none lies in the
  // future. Five events of an old order are 24 hours apart.
  const pause = Math.min(now - placedAt, 120 * hour) / events.length;
  return events.map((event, step) => ({ ...event, at: placedAt + step * pause })).reverse();
}

const counts = [300, 90, 40];

/** When an order was placed. All stores are 90 days old, and sell more and more. */
function timeOf(campaignId: number, index: number) {
  const count = counts[campaignId - 1]!;
  // A higher index is always further back. The power crowds orders towards today: halfway through
  // the list, 0.5 ** 1.8 is about 0.29, so half the orders fall within the last 26 days or so.
  return now - 90 * 24 * hour * ((index + chance(campaignId, index)) / count) ** 1.8;
}

/** An order of a store. The newest one, which is in the notifications, has the index 0. */
function orderOf(campaignId: number, index: number, id: number, orderId: string): Order {
  const isOurs = campaignId === 1; // the other stores know neither deliveries nor extras
  const placedAt = timeOf(campaignId, index);
  const buyers = people.filter((person) => person.campaignId === campaignId);
  const buyer =
    (!index && buyers.find(({ whatsAppName }) => whatsAppName === 'Asha')) || pick(buyers, campaignId, index);
  const name = buyer.name ?? buyer.whatsAppName!;
  const path = pathOf(index, now - placedAt);
  const status = path.at(-1)!;
  // What is owed goes before a refund: index 57 is cancelled, yet stays "Unpaid", and its log has
  // no payment.
  const isOwed = index % 5 === 2 && !['Closed', 'Returned'].includes(status);
  const isBack = status === 'Returned' || status === 'Cancelled';
  const paymentModeId = [7, 5, 6, 11, index > 99 ? 10 : 7][index % 5]!;
  const place = isOurs && index % 5 !== 0 ? placeOf(buyer) : null;
  const order: Order = {
    id,
    orderId,
    ...storeOf(campaignId),
    hash: crypto.randomUUID(),
    placedAt,
    contactId: buyer.id,
    orderStatusId: 1 + orderStatuses.indexOf(status),
    paymentStatusId: isOwed ? 1 : isBack ? 3 : 2,
    paymentModeId: index % 23 === 9 ? null : paymentModeId,
    lines: linesOf(campaignId, index),
    discount: index % 8 === 2 ? { type: 'percentage', value: 10 } : null,
    coupon: null,
    addons: demoAddons
      .filter((addon) => isOurs && (index * 5 + addon.id) % 23 === 0)
      .map(({ id, name: addon }) => {
        const options = demoOptions.filter(({ checkoutAddonId }) => checkoutAddonId === id);
        return { id, name: addon, option: options[index % options.length]! };
      }),
    shipping: place,
    shippingCharge: null,
    adjustment: index % 17 === 6 ? -20 : null,
    adminNote: index % 9 === 1 ? adminNotes[index % adminNotes.length]! : null,
    checkoutForm: {
      email: buyer.email,
      customerNote: index % 7 === 1 ? 'Please ring twice.' : null,
      address: { name, address: buyer.address, locality: place?.name, city: buyer.city, country: 'India' },
    },
    customFields: isOurs ? answersOf(index, placedAt) : [],
    log: logOf(index, name, placedAt, path, isOwed ? '' : providerNames[paymentModeId]!),
  };
  // The coupon depends on the subtotal, so the order has to exist first. Coupon and shipping
  // charge are both worked out from the order without either of them.
  const coupon = isOurs ? couponOf(index, amountsOf(order).subTotal) : null;
  return { ...order, coupon, shippingCharge: shippingChargeOf(order) };
}

/** What the demo stores have sold, the newest first. */
export const demoOrders = counts.flatMap((count, store) => {
  // Ids run on through the stores: 300 to 1 in the first, 390 to 301 in the second, 430 to 391 in
  // the third. The orderId starts again in each store, so it is unique only within one.
  const before = counts.slice(0, store).reduce((sum, other) => sum + other, 0);
  return Array.from({ length: count }, (_, index) =>
    orderOf(store + 1, index, before + count - index, String(1000 + count - index)),
  );
});
