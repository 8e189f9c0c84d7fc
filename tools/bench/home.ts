/*
 * Times three ways to a page: a reload with a session, a login, and a tap on a tile. They share
 * one slowed page, and each try begins with a reload, so none builds on what the one before left
 * on the screen.
 */
import { logIn, median, openSlowly, report, tap, timeUntil } from '../measure.ts';

const page = await openSlowly(logIn);

const start = async () => {
  // A reload also drops `tappedAt` from the window, so `timeUntil` counts from the start of the
  // page.
  await page.reload();
  return timeUntil(page, '/corner-garden');
};
report('ms from the start to the store card of the home page', await median(start), 'at most 1500');

/** The user takes a second for the form. */
const enter = async () => {
  // Without the stored session, the reload leads to the login form.
  await page.evaluate(() => localStorage.removeItem('CapacitorStorage.session'));
  await page.reload();
  await page.getByLabel('Email').fill('maya@castova.example');
  await page.getByLabel('Password', { exact: true }).fill('castova-demo');
  await page.waitForTimeout(1000);
  await tap(page, 'Log in');
  return timeUntil(page, '/corner-garden');
};
report('ms from the tap on "Log in" to the store card', await median(enter), 'at most 1500');

const open = async () => {
  await start();
  // Sets a new starting point, so the reload before it isn't counted.
  await tap(page, 'Add user');
  return timeUntil(page, 'Users');
};
report('ms from a tap on a tile to its page', await median(open), 'at most 300');
await page.close();
