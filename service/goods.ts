/*
 * Turns the compact text of the shelves into the categories and products of the demo stores, once,
 * when the module loads. Each shelf's items are parsed into things, the things of all shelves are
 * then strung together as products, and a product with options is followed by its variants. Ids
 * come from positions, so an entry put in the middle changes the ids after it, whereas one added
 * at the very end changes none.
 */
import { demoOptions, type Choice } from './features/attributes.ts';
import { storeOf } from './features/stores.ts';
import { picture } from './pictures.ts';

/**
 * What the demo stores sell, shelf by shelf: what is said of it, badges that fit, and each thing with its price, its
 * drawing and perhaps its colour.
 */
const shelves: [campaignId: number, name: string, desc: string, badges: string, items: string][] = [
  [
    1,
    'Indoor plants',
    'Grown in our own nursery. Comes with a card that says how much water and light it likes.',
    'Easy care, Clean air, Low light, Pet friendly, Bestseller, Rare',
    `Monstera deliciosa 850 split, Snake plant 320 blades gold, ZZ plant 379.5 fern, Golden pothos 179.5 vine,
      Peace lily 340 flower white, Areca palm 520 palm, Rubber plant 450 broad, Fiddle leaf fig 1250 broad,
      Spider plant 160 blades palegreen, Boston fern 240 fern, Calathea orbifolia 590 split, Philodendron Brasil 260 vine,
      Philodendron Birkin 480 broad, Syngonium 190 broad, Pink aglaonema 420 broad, Dracaena marginata 560 blades crimson,
      Lucky bamboo 220 blades yellowgreen, Parlour palm 390 palm, Lady palm 680 palm, Kentia palm 1650 palm,
      Bird of paradise 980 flower darkorange, Croton Petra 280 blades orangered, Dieffenbachia 310 broad,
      Anthurium 460 flower crimson, English ivy 210 vine, String of hearts 350 vine, Hoya carnosa 370 vine,
      Prayer plant 330 split, Fittonia 150 herb, Peperomia 170 rosette, Pilea 290 herb, Alocasia Polly 540 split,
      Elephant ear 360 split, Maidenhair fern 270 fern, Bird's nest fern 320 blades limegreen, Staghorn fern 890 fern,
      Yucca 720 blades darkseagreen, Umbrella tree 440 herb, Tradescantia 140 vine, Cast-iron plant 410 broad`,
  ],
  [
    1,
    'Flowering plants',
    'In bud when it leaves the shop, so that you see it bloom.',
    'Fragrant, Full sun, New',
    `Adenium 390 flower hotpink, Bougainvillea 280 shrub deeppink, Hibiscus 220 flower orangered,
      Arabian jasmine 190 shrub white, Rose Red Eden 340 shrub crimson, Marigold 60 flower orange, Geranium 180 shrub coral,
      Phalaenopsis orchid 780 flower orchid, Hydrangea 420 shrub cornflowerblue`,
  ],
  [
    1,
    'Kitchen herbs',
    'Raised without pesticides. Cut what you need; it grows again.',
    'Edible, Organic, Fast growing',
    `Holy basil 60 herb, Sweet basil 80 herb, Mint 70 herb, Coriander 50 fern, Rosemary 140 fern, Thyme 119.75 herb,
      Lemongrass 90 blades yellowgreen, Curry leaf 110 fern`,
  ],
  [
    1,
    'Cacti & succulents',
    'Water it every other week, and never in the saucer.',
    'Easy care, Full sun, Gift idea',
    `Aloe vera 150 rosette, Jade plant 180 herb, Echeveria 160 rosette, Haworthia 170 rosette,
      Saguaro cactus 340 cactus hotpink, Bunny ear cactus 210 cactus gold, Moon cactus 240 cactus crimson,
      String of pearls 280 vine`,
  ],
  [
    1,
    'Fruit trees',
    'Grafted, two years old, and small enough for a balcony.',
    'Edible, Full sun, Limited',
    `Lemon tree 480 tree gold, Guava tree 420 tree yellowgreen, Mango tree Alphonso 690 tree orange,
      Pomegranate tree 450 tree crimson, Fig tree 560 tree rebeccapurple, Orange tree 520 tree darkorange`,
  ],
  [
    1,
    'Seeds',
    'Fresh from this season, enough for four pots.',
    'Heirloom, Organic',
    `Tomato seeds 45 seeds tomato, Chilli seeds 40 seeds crimson, Spinach seeds 35.5 seeds seagreen,
      Sunflower seeds 55 seeds gold, Wildflower mix 90 seeds orchid, Cornflower seeds 50 seeds royalblue,
      Zinnia seeds 50 seeds deeppink`,
  ],
  [
    1,
    'Pots',
    'Thrown by hand in a village near Pune, with a hole for the water.',
    'Handmade, Back in stock',
    `Glazed pot 240 pot teal, Terracotta pot 90 pot chocolate, Hanging pot 180 pot slategray, Seedling pots 60 pot sienna,
      Bowl for bonsai 380 pot darkcyan`,
  ],
  [
    1,
    'Soil & feed',
    'Mixed in our yard. Open the bag and plant.',
    'Organic, Bestseller',
    `Potting mix 220 sack peru, Vermicompost 160 sack saddlebrown, Coco peat 140 sack sandybrown,
      Neem cake 130 sack olivedrab, Seaweed feed 290 bottle teal, Cactus mix 180 sack goldenrod`,
  ],
  [
    1,
    'Tools',
    'Made to last. We sharpen and mend what we sell.',
    'Bestseller, Back in stock',
    `Hand trowel 190 trowel firebrick, Hand fork 190 rake seagreen, Secateurs 480 secateurs crimson,
      Garden apron 650 apron seagreen, Weeder 150 rake darkorange`,
  ],
  [
    1,
    'Watering',
    'Light when it is full, and it does not drip.',
    'New',
    'Watering can 450 can teal, Spray bottle 120 bottle steelblue, Long-spout can 690 can goldenrod',
  ],
  [
    1,
    'Gifts',
    'Wrapped, with a card in your words.',
    'Gift idea',
    'Desk plant gift box 540 gift seagreen, Succulent trio 420 gift coral, Gift box for seed lovers 350 gift goldenrod',
  ],
  [
    1,
    'Guides & courses',
    'What we have learned in fifteen years, to read and to watch at home.',
    'New, Bestseller',
    `Balcony garden guide 199 book seagreen, Repotting step by step 149 book chocolate,
      Monsoon care calendar 99 book steelblue, Grow your own salad 249 book olivedrab`,
  ],
  [
    2,
    'Bread',
    'Baked at five in the morning.',
    '',
    'Country loaf 90 loaf peru, Multigrain loaf 110 loaf sienna, Milk bread 62.5 loaf sandybrown',
  ],
  [
    2,
    'Cakes',
    'To order by noon of the day before.',
    '',
    'Chocolate cake 650 cake saddlebrown, Strawberry cake 720 cake lightcoral, Lemon cake 580 cake khaki',
  ],
  [3, 'Coffee', 'Roasted in the house.', '', 'Filter coffee 80 cup indianred, Cappuccino 137.5 cup steelblue'],
  [
    3,
    'Books',
    'Read it here, or take it home.',
    '',
    'Pocket atlas 390 book firebrick, Short stories 260 book darkslateblue',
  ],
];

/** The options in which the variable products are made, attribute by attribute. One has no variants yet. */
const variable: Record<string, string[][]> = {
  'Monstera deliciosa': [['12 cm', '18 cm', '24 cm']],
  'Fiddle leaf fig': [['18 cm', '24 cm']],
  'Glazed pot': [
    ['Small', 'Medium', 'Large'],
    ['Teal', 'Amber', 'Rose', 'White'],
  ],
  'Garden apron': [
    ['Small', 'Medium', 'Large'],
    ['Green', 'Blue'],
  ],
  'Watering can': [['Teal', 'Rose', 'Gray']],
  'Hanging pot': [],
};

/** Each shelf is a category, whose picture shows its first thing. */
export const categories = shelves.map(([campaignId, name, desc, badges, items], index) => {
  // Splitting at a comma with white space after it also takes up the line breaks in the longer
  // texts. A name may contain spaces, hyphens and apostrophes, but no comma followed by a space.
  const things = items.split(/,\s+/).map((item) => {
    // "Snake plant 320 blades gold" gives the name "Snake plant", the price "320", the drawing
    // "blades" and the colour "gold". An item that does not fit gives null, and taking that apart
    // throws while the module loads.
    const [, thing = '', price, drawing = '', color] = /^(.+) ([\d.]+) (\w+) ?(\w*)$/.exec(item)!;
    // Without a colour the last group is an empty text. It becomes undefined, because only then
    // does picture fall back to a colour chosen by the seed.
    return { name: thing, price: Number(price), drawing, color: color || undefined };
  });
  const [first] = things;
  return {
    ...storeOf(campaignId),
    name,
    desc,
    badges: badges.split(', '),
    things,
    picture: picture(first!.drawing, index, first!.color),
  };
});

/** A product. A variant of one is a product, too, so that both can be ordered and counted by their ids. */
export type Good = {
  /**
   * Products have multiples of 100, and variants the numbers after their product: 101 to 103 are
   * the three sizes of product 100. Up to 99 variants fit in before the next product.
   */
  id: number;
  campaignId: number;
  storeId: number;
  /** "simple", "variable", "digital" or "variant". */
  type: string;
  /** The product to which a variant belongs. */
  productId?: number;
  /**
   * A variant keeps its product's name, so its choices are needed to say which one it is.
   */
  name: string;
  desc?: string | null;
  price: number;
  /**
   * The places of the shelves, counted from 1. Each product here stands on one shelf.
   */
  categoryIds: number[];
  /** The attributes by which the variants of a product differ. */
  attributeIds: number[];
  /** What a variant is made in. */
  choices: Choice[];
};

/**
 * Looks for the exact label and takes the first match. Every label in the table above must be
 * among the options, or reading the attribute of the result fails.
 */
const optionOf = (text: string) => demoOptions.find(({ label }) => label === text)!;

/** Every way to take one text of each list. */
const combine = ([first, ...others]: string[][]): string[][] =>
  first?.flatMap((text) => (others.length ? combine(others).map((rest) => [text, ...rest]) : [[text]])) ?? [];

/**
 * The thing is spread after the shelf, so that its own name replaces the shelf's. The index of the
 * second step counts on across all shelves, which keeps ids apart between the stores.
 */
export const goods = categories
  .flatMap(({ things, ...shelf }, index) => things.map((thing) => ({ ...shelf, ...thing, categoryIds: [index + 1] })))
  .flatMap(({ campaignId, storeId, name, desc, price, badges, categoryIds, drawing, color }, index) => {
    // Undefined for most products, but an empty list for the hanging pot. An empty list counts as
    // true, so that pot is still "variable", with no attributes and no variants.
    const made = variable[name];
    // Three of four products carry a badge, and every third has a second picture. The areca palm,
    // with index 5, gets badge 5 of its shelf, "Rare", and a single picture. Books are digital in
    // the first store only.
    const product: Good & { badges: string[]; pictures: Blob[] } = {
      id: (index + 1) * 100,
      campaignId,
      storeId,
      type: made ? 'variable' : campaignId === 1 && drawing === 'book' ? 'digital' : 'simple',
      name,
      desc,
      price,
      badges: index % 4 ? [badges[index % badges.length]!] : [],
      categoryIds,
      pictures: (index % 3 ? [index] : [index, index + 3]).map((seed) => picture(drawing, seed, color)),
      attributeIds: (made ?? []).map(([label]) => optionOf(label!).attributeId),
      choices: [],
    };
    // The first list changes slowest: 3 sizes and 4 colours of the glazed pot give 12 variants,
    // with "Small, Teal" at place 0 and "Medium, Teal" at place 4. This order also fixes their
    // ids.
    const variants = combine(made ?? []).map((labels, place) => {
      const options = labels.map(optionOf);
      // An option whose value differs from its label is taken for a colour, and the picture is
      // painted with that value.
      const paint = options.find(({ label, value }) => label !== value);
      // The size is a place in the product's own list, and each step adds a quarter of the price.
      // The garden apron costs 650, then 812.5 rounded to 810, then 975 rounded to 980. Where the
      // colour is the first attribute, as with the watering can, nothing is added.
      const size = paint === options[0] ? 0 : made![0]!.indexOf(labels[0]!);
      return {
        ...product,
        id: product.id + 1 + place,
        type: 'variant',
        productId: product.id,
        price: Math.round((price * (1 + 0.25 * size)) / 10) * 10,
        pictures: paint ? [picture(drawing, index, paint.value)] : product.pictures.slice(0, 1),
        attributeIds: [],
        choices: options.map(({ id, attributeId }) => ({ attributeId, optionId: id })),
      };
    });
    return [product, ...variants];
  });
