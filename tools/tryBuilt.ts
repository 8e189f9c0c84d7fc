/** Builds the application that users get, and opens the page behind each tile of its home page. */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build, preview } from 'vite';
import { LOADED } from './chromium.ts';

const root = join(import.meta.dirname, '..');
const outDir = mkdtempSync(join(tmpdir(), 'built-'));
process.on('exit', () => rmSync(outDir, { recursive: true }));
// In a mode of its own, it has none of a developer's settings for production.
await build({ root, mode: 'tried', logLevel: 'error', build: { outDir } });
// Only now: with the stand-in of the service in the same process, Vite builds for development.
const { browser, logIn } = await import('./measure.ts');
const server = await preview({ root, build: { outDir }, preview: { port: 0, host: '127.0.0.1' } });
const [address] = server.resolvedUrls!.local;

let place = 'Home';
const fail = (problem: unknown) => {
  console.error(`The built application fails at "${place}": ${String(problem)}`);
  process.exitCode = 1;
};
const page = await browser.newPage({ viewport: { width: 412, height: 915 }, reducedMotion: 'reduce' });
page.setDefaultTimeout(60_000); // for a busy machine
page.on('console', (message) => message.type() === 'error' && fail(message.text()));
page.on('pageerror', fail);
// The stand-in also answers for the web application, whose pages open inside this one.
await page.route(/^https:/, async (route) => {
  const { pathname, search } = new URL(route.request().url());
  await route.fulfill({ response: await route.fetch({ url: new URL(pathname + search, address).href }) });
});
try {
  await page.goto(address!);
  await page.getByRole('button', { name: 'Continue' }).click();
  await logIn(page);
  const tiles = page.locator('section .animated-scale');
  await tiles.filter({ hasText: 'Polls' }).waitFor(); // the last one
  for (const tile of await tiles.all()) {
    place = await tile.innerText();
    await tile.click();
    await page.locator(`main ~ ${LOADED} h1:not(:empty)`).waitFor();
    await page.goBack();
    await page.locator('main:first-of-type:not([inert])').waitFor();
  }
  if (!process.exitCode) console.log(`The built application opens the pages of all ${await tiles.count()} tiles.`);
} catch (error) {
  fail(error);
}
await browser.close();
await server.close();
