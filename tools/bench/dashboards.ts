/*
 * Times the drawing of a year's dashboard, then counts frames while pointer events are sent to a
 * graph. Both parts use one slowed page that is opened once, and the second works on the view that
 * the first leaves behind.
 */
import { logIn, median, openSlowly, report, tap, timeUntil } from '../measure.ts';

const page = await openSlowly(async (first) => {
  await logIn(first);
  await first.getByRole('button', { name: 'Dashboard' }).first().click();
  await first.getByText('Payment status').waitFor();
});

/** Gives the milliseconds from the first answer of the service until the figures and graphs of a year are there. */
const drawYear = async () => {
  await tap(page, 'Filter');
  await tap(page, /^This year/);
  // Forgets the earlier requests, or the smallest responseEnd below would be that of an old
  // answer.
  await page.evaluate(() => performance.clearResourceTimings());
  await tap(page, 'Apply');
  const drawn = await timeUntil(page, 'Payment status');
  const answered = await page.evaluate(() => {
    const answers = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    // Both times count from the tap on "Apply": figures after 900 ms and a first answer after 300
    // ms give 600.
    return Math.min(...answers.map(({ responseEnd }) => responseEnd)) - (window as { tappedAt?: number }).tappedAt!;
  });
  return drawn - answered;
};
report('ms from the answer to the graphs of a year', await median(drawYear), 'at most 500');

/** Frames a second while a finger moves over a graph. */
const touch = () =>
  page.evaluate(async () => {
    const all = [...document.querySelectorAll('main:not([inert]) *')];
    // Finds the graph by its computed style. If no element has it, the next line throws.
    const graph = all.find((element) => getComputedStyle(element).touchAction === 'pan-y')!;
    const { left, top, width } = graph.getBoundingClientRect();
    const start = performance.now();
    let frames = 0;
    for (; performance.now() - start < 2000; frames++) {
      // Moves seven pixels a frame and starts again at the left edge: with a width of 350, frame
      // 50 is back at 0.
      const clientX = left + ((frames * 7) % width);
      graph.dispatchEvent(new PointerEvent('pointermove', { clientX, clientY: top, bubbles: true }));
      await new Promise(requestAnimationFrame);
    }
    // Divides by the time that really passed, as the last frame can end after the 2000 ms.
    return (frames * 1000) / (performance.now() - start);
  });
report('frames a second while a finger moves over a graph', await median(touch), 'at least 30');
await page.close();
