/*
 * Takes the form of a product through making, editing and saving, along with the categories that
 * can be chosen or made in it. New products begin from the list by way of `openForm`, while
 * existing ones are mostly opened by `openProduct`. Answers of the service are refused, dropped or
 * held by a promise, so that typing, pressing or leaving the page surely falls between a request
 * and its answer. The expected requests show what becomes of the input: a trimmed name, numbers
 * for prices and null for an empty SKU.
 */
import { expect, test } from 'vitest';
import { ProductsPage } from '../src/store/product/ProductsPage.tsx';
import { delay, demo, drop, idOf, idsOf, openApp, outwait, pressBack, refuse, type Setup } from './openApp.tsx';
import { openProduct, storeData } from './openProduct.tsx';

/** Begins a new product in the first category. */
async function openForm(type: RegExp, prepare?: (setup: Setup) => void) {
  const app = await openApp({ prepare }, ProductsPage, { storeData });
  const { screen, press } = app;
  await press('Add product');
  await press(type);
  await expect.element(screen.getByRole('heading', { name: 'Add product' })).toBeVisible();
  return {
    ...app,
    /** The categories that are chosen, or can be. */
    category: (name: string) => screen.getByRole('dialog').getByRole('checkbox', { name }),
  };
}

test('a simple product is made once all is right, and then opened', async () => {
  const app = await openForm(/^Simple/);
  const { screen, events, press, button, says, input, toggle, sent, service } = app;
  await press('Create');
  await says('Enter a name');
  await says('Enter a price above 0');
  await input('Selling price').fill('1.250');
  await says('Enter a valid number');
  await input('Name').fill(' Clay bell ');
  // 120 is more than the regular price of 100, so the next Create must not send anything; only the
  // one at 80 appears among the requests. The discount is then (100 - 80) / 100 = 20.00%.
  await input('Selling price').fill('120');
  await input('Regular price (optional)').fill('100');
  await says('Enter a price of 100.0 or less');
  await press('Create');
  await input('Selling price').fill('80');
  await says('20.00%');
  await input('Measurement (optional)').fill('2 pieces');
  // Turns the quantity off, which takes the measurement with it: the request has false and null.
  await toggle('Let customers choose the quantity').click();
  await expect.element(input('Measurement (optional)')).toHaveValue('');
  await input('Link to more details (optional)').fill('ftp://bells.example');
  await says('Enter a valid link');
  await toggle('Manage inventory').click();
  const answered = Promise.withResolvers<void>();
  service.on('upsertProduct', delay(answered.promise));
  // Both clicks come while the answer is held back, and still just one request may go out;
  // otherwise the product would be made twice.
  await button('Create').dblClick();
  answered.resolve();
  await expect.element(screen.getByRole('heading', { name: 'Clay bell' })).toBeVisible();
  expect(sent('upsertProduct')).toEqual([
    expect.objectContaining({
      id: null,
      name: 'Clay bell',
      type: 'simple',
      price: 80,
      regularPrice: 100,
      categoryIds: [idOf(demo.categories, 'Indoor plants')],
      allowQty: false,
      measurementWithUnit: null,
      sku: null,
      status: 'active',
      isOutOfStock: false,
      manageInventory: true,
      moreUrl: 'ftp://bells.example',
    }),
  ]);
  expect(events).toContainEqual(['track', 'Product Created', expect.objectContaining({ 'Product Price': 80 })]);
});

// Each row has the type to press, the labels of its switches in their order, and whether there are
// fields for SKU and measurement. These two come as a pair, so either 2 or 0 are counted.
test.each([
  [/^Simple/, ['Let customers choose the quantity', 'Out of stock', 'Manage inventory', 'Status'], true],
  [/^Variable/, ['Out of stock', 'Status'], false],
  [/^Digital/, ['Out of stock', 'Manage inventory', 'Status'], false],
])('a product of the type %s is asked for what it has', async (type, switches, hasSku) => {
  const { screen } = await openForm(type);
  const labels = screen
    .getByRole('switch')
    .elements()
    .map((box) => box.closest('label')!.firstChild!.textContent);
  expect(labels).toEqual(switches);
  expect(screen.getByRole('textbox', { name: /^SKU|^Measurement/ }).elements()).toHaveLength(hasSku ? 2 : 0);
});

test('a long category keeps within its field', async () => {
  // 84 letters without a space, so there is no natural place to break the line.
  const name = 'Balkonpflanzen'.repeat(6);
  const { screen, button } = await openForm(/^Simple/, ({ service }) => {
    Object.assign(
      service.data.categories.rows.find((row) => row.name === 'Indoor plants')!,
      { name },
    );
  });
  const [chip, field] = [screen.getByText(name).last(), button(/^Category/)];
  // Waits for the name first, as the positions below are measured once, without retrying.
  await expect.element(field).toHaveTextContent(name);
  const rightOf = (found: typeof chip) => found.element().getBoundingClientRect().right;
  expect(rightOf(chip)).toBeLessThan(rightOf(field));
});

test('a category that is missing is made on the spot, and a refusal is said', async () => {
  const { screen, service, press, says, category, sent } = await openForm(/^Digital/);
  await press(/^Category/);
  await category('Seeds').click();
  // Was chosen from the start, so this press takes it off and leaves Seeds alone. A category that
  // is made does not get chosen by that, which is why unticking Seeds at the end leaves none.
  await category('Indoor plants').click();
  await screen.getByRole('searchbox').fill(' Bells');
  const accept = service.on('upsertProductCategory', refuse('Too many categories.'));
  await press("Create category 'Bells'");
  await says('Error: Too many categories.');
  accept();
  const created = Promise.withResolvers<void>();
  const end = service.on('upsertProductCategory', delay(created.promise));
  await press("Create category 'Bells'");
  // Typed while the request is held. The search is cleared after a category was made if its text
  // is still the same, as with Zinnias below.
  await screen.getByRole('searchbox').fill('Bell');
  created.resolve();
  end();
  await expect.element(category('Bells')).not.toBeChecked();
  await expect.element(screen.getByRole('searchbox')).toHaveValue('Bell'); // what was typed meanwhile stays
  await screen.getByRole('searchbox').fill('Zinnias');
  await press("Create category 'Zinnias'");
  await expect.element(screen.getByRole('searchbox')).toHaveValue('');
  await expect.element(category('Seeds')).toBeChecked();
  await category('Seeds').click();
  await press('Close');
  await says('Choose a category');
  expect(sent('upsertProductCategory').at(-1)).toMatchObject({ name: 'Zinnias', status: 'active' });
});

test('a category that somebody has deleted can be taken off a new product, and keeps no tab', async () => {
  const { screen, service, press, says, category, input } = await openForm(/^Simple/);
  const { categories } = service.data;
  // The form has already chosen this category, so the product is still sent with it and gets
  // refused.
  categories.rows = categories.rows.filter(({ name }) => name !== 'Indoor plants');
  await input('Name').fill('Clay bell');
  await input('Selling price').fill('80');
  await press('Create');
  await says(/no longer exists/);
  await press(/^Category/);
  await category('Seeds').click();
  await press('Remove Indoor plants');
  await press('Close');
  await press('Create');
  await expect.element(screen.getByRole('heading', { name: 'Clay bell' })).toBeVisible();
  await pressBack();
  await expect.element(screen.getByRole('tab', { name: 'Seeds' })).toBeVisible();
  await expect.element(screen.getByRole('tab', { name: 'Indoor plants' })).not.toBeInTheDocument();
});

test('an existing product keeps what nobody touched, even while its categories are loading', async () => {
  const kept = {
    type: null,
    allowQty: false,
    measurementWithUnit: ' 2 kg',
    categoryIds: idsOf(demo.categories).slice(0, 6),
  };
  const { screen, service, press, input, openTab, sent } = await openProduct('Snake plant', ({ service: { data } }) => {
    const product = data.products.rows.find(({ name }) => name === 'Snake plant')!;
    // Stored as null but expected as false in `kept`, so the null has to come last here. The blank
    // before 2 kg must survive, although a typed name is trimmed.
    Object.assign(product, kept, { allowQty: null });
  });
  await expect.element(screen.getByRole('button', { name: /View all$/ })).toBeVisible();
  await input('Name').fill('Snake');
  await openTab('Badges');
  await openTab('Edit');
  await expect.element(input('Name')).toHaveValue('Snake');
  // A promise that never settles keeps the categories loading to the end of the test; opening and
  // closing the choice meanwhile must not lose any of the six ids.
  service.on('productCategories', delay(new Promise(() => {})));
  await press(/^Category/);
  await press('Close');
  await press('Save');
  await expect.poll(() => sent('upsertProduct')).toMatchObject([{ name: 'Snake', ...kept }]);
});

test('a save whose answer comes after the product was left still reaches the list', async () => {
  const { screen, service, press } = await openApp({}, ProductsPage, { storeData });
  await screen.getByText('Snake plant').click();
  await screen.getByRole('textbox', { name: 'Name', exact: true }).fill('Late plant');
  const answered = Promise.withResolvers<void>();
  service.on('upsertProduct', delay(answered.promise));
  const title = screen.getByRole('heading', { name: 'Snake plant' });
  await outwait(async () => {
    // With the save under way the first step back leaves the page standing; the second one, after
    // the wait, closes it before the answer is there.
    await press('Save');
    await pressBack();
    await expect.element(title).toBeVisible();
  });
  await pressBack();
  await expect.element(title).not.toBeInTheDocument();
  answered.resolve();
  await expect.element(screen.getByText('Late plant')).toBeVisible();
});

test('the form of a product that may have changed is loaded anew, but for what was typed', async () => {
  const { screen, service, openTab, input, stored } = await openProduct('Snake plant');
  await input('Name').fill('Typed');
  stored().desc = 'Saved late';
  // Without an answer the app can't tell whether the badge was changed, so the product is loaded
  // again. That brings the new description, while the name typed before is put over the loaded
  // one.
  service.on('toggleProductTag', drop());
  await openTab('Badges');
  await screen.getByRole('switch').first().click();
  await expect.element(screen.getByText(/No answer has come/)).toBeVisible();
  await openTab('Edit');
  await expect.element(input('Description (optional)')).toHaveValue('Saved late');
  await expect.element(input('Name')).toHaveValue('Typed');
});
