/** Renders every drawing in assets/drawings to a PNG in assets/images, for screens with up to three dots a pixel. */
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium as browsers } from 'playwright';
import { chromium } from './chromium.ts';

const root = join(import.meta.dirname, '..');
const drawings = join(root, 'assets/drawings');

const browser = await browsers.launch({ ...(await chromium(root)), chromiumSandbox: false });
try {
  const page = await browser.newPage({ deviceScaleFactor: 3 });
  for (const file of globSync('**/*.svg', { cwd: drawings })) {
    await page.setContent(`<body style="margin:0">${readFileSync(join(drawings, file), 'utf8')}</body>`);
    await page.locator('svg').screenshot({
      path: join(root, 'assets/images', file.replace(/svg$/, 'png')),
      omitBackground: true,
    });
  }
} finally {
  await browser.close();
}
