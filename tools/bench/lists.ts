import type { Page } from 'playwright';
import type { Collection, Row } from '../../service/Collection.ts';
import { logIn, median, openSlowly, report, tap } from '../measure.ts';

/** Makes a list long. Its first page has so many rows, each later one fifteen, as always. */
function fill<T extends Row>(list: Collection<T>, first: number, row: (index: number) => Partial<T>) {
  const [example] = list.rows;
  list.rows = Array.from({ length: first + 1500 }, (_, index) => ({ ...example!, id: index + 1, ...row(index) }));
  const page = list.page.bind(list);
  list.page = (request, belongs) =>
    request.page === 1
      ? page({ ...request, perPage: first }, belongs)
      : page({ ...request, page: first / 15 + request.page! - 1 }, belongs);
}

const openTags = (first: number) =>
  openSlowly(async (page, { data }) => {
    fill(data.tags, first, (index) => ({ name: `Tag ${index}`, archivedAt: null }));
    await logIn(page);
    await tap(page, 'Tags');
    await page.getByText('Tag 7').waitFor();
  });

/** The milliseconds between the next frames, while the list is scrolled by so many pixels in each of them. */
const frames = (page: Page, count: number, pixels = 0) =>
  page.evaluate(
    async ([length, step]) => {
      const list = document.querySelector('main:not([inert]) [role=list]')?.parentElement; // a search has none at first
      const times = [await new Promise(requestAnimationFrame)];
      while (times.length <= length) {
        if (list) list.scrollTop += step;
        times.push(await new Promise(requestAnimationFrame));
      }
      return times.slice(1).map((time, index) => time - times[index]!);
    },
    [count, pixels] as const,
  );

/** How many of a hundred frames are in time while one page of the list comes after the other. */
const smoothness = (page: Page) => async () => {
  const times = await frames(page, 150, 60);
  return (times.filter((time) => time < 17).length * 100) / times.length;
};

/** The longest time for which the page stands still after something was done. */
async function standstill(page: Page, act: () => Promise<unknown>) {
  const [times] = await Promise.all([frames(page, 60), act()]);
  return Math.max(...times);
}

const tags = await openTags(15);
report('% of frames within 17 ms, tags', await median(smoothness(tags)), 'at least 95');
await tap(tags, 'Search');
const search = async () => {
  const time = await standstill(tags, () => tags.keyboard.press('1'));
  await tags.keyboard.press('Backspace');
  return time;
};
report('ms that a key may wait for a search', await median(search), 'at most 50');
await tags.close();

const reminders = await openSlowly(async (page, { data }) => {
  fill(data.reminders, 15, (index) => ({ title: 'Water the plants. '.repeat((index % 5) + 1) }));
  await logIn(page);
  await tap(page, 'Reminders');
  await page.getByText('#7').waitFor();
});
report('% of frames within 17 ms, reminders of up to six lines', await median(smoothness(reminders)), 'at least 95');
await reminders.close();

const many = await openTags(10_005);
await many.getByRole('list').evaluate((list) => (list.parentElement!.scrollTop = 1e6));
report('% of frames within 17 ms, behind 10,000 tags', await median(smoothness(many)), 'at least 95');
const sort = async () => {
  const time = await standstill(many, () => tap(many, 'Reorder'));
  await tap(many, 'Reorder');
  return time;
};
report('ms to switch sorting on with 10,000 tags', await median(sort), 'at most 200');
await many.close();
