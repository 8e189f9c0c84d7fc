import { Collection, type Row } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { files, firstFile } from '../goods.ts';

type Media = Row & {
  campaignId: number;
  /** The last part of its address, which nobody can guess. */
  path: string;
  /** The file itself, as a data URI; only its type when it is kept elsewhere. */
  content: string;
  /** Where a file is that isn't kept here, such as a video. */
  link?: string;
};

const sizes = ['_100x100', '_200x200', '_500x500', '_700x394', '_1600x900'];

export const typeDefs = /* GraphQL */ `
  type MediaSize { ${sizes.map((size) => `${size}: String`).join(' ')} }
  type Media { id: ID! url: String mimetype: String size: MediaSize }
  input MediaInput { for: String! base64: String }
  extend type Mutation {
    upsertMedia(campaignId: Int!, input: MediaInput!): [Media!]!
    createMedia(campaignId: Int!, for: String, base64s: [String]): [Media!]!
    deleteMedia(campaignId: Int!, ids: [Int]): Boolean
  }
`;

/** A picture of the demo: a word on a coloured ground. */
const drawing = (id: number, campaignId: number, text: string, color: string, width = 200, height = 200): Media => ({
  id,
  campaignId,
  path: crypto.randomUUID(),
  content: `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" font-family="sans-serif" font-size="72">
      <rect width="100%" height="100%" fill="${color}"/>
      <text x="50%" y="54%" fill="#fff" text-anchor="middle" dominant-baseline="middle">${text}</text></svg>`,
  )}`,
});

export const createData = () => ({
  media: new Collection<Media>([
    drawing(1, 1, 'CG', '#0f766e'),
    drawing(2, 1, 'Corner Garden', '#115e59', 800, 450),
    drawing(3, 2, 'OB', '#b45309'),
    drawing(4, 3, 'CB', '#7c2d12'),
    drawing(5, 1, 'M', '#4338ca'),
    drawing(6, 1, 'S', '#be185d'),
    ...files.map((file, index) => ({ ...file, id: firstFile + index, path: crypto.randomUUID() })),
  ]),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

/** The file with this id, if the business has one. */
export const mediaOf = ({ media }: Data, campaignId: number, id?: number | null) =>
  media.in({ campaignId }).find((file) => file.id === id);

/** Keeps every file of a text that holds data URIs, whatever stands between them. */
export function keep(campaignId: number, text: string, { data }: Context) {
  const contents = text.match(/data:[^,\s]*;base64,[\w+/=]*/g) ?? [];
  if (!contents.length && text !== '()') throw invalid({ base64: 'The picture could not be read.' });
  return contents.map((content) => data.media.save({ campaignId, path: crypto.randomUUID(), content }));
}

/** Keeps the address of a file that isn't uploaded. */
export const keepLink = (data: Data, campaignId: number, link: string, type: string) =>
  data.media.save({ campaignId, path: crypto.randomUUID(), content: `data:${type},`, link });

export const operations = {
  upsertMedia: ({ campaignId, input }: { campaignId: number; input: { base64?: string } }, context: Context) =>
    keep(campaignId, input.base64 ?? '', context),
  createMedia: ({ campaignId, base64s }: { campaignId: number; base64s?: string[] }, context: Context) =>
    keep(campaignId, (base64s ?? []).join(' '), context),
  deleteMedia: ({ campaignId, ids }: { campaignId: number; ids: number[] }, { data }: Context) =>
    ids.every((id) => data.media.delete({ campaignId, id })),
};

export const rights = { upsertMedia: 'none', createMedia: 'none', deleteMedia: 'none' };

/** Inside a page there is no address to load from, so the file itself stands for it. */
const urlOf = ({ path, content, link }: Media, { origin }: Context) =>
  link ?? (origin ? `${origin}/media/${path}` : content);

export const fields = {
  Media: {
    url: (media: Media, _: unknown, context: Context) => urlOf(media, context),
    mimetype: ({ content }: Media) => content.slice(5, content.search(/[;,]/)),
    size: (media: Media, _: unknown, context: Context) =>
      media.link ? null : Object.fromEntries(sizes.map((size) => [size, urlOf(media, context)])),
  },
};

/** Answers the address of a file with the file. */
async function serve(path: string, { media }: Data) {
  const file = media.rows.find((other) => other.path === path);
  if (!file) return new Response('Not found', { status: 404 });
  const { body, headers } = await fetch(file.content);
  return new Response(body, {
    headers: { 'Content-Type': headers.get('Content-Type')!, 'Content-Security-Policy': "script-src 'none'" },
  });
}

export const downloads = { media: serve };
