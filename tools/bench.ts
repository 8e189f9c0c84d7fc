import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { chromium as playwright, type Page } from 'playwright';
import { preview } from 'vite';
import { chromium } from './chromium.ts';

/** Measures the built application, in a browser whose processor is slowed four times. */
const root = join(import.meta.dirname, '..');
const server = await preview({ root, preview: { port: 0, host: '127.0.0.1' } });
const url = server.resolvedUrls!.local[0]!;
const browser = await playwright.launch(await chromium(root));
const page = await browser.newPage({ viewport: { width: 412, height: 915 } });
const scripts = new Set<string>();
page.on('request', (request) => {
  if (request.resourceType() === 'script') scripts.add(new URL(request.url()).pathname);
});

const report = (what: string, value: number, unit: string, limit: number) =>
  console.log(`${what.padEnd(52)} ${value.toFixed(0).padStart(6)} ${unit.padEnd(4)} (${limit})`);

/** The milliseconds from an event in the page until something is there. */
async function measure(start: () => Promise<unknown>, text: string) {
  await start();
  const end = await page.evaluate(async (wanted) => {
    const isThere = () =>
      [...document.querySelectorAll('main:not([inert])')].some((main) => main.textContent.includes(wanted));
    while (!isThere()) await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
    return performance.now() - ((window as { tappedAt?: number }).tappedAt ?? 0);
  }, text);
  return end;
}

/** The middle of several tries. */
async function median(attempt: () => Promise<number>) {
  const times: number[] = [];
  for (let index = 0; index < 5; index++) times.push(await attempt());
  return times.toSorted((a, b) => a - b)[2]!;
}

const tap = (target: Page, name: string) => () =>
  target.getByRole('button', { name }).evaluate((button: HTMLElement) => {
    Object.assign(window, { tappedAt: performance.now() });
    button.click();
  });

await page.goto(url);
await page.getByRole('button', { name: 'Continue' }).click();
await page.getByRole('button', { name: 'Log in' }).waitFor();

const slow = await page.context().newCDPSession(page);
await slow.send('Emulation.setCPUThrottlingRate', { rate: 4 });

scripts.clear();
report('login page after the start', await median(() => measure(() => page.reload(), 'Log in')), 'ms', 1000);
const bytes = [...scripts].reduce((sum, path) => sum + gzipSync(readFileSync(join(root, 'dist', path))).length, 0);
report('scripts before the login page answers', bytes / 1024, 'KiB', 200);

const opening = async () => {
  await page.reload();
  await page.getByRole('button', { name: 'Log in' }).waitFor();
  return measure(tap(page, "Don't have an account?"), 'Sign up');
};
report('a page opened for the first time', await median(opening), 'ms', 300);

await browser.close();
await server.close();
