import { Collection, type Row, type Scope } from '../Collection.ts';
import { banner } from '../drawings.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { storeItems } from '../storeItems.ts';
import { finishStep } from './checklists.ts';
import { mediaOf } from './media.ts';

type Banner = Row & { campaignId: number; mediaId?: number | null; url?: string | null };

const pictures = [
  ['Monsoon sale', '20% off all ferns', '#0f766e', '#86efac', '#fed7aa'],
  ['Orchids are here', 'Twelve kinds, in bloom now', '#9d174d', '#f9a8d4', '#fef3c7'],
  ['Free delivery', 'For orders above ₹500', '#1d4ed8', '#bfdbfe', '#fdba74'],
  ['Learn to repot', 'Every Saturday at ten', '#a16207', '#bef264', '#fff7ed'],
  ['Gifts that grow', 'Wrapped in cotton cloth', '#6d28d9', '#c4b5fd', '#fecdd3'],
] as const;

export const createData = ({ media }: Data) => ({
  storeBanners: new Collection<Banner>(
    pictures.map(([headline, line, ground, leaf, pot], index) => {
      const picture = { path: crypto.randomUUID(), content: banner(headline, line, ground, leaf, pot) };
      return {
        id: index + 1,
        campaignId: 1,
        storeId: 1,
        mediaId: media.save({ campaignId: 1, ...picture }).id,
        url:
          index % 2 ? '' : `https://shop.castova.example/corner-garden/${headline.toLowerCase().replaceAll(' ', '-')}`,
      };
    }),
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
  check: () => {},
});

export const { rights } = items;
export const typeDefs = /* GraphQL */ `
  ${items.typeDefs}
  extend type StoreBanner {
    media: Media
  }
  extend input StoreBannerInput {
    mediaId: Int
  }
`;

export const operations = {
  ...items.operations,
  upsertStoreBanner: ({ input, ...scope }: Scope & { input: Banner }, { data }: Context) => {
    if (!mediaOf(data, scope.campaignId!, input.mediaId)) throw invalid({ mediaId: 'Choose a picture.' });
    finishStep(data, scope.campaignId!, 'ADD_BANNER');
    return data.storeBanners.save({ ...input, ...scope });
  },
};

export const fields = {
  StoreBanner: {
    media: ({ campaignId, mediaId }: Banner, _: unknown, { data }: Context) => mediaOf(data, campaignId, mediaId),
  },
};
