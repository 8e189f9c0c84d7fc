/**
 * Prints the texts that the translation service of a deployment lacks, as rows for its table: `npm run texts`. An
 * empty one counts as missing. The address is that of `VITE_TRANSLATION_URL`.
 */
import { join } from 'node:path';
import { loadEnv } from 'vite';
import { languages } from '../service/languages.ts';
import { textsUrl } from '../src/localization/textsUrl.ts';

const { VITE_TRANSLATION_URL: url } = loadEnv('production', join(import.meta.dirname, '..'));
if (!url) throw new Error('Name the translation service in .env.production.local: VITE_TRANSLATION_URL');
const response = await fetch(textsUrl(url));
if (!response.ok) throw new Error(`The translation service answers ${response.status}`);
const { data } = (await response.json()) as { data: ({ key: string } & Record<string, string | null>)[] };
const known = new Map(data.map((row) => [row.key, row]));
const rows = Object.keys(languages.en!).flatMap((key) => {
  const missing = Object.entries(languages).filter(([name]) => !known.get(key)?.[name]?.trim());
  return missing.length ? { key, ...Object.fromEntries(missing.map(([name, table]) => [name, table[key]])) } : [];
});
console.log(JSON.stringify(rows, null, 2));
