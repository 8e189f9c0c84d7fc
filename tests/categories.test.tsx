/*
 * These browser tests tap and type their way through the categories page as a user does. They
 * check the result on the screen, in the operations listed by `sent` and in the rows that the
 * service holds. A handler set with `service.on` makes one operation fail or wait, which puts a
 * picture's upload or deletion out of step with the save of its category.
 */
import { expect, test } from 'vitest';
import { delay, drawPhoto, openHome, outwait, pressBack, refuse } from './openApp.tsx';

async function openCategories() {
  // Only `pickFiles` is replaced, so choosing from the gallery yields a drawn photo and the
  // phone's other functions stay as they were.
  const app = await openHome(
    ({ config }) => (config.phone = { ...config.phone, pickFiles: async () => [await drawPhoto()] }),
  );
  await app.press('Categories');
  return app;
}

test('a category gets a picture that is uploaded once, also when the save is refused', async () => {
  const { screen, press, confirm, field, sent, service, events } = await openCategories();
  await press('Add category');
  await press('Create');
  await expect.element(screen.getByText('Enter a name')).toBeVisible();
  await field('Name').fill(' Bonsai ');
  await press('Gallery');
  await press('Choose from gallery');
  await press('Apply');
  // The refusal comes after the picture has been uploaded. The second Create has to reuse that
  // upload, hence a single `createMedia` for two attempts.
  const allow = service.on('upsertProductCategory', refuse('Twelve categories are enough.'));
  await press('Create');
  await expect.element(screen.getByText('Error: Twelve categories are enough.')).toBeVisible();
  allow();
  await press('Create');
  const kept = () => service.data.categories.rows.find(({ name }) => name === 'Bonsai');
  await expect.poll(kept).toMatchObject({ status: 'active' });
  expect(sent('createMedia')).toHaveLength(1);

  // The search leaves one row, which the `listitem` lookup below needs: `element()` throws when
  // several match.
  await press('Search');
  await screen.getByRole('searchbox').fill('bonsai');
  await press(/^Bonsai/);
  const { mediaId } = kept()!;
  await press('Delete');
  await confirm('Remove');
  const allowAgain = service.on('upsertProductCategory', refuse('Not now.'));
  await press('Save');
  await expect.element(screen.getByText('Error: Not now.')).toBeVisible();
  allowAgain();
  await pressBack();
  // The sheet is opened again only once the list shows no picture, so the next save starts from
  // that state and sends null.
  await expect.poll(() => screen.getByRole('listitem').element().querySelector('img')).toBeNull();
  await press(/^Bonsai/);
  await press('Save');
  await press(/^Bonsai/);
  expect(sent('deleteMedia')).toHaveLength(1);
  expect(sent('upsertProductCategory').map((saved) => saved.mediaId)).toEqual([
    [mediaId],
    [mediaId],
    [mediaId],
    [null],
  ]);
  await press('Archive');
  await confirm('Archive');
  await expect.element(screen.getByText(/^No results/)).toBeVisible();
  const told = expect.objectContaining({ 'Category Name': 'Bonsai', 'Category Status': 'active' });
  for (const event of ['Category Created', 'Category Updated', 'Category Archived'])
    expect(events).toContainEqual(['track', event, told]);
});

test.each([
  ['comes', 'createMedia', ['Gallery', 'Choose from gallery', 'Apply']],
  ['goes', 'deleteMedia', ['Delete', 'Remove']],
])('a picture that %s slowly takes back nothing that was saved meanwhile', async (_way, operation, taps) => {
  const { screen, press, field, sent, service } = await openCategories();
  // This is the service's own row, not a copy; the checks at the end read the changed values
  // through it.
  const category = service.data.categories.rows.find(({ name }) => name === 'Seeds')!;
  const before = category.mediaId;
  const done = Promise.withResolvers<void>();
  service.on(operation, delay(done.promise));
  await press(/^Seeds/);
  for (const name of taps) await press(name);
  await expect.element(screen.getByRole('heading', { name: 'Seeds' })).toBeVisible();
  await outwait(() => press('Save'));
  await pressBack();
  await press(/^Seeds/);
  await field('Name').fill('Seeds and bulbs');
  await press('Save');
  await expect.element(screen.getByRole('button', { name: /^Seeds and bulbs/ })).toBeVisible();
  // The new name is saved while the picture is still on its way. When that finishes, it may change
  // `mediaId` but must not bring back "Seeds".
  done.resolve();
  await expect.poll(() => sent('upsertProductCategory')).toHaveLength(2);
  await expect.poll(() => category.mediaId).not.toBe(before);
  expect(category.name).toBe('Seeds and bulbs');
});

test('a category counts its products by their state', async () => {
  const { button } = await openCategories();
  // 36 active and 4 inactive make the 40; the 2 out of stock are not added to them.
  await expect.element(button('Indoor plants Active Products 40 Active 36 Inactive 4 Out of stock 2')).toBeVisible();
});

test('a search ends the filter', async () => {
  const { screen, press, button, sent } = await openCategories();
  const expectAsked = (asked: object) => expect.poll(() => sent('productCategories').at(-1)).toMatchObject(asked);
  await expectAsked({ archived: null });
  // The last round leaves `archived` at true, so the null expected after the search can only come
  // from the search.
  for (const archived of [true, false, true]) {
    await press('Filter');
    await screen.getByRole('switch').click();
    expect(button('Reset').elements()).toEqual([]);
    await press('Apply');
    await expectAsked({ archived });
  }
  await press('Search');
  await screen.getByRole('searchbox').fill('plants');
  await expectAsked({ search: 'plants', archived: null });
  await pressBack();
});
