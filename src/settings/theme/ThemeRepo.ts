import { defer, map } from 'rxjs';
import { loadJson } from '../../base/loadJson.ts';
import { flag, list, mapper, needed, numberText, part, record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { STORE } from '../../store/Store.ts';

const StoreFontGraphqlEntity = record({
  id: numberText,
  displayFont: text,
  bodyFont: text,
  castovaBranding: flag,
  defaultProductsView: text,
});

/** How the store looks to its customers. Its colours are set in the web application. */
export type StoreThemeSetting = ReturnType<typeof StoreFontGraphqlEntity.fromJson>;

const ApiFontResponse = record({ items: list(mapper(record({ family: text }), ({ family }) => family)) });

export class ThemeRepo extends GraphQlSource {
  /** A store that never chose a theme has none. */
  getStoreThemeFont = this.asks('storeTheme', STORE, part(StoreFontGraphqlEntity, 'displayFont', 'bodyFont'));
  getStoreThemeBranding = this.asks('storeTheme', STORE, part(StoreFontGraphqlEntity, 'castovaBranding'));
  getStoreThemeProductView = this.asks('storeTheme', STORE, part(StoreFontGraphqlEntity, 'defaultProductsView'));

  /** Each save leaves the rest of the theme as it is. */
  addStoreThemeFont = this.sends(
    'upsertStoreTheme',
    { ...STORE, input: { displayFont: 'String!', bodyFont: 'String!' } },
    needed(StoreFontGraphqlEntity),
  );
  setBrandingSetting = this.sends(
    'upsertStoreTheme',
    { ...STORE, input: { castovaBranding: 'Boolean!' } },
    needed(StoreFontGraphqlEntity),
  );
  setProductViewSetting = this.sends(
    'upsertStoreTheme',
    { ...STORE, input: { defaultProductsView: 'String!' } },
    needed(StoreFontGraphqlEntity),
  );

  /** The names of the web fonts that a store can use: some 1,900. */
  getGoogleFont = () =>
    defer(() => loadJson(this.login.app, this.login.app.config.webFontsUrl)).pipe(
      map((answer) => ApiFontResponse.fromJson(answer).items),
    );
}
