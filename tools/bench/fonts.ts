/*
 * Times the opening of a long list of fonts in a slowed page. Each try opens the list from within
 * the page, so that the way from Playwright to the browser isn't counted, and closes it again for
 * the next.
 */
import { logIn, median, openSlowly, report } from '../measure.ts';

const fonts = await openSlowly(async (page) => {
  await logIn(page);
  await page.getByRole('button', { name: 'Theme' }).click();
  await page.getByRole('combobox', { name: 'Heading font' }).waitFor();
});

/** The milliseconds from a tap on the field until the next picture after the list is there. */
const open = async () => {
  const time = await fonts.getByRole('combobox', { name: 'Heading font' }).evaluate(async (field: HTMLElement) => {
    const start = performance.now();
    field.click();
    while (!document.querySelector('[role=option]')) await new Promise(requestAnimationFrame);
    // A frame callback runs before the painting, so the timer set in it lets the drawing of the
    // list count too.
    await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
    return performance.now() - start;
  });
  // With the list still open, the next try would find an option at once.
  await fonts.keyboard.press('Escape');
  await fonts.getByRole('listbox').waitFor({ state: 'detached' });
  return time;
};
report('ms to open a drop-down of 1,900 fonts', await median(open), 'at most 300');
await fonts.close();
