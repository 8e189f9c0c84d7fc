/*
 * Turns an order into a text receipt for a message and into a PDF invoice. Both take their rows
 * from linesOf and itemsOf, so a charge added to itemsOf shows up in both. The total comes from
 * amountsOf instead of being summed from the rows, so the two agree only while itemsOf names each
 * part that amountsOf counts. The invoice leaves either as a download found by the order's hash or
 * through invoiceUrl, which links to that download or carries the PDF itself.
 */
import { amountsOf, priceOf, type Order } from '../amounts.ts';
import type { Context, Data } from '../feature.ts';
import { pdf, type PdfLine } from '../pdf.ts';

export const typeDefs = /* GraphQL */ `
  extend type Order {
    receipt: String
    invoiceUrl: String
  }
`;

/**
 * The Indian locale groups digits by lakh: 123456.5 becomes 1,23,456.50.
 */
const money = (amount: number) =>
  amount.toLocaleString('en-IN', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** What an order is made up of, without what there isn't. */
function itemsOf(order: Order): [name: string, amount: number][] {
  const { subTotal, taxes, discountAmount, discountedAmount } = amountsOf(order);
  const rest: [string, number][] = [
    ['Subtotal', subTotal],
    ['Taxes and charges', taxes],
    ['Delivery', order.shippingCharge ?? 0],
    ...order.addons.map(({ name, option }): [string, number] => [`${name} (${option.label})`, option.rate]),
    ['Discount', -discountAmount],
    [`Coupon ${order.coupon?.code}`, -discountedAmount],
    ['Adjustment', order.adjustment ?? 0],
  ];
  // Zero is falsy, so empty parts drop out here. This also removes the coupon row of an order
  // without one, which would otherwise read "Coupon undefined".
  return rest.filter(([, amount]) => amount);
}

const linesOf = ({ lines }: Order) => lines.map((line) => [`${line.qty} × ${line.name}`, priceOf(line)] as const);

/** The order as a message. */
function receiptOf(order: Order, { businesses }: Data) {
  const { name } = businesses.find({ id: order.campaignId });
  // The sign is written apart from the amount, so a discount of 50 reads -₹50.00 and not ₹-50.00.
  const written = ([item, amount]: readonly [string, number]) =>
    `${item}: ${amount < 0 ? '-' : ''}₹${money(Math.abs(amount))}`;
  return [
    `*${name}*\nOrder #${order.orderId}`,
    linesOf(order).map(written).join('\n'),
    [...itemsOf(order).map(written), `*Total: ₹${money(amountsOf(order).total)}*`].join('\n'),
    `https://app.castova.example/${order.hash}/order`,
  ].join('\n\n');
}

/** The widths of the paper that shops print on, in points. */
const papers: Partial<Record<string, number>> = { '80mm': 227, '58mm': 164 };

function invoiceOf(order: Order, { businesses, stores }: Data, query = new URLSearchParams()) {
  const { campaignId, storeId, orderId, placedAt, checkoutForm } = order;
  const business = businesses.find({ id: campaignId });
  const { invoiceNotes, invoiceDueAfter } = stores.find({ campaignId, id: storeId });
  const day = (time: number) => new Date(time).toLocaleDateString('en-GB');
  const line = ([text, amount]: readonly [string, number]): PdfLine => ({
    text,
    end: money(amount),
  });
  // An empty object stands for a row without text. The due date counts invoiceDueAfter in days of
  // 86,400,000 ms, and without it the invoice is due on the day of the order.
  const lines: PdfLine[] = [
    { text: business.name, size: 1.6, isBold: true },
    { text: business.address ?? '' },
    {},
    { text: `${query.get('integration') === 'zoho' ? 'Tax invoice' : 'Invoice'} #${orderId}`, size: 1.2, isBold: true },
    { text: `Ordered on ${day(placedAt)}` },
    { text: `Due on ${day(placedAt + (invoiceDueAfter ?? 0) * 86_400_000)}` },
    ...[checkoutForm.address.name, checkoutForm.address.address].flatMap((text) => (text ? [{ text }] : [])),
    {},
    ...linesOf(order).map(line),
    {},
    ...itemsOf(order).map(line),
    { ...line(['Total in INR', amountsOf(order).total]), size: 1.2, isBold: true },
    {},
    { text: invoiceNotes ?? '' },
  ];
  // A missing or unknown size gives undefined, which selects the 595 by 842 page below.
  const width = papers[query.get('size') ?? ''];
  return width ? pdf(width, 0, lines) : pdf(595, 842, lines);
}

/** Answers with the invoice on the asked paper. */
export const downloads = {
  invoices: (hash: string, data: Data, query: URLSearchParams) => {
    const order = data.orders.rows.find((other) => other.hash === hash);
    if (!order) return new Response('Not found', { status: 404 });
    return new Response(invoiceOf(order, data, query), { headers: { 'Content-Type': 'application/pdf' } });
  },
};

export const fields = {
  Order: {
    receipt: (order: Order, _: unknown, { data }: Context) => receiptOf(order, data),
    /** Inside a page there is no address to load from, so the file itself stands for it. */
    invoiceUrl: (order: Order, _: unknown, { data, origin }: Context) =>
      origin
        ? `${origin}/invoices/${order.hash}`
        : `data:application/pdf,${encodeURIComponent(invoiceOf(order, data))}`,
  },
};
