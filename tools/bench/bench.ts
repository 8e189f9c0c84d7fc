/*
 * Measures how fast the built application starts, opens pages and handles long lists, and prints
 * each figure beside its limit. The limits are only printed: nothing fails when one is exceeded.
 * The start and the home page are measured on the build that is already in `dist`, which must
 * exist, whereas the lists get a build of their own. All share one browser and run one after the
 * other, so that they don't compete for the processor. Most figures are the middle of five tries.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { chromium as playwright, type Page } from 'playwright';
import { build, preview } from 'vite';
import { chromium } from '../chromium.ts';

/** Measures the built application, in a browser whose processor is slowed four times. */
const root = join(import.meta.dirname, '../..');
/**
 * A folder of its own, because the build for the lists empties it first and would otherwise wipe
 * out `dist`.
 */
const listDir = join(root, 'node_modules/.cache/bench');
const browser = await playwright.launch(await chromium(root));

/**
 * Figures below ten get one decimal, the others none: 7.46 is shown as 7.5, and 312.4 as 312.
 */
const report = (what: string, value: number, limit: string) =>
  console.log(`${what.padEnd(56)} ${value.toFixed(value < 10 ? 1 : 0).padStart(6)}   ${limit}`);

/** The middle of several tries. */
async function median(attempt: () => Promise<number>) {
  const times: number[] = [];
  // One try after the other, as they share a page. The index 2 below is the middle of exactly
  // five, so the two numbers must change together.
  for (let index = 0; index < 5; index++) times.push(await attempt());
  return times.toSorted((a, b) => a - b)[2]!;
}

async function openSlowly(url: string, first: (page: Page) => Promise<unknown> = async () => {}) {
  const page = await browser.newPage({ viewport: { width: 412, height: 915 } });
  await page.goto(url);
  // The preparation runs at full speed; only what comes after it is slowed. The slowing stays with
  // the page when it is reloaded.
  await first(page);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  return page;
}

/** The milliseconds from the start of the page, or from the last tap, until a text is on the page in front. */
const timeUntil = (page: Page, text: string) =>
  page.evaluate(async (wanted) => {
    // Pages that are inert don't count, so a text on a page behind can't end the wait too early.
    const isThere = () =>
      [...document.querySelectorAll('main:not([inert])')].some((main) => main.textContent.includes(wanted));
    while (!isThere()) await new Promise(requestAnimationFrame);
    // One frame more, so that the text that was found has had its chance to be drawn.
    await new Promise(requestAnimationFrame);
    // `performance.now` counts from the start of the page. A reload makes a new window without
    // `tappedAt`, and the time then runs from that start.
    return performance.now() - ((window as { tappedAt?: number }).tappedAt ?? 0);
  }, text);

const tap = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).evaluate((button: HTMLElement) => {
    // The time is taken inside the page, right before the click, so the way between Playwright and
    // the browser isn't measured.
    Object.assign(window, { tappedAt: performance.now() });
    button.click();
  });

async function measureStart() {
  // Port 0 takes any that is free; the address is read from the server afterwards.
  const server = await preview({ root, preview: { port: 0, host: '127.0.0.1' } });
  const page = await openSlowly(server.resolvedUrls!.local[0]!, async (first) => {
    // Done once, before the measuring, since the reloads below must lead straight to the login
    // page.
    await first.getByRole('button', { name: 'Continue' }).click();
    await first.getByRole('button', { name: 'Log in' }).waitFor();
  });
  // A set, because each of the five reloads asks for the same scripts again.
  const scripts = new Set<string>();
  page.on('request', (request) => {
    if (request.resourceType() === 'script') scripts.add(new URL(request.url()).pathname);
  });
  const starting = async () => {
    await page.reload();
    return timeUntil(page, 'Log in');
  };
  report('ms from the start to the login page', await median(starting), 'at most 1000');
  // Reads the files from `dist` and compresses them here, so the figure doesn't depend on how the
  // preview server sends them. It must come before the sign-up page is opened, whose scripts would
  // be counted too.
  const size = [...scripts].reduce((sum, path) => sum + gzipSync(readFileSync(join(root, 'dist', path))).length, 0);
  report('KiB of scripts before the login page answers', size / 1024, 'at most 200');
  const opening = async () => {
    // Every try begins with a reload, so that the page behind the tap has not been opened before.
    await starting();
    await tap(page, /Don't have an account/);
    return timeUntil(page, 'Sign up');
  };
  report('ms from a tap to a page that was never open', await median(opening), 'at most 300');
  await page.close();
  await server.close();
}

async function measureHome() {
  const server = await preview({ root, preview: { port: 0, host: '127.0.0.1' } });
  // Logs in once, unslowed. The reloads then have to start with that session for the home page to
  // appear.
  const page = await openSlowly(server.resolvedUrls!.local[0]!, async (first) => {
    await first.getByRole('button', { name: 'Continue' }).click();
    await first.getByLabel('Email').fill('maya@castova.example');
    await first.getByLabel('Password', { exact: true }).fill('castova-demo');
    await first.getByRole('button', { name: 'Log in' }).click();
    await first.getByText('CORNER GARDEN').waitFor();
  });
  const starting = async () => {
    await page.reload();
    return timeUntil(page, '/corner-garden');
  };
  report('ms from the start to the store card of the home page', await median(starting), 'at most 1500');
  const opening = async () => {
    await starting();
    await tap(page, 'Add user');
    return timeUntil(page, 'Users');
  };
  report('ms from a tap on a tile to its page', await median(opening), 'at most 300');
  await page.close();
  await server.close();
}

/**
 * The part of the list page's `window` that the measurements use.
 */
type Bench = {
  bloc: {
    loadMore: () => void;
    main: { search: (text: string) => void; reorderMode: { next: (on: boolean) => void } };
  };
};

/** The milliseconds until the next picture is on the screen after the list was changed. */
const timeToDraw = (page: Page, change: 'loadMore' | 'search' | 'reorder') =>
  page.evaluate(async (what) => {
    const { bloc } = window as unknown as Bench;
    // Begins right after a frame has started, so that the tries are alike.
    await new Promise(requestAnimationFrame);
    const start = performance.now();
    if (what === 'loadMore') bloc.loadMore();
    else if (what === 'search') bloc.main.search(String(start));
    else bloc.main.reorderMode.next(true);
    // A frame callback runs before the picture is drawn, and the timeout set in it comes after
    // that, so the drawing is included.
    await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
    if (what === 'reorder') bloc.main.reorderMode.next(false);
    return performance.now() - start;
  }, change);

/** Frames a second while the list is scrolled by a flick after the other. */
const scroll = (page: Page) =>
  page.evaluate(async () => {
    // The element that scrolls is the one around the list.
    const list = document.querySelector('[role=list]')!.parentElement!;
    const start = performance.now();
    let frames = 0;
    while (performance.now() - start < 2000) {
      list.scrollTop += 60;
      await new Promise(requestAnimationFrame);
      frames++;
    }
    // Divides by the time that really passed, which may be a little over two seconds: 101 frames
    // in 2020 ms are 50 a second.
    return (frames * 1000) / (performance.now() - start);
  });

async function measureLists() {
  const input = join(import.meta.dirname, 'list.html');
  await build({ root, logLevel: 'silent', build: { outDir: listDir, emptyOutDir: true, rolldownOptions: { input } } });
  const server = await preview({ root, build: { outDir: listDir }, preview: { port: 0, host: '127.0.0.1' } });
  const url = (rows: number) => `${server.resolvedUrls!.local[0]}tools/bench/list.html?rows=${rows}`;
  // Both pages stay open for all measurements below, so each try works on what the earlier ones
  // left.
  const [short, long] = [await openSlowly(url(100)), await openSlowly(url(10_000))];
  report('frames a second while scrolling 10,000 rows', await median(() => scroll(long)), 'at least 50');
  report('ms to add a page to 100 rows', await median(() => timeToDraw(short, 'loadMore')), '');
  // Compared with the figure for 100 rows: adding a page shouldn't cost more the longer the list
  // is.
  report('ms to add a page to 10,000 rows', await median(() => timeToDraw(long, 'loadMore')), 'the same');
  report('ms that a key may wait for a search', await median(() => timeToDraw(short, 'search')), 'at most 50');
  report('ms to switch sorting on with 10,000 rows', await median(() => timeToDraw(long, 'reorder')), 'at most 200');
  await server.close();
}

await measureStart();
await measureHome();
await measureLists();
// The browser is a process of its own, and would keep the script from ending.
await browser.close();
