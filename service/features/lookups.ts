import { Collection, pageOf, type PageArguments } from '../Collection.ts';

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

export const operations = {
  documentLinks: () => Object.fromEntries(links.map((link) => [link, `https://help.castova.example/${link}`])),
  versions: () => ({ android: '1.0.0', ios: '1.0.0' }),
  appVersionUpdateType: () => ({ type: 'none' }),
  salutation: (page: PageArguments) => salutations.page(page),
};
