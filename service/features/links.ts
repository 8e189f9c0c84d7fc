/*
 * Runs two lists of links for a business with one set of code. The schema, the operations and the
 * rights are all generated from the table lists, so their names match because each is built from
 * the same type name. A mutation runs the check of its own list, then the shared test of the
 * address, and only then saves. A further list needs an entry in the table and a collection under
 * the same key in createData, because the operations reach their rows through data[list].
 */
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context } from '../feature.ts';

/**
 * One type covers both lists, so what only one of them has is optional here and is tested by that
 * list's check.
 */
type Link = Row & {
  campaignId: number;
  url?: string | null;
  title?: string;
  description?: string | null;
  platform?: string;
};

const platforms =
  `facebook twitter instagram snapchat youtube linkedin tiktok messenger telegram whatsapp github dribbble
  behance upwork skype pinterest reddit foursquare tumblr soundcloud flickr quora discord tinder vimeo`.split(/\s+/);

/** The two lists of links: what a link has besides its address, whose right its changes need, and what is refused. */
const lists = {
  otherLinks: {
    type: 'OtherLink',
    fields: 'title: String! description: String',
    module: 'OTHER_LINK',
    // The schema already refuses null, but a title of nothing but spaces gets past it and is
    // stopped here.
    check: ({ title }: Link) => {
      if (!title?.trim()) throw invalid({ title: 'The title is required.' });
    },
  },
  socialLinks: {
    type: 'SocialLink',
    fields: 'platform: String!',
    module: 'SOCIAL_LINK',
    // The comparison is exact, so "Facebook" with a capital is refused.
    check: ({ platform }: Link) => {
      if (!platforms.includes(platform!)) throw invalid({ platform: 'Choose a social network.' });
    },
  },
};
/**
 * Object.entries types its keys as plain strings. The cast brings back the list names, without
 * which data[list] wouldn't type-check.
 */
const entries = Object.entries(lists) as [keyof typeof lists, (typeof lists)[keyof typeof lists]][];

export const typeDefs = /* GraphQL */ `
  type Reordered {
    feature: Module
  }
  ${entries
    .map(
      ([list, { type, fields }]) => `
        type ${type} { id: Int! url: String ${fields} }
        ${pageOf(type)}
        input ${type}Input { campaignId: Int! id: Int url: String ${fields} }
        extend type Query { ${list}(campaignId: Int!, page: Int, perPage: Int, search: String): ${type}Page! }
        extend type Mutation {
          upsert${type}(input: ${type}Input!): ${type}!
          delete${type}(campaignId: Int!, id: Int): Boolean
          reorder${type}(campaignId: Int!, ids: [Int]): Reordered
        }`,
    )
    .join('')}
`;

/**
 * The comma separates the titles, so no title can contain one.
 */
const titles = `Plant care from A to Z, Opening hours, Workshops, Monsoon checklist, Balcony planner, Our suppliers,
  Plants for pets' homes, Wholesale, School gardens, Compost corner, Seed exchange, Press, Jobs, Gift vouchers,
  Terrace makeovers, Photos of your gardens, Frequent questions`.split(/,\s+/);

/**
 * The keys become the platform of each row. Since mastodon isn't among the platforms, its row is
 * listed, but saving it again under that platform is refused.
 */
const profiles = {
  instagram: 'https://instagram.example/corner.garden',
  facebook: 'https://facebook.example/cornergarden',
  youtube: 'https://youtube.example/@corner-garden',
  pinterest: 'https://pinterest.example/cornergarden',
  whatsapp: 'https://whatsapp.example/channel/corner-garden',
  github: 'https://github.example/corner-garden',
  // entered before the list of networks was made
  mastodon: 'https://mastodon.example/@corner-garden',
};

/**
 * Each run of other characters becomes one hyphen, so "Plants for pets' homes" ends in
 * plants-for-pets-homes.
 */
export const createData = () => ({
  otherLinks: new Collection<Link>(
    titles.map((title, index) => ({
      id: index + 1,
      campaignId: 1,
      title,
      url: `https://corner-garden.example/${title.toLowerCase().replaceAll(/[^a-z]+/g, '-')}`,
      description: index % 3 ? null : 'On our own web site',
    })),
    'title',
    'url',
  ),
  socialLinks: new Collection<Link>(
    Object.entries(profiles).map(([platform, url], index) => ({ id: index + 1, campaignId: 1, platform, url })),
    'platform',
    'url',
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = Object.fromEntries(
  entries.flatMap(([list, { type, check, module }]) => [
    [list, (page: PageArguments, { data }: Context) => data[list].page(page)],
    [
      `upsert${type}`,
      ({ input }: { input: Link }, { data }: Context) => {
        check(input);
        // The schema leaves url optional, but a missing one fails here. Text on both sides of a
        // dot and no spaces are enough, so "garden.example" passes without a scheme.
        if (!/^\S+\.\S+$/.test(input.url ?? '')) throw invalid({ url: 'This is not a web address.' });
        return data[list].save(input);
      },
    ],
    [`delete${type}`, (scope: Scope, { data }: Context) => data[list].delete(scope)],
    [
      `reorder${type}`,
      (order: Scope & { ids: number[] }, { data }: Context) => {
        data[list].reorder(order);
        return { feature: { key: module, title: module } };
      },
    ],
  ]),
);

export const rights = Object.fromEntries(
  entries.flatMap(([, { type, module }]) => ['upsert', 'delete', 'reorder'].map((action) => [action + type, module])),
);
