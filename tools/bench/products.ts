/*
 * Times taps on tabs and on a product's tick box in a large catalogue. The opening fills the
 * service, then loads 300 products in each of two tabs. The measurements share that page and the
 * variables `open` and `next`, so their order decides which tab is in front.
 */
import type { Page } from 'playwright';
import { logIn, median, openSlowly, report } from '../measure.ts';

/** Scrolls down until so many rows are there. */
const load = (opened: Page, count: number) =>
  opened.evaluate(async (wanted) => {
    // Looked up anew each time, as the list may not be there yet, and limited to the tab panel in
    // front.
    const list = () => document.querySelector('[role=tabpanel]:not([inert]) [role=list]');
    const last = () => Number(list()?.querySelector<HTMLElement>('[role=listitem]:last-child')?.dataset.index ?? 0);
    // Indexes start at 0, so 300 rows are there once the last one has index 299.
    while (last() < wanted - 1) {
      // Goes far beyond the end in every frame, so the list keeps reaching its foot as it grows.
      list()?.parentElement!.scrollTo(0, 1e6);
      await new Promise(requestAnimationFrame);
    }
    list()!.parentElement!.scrollTo(0, 0);
  }, count);

/** A hundred categories, each with four hundred products, of which three hundred are loaded in the first two. */
const page = await openSlowly(async (opened, { data }) => {
  const [category] = data.categories.rows;
  const [product] = data.products.rows;
  data.categories.rows = Array.from({ length: 100 }, (_, index) => ({
    ...category!,
    id: index + 1,
    name: `Category ${index + 1}`,
  }));
  // Product 1 is in category 1, product 100 in category 100 and product 101 in category 1 again,
  // which gives each category 400.
  data.products.rows = Array.from({ length: 40_000 }, (_, index) => ({
    ...product!,
    id: index + 1,
    type: 'simple',
    name: `Product ${index + 1}`,
    categoryIds: [(index % 100) + 1],
  }));
  await logIn(opened);
  await opened.getByRole('button', { name: 'Products', exact: true }).click();
  // "Category 1" comes last and stays in front, so the first timed tap has to go to the other tab.
  for (const tab of ['Category 2', 'Category 1']) {
    await opened.getByRole('tab', { name: tab, exact: true }).click();
    await load(opened, 300);
  }
});

/** The milliseconds from a tap until its answer is painted. */
const timeToAnswer = (selector: string, place: number) =>
  page.evaluate(
    async ([wanted, index]) => {
      // Lets work left over from the previous tap finish before the clock starts.
      await new Promise((rested) => setTimeout(rested, 500));
      const start = performance.now();
      document.querySelectorAll<HTMLElement>(wanted)[index]!.click();
      // The timer set in the frame callback fires after that frame's painting, which therefore
      // counts.
      await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
      return performance.now() - start;
    },
    [selector, place] as const,
  );

let open = 0;
/**
 * Flips before it taps, so five tries go to 1, 0, 1, 0, 1.
 */
const reopen = () => timeToAnswer('[role=tab]', (open = 1 - open));
report('ms from a tap to a tab with 300 products', await median(reopen), 'at most 300');
let next = 2;
/**
 * Five tries take the places 2 to 6, each once, since a tab counts as new only the first time.
 */
const openNext = () => timeToAnswer('[role=tab]', next++);
report('ms from a tap to a tab that was never open', await median(openNext), 'at most 300');
// `open` is 1 by now, so this returns to place 0, where many products are loaded.
await reopen();
await page.getByRole('button', { name: 'Menu' }).click();
await page.getByRole('menuitem', { name: 'Select products' }).click();
/**
 * Taps the same box in each try, so ticking and unticking take turns.
 */
const tick = () => timeToAnswer('[role=tabpanel]:not([inert]) input', 3);
report('ms from a tap to the tick of a product', await median(tick), 'at most 50');
await page.close();
