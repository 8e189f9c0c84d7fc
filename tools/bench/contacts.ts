/*
 * Times how long the page still works after the service's last answer when 5,000 phone entries are
 * synced. The sync during the opening adds the contacts and isn't counted, so the timed runs
 * compare entries with contacts that are already there.
 */
import type { Page } from 'playwright';
import { logIn, median, openSlowly, report } from '../measure.ts';

const DONE = 'Your contacts have been synced.';

/** Syncs all contacts. Gives the milliseconds from the last answer of the service until the user is told. */
async function sync(page: Page) {
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('menuitem', { name: 'Sync contacts' }).click();
  // Not awaited yet, because the loop must already be watching in the page when "Continue" is
  // clicked.
  const time = page.evaluate(async (text) => {
    while (!document.body.textContent.includes(text)) await new Promise(requestAnimationFrame);
    const answer = performance.getEntriesByType('resource').at(-1) as PerformanceResourceTiming;
    return performance.now() - answer.responseEnd;
  }, DONE);
  await page.getByRole('button', { name: 'Continue' }).click();
  const result = await time;
  // The text must be gone before the next run, whose loop would otherwise end at once on it.
  await page.getByText(DONE).waitFor({ state: 'detached' });
  return result;
}

const contacts = await openSlowly(async (page, { data }) => {
  const [first] = data.contacts.rows;
  // Id 7 gives "919800000007", so no two contacts share a number.
  const mobileOf = (id: number) => String(919_800_000_000 + id);
  data.contacts.rows = Array.from({ length: 5000 }, (_, id) => ({ ...first!, id, mobile: mobileOf(id) }));
  await logIn(page);
  await page.getByRole('button', { name: 'Contacts', exact: true }).click();
  await sync(page); // adds them all
});
report('ms to compare 5,000 contacts with 5,000 phone entries', await median(() => sync(contacts)), 'at most 1000');
await contacts.close();
