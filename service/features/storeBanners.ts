/*
 * Manages the picture banners of a store, each with an optional link. storeItems supplies the
 * common schema, operations and rights; what concerns the picture is added here, since clients
 * send a media id and read back a picture. The demo banners are drawn as SVG and stored with
 * keepFile, so their rows refer to media just as uploaded ones would.
 */
import { Collection, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { picture } from '../pictures.ts';
import { storeItems } from '../storeItems.ts';
import { keepFile, mediaOf } from './media.ts';
import { storeOf } from './stores.ts';

type Banner = Row & { campaignId: number; mediaId?: number | null; url?: string | null };

/** Headline, line below it, colour, and what is shown beside them. */
const banners = [
  ['Monsoon sale', '20% off all ferns', '#0f766e', 'fern'],
  ['Orchids are here', 'Twelve kinds, in bloom now', '#9d174d', 'flower'],
  ['Free delivery', 'For orders above ₹500', '#1d4ed8', 'palm'],
  ['Learn to repot', 'Every Saturday at ten', '#a16207', 'trowel'],
  ['Gifts that grow', 'Wrapped in cotton cloth', '#6d28d9', 'gift'],
] as const;

/**
 * Text goes on the left; the drawing sits in a nested svg that starts at 700 and is 900 wide,
 * which fills the 1600 exactly. The last string closes both svg elements. Headline and line are
 * inserted unescaped, so they must not contain an ampersand or an opening angle bracket.
 */
const draw = ([headline, line, color, drawing]: (typeof banners)[number], seed: number) =>
  new Blob(
    [
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1600 900" font-family="sans-serif" fill="#fff">
        <rect width="1600" height="900" fill="${color}"/><text x="70" y="430" font-size="62" font-weight="700">${headline}</text>
        <text x="70" y="495" font-size="40">${line}</text><svg x="700" width="900" height="900">`,
      picture(drawing, seed),
      '</svg></svg>',
    ],
    { type: 'image/svg+xml' },
  );

export const createData = (data: Data) => ({
  storeBanners: new Collection<Banner>(
    banners.map((banner, index) => ({
      id: index + 1,
      ...storeOf(1),
      mediaId: keepFile(data, 1, draw(banner, index)).id,
      url: index % 2 ? '' : 'https://shop.castova.example/corner-garden',
    })),
  ),
});

declare module '../feature.ts' {
  interface Data {
    storeBanners: Collection<Banner>;
  }
}

const items = storeItems({
  list: 'storeBanners',
  item: 'StoreBanner',
  type: 'StoreBanner',
  fields: 'url: String',
  rows: (data: Data) => data.storeBanners,
  module: 'STORE_BANNER',
  // Nothing to check here, as the upsert below looks at the picture itself and needs the data for
  // that.
  check: () => {},
});

export const { rights } = items;
export const typeDefs = /* GraphQL */ `
  ${items.typeDefs}
  extend type StoreBanner {
    media: Picture
  }
  extend input StoreBannerInput {
    mediaId: Int
  }
`;

/**
 * The generated operations are spread first, so that upsertStoreBanner below takes precedence over
 * one of the same name.
 */
export const operations = {
  ...items.operations,
  upsertStoreBanner: ({ input, ...scope }: Scope & { input: Banner }, { data }: Context) => {
    // Judges the input alone, for a changed banner as for a new one, and doesn't fall back on the
    // picture that is already stored.
    if (!mediaOf(data, scope.campaignId!, input.mediaId)) throw invalid({ mediaId: 'Choose a picture.' });
    // The scope comes last, so its campaign and ids win over any in the input.
    return data.storeBanners.save({ ...input, ...scope });
  },
};

export const fields = {
  StoreBanner: {
    media: ({ campaignId, mediaId }: Banner, _: unknown, { data }: Context) => mediaOf(data, campaignId, mediaId),
  },
};
