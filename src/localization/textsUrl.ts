/** The columns of the table of texts that hold a language. */
export const LANGUAGES = ['en', 'fr', 'pt', 'es'] as const;

const QUERY = new URLSearchParams([
  ...[...LANGUAGES, 'key', 'product', 'id'].map((column) => ['fields[]', column]),
  ['sort[]', 'id'],
  ['page', '1'],
  ['filter[_and][0][_and][0][product][name][_eq]', 'Castova Mobile'],
  ['filter[_and][1][status][_neq]', 'archived'],
  ['limit', '-1'],
]);

/** Where a translation service has the application's texts. `tools/texts.ts` asks there, too. */
export const textsUrl = (service: string) => `${service}/items/tl_items?${QUERY}`;
