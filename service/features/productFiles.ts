import { Collection, pageOf, reordered, type PageArguments, type Row } from '../Collection.ts';
import { invalid, type Context } from '../feature.ts';
import { goods, guide } from '../goods.ts';
import { keep, keepLink, mediaOf } from './media.ts';
import { mediaOfProduct, productOf, type OfProduct } from './products.ts';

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
    productMedias(${store}, page: Int, perPage: Int): ProductMediaPage!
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
export const createData = () => ({
  productContents: new Collection<Content>(
    goods
      .filter(({ type }) => type === 'digital')
      .flatMap(({ id: productId, storeId, mediaIds }) => [
        { productId, storeId, name: 'Read it on the web', isUrl: true, fileId: guide.page },
        {
          productId,
          storeId,
          name: 'Week by week',
          description: 'To print and to pin up.',
          fileId: guide.text,
          thumbId: mediaIds.at(-1),
        },
      ])
      .map((content, index) => ({ ...content, id: index + 1, campaignId: content.storeId })),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

type ProductMediaInput = { base64?: string | null; url?: string | null };
type ContentInput = Omit<Content, 'id' | 'productId'> & { url?: string | null };

function checkLink(url?: string | null) {
  if (!/^https?:\/\/\S+$/.test(url ?? '')) throw invalid({ url: 'This is not a web address.' });
  return url!;
}

export const operations = {
  productMedias: (page: PageArguments & OfProduct, context: Context) => {
    const media = new Collection(mediaOfProduct(productOf(page, context.data), null, context)).page(page);
    return { ...media, data: media.data.map((one) => ({ media: one })) };
  },
  upsertProductMedia: ({ input, ...scope }: OfProduct & { input: ProductMediaInput }, context: Context) => {
    const product = productOf(scope, context.data);
    const { campaignId } = product;
    const media = input.base64
      ? keep(campaignId, input.base64, context)[0]!
      : keepLink(context.data, campaignId, checkLink(input.url), 'video/mp4');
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
    const fileId = input.isUrl ? keepLink(data, campaignId, checkLink(url), 'text/html').id : input.fileId;
    if (!mediaOf(data, campaignId, fileId)) throw invalid({ fileId: 'Choose a file.' });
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

const mediaField =
  (name: 'thumbId' | 'fileId') =>
  ({ campaignId, [name]: id }: Content, _: unknown, { data }: Context) =>
    mediaOf(data, campaignId!, id);

export const fields = { ProductContent: { thumb: mediaField('thumbId'), file: mediaField('fileId') } };
