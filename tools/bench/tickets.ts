/*
 * Measures how quickly typed letters show in a contact field while a search through 2,000 contacts
 * goes on. The browser's own event timing supplies the durations, gathered on the window while
 * Playwright types, and the longest one is reported.
 */
import type { Page } from 'playwright';
import { logIn, openSlowly, report } from '../measure.ts';

/** The longest that a typed letter takes to show, while what was found before is being drawn. */
async function type(page: Page, text: string) {
  await page.evaluate(() => {
    const waits: number[] = [];
    Object.assign(window, { waits });
    const note = (events: PerformanceObserverEntryList) => {
      for (const { name, duration } of events.getEntries()) if (name === 'keydown') waits.push(duration);
    };
    // Without this threshold the browser would report only events of 104 ms or more, above the
    // limit of 100.
    new PerformanceObserver(note).observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit);
  });
  await page.getByLabel('Contact').focus();
  // The pause is short, so that a letter can arrive while the results of the one before are drawn.
  await page.keyboard.type(text, { delay: 150 });
  await page.getByRole('button', { name: /^Anna 0/ }).waitFor();
  // The observer gets its entries some time after the event, so the last letters need this wait to
  // be counted.
  await page.waitForTimeout(500);
  return page.evaluate(() => Math.max(...(window as unknown as { waits: number[] }).waits));
}

const editor = await openSlowly(async (page, { data }) => {
  const [first] = data.contacts.rows;
  // Gives "Anna 0" to "Anna 1999", so the typed "anna" fits every contact, apart from its capital.
  const nameOf = (index: number) => ({ name: `Anna ${index}`, whatsAppName: '' });
  data.contacts.rows = Array.from({ length: 2000 }, (_, index) => ({ ...first!, id: index + 1, ...nameOf(index) }));
  await logIn(page);
  await page.getByRole('button', { name: 'Tickets' }).click();
  await page.getByRole('button', { name: 'Add ticket' }).click();
});
report('ms until a letter shows in a field that finds 2,000 contacts', await type(editor, 'anna'), 'at most 100');
await editor.close();
