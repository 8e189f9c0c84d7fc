import { GraphQLError } from 'graphql';
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { storeOf } from './stores.ts';

type Attribute = Row & { name: string; uiElement: string };
type Option = Row & { attributeId: number; label: string; value: string };
type OfAttribute = Scope & { attributeId: number };
/** What one variant is made in. The option is null when it was gone as the variant was saved. */
export type Choice = { attributeId: number; optionId: number | null };

const uiElements = ['radio', 'dropdown', 'color-palette'];
const store = 'campaignId: Int!, storeId: Int!';

export const typeDefs = /* GraphQL */ `
  scalar Json
  type ProductAttributeOption { id: ID! label: String value: String }
  ${pageOf('ProductAttributeOption')}
  type ProductAttribute { id: ID! name: String uiElement: String options: [ProductAttributeOption!]! }
  ${pageOf('ProductAttribute')}
  type MetaData { productAttributePresets: Json }
  input ProductAttributeInput { name: String! uiElement: String! }
  input ProductAttributeOptionInput { label: String value: String }
  extend type Query {
    metaData: MetaData!
    productAttributes(${store}, page: Int, perPage: Int): ProductAttributePage!
    productAttributeOptions(${store}, attributeId: Int!, page: Int, perPage: Int): ProductAttributeOptionPage!
  }
  extend type Mutation {
    upsertProductAttribute(${store}, id: Int, input: ProductAttributeInput!): ProductAttribute!
    deleteProductAttribute(${store}, id: Int!): Boolean
    upsertProductAttributeOption(
      ${store}, attributeId: Int!, id: Int, input: ProductAttributeOptionInput!
    ): ProductAttributeOption!
    deleteProductAttributeOption(${store}, attributeId: Int!, id: Int!): Boolean
    reorderProductAttributeOption(${store}, attributeId: Int!, ids: [Int]): Boolean
  }
`;

const demo = {
  Size: ['radio', 'Small, Medium, Large'],
  Colour: [
    'color-palette',
    'Teal: #14B8A6, Amber: #F59E0B, Rose: #F43F5E, White: #ffffff, Green: #22C55E, Blue: #3B82F6, Gray: gray',
  ],
  'Pot size': ['dropdown', '12 cm, 18 cm, 24 cm, 30 cm'],
  Material: ['radio', 'Clay, Wood, Metal, Jute'],
  Light: ['radio', 'Full sun, Half shade, Shade'],
  'Pack size': ['dropdown', '1 kg, 5 kg, 10 kg, 25 kg'],
  Height: ['dropdown', 'Up to 30 cm, 30 to 60 cm, Above 60 cm'],
  Wrapping: ['radio', 'Paper, Cloth, None'],
  Bloom: ['color-palette', 'Red: #EF4444, Pink: #EC4899, Violet: #8B5CF6, Yellow: #EAB308'],
  Scent: ['radio', 'Light, Strong'],
  Finish: ['radio', 'Matt, Glossy'],
  Handle: ['radio', 'Short, Long'],
  Language: ['dropdown', 'English, Hindi, Marathi'],
  Season: ['dropdown', 'Summer, Monsoon, Winter'],
  Drainage: ['radio', 'With hole, Without hole'],
  Planted: ['radio', 'Bare root, In a pot'],
  Engraving: ['radio', ''],
} as const;

const own = storeOf(1);
const demoAttributes = Object.entries(demo).map(([name, [uiElement]], index) => ({
  ...own,
  id: index + 1,
  name,
  uiElement,
}));

/** The options of the demo, which its products are made in. */
export const demoOptions: Option[] = Object.values(demo)
  .flatMap(([, texts], index) => texts.split(', ').flatMap((text) => (text ? [{ text, attributeId: index + 1 }] : [])))
  .map(({ text, attributeId }, index) => {
    const [label, value = text] = text.split(': ');
    return { ...own, id: index + 1, attributeId, label: label!, value };
  });

export const createData = () => ({
  attributes: new Collection<Attribute>(demoAttributes.map((attribute) => ({ ...attribute }))),
  attributeOptions: new Collection<Option>(demoOptions.map((option) => ({ ...option }))),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

const icon = (content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none" stroke="#304ffe" stroke-width="2">${content}</svg>`;

const preset = (name: string, uiElement: string, useful: string, values: string, drawing?: string) => ({
  name,
  uiElement,
  media: drawing && icon(drawing),
  descList: [
    { label: 'Useful for', value: useful },
    { label: 'Possible values', value: values },
  ],
});

/** What the service offers whoever adds an attribute. */
const presets = [
  preset(
    'Size',
    'radio',
    'Clothes, pots and boxes',
    'Small, Medium, Large',
    '<path d="M4 20V4m0 16h16M8 20v-4m4 4v-7m4 7V9"/>',
  ),
  preset(
    'Color',
    'color-palette',
    'Everything that comes in colors',
    'Red, Green, Blue',
    '<circle cx="9" cy="10" r="5"/><circle cx="15" cy="14" r="5"/>',
  ),
  preset('Material', 'dropdown', 'Furniture and fabrics', 'Cotton, Wool, Linen'),
];

/** What variants are made in has to stay. */
function checkUnused({ products }: Data, isMeant: (choice: Choice) => boolean) {
  if (products.rows.some(({ choices }) => choices.some(isMeant)))
    throw new GraphQLError('There are variants that need this. Delete them first.');
}

export const operations = {
  metaData: () => ({ productAttributePresets: presets }),
  productAttributes: (page: PageArguments, { data }: Context) => data.attributes.page(page),
  productAttributeOptions: ({ attributeId, ...page }: PageArguments & OfAttribute, { data }: Context) =>
    data.attributeOptions.page(page, (option) => option.attributeId === attributeId),
  upsertProductAttribute: ({ input, ...scope }: Scope & { input: Omit<Attribute, 'id'> }, { data }: Context) => {
    if (!input.name.trim()) throw invalid({ name: 'The name is required.' });
    if (!uiElements.includes(input.uiElement)) throw invalid({ uiElement: 'Choose how it is shown.' });
    return data.attributes.save({ ...input, ...scope });
  },
  deleteProductAttribute: (scope: Scope, { data }: Context) => {
    checkUnused(data, ({ attributeId }) => attributeId === scope.id);
    return data.attributes.delete(scope);
  },
  upsertProductAttributeOption: (
    { input, attributeId, ...scope }: OfAttribute & { input: Partial<Option> },
    { data }: Context,
  ) => {
    data.attributes.find({ ...scope, id: attributeId });
    if (!input.value?.trim()) throw invalid({ value: 'The value is required.' });
    return data.attributeOptions.save({ ...input, ...scope, attributeId });
  },
  deleteProductAttributeOption: (scope: OfAttribute, { data }: Context) => {
    checkUnused(data, ({ optionId }) => optionId === scope.id);
    return data.attributeOptions.delete(scope);
  },
  reorderProductAttributeOption: (order: OfAttribute & { ids: number[] }, { data }: Context) =>
    data.attributeOptions.reorder(order),
};

export const rights = {
  upsertProductAttribute: 'PRODUCT_ATTRIBUTE',
  deleteProductAttribute: 'PRODUCT_ATTRIBUTE',
  upsertProductAttributeOption: 'PRODUCT_ATTRIBUTE',
  deleteProductAttributeOption: 'PRODUCT_ATTRIBUTE',
  reorderProductAttributeOption: 'PRODUCT_ATTRIBUTE',
};

export const fields = {
  ProductAttribute: {
    options: ({ id }: Attribute, _: unknown, { data }: Context) =>
      data.attributeOptions.rows.filter(({ attributeId }) => attributeId === id),
  },
};
