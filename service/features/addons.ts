import { Collection, pageOf, type PageArguments, type Row } from '../Collection.ts';
import type { Context } from '../feature.ts';

type Option = { id: number; label: string; rate: number; status: string };
type Addon = Row & { name: string; desc: string | null; status: string; options: Option[] };

export const typeDefs = /* GraphQL */ `
  type CheckoutAddonOption {
    id: Int!
    label: String
    rate: Float
    status: String
  }
  type CheckoutAddon {
    id: Int!
    name: String
    desc: String
    status: String
    options: [CheckoutAddonOption!]!
  }
  ${pageOf('CheckoutAddon')}
  extend type Query {
    checkoutAddons(campaignId: Int!, storeId: Int!, page: Int, perPage: Int): CheckoutAddonPage!
  }
`;

const offers: [name: string, desc: string | null, options: string][] = [
  ['Gift wrap', 'Wrapped by hand, with a ribbon.', 'Kraft paper 30, Cotton cloth 60, Jute bag 45'],
  ['Greeting card', 'We write your words on it.', 'Small 15.5, Large 25'],
  ['Delivery slot', 'Otherwise we come between 9 and 18.', 'Morning 0, Evening 20, Midnight 80'],
  ['Repotting on arrival', null, 'Up to 3 plants 80, Up to 10 plants 200'],
  ['Plant food', 'Enough for the first three months.', 'Liquid 40, Sticks 35'],
  ['Drip tray', null, 'Black 25, Terracotta 30'],
  ['Moss topping', 'Keeps the soil moist.', 'Green 35, Natural 30'],
  ['Name tag', null, 'Wood 20, Slate 35'],
  ['Support stake', null, 'Bamboo 15, Coir 55'],
  ['Care leaflet', 'Free of charge.', 'English 0, Hindi 0, Marathi 0'],
  ['Return of old pots', 'We take them back and clean them.', 'Up to 5 -10, Up to 20 -30'],
  ['Plant a tree', 'In the hills behind the city.', 'One tree 50, Three trees 140'],
  ['Monsoon cover', null, 'Balcony 90, Terrace 160'],
];

/** What the first store offers besides its products. */
export const demoAddons = offers.map(([name, desc, options], index): Addon => ({
  id: index + 1,
  campaignId: 1,
  storeId: 1,
  name,
  desc,
  status: index === 12 ? 'inactive' : 'active',
  options: options.split(', ').map((option, place) => {
    const [, label = '', rate] = /^(.+) (\S+)$/.exec(option)!;
    return { id: (index + 1) * 10 + place, label, rate: Number(rate), status: 'active' };
  }),
}));

export const createData = () => ({ checkoutAddons: new Collection<Addon>(structuredClone(demoAddons)) });

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = {
  checkoutAddons: (page: PageArguments, { data }: Context) => data.checkoutAddons.page(page),
};
