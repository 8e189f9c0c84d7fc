/*
 * Answers small lookups whose content is fixed in the code: help links, app versions, the kind of
 * update and the salutations. None of them asks for a business in the schema.
 */
import { Collection, pageOf, type PageArguments } from '../Collection.ts';
import type { Context } from '../feature.ts';
import { pageAt, webPage } from '../webPages.ts';

/**
 * Each name is both a field of DocumentLinks and the page handed to pageAt, so a name added here
 * extends the schema and the answer together.
 */
const links = ['productHiddenOnStore', 'myBiz', 'crm', 'store', 'other', 'sitemap', 'credits'];

export const typeDefs = /* GraphQL */ `
  type DocumentLinks { ${links.map((link) => `${link}: String`).join(' ')} }
  type Versions { android: String ios: String }
  type AppVersionUpdate { type: String }
  type Salutation { id: Int! label: String }
  ${pageOf('Salutation')}
  extend type Query {
    documentLinks: DocumentLinks!
    versions: Versions!
    appVersionUpdateType(os: String, version: String): AppVersionUpdate!
    salutation(page: Int, perPage: Int): SalutationPage!
  }
`;

export const salutations = new Collection(
  ['Mr.', 'Mrs.', 'Ms.', 'Miss', 'Mx.', 'Dr.', 'Prof.'].map((label, index) => ({ id: index + 1, label })),
);

const pageAbout = (path: string) => webPage('Castova', `The web site of the product has its page "${path}" here.`);

export const downloads = { help: pageAbout, site: pageAbout };

export const operations = {
  documentLinks: (_: unknown, context: Context) =>
    Object.fromEntries(links.map((link) => [link, pageAt('help', link, context)])),
  versions: () => ({ android: '1.0.0', ios: '1.0.0' }),
  // The answer is the same for every os and version.
  appVersionUpdateType: () => ({ type: 'none' }),
  salutation: (page: PageArguments) => salutations.page(page),
};
