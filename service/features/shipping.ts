/*
 * Defines the places a store delivers to and what delivery costs there. The schema, operations and
 * rights come from storeItems, which is given the fields, the collection and a check for the name.
 */
import { Collection, type Row } from '../Collection.ts';
import { invalid } from '../feature.ts';
import { storeItems } from '../storeItems.ts';
import { storeOf } from './stores.ts';

export type Location = Row & {
  name?: string | null;
  chargeType: string;
  rate: number;
  maxOrderAmount: number;
  chargeNote?: string | null;
  status: string;
};

const places = `Koregaon Park, Kalyani Nagar, Viman Nagar, Kharadi, Hadapsar, Kothrud, Baner, Aundh, Wakad, Hinjewadi,
  Pimpri, Chinchwad, Bhosari, Katraj, Kondhwa, Wagholi, Mumbai, Rest of India`.split(/,\s+/);

/**
 * The first sixteen places pay a flat rate that rises by 10 after every four: index 3 pays 40,
 * index 4 pays 50, index 15 pays 70. The last two pay 12.5 percent. Index 4 and 11 are inactive.
 */
export const demoLocations = places.map((name, index): Location => ({
  id: index + 1,
  ...storeOf(1),
  name,
  ...(index < 16
    ? { chargeType: 'flat', rate: 40 + 10 * Math.floor(index / 4), maxOrderAmount: 500 }
    : { chargeType: 'percentage', rate: 12.5, maxOrderAmount: 0 }),
  chargeNote: index < 16 ? 'Delivered on the next day' : 'Plants travel for two days',
  status: index % 7 === 4 ? 'inactive' : 'active',
}));

/**
 * Copies each row, so that changes in the collection don't reach the exported demoLocations.
 */
export const createData = () => ({
  shippingLocations: new Collection<Location>(
    demoLocations.map((location) => ({ ...location })),
    'name',
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const { typeDefs, operations, rights } = storeItems({
  list: 'shippingLocations',
  item: 'ShippingLocation',
  type: 'StoreShipping',
  fields: 'name: String chargeType: String! rate: Float! maxOrderAmount: Float! chargeNote: String status: String!',
  rows: (data: ReturnType<typeof createData>) => data.shippingLocations,
  module: 'SHIPPING_LOCATION',
  check: ({ name }) => {
    if (!name?.trim()) throw invalid({ name: 'The name is required.' });
  },
});
