/*
 * Manages what hangs on a product: the media that show it, and the contents a buyer of a digital
 * product gets. Media are listed by id on the product itself, while contents are rows of their own
 * that name their product. In both cases the operations look the product up with productOf first
 * where they write, and files and links alike become media entries that are referred to by id.
 * Links pass checkLink before they are kept.
 */
import { Collection, pageOf, reordered, type PageArguments, type Row } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { goods } from '../goods.ts';
import { keep, keepFile, keepLink, mediaOf } from './media.ts';
import { mediaOfProduct, productOf, type OfProduct } from './products.ts';
import { storeOf } from './stores.ts';

/** What the buyer of a digital product gets. */
type Content = Row & {
  productId: number;
  name?: string | null;
  description?: string | null;
  isUrl?: boolean | null;
  thumbId?: number | null;
  fileId?: number | null;
};

const store = 'campaignId: Int!, storeId: Int!, productId: Int!';

export const typeDefs = /* GraphQL */ `
  type ProductMedia { media: Media! }
  ${pageOf('ProductMedia')}
  type ProductContent { id: ID! name: String description: String isUrl: Boolean thumb: Media file: Media }
  ${pageOf('ProductContent')}
  input ProductMediaInput { base64: String url: String name: String }
  input ProductContentInput { name: String description: String isUrl: Boolean url: String thumbId: Int fileId: Int }
  extend type Query {
    productMedias(${store}, page: Int!, perPage: Int!): ProductMediaPage!
    productContents(${store}, page: Int, perPage: Int): ProductContentPage!
  }
  extend type Mutation {
    upsertProductMedia(${store}, input: ProductMediaInput!): ProductMedia!
    reorderProductMedia(${store}, ids: [Int]): Boolean
    upsertProductContent(${store}, id: Int, input: ProductContentInput!): ProductContent!
    deleteProductContent(${store}, id: Int!): Boolean
  }
`;

/** Each digital product of the demo brings a page on the web and a file. */
export function createData(data: Data) {
  // The page and the file are kept once and shared by the contents of all digital products. Only
  // the thumb is kept for each product, which therefore needs at least one picture.
  const page = keepLink(data, 1, 'https://care.corner-garden.example', 'text/html');
  const file = keepFile(data, 1, new Blob(['Monday: water. Tuesday to Saturday: look.'], { type: 'text/plain' }));
  const contents = goods
    .filter(({ type }) => type === 'digital')
    .flatMap(({ id: productId, pictures }) => [
      { productId, name: 'Read it on the web', isUrl: true, fileId: page.id },
      { productId, name: 'Week by week', fileId: file.id, thumbId: keepFile(data, 1, pictures[0]!).id },
    ]);
  // The isUrl of false is a default, so it has to stand before the spread that may set it to true.
  // Ids count from 1 over the flattened list: the second digital product gets 3 and 4.
  return {
    productContents: new Collection<Content>(
      contents.map((content, index) => ({ isUrl: false, ...content, id: index + 1, ...storeOf(1) })),
    ),
  };
}

declare module '../feature.ts' {
  interface Data {
    productContents: Collection<Content>;
  }
}

type ProductMediaInput = { base64?: string | null; url?: string | null };
/**
 * The url isn't part of a saved row. It is turned into a media entry, whose id becomes the fileId.
 */
type ContentInput = Omit<Content, 'id' | 'productId'> & { url?: string | null };

/**
 * Wants http or https in lower case and then at least one character, with no white space anywhere.
 * A missing url is tested as an empty text and so fails as well.
 */
function checkLink(url?: string | null) {
  if (!/^https?:\/\/\S+$/.test(url ?? '')) throw invalid({ url: 'This is not a web address.' });
  return url!;
}

export const operations = {
  productMedias: (page: PageArguments & OfProduct, context: Context) => {
    // A Collection made for this one call gives the product's media the same paging as stored
    // lists. The resolver is called as a plain function, with null for the arguments it ignores.
    const media = new Collection(mediaOfProduct(productOf(page, context.data), null, context)).page(page);
    return { ...media, data: media.data.map((one) => ({ media: one })) };
  },
  upsertProductMedia: async ({ input, ...scope }: OfProduct & { input: ProductMediaInput }, context: Context) => {
    const product = productOf(scope, context.data);
    const { campaignId } = product;
    // A base64 file wins when both are sent, and an empty one counts as none, so the url is then
    // required.
    const media = input.base64
      ? (await keep(campaignId, input.base64, context))[0]!
      : keepLink(context.data, campaignId, checkLink(input.url), 'video/mp4');
    // The list is read after the await, so ids added in the meantime are kept. It is replaced, not
    // pushed into, because new products may share the empty list of bare.
    product.mediaIds = [...product.mediaIds, media.id];
    return { media };
  },
  reorderProductMedia: ({ ids, ...scope }: OfProduct & { ids: number[] }, { data }: Context) => {
    const product = productOf(scope, data);
    product.mediaIds = reordered(product.mediaIds, ids);
    return true;
  },
  productContents: ({ productId, ...page }: PageArguments & OfProduct, { data }: Context) =>
    data.productContents.page(page, (content) => content.productId === productId),
  upsertProductContent: (
    { productId, input: { url, ...input }, ...scope }: OfProduct & { input: ContentInput },
    { data }: Context,
  ) => {
    const { campaignId } = productOf({ ...scope, productId }, data);
    if (!input.name?.trim()) throw invalid({ name: 'The name is required.' });
    // For a link, a fileId that was sent along is ignored. Otherwise it has to name existing
    // media, which the next check makes sure of.
    const fileId = input.isUrl ? keepLink(data, campaignId, checkLink(url), 'text/html').id : input.fileId;
    if (!mediaOf(data, campaignId, fileId)) throw invalid({ fileId: 'Choose a file.' });
    // When a content is edited, its id comes in with scope. Without one, save gets a new row.
    return data.productContents.save({ ...input, ...scope, productId, fileId });
  },
  deleteProductContent: (scope: OfProduct, { data }: Context) => data.productContents.delete(scope),
};

export const rights = {
  upsertProductMedia: 'PRODUCT',
  reorderProductMedia: 'PRODUCT',
  upsertProductContent: 'PRODUCT_CONTENT',
  deleteProductContent: 'PRODUCT_CONTENT',
};

/**
 * Builds a resolver that reads the id from the column of the given name, so thumb and file differ
 * only in that column.
 */
const mediaField =
  (name: 'thumbId' | 'fileId') =>
  ({ campaignId, [name]: id }: Content, _: unknown, { data }: Context) =>
    mediaOf(data, campaignId!, id);

export const fields = { ProductContent: { thumb: mediaField('thumbId'), file: mediaField('fileId') } };
