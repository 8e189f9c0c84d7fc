/** What the tries of the built application share. */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build, preview } from 'vite';

const root = join(import.meta.dirname, '..');
const outDir = mkdtempSync(join(tmpdir(), 'built-'));
process.on('exit', () => rmSync(outDir, { recursive: true }));
// In a mode of its own, it has none of a developer's settings for production.
await build({ root, mode: 'tried', logLevel: 'error', build: { outDir } });
// Only now: with the stand-in of the service in the same process, Vite builds for development.
const { browser, logIn } = await import('./measure.ts');
const server = await preview({ root, build: { outDir }, preview: { port: 0, host: '127.0.0.1' } });
export { logIn };
export const address = server.resolvedUrls!.local[0]!;

/** Where the stand-in answers in place of any other server. */
export function standInFor(url: string) {
  const { pathname, search } = new URL(url);
  return new URL(pathname + search, address).href;
}

let place = 'Start';
/** Says what is tried next. */
export const at = (name: string) => void (place = name);

export function fail(problem: unknown) {
  console.error(`The built application fails at "${place}": ${String(problem)}`);
  process.exitCode = 1;
}

/** A page at phone size, for which the stand-in also answers in place of any other server, such as the web application's. */
export async function openPage() {
  const page = await browser.newPage({ viewport: { width: 412, height: 915 }, reducedMotion: 'reduce' });
  page.setDefaultTimeout(60_000); // for a busy machine
  page.on('console', (message) => message.type() === 'error' && fail(message.text()));
  page.on('pageerror', fail);
  await page.route(/^https:/, async (route) => {
    const url = route.request().url();
    const elsewhere = new URL(url).searchParams.get('u'); // what the page gets through the phone's own client
    const answer = route.fetch({ url: standInFor(elsewhere ?? url) }).then((response) => route.fulfill({ response }));
    await answer.catch(() => {}); // the page may be closed by then; an open one would wait for it, and fail
  });
  return page;
}

export async function end() {
  await browser.close();
  await server.close();
}
