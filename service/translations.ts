/*
 * Builds one row per English key, with a column for each language, then cuts out the requested
 * page and the requested fields.
 */
import { languages } from './languages.ts';

/** Answers the rows of the translation collection that a query asks for. */
export async function translations(query: URLSearchParams) {
  // Another product, or none, gets an empty list instead of an error.
  const isOurs = query.get('filter[_and][0][_and][0][product][name][_eq]') === 'Castova Mobile';
  const rows = Object.keys(isOurs ? languages.en! : {}).map((key, index) => {
    const texts = Object.entries(languages).map(([language, table]) => [language, table[key]]);
    return { id: index + 1, key, product: 1, status: 'published', ...Object.fromEntries(texts) };
  });
  const limit = Number(query.get('limit') ?? 100);
  // With limit 100 and page 2, `end` is 200 and the slice starts at 100. A negative limit gives
  // all rows, whatever the page.
  const end = limit < 0 ? rows.length : limit * Number(query.get('page') ?? 1);
  const fields = query.getAll('fields[]');
  return Response.json({
    data: rows
      .slice(limit < 0 ? 0 : end - limit, end)
      .map((row) => (fields.length ? Object.fromEntries(fields.map((field) => [field, row[field] ?? null])) : row)),
  });
}
