/**
 * Opens a page by its name in `AppPages`, goes on from there, and leaves a screenshot in a file whose path it prints:
 *
 *     npm run look -- /coupons --tap "Add coupon" --fill "Code=FERN" --user sam --width 360 --height 640
 *
 * Buttons and fields are found by their accessible names. With `--user ""` nobody is logged in. `--insets "24 48 0 32"` is
 * what the phone's own bars and camera cover at the top, right, foot and left.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium as playwright, type Page } from 'playwright';
import { build, preview } from 'vite';
import { chromium, LOADED } from './chromium.ts';

const { positionals, tokens, values } = parseArgs({
  allowPositionals: true,
  tokens: true,
  options: {
    tap: { type: 'string', multiple: true },
    fill: { type: 'string', multiple: true },
    user: { type: 'string', default: 'maya' },
    width: { type: 'string', default: '412' },
    height: { type: 'string', default: '915' },
    insets: { type: 'string', default: '0 0 0 0' },
  },
});
const [name = '/homeScreen'] = positionals;
const root = join(import.meta.dirname, '..');
const folder = mkdtempSync(join(tmpdir(), 'look-'));
const outDir = join(folder, 'dist');
const picture = join(folder, `${name.slice(1)}.png`);

const TAPPED = ['button', 'link', 'tab', 'checkbox', 'radio', 'switch', 'combobox', 'option', 'menuitem'] as const;
const FILLED = ['textbox', 'searchbox', 'combobox', 'spinbutton'] as const;

/** Takes the picture as soon as everything is loaded and nothing moves any more, or after some seconds. */
async function settled(page: Page) {
  const isLoaded = page.locator(LOADED).waitFor({ timeout: 5000 });
  await isLoaded.catch(() => {});
  let before: Buffer | undefined;
  for (let tries = 0; tries < 25; tries++) {
    const now = await page.screenshot({ animations: 'disabled', path: picture });
    if (before?.equals(now)) return;
    before = now;
    await page.waitForTimeout(200);
  }
}

/** The first one of this name, or else the first whose name has these words in it. */
async function find(page: Page, roles: readonly (typeof TAPPED | typeof FILLED)[number][], wanted: string) {
  await settled(page);
  for (const exact of [true, false])
    for (const role of roles) {
      const found = page.getByRole(role, { name: wanted, exact }).first();
      if (await found.count()) return found;
    }
  throw new Error(`There is no "${wanted}" among\n${await page.locator('body').ariaSnapshot()}`);
}

const server = await preview({ root, build: { outDir }, preview: { port: 0, host: '127.0.0.1' } });
const url = new URL('tools/look/look.html', server.resolvedUrls!.local[0]);
const input = join(import.meta.dirname, 'look/look.html');
await build({ root, mode: 'development', logLevel: 'error', build: { outDir, rolldownOptions: { input } } });
const browser = await playwright.launch(await chromium(root));
try {
  const viewport = { width: Number(values.width), height: Number(values.height) };
  const page = await browser.newPage({ viewport, reducedMotion: 'reduce', hasTouch: true });
  const [top, right, bottom, left] = values.insets.split(' ').map(Number);
  const tools = await page.context().newCDPSession(page);
  await tools.send('Emulation.setSafeAreaInsetsOverride', { insets: { top, right, bottom, left } });
  page.on('console', (message) => message.type() === 'error' && console.error(message.text()));
  page.on('pageerror', (error) => console.error(error));
  const user = values.user && `${values.user}@castova.example`;
  url.search = new URLSearchParams({ page: name, user }).toString();
  await page.goto(url.href);
  for (const step of tokens) {
    if (step.kind !== 'option' || !step.value) continue;
    if (step.name === 'tap') await (await find(page, TAPPED, step.value)).click();
    if (step.name !== 'fill') continue;
    const [field, ...text] = step.value.split('=');
    await (await find(page, FILLED, field!)).fill(text.join('='));
  }
  await settled(page);
  console.log(picture);
} finally {
  await browser.close();
  await server.close();
  rmSync(outDir, { recursive: true });
}
