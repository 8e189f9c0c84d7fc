/*
 * Reads and edits what an order is made of: its lines, add-ons, discount, adjustment and shipping
 * charge. Each mutation gets the order through found, builds an object with only the parts that
 * differ and hands it to change, along with a phrase and a detail that describe the edit. Changes
 * to a line or the discount pass through delivered on the way, which works out the shipping charge
 * anew if the input asks for it. The price and charges of a line aren't kept as results but
 * computed by the functions of amounts.ts when queried.
 */
import { GraphQLError } from 'graphql';
import { chargesOf, priceOf, shippingChargeOf, type Line, type Order } from '../amounts.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { change, found, type OfOrder } from './orders.ts';

/**
 * The arguments that name an order, shared by the query and the mutations. They match the scope
 * that each operation passes to found.
 */
const order = 'campaignId: Int!, storeId: Int!, orderId: Int!';

export const typeDefs = /* GraphQL */ `
  type LineCharge { name: String type: String value: Float amount: Float }
  type OrderProduct {
    productId: ID! name: String attributes: String unitPrice: Float qty: Float price: Float charges: [LineCharge!]!
    variant: ProductVariant product: Product
  }
  type OrderProducts { data: [OrderProduct!]! }
  input OrderProductInput {
    productId: Int qty: Int unitPrice: Float recalculateShippingCharge: Boolean note: String
  }
  input OrderDiscountInput { discountValue: Float! discountType: String recalculateShippingCharge: Boolean }
  input OrderAdjustmentInput { adjustment: Float! }
  input OrderShippingInput { note: String rate: Float! }
  extend type Query { orderProducts(${order}, page: Int!, perPage: Int!): OrderProducts! }
  extend type Mutation {
    upsertOrderProduct(${order}, input: OrderProductInput!): Order!
    deleteOrderProduct(${order}, productId: Int!): Boolean
    upsertOrderCheckoutAddon(${order}, checkoutAddonOptionId: [Int]!): Boolean
    updateOrderDiscount(${order}, input: OrderDiscountInput!): Boolean
    updateOrderAdjustment(${order}, input: OrderAdjustmentInput!): Boolean
    updateOrderShippingCharge(${order}, input: OrderShippingInput!): Boolean
  }
`;

/** The change with what the delivery then costs, if that is to be worked out anew. */
const delivered = (old: Order, changed: Partial<Order>, isNew?: boolean | null) => ({
  ...changed,
  shippingCharge: (isNew ? shippingChargeOf({ ...old, ...changed }) : null) ?? old.shippingCharge,
});

type Item = {
  productId: number;
  qty?: number | null;
  unitPrice?: number | null;
  recalculateShippingCharge?: boolean | null;
  note?: string | null;
};
type Discount = { discountValue: number; discountType?: string | null; recalculateShippingCharge?: boolean | null };

export const operations = {
  orderProducts: (scope: OfOrder, { data }: Context) => ({ data: found(scope, data).lines }),
  /** An order has one line for each product or variant. */
  upsertOrderProduct: ({ input, ...scope }: OfOrder & { input: Item }, context: Context) => {
    const { data } = context;
    const old = found(scope, data);
    const { id: productId, type, name, price, chargeIds } = data.products.find({ ...scope, id: input.productId });
    // A unitPrice that is left out becomes the product's present price, also for a line that is
    // already in the order. An explicit null isn't replaced by the default and is refused below.
    const { qty, unitPrice = price, note } = input;
    // A variable product is only the parent of its variants, so one of those has to be named
    // instead.
    if (type === 'variable') throw invalid({ productId: 'Choose a variant.' });
    // Zero is accepted and leaves the line in the order with a quantity of 0.
    if (qty == null || qty < 0) throw invalid({ qty: 'How many are ordered?' });
    if (unitPrice == null || unitPrice < 0) throw invalid({ unitPrice: 'What does one cost?' });
    const known = old.lines.find((line) => line.productId === productId);
    const charges = data.storeCharges.in(scope).filter(({ id }) => chargeIds.includes(id));
    // The order of the spreads matters. A known line overrides the fresh name and charges, so it
    // keeps those it was ordered with, while qty and unitPrice come last and replace the old ones.
    const line: Line = { productId, name, charges, ...known, qty, unitPrice };
    // A known line is replaced where it stands, so the lines keep their order, and a new one goes
    // to the end. Both ways build a new array and leave old.lines as it was.
    const lines = known ? old.lines.map((other) => (other === known ? line : other)) : [...old.lines, line];
    // A missing or null note keeps the present one.
    const changed = { lines, adminNote: note ?? old.adminNote };
    const did = known ? 'changed a product' : 'added a product';
    // The charge is worked out from the order with the new lines already in it. If that gives
    // null, or wasn't asked for, the old charge stays.
    return change(old, delivered(old, changed, input.recalculateShippingCharge), did, `${qty} × ${name}`, context);
  },
  deleteOrderProduct: ({ productId, ...scope }: OfOrder & { productId: number }, context: Context) => {
    const old = found(scope, context.data);
    // Only the order's own lines are searched, so a line can be removed even when its product is
    // gone. The shipping charge isn't worked out again.
    const line = old.lines.find((other) => other.productId === productId);
    if (!line) throw new GraphQLError('This item no longer exists');
    change(old, { lines: old.lines.filter((other) => other !== line) }, 'removed a product', line.name, context);
    return true;
  },
  upsertOrderCheckoutAddon: (
    { checkoutAddonOptionId, ...scope }: OfOrder & { checkoutAddonOptionId: (number | null)[] },
    context: Context,
  ) => {
    const { checkoutAddons, checkoutAddonOptions } = context.data;
    const old = found(scope, context.data);
    /** What the order has already may be gone from the store. */
    const addonOf = (optionId: number) => {
      // An add-on the order already has is reused as it stands, with the label and rate stored in
      // the order.
      const known = old.addons.find(({ option }) => option.id === optionId);
      if (known) return known;
      const option = checkoutAddonOptions.find({ ...scope, id: optionId });
      const { id, name } = checkoutAddons.find({ ...scope, id: option.checkoutAddonId });
      return { id, name: name ?? '', option };
    };
    // The ids are the whole new selection, not an addition. For an order with option 3, the ids
    // [3, null, 5] keep 3, skip the null and add 5, while an empty list removes all add-ons and is
    // described as "None".
    const addons = checkoutAddonOptionId.flatMap((id) => (id ? [addonOf(id)] : []));
    const names = addons.map(({ name, option }) => `${name} (${option.label})`).join(', ');
    change(old, { addons }, 'changed the add-ons', names || 'None', context);
    return true;
  },
  updateOrderDiscount: ({ input, ...scope }: OfOrder & { input: Discount }, context: Context) => {
    const { discountValue: value, discountType: type, recalculateShippingCharge } = input;
    // The schema allows any text or none here. This test refuses the rest and also narrows the
    // type, so that the discount below fits an Order.
    if (type !== 'flat' && type !== 'percentage') throw invalid({ discountType: 'This is not a kind of discount.' });
    if (value < 0) throw invalid({ discountValue: 'The discount is less than nothing.' });
    const old = found(scope, context.data);
    const changed = delivered(old, { discount: { type, value } }, recalculateShippingCharge);
    change(old, changed, 'changed the discount', type === 'flat' ? `₹${value}` : `${value}%`, context);
    return true;
  },
  updateOrderAdjustment: (
    { input: { adjustment }, ...scope }: OfOrder & { input: { adjustment: number } },
    context: Context,
  ) => {
    // There is no lower limit, because an adjustment may also reduce the amount: -50 is described
    // as ₹-50.
    change(found(scope, context.data), { adjustment }, 'adjusted the amount', `₹${adjustment}`, context);
    return true;
  },
  updateOrderShippingCharge: (
    { input: { rate, note }, ...scope }: OfOrder & { input: { rate: number; note?: string | null } },
    context: Context,
  ) => {
    if (rate < 0) throw invalid({ rate: 'The delivery costs less than nothing.' });
    const old = found(scope, context.data);
    // The rate replaces whatever was worked out before. It stays until it is set again or a later
    // edit asks for recalculateShippingCharge.
    const changed = { shippingCharge: rate, adminNote: note ?? old.adminNote };
    change(old, changed, 'changed the shipping charge', `₹${rate}`, context);
    return true;
  },
};

export const rights = {
  upsertOrderProduct: 'ORDER_ITEM',
  deleteOrderProduct: 'ORDER_ITEM',
  upsertOrderCheckoutAddon: 'CHECKOUT_ADDON',
  updateOrderDiscount: 'ORDER',
  updateOrderAdjustment: 'ORDER',
  updateOrderShippingCharge: 'ORDER',
};

/**
 * A line carries no business or store, so the product is searched by its id alone. The result is
 * undefined when it no longer exists, which the fields below have to allow for.
 */
const productOf = (id: number | undefined, { products }: Data) => products.rows.find((product) => product.id === id);

export const fields = {
  OrderProduct: {
    price: priceOf,
    charges: chargesOf,
    variant: ({ productId }: Line, _: unknown, { data }: Context) => {
      const product = productOf(productId, data);
      return product?.type === 'variant' ? product : null;
    },
    // The choices of a product are joined by their labels, for example "Large, Green". Without the
    // product there is nothing to join, and the field is null.
    attributes: ({ productId }: Line, _: unknown, { data }: Context) =>
      productOf(productId, data)
        ?.choices.map(({ optionId }) => data.attributeOptions.rows.find(({ id }) => id === optionId)?.label)
        .join(', '),
    /** That of a variant is the product to which it belongs. */
    product: ({ productId }: Line, _: unknown, { data }: Context) => {
      const product = productOf(productId, data);
      // A product whose parent isn't found answers with itself.
      return productOf(product?.productId, data) ?? product;
    },
  },
};
