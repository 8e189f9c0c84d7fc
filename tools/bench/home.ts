import { logIn, median, openSlowly, report, tap, timeUntil } from '../measure.ts';

const page = await openSlowly(logIn);

const start = async () => {
  await page.reload();
  return timeUntil(page, '/corner-garden');
};
report('ms from the start to the store card of the home page', await median(start), 'at most 1500');

const open = async () => {
  await start();
  await tap(page, 'Add user');
  return timeUntil(page, 'Users');
};
report('ms from a tap on a tile to its page', await median(open), 'at most 300');
await page.close();
