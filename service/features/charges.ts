/*
 * Holds the extra charges of a store and hands their list and editing to storeItems, which returns
 * the schema, operations and rights. The demo charges serve twice: copied into the collection, and
 * read directly by chargesOn, which gives digital products the GST of 5 percent and all others an
 * empty list.
 */
import { Collection, type Row } from '../Collection.ts';
import { invalid } from '../feature.ts';
import { storeItems } from '../storeItems.ts';
import { storeOf } from './stores.ts';

type Charge = Row & { name: string; type: string; value: number };

const demoCharges = [
  { name: 'Gift wrapping', type: 'flat', value: 30 },
  { name: 'GST', type: 'percentage', value: 5 },
  { name: 'Greeting card', type: 'flat', value: 15.5 },
  { name: 'Repotting', type: 'flat', value: 80 },
  { name: 'Cash on delivery', type: 'percentage', value: 2 },
].map((charge, index) => ({ ...charge, id: index + 1, ...storeOf(1) }));

/** What the demo charges on a product: plants are free of tax, guides aren't. */
export const chargesOn = ({ type }: { type: string }) =>
  demoCharges.filter(({ name }) => type === 'digital' && name === 'GST');

/**
 * The copies keep edits to the stored rows away from demoCharges, which chargesOn goes on reading.
 */
export const createData = () => ({
  storeCharges: new Collection<Charge>(
    demoCharges.map((charge) => ({ ...charge })),
    'name',
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const { typeDefs, operations, rights } = storeItems({
  list: 'storeCharges',
  item: 'StoreCharge',
  type: 'StoreCharge',
  fields: 'name: String! type: String! value: Float!',
  rows: (data: ReturnType<typeof createData>) => data.storeCharges,
  module: 'PRODUCT_CHARGE',
  // A name of spaces alone is refused too.
  check: ({ name }) => {
    if (!name.trim()) throw invalid({ name: 'The name is required.' });
  },
});
