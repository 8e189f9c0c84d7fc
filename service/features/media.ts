import { Collection, type Row } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';

type Media = Row & {
  campaignId: number;
  /** The last part of its address, which nobody can guess. */
  path: string;
  file: Blob;
  /** Where a file is that isn't kept here, such as a video. */
  link?: string;
  /** Inside a page there is no address to load from, so it gets one for the file itself. */
  objectUrl?: string;
};

/** Only the pictures of a business and its banners have the wide ones, and those that were just uploaded. */
const sizes = ['_100x100', '_200x200', '_500x500'];
const allSizes = [...sizes, '_700x394', '_1600x900'];
const fieldsOf = (names: string[]) => names.map((name) => `${name}: String`).join(' ');

export const typeDefs = /* GraphQL */ `
  type MediaSize { ${fieldsOf(sizes)} }
  type PictureSize { ${fieldsOf(allSizes)} }
  type Media { id: ID! url: String mimetype: String size: MediaSize }
  type Picture { id: ID! url: String size: PictureSize }
  input MediaInput { for: String! base64: String }
  extend type Mutation {
    upsertMedia(campaignId: Int!, input: MediaInput!): [Picture!]!
    createMedia(campaignId: Int!, for: String, base64s: [String]): [Picture!]!
    deleteMedia(campaignId: Int!, ids: [Int]): Boolean
  }
`;

/** A picture of the demo: a word on a coloured ground. */
export const drawing = (text: string, color: string, width = 200, height = 200) =>
  new Blob(
    [
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" font-family="sans-serif" font-size="72">
        <rect width="100%" height="100%" fill="${color}"/>
        <text x="50%" y="54%" fill="#fff" text-anchor="middle" dominant-baseline="middle">${text}</text></svg>`,
    ],
    { type: 'image/svg+xml' },
  );

const pictures: [campaignId: number, file: Blob][] = [
  [1, drawing('CG', '#0f766e')],
  [1, drawing('Corner Garden', '#115e59', 800, 450)],
  [2, drawing('OB', '#b45309')],
  [3, drawing('CB', '#7c2d12')],
  [1, drawing('M', '#4338ca')],
  [1, drawing('S', '#be185d')],
];

export const createData = () => ({
  media: new Collection<Media>(
    pictures.map(([campaignId, file], index) => ({ id: index + 1, campaignId, path: crypto.randomUUID(), file })),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

/** The file with this id, if the business has one. */
export const mediaOf = ({ media }: Data, campaignId: number, id?: number | null) =>
  media.in({ campaignId }).find((file) => file.id === id);

export const keepFile = ({ media }: Data, campaignId: number, file: Blob) =>
  media.save({ campaignId, path: crypto.randomUUID(), file });

/** Keeps the address of a file that stays where it is. */
export const keepLink = ({ media }: Data, campaignId: number, link: string, type: string) =>
  media.save({ campaignId, path: crypto.randomUUID(), file: new Blob([], { type }), link });

/** Keeps every file of a text that holds data URIs, whatever stands between them. */
export async function keep(campaignId: number, text: string, { data }: Context) {
  const uris = text.match(/data:[^,\s]*;base64,[\w+/=]*/g) ?? [];
  if (!uris.length && text !== '()') throw invalid({ base64: 'The picture could not be read.' });
  const files = await Promise.all(uris.map(async (uri) => (await fetch(uri)).blob()));
  return files.map((file) => keepFile(data, campaignId, file));
}

export const operations = {
  upsertMedia: ({ campaignId, input }: { campaignId: number; input: { base64?: string } }, context: Context) =>
    keep(campaignId, input.base64 ?? '', context),
  createMedia: ({ campaignId, base64s }: { campaignId: number; base64s?: string[] }, context: Context) =>
    keep(campaignId, (base64s ?? []).join(' '), context),
  deleteMedia: ({ campaignId, ids }: { campaignId: number; ids: number[] }, { data }: Context) =>
    ids.every((id) => data.media.delete({ campaignId, id })),
};

export const rights = { upsertMedia: 'none', createMedia: 'none', deleteMedia: 'none' };

function urlOf(media: Media, { origin }: Context) {
  if (media.link) return media.link;
  return origin ? `${origin}/media/${media.path}` : (media.objectUrl ??= URL.createObjectURL(media.file));
}

const ofPicture = {
  url: (media: Media, _: unknown, context: Context) => urlOf(media, context),
  size: (media: Media, _: unknown, context: Context) =>
    media.link ? null : Object.fromEntries(allSizes.map((size) => [size, urlOf(media, context)])),
};
export const fields = { Picture: ofPicture, Media: { ...ofPicture, mimetype: ({ file }: Media) => file.type } };

/** Answers the address of a file with the file. */
function serve(path: string, { media }: Data) {
  const file = media.rows.find((other) => other.path === path)?.file;
  if (!file) return new Response('Not found', { status: 404 });
  return new Response(file, { headers: { 'Content-Type': file.type, 'Content-Security-Policy': "script-src 'none'" } });
}

export const downloads = { media: serve };
