/*
 * Keeps the look of stores and builds the list of web fonts that a theme may name. The fonts are
 * put together once, when the module loads, by joining each word with each cut. upsertStoreTheme
 * runs the given fields through the checks, where fonts are looked up in that list, and saves only
 * if none objects.
 */
import { Collection, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context } from '../feature.ts';
import { storeOf } from './stores.ts';

/**
 * Stands in both the type and the input, so the two offer the same fields. A new field also
 * belongs in Theme and, if its values are limited, in checks.
 */
const common = `displayFont: String bodyFont: String castovaBranding: Boolean defaultProductsView: String
  primaryColor: String backgroundColor: String`;

type Theme = Row & {
  campaignId: number;
  storeId: number;
  displayFont?: string | null;
  bodyFont?: string | null;
  castovaBranding?: boolean | null;
  defaultProductsView?: string | null;
  primaryColor?: string | null;
  backgroundColor?: string | null;
};

export const typeDefs = /* GraphQL */ `
  type StoreTheme { id: Int ${common} }
  input StoreThemeInput { ${common} }
  extend type Query { storeTheme(campaignId: Int, storeId: Int): StoreTheme }
  extend type Mutation { upsertStoreTheme(campaignId: Int!, storeId: Int, input: StoreThemeInput!): StoreTheme! }
`;

/**
 * Each word is joined with each of the cuts below, as in "Acorn Sans". Line breaks separate words
 * just as blanks do.
 */
const words =
  `Acorn Alder Amber Anise Apricot Arbour Ash Aspen Aster Aurora Barley Basil Beech Birch Bloom Bramble Briar
  Brook Cactus Camellia Canyon Caraway Cedar Cherry Chestnut Cinnamon Clover Coral Cornflower Cypress Daisy Dune Elder Elm
  Ember Fennel Fern Fig Fjord Forest Foxglove Garden Ginger Glade Grove Harbour Harvest Hazel Heather Hemlock Holly Indigo
  Iris Ivory Ivy Jasmine Juniper Kelp Larch Larkspur Laurel Lavender Lemon Lichen Lilac Linden Lotus Magnolia Mango Maple
  Marigold Meadow Mint Moss Myrtle Nectar Nettle Nutmeg Oak Olive Orchard Orchid Pebble Peony Pine Plum Poppy Quince Reed
  River Rosemary Rowan Saffron Sage Spruce Thistle Thyme Tulip Violet Willow`.split(/\s+/);
/**
 * Split at commas and not at blanks, so "Small Caps" stays one cut.
 */
const cuts =
  `Sans,Serif,Mono,Slab,Display,Text,Condensed,Rounded,Script,Hand,Soft,Gothic,Antique,Poster,Headline,Stencil,
  Typewriter,Caption,Small Caps`.split(/,\s*/);

/** The web fonts that stores can use, as the outside service lists them. */
export const webFonts = words
  .flatMap((word) => cuts.map((cut) => `${word} ${cut}`))
  .toSorted()
  .map((family) => ({
    family,
    category: /Mono|Typewriter/.test(family) ? 'monospace' : 'sans-serif',
    variants: ['regular', '700'],
    version: 'v7',
    lastModified: '2025-09-16',
  }));

/**
 * Both fonts have to be among webFonts; without the words Fern and Linden the first theme would
 * hold names that isFont refuses.
 */
export const createData = () => ({
  themes: new Collection<Theme>([
    {
      id: 1,
      ...storeOf(1),
      displayFont: 'Fern Serif',
      bodyFont: 'Linden Sans',
      castovaBranding: true,
      defaultProductsView: 'grid',
      primaryColor: '#0f766e',
      backgroundColor: '#f7f5ef',
    },
  ]),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

/**
 * The whole name must match, capitals included. Null is no font, so a theme can't be set back to
 * none this way.
 */
const isFont = (name?: string | null) => webFonts.some(({ family }) => family === name);

/** What a theme can't have, by its fields. */
const checks: Record<string, (value: never) => string | false> = {
  // A check gives false if the value is fine and the message if it isn't.
  displayFont: (font) => !isFont(font) && 'Choose a font.',
  bodyFont: (font) => !isFont(font) && 'Choose a font.',
  defaultProductsView: (view) => !['list', 'compact', 'grid'].includes(view) && 'Choose a view.',
  // Six digits are needed: "#0F766E" passes, "#fff" doesn't. A null is refused, too, as it is
  // tested as the text "null".
  primaryColor: (color: string) => !/^#[\da-f]{6}$/i.test(color) && 'This is not a colour.',
  backgroundColor: (color: string) => !/^#[\da-f]{6}$/i.test(color) && 'This is not a colour.',
};

export const operations = {
  // Without a theme in this scope the result is undefined, which clients get as null.
  storeTheme: (scope: Scope, { data }: Context) => data.themes.in(scope)[0],
  upsertStoreTheme: ({ input, ...scope }: Scope & { input: Partial<Theme> }, { data }: Context) => {
    // Only fields that were sent are looked at, and those without a check, such as
    // castovaBranding, pass. The first message ends the call before anything is saved.
    for (const [field, value] of Object.entries(input)) {
      const message = checks[field]?.(value as never);
      if (message) throw invalid({ [field]: message });
    }
    // The scope stands last, so the campaign and the store come from the arguments.
    return data.themes.saveOnly({ ...input, ...scope });
  },
};

export const rights = { upsertStoreTheme: 'STORE_THEME' };
