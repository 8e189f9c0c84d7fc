/*
 * Manages the add-ons offered at checkout and, below each, its options with their prices. The
 * add-ons themselves run through storeItems, whose schema, operations and rights are spread into
 * the exports here; the options have operations of their own. Changes to options go through
 * optionsOf, which ties option, add-on and store together before anything is written. Both
 * collections start from one text table, in which the position of a line becomes the id of the
 * add-on.
 */
import { GraphQLError } from 'graphql';
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { storeItems } from '../storeItems.ts';
import { storeOf } from './stores.ts';

type Addon = Row & { name?: string | null; desc?: string | null; status?: string | null };
/**
 * The link to the add-on is its id alone, so options live in one flat collection and are filtered
 * by checkoutAddonId.
 */
type Option = Row & { checkoutAddonId: number; label: string; rate: number; status: string };

/** Name, description, and the options with their prices. */
const addons = `
  Gift wrapping|Paper that can go into the compost.|Kraft paper 30, Silk paper 45, Cotton cloth 120
  Greeting card|We write it by hand.|Small card 15.5, Folded card 35
  Saucer|It keeps the windowsill dry.|12 cm 25, 18 cm 40, 25 cm 65, 32 cm 95
  Repotting|Into the pot that you order with the plant.|Small plant 80, Large plant 180
  Potting mix|Enough for the next repotting.|2 litres 60, 5 litres 120, 10 litres 210
  Plant food||Liquid 150, Slow-release granules 180
  Pest protection|Neem oil, mixed and ready to spray.|100 ml 90, 500 ml 320
  Moss pole|For everything that climbs.|40 cm 110, 60 cm 150, 90 cm 240
  Bamboo sticks||Set of 5 35, Set of 10 60
  Plant label|With the name and what it needs.|Wood 12.5, Slate 55
  Hanger|Knotted by our neighbour Tara.|Natural 260, Green 260, Double 480
  Plant stand||Low 390, High 640
  Hook for the balcony||Steel 85
  Decorative stones||White pebbles 70, Lava 95, River stones 80
  Moss cover|Keeps the soil moist.|Small pot 45, Large pot 85
  Watering globe|For a week away from home.|One 140, Pair 250
  Moisture meter||Standard 190
  Care booklet|What to do in each month.|English 50, Marathi 50, Hindi 50
  Time of delivery|We call before we come.|Morning 0, Afternoon 0, Evening 40
  Carried upstairs|For heavy pots in houses without a lift.|Up to the 2nd floor 60, Higher 120
  Set up on the terrace||One pot 50, Up to ten pots 300
  Old pot taken back|We clean it and give it to a school garden.|Up to three pots 0
  First visit|A gardener looks at your plants.|30 minutes 350, 60 minutes 600
  Replacement promise|If a plant dies within three months, you get another.|Up to ₹500 60, Up to ₹2,000 180
  Donation|For trees along the river.|One seedling 50, Five seedlings 250`
  .trim()
  .split('\n')
  .map((line) => line.trim().split('|') as [name: string, desc: string, options: string]);

const first = storeOf(1);

/**
 * Options are split at comma and space, so 'Up to ₹2,000 180' stays whole. The last number is the
 * rate and the rest the label: 'Set of 5 35' gives 'Set of 5' and 35. Ids count through all
 * add-ons: 'Small card 15.5' follows the three wrappings and gets id 4 under add-on 2. The
 * callback's id is still the index from 0, so index 7, the option with id 8, is the first inactive
 * one.
 */
export const demoOptions = addons
  .flatMap(([, , options], index) => options.split(', ').map((option) => ({ option, index })))
  .map(({ option, index }, id) => ({
    ...first,
    id: id + 1,
    checkoutAddonId: index + 1,
    label: option.replace(/ [\d.]+$/, ''),
    rate: Number(option.split(' ').at(-1)),
    status: id % 9 === 7 ? 'inactive' : 'active',
  }));

/** What the first store offers besides its products. */
export const demoAddons = addons.map(([name, desc], index) => ({
  ...first,
  id: index + 1,
  name,
  desc,
  status: index % 6 === 4 ? 'inactive' : 'active',
}));

/**
 * Cloned because the demo lists are exported constants; without it, a saved change could alter
 * them and show up in the next set of data.
 */
export const createData = () => ({
  checkoutAddons: new Collection<Addon>(structuredClone(demoAddons)),
  checkoutAddonOptions: new Collection<Option>(structuredClone(demoOptions)),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

const items = storeItems({
  list: 'checkoutAddons',
  item: 'CheckoutAddon',
  type: 'CheckoutAddon',
  fields: 'name: String desc: String status: String',
  rows: (data: ReturnType<typeof createData>) => data.checkoutAddons,
  module: 'CHECKOUT_ADDON',
  // The schema lets the name be null, hence the optional call; missing and blank names are refused
  // alike.
  check: ({ name }) => {
    if (!name?.trim()) throw invalid({ name: 'The name is required.' });
  },
});

/**
 * Arguments shared by the query and the mutations for options, matching the type OfAddon.
 */
const addon = 'campaignId: Int!, storeId: Int!, checkoutAddonId: Int!';
const option = 'label: String! rate: Float! status: String!';

/**
 * The replacement at the end runs over the finished text, so it also covers what items.typeDefs
 * contributes, not just the page type for options.
 */
export const typeDefs = /* GraphQL */ `
  ${items.typeDefs}
  type CheckoutAddonOption { id: ID! ${option} }
  ${pageOf('CheckoutAddonOption')}
  input CheckoutAddonOptionInput { ${option} }
  extend type CheckoutAddon { options: [CheckoutAddonOption!]! }
  extend type Query { checkoutAddonOptions(${addon}, page: Int, perPage: Int): CheckoutAddonOptionPage! }
  extend type Mutation {
    upsertCheckoutAddonOption(${addon}, id: Int, input: CheckoutAddonOptionInput!): CheckoutAddonOption!
    deleteCheckoutAddonOption(${addon}, id: Int): Boolean
    reorderCheckoutAddonOption(${addon}, ids: [Int]): Boolean
  }
`.replaceAll('Pagination!', 'MorePages!'); // nobody counts them

type OfAddon = Scope & { checkoutAddonId: number };

/** The options, once it is clear that the store has this add-on and that these belong to it. */
function optionsOf({ checkoutAddonId, id, ...store }: OfAddon, data: Data, ids = id ? [id] : []) {
  // The result is dropped: the lookup is made only to ensure that the add-on exists in this store.
  data.checkoutAddons.find({ ...store, id: checkoutAddonId });
  const options = data.checkoutAddonOptions;
  // Without an id, as when an option is created, the list is empty and only the add-on is checked.
  // Reordering passes its whole list, so a single option of another add-on stops it before any row
  // moves.
  if (ids.some((other) => options.find({ ...store, id: other }).checkoutAddonId !== checkoutAddonId))
    throw new GraphQLError('This option belongs to another add-on');
  return options;
}

export const operations = {
  ...items.operations,
  // The id of the add-on is taken out of the page arguments and applied as a filter instead.
  checkoutAddonOptions: ({ checkoutAddonId, ...page }: PageArguments & OfAddon, { data }: Context) =>
    data.checkoutAddonOptions.page(page, (row) => row.checkoutAddonId === checkoutAddonId),
  upsertCheckoutAddonOption: ({ input, ...scope }: OfAddon & { input: Option }, { data }: Context) => {
    if (!input.label.trim()) throw invalid({ label: 'The name is required.' });
    // A rate of 0 is allowed, for choices that cost nothing, such as a delivery in the morning.
    if (input.rate < 0) throw invalid({ rate: 'The charge cannot be negative.' });
    // The scope is spread last, so the ids that optionsOf has checked are the ones saved, whatever
    // the input holds.
    return optionsOf(scope, data).save({ ...input, ...scope });
  },
  deleteCheckoutAddonOption: (scope: OfAddon, { data }: Context) => optionsOf(scope, data).delete(scope),
  // The ids are handed over twice: to optionsOf for the check, and within order for the reordering
  // itself.
  reorderCheckoutAddonOption: (order: OfAddon & { ids: number[] }, { data }: Context) =>
    optionsOf(order, data, order.ids).reorder(order),
};

export const rights = {
  ...items.rights,
  upsertCheckoutAddonOption: 'CHECKOUT_ADDON',
  deleteCheckoutAddonOption: 'CHECKOUT_ADDON',
  reorderCheckoutAddonOption: 'CHECKOUT_ADDON',
};

export const fields = {
  CheckoutAddon: {
    // Inactive options are included, as the status plays no part in this filter.
    options: ({ id }: Addon, _: unknown, { data }: Context) =>
      data.checkoutAddonOptions.rows.filter(({ checkoutAddonId }) => checkoutAddonId === id),
  },
};
