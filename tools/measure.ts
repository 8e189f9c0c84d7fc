import { join } from 'node:path';
import { chromium as playwright, type Page } from 'playwright';
import { preview, runnerImport } from 'vite';
import { chromium } from './chromium.ts';

/** What the measurements in `tools/bench` share. */
export const root = join(import.meta.dirname, '..');
export const browser = await playwright.launch(await chromium(root));
const { module } = await runnerImport<typeof import('../service/service.ts')>('./service/service.ts');
type Service = ReturnType<typeof module.createService>;

/**
 * Opens the built application over a service of its own, in a page whose processor is slowed four times as soon as
 * `first` is done.
 */
export async function openSlowly(first: (page: Page, service: Service) => Promise<unknown>) {
  const service = module.createService();
  const server = await preview({
    root,
    configFile: false,
    preview: { port: 0, host: '127.0.0.1' },
    plugins: [{ name: 'service', configurePreviewServer: ({ middlewares }) => void middlewares.use(service.listener) }],
  });
  const page = await browser.newPage({ viewport: { width: 412, height: 915 } });
  page.on('close', () => void server.close());
  await page.goto(server.resolvedUrls!.local[0]!);
  await page.getByRole('button', { name: 'Continue' }).click();
  await first(page, service);
  await page.mouse.move(-1, -1); // a phone has none, under which the rows of a list would pass
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  return page;
}

export async function logIn(page: Page) {
  await page.getByLabel('Email').fill('maya@castova.example');
  await page.getByLabel('Password', { exact: true }).fill('castova-demo');
  await page.getByRole('button', { name: 'Log in' }).click();
  await page.getByText('CORNER GARDEN').waitFor();
}

export const report = (what: string, value: number, limit: string) =>
  console.log(`${what.padEnd(64)} ${value.toFixed(value < 10 ? 1 : 0).padStart(6)}   ${limit}`);

/** The middle of several tries. */
export async function median(attempt: () => Promise<number>) {
  const results: number[] = [];
  for (let index = 0; index < 5; index++) results.push(await attempt());
  return results.toSorted((a, b) => a - b)[2]!;
}

export const tap = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).evaluate((button: HTMLElement) => {
    Object.assign(window, { tappedAt: performance.now() });
    button.click();
  });

/** The milliseconds from the start of the page, or from the last tap, until a text is on the page in front. */
export const timeUntil = (page: Page, text: string) =>
  page.evaluate(async (wanted) => {
    const isThere = () =>
      [...document.querySelectorAll('main:not([inert])')].some((main) => main.textContent.includes(wanted));
    while (!isThere()) await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
    return performance.now() - ((window as { tappedAt?: number }).tappedAt ?? 0);
  }, text);
