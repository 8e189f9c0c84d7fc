/*
 * Times the start up to the login page and the first way to the sign-up page, and adds up the
 * compressed scripts of the start. One listener gathers script paths over all reloads.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { median, openSlowly, report, root, tap, timeUntil } from '../measure.ts';

const page = await openSlowly((first) => first.getByRole('button', { name: 'Log in' }).waitFor());
const scripts = new Set<string>();
// Set up after the opening, so it is the reloads in `start` that fill the set, which keeps each
// path once.
page.on('request', (request) => {
  if (request.resourceType() === 'script') scripts.add(new URL(request.url()).pathname);
});

const start = async () => {
  await page.reload();
  return timeUntil(page, 'Log in');
};
report('ms from the start to the login page', await median(start), 'at most 1000');
/**
 * Must come before `open`, whose tap may load further scripts that don't belong to the start. Each
 * file is compressed by itself.
 */
const size = [...scripts].reduce((sum, path) => sum + gzipSync(readFileSync(join(root, 'dist', path))).length, 0);
report('KiB of scripts before the login page answers', size / 1024, 'at most 200');

const open = async () => {
  await start();
  await tap(page, /Don't have an account/);
  return timeUntil(page, 'Sign up');
};
report('ms from a tap to a page that was never open', await median(open), 'at most 300');
await page.close();
