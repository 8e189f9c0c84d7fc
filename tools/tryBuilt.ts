/** Builds the application that users get, and opens the page behind each tile of its home page. */
import { address, at, end, fail, logIn, openPage } from './built.ts';
import { LOADED } from './chromium.ts';

at('Home');
const page = await openPage();
try {
  await page.goto(address);
  await page.getByRole('button', { name: 'Continue' }).click();
  await logIn(page);
  const tiles = page.locator('section .animated-scale');
  await tiles.filter({ hasText: 'Polls' }).waitFor(); // the last one
  for (const tile of await tiles.all()) {
    at(await tile.innerText());
    await tile.click();
    await page.locator(`main ~ ${LOADED} h1:not(:empty)`).waitFor();
    await page.goBack();
    await page.locator('main:first-of-type:not([inert])').waitFor();
  }
  if (!process.exitCode) console.log(`The built application opens the pages of all ${await tiles.count()} tiles.`);
} catch (error) {
  fail(error);
}
await end();
