/** Runs the measurements in `tools/bench`, or only those that are named: `npm run bench lists`. */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { browser } from './measure.ts';

const folder = join(import.meta.dirname, 'bench');
const named = process.argv.slice(2).map((name) => `${name}.ts`);
for (const file of named.length ? named : readdirSync(folder)) await import(join(folder, file));
await browser.close();
