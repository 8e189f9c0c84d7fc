/*
 * Follows a product's variants through adding, editing, pictures and restricted rights, comparing
 * the page with the rows that the service holds. openProduct opens a product by name and gives
 * access to its row through stored and to its variants through variants. Several tests change
 * those rows behind the page's back, or make single operations fail, to see whether the forms work
 * with what the service has now. Functions returned by service.on end such a failure again.
 */
import { expect, test } from 'vitest';
import { demo, drop, idOf, leaveFor, openHome, pressBack, refuse } from './openApp.tsx';
import { openProduct } from './openProduct.tsx';

const [colour, size] = [idOf(demo.attributes, 'Colour'), idOf(demo.attributes, 'Size')];

test('a product without attributes gets one, and then a variant in each of its options', async () => {
  const { screen, says, openTab, press, button, choose, input, variants, sent } = await openProduct('Hanging pot');
  await openTab('Variants');
  await says(/^Variants are made from attributes/);
  await expect.element(button('Add variant')).not.toBeInTheDocument();
  await openTab('Attributes');
  await press('Add Colour');
  await press('Add Size');
  await says('Success!!');
  // Both attributes must have arrived on the product before the Variants tab can offer the form.
  for (const name of ['Colour', 'Size']) await expect.element(button(`Delete ${name}`)).toBeVisible();
  await openTab('Variants');
  await press('+ Add variant');

  // Create stays disabled until both attributes have an option, so it is checked before each
  // choice.
  const add = async (size: string, colour: string, price: string) => {
    await expect.element(button('Create')).toBeDisabled();
    await choose('Size', size);
    await expect.element(button('Create')).toBeDisabled();
    await choose('Colour', colour);
    await input('Selling price').fill(price);
    await press('Create');
  };
  await add('Small', 'Teal', '180');
  await expect.element(screen.getByText('₹180.0').last()).toBeVisible();
  await press('Add variant');
  // The same options as the first variant: the service refuses them, and the form stays open with
  // its values, so only the size has to be changed.
  await add('Small', 'Teal', '190');
  await says('There is such a variant already.');
  await choose('Size', 'Medium');
  await input('Regular price (optional)').fill('200');
  // The discount from 200 to 190 is 10, which is 5 percent of the regular price.
  await says('5.00%');
  await screen.getByRole('switch', { name: 'Manage inventory' }).click();
  await press('Create');
  await expect.element(button('Teal Medium ₹200.0 ₹190.0 Active')).toBeVisible();
  expect(variants()).toMatchObject([
    { price: 180, regularPrice: null, status: 'active', manageInventory: false, mediaIds: [] },
    { price: 190, regularPrice: 200, manageInventory: true, isOutOfStock: false },
  ]);
  // Two variants exist after three requests, as the refused one was sent too.
  expect(sent('upsertProductVariant')).toHaveLength(3);

  await openTab('Attributes');
  await press('Add option: Size');
  await input('Value').fill('Huge');
  await press('Create');
  await openTab('Variants');
  await press('Add variant');
  // The option was added after the variants had been shown, and must be on offer all the same.
  await choose('Size', 'Huge');
});

test('a new variant has an option of each attribute that the product has by then', async () => {
  const { openTab, press, choose, input, stored, variants } = await openProduct('Hanging pot', ({ service }) => {
    service.data.products.rows.find(({ name }) => name === 'Hanging pot')!.attributeIds = [colour];
  });
  await openTab('Variants');
  await press('+ Add variant');
  await choose('Colour', 'Teal');
  await input('Selling price').fill('180');
  // The product swaps Colour for Size while the form is open and Teal is already chosen.
  stored().attributeIds = [size];
  leaveFor(5);
  await choose('Size', 'Small');
  await press('Create');
  // The array has to match in length as well, so the choice for Colour must be gone and not merely
  // joined by one for Size.
  await expect.poll(variants).toMatchObject([{ choices: [{ attributeId: size }] }]);
});

test('a variant is edited as the service has it now, or not at all', async () => {
  const { screen, service, sent, press, openTab, says, input, button, variants } =
    await openProduct('Monstera deliciosa');
  // Either load alone would be enough to hold back the list; both fail here, and one press of 'Try
  // again' has to repeat them both.
  const lost = ['productVariants', 'productAssignedAttributes'].map((operation) => service.on(operation, drop()));
  await openTab('Variants');
  await expect.element(button('Try again')).toBeVisible();
  for (const reconnect of lost) reconnect();
  await press('Try again');
  // This is the service's own row and no copy: changing it below changes what the service answers,
  // and after the save it shows the result.
  const [variant] = variants();
  const { choices } = variant!;
  const connect = service.on('productVariant', drop());
  await screen.getByText('12 cm').click();
  await expect.element(button('Try again')).toBeVisible();
  await expect.element(button('Save')).not.toBeInTheDocument();
  // The list has already been loaded with the old values, so a form showing 'NEW' must have asked
  // for the variant again.
  Object.assign(variant!, { sku: 'NEW', regularPrice: 0, price: 700, status: 'inactive' });
  connect();
  await press('Try again');
  await expect.element(input('SKU (stock keeping unit) (optional)')).toHaveValue('NEW');
  // A regular price of 0 shows as an empty field and is saved as null further down.
  await expect.element(input('Regular price (optional)')).toHaveValue('');
  await input('Regular price (optional)').fill('650');
  await says('Enter a price of 650.0 or less');
  // The regular price of 650 is below the selling price of 700, so this press sends nothing. The
  // single request expected at the end proves it.
  await press('Save');
  await input('Regular price (optional)').fill('');
  await expect.element(screen.getByText('Enter a price of 650.0 or less')).not.toBeInTheDocument();
  await press('Save');
  await says('₹700.0');
  expect(variant).toMatchObject({ sku: 'NEW', regularPrice: null, price: 700, status: 'inactive' });
  expect(sent('upsertProductVariant')).toMatchObject([{ attributeInput: choices }]);
});

test('a variant whose option somebody has deleted can still be changed', async () => {
  const { screen, service, press, openTab, input, variants } = await openProduct('Monstera deliciosa');
  const [variant] = variants();
  const [choice] = variant!.choices;
  // Takes away the option but leaves the variant's choice pointing to it. The save then keeps the
  // choice for its attribute, with null as the option.
  service.data.attributeOptions.rows = service.data.attributeOptions.rows.filter(({ id }) => id !== choice!.optionId);
  await openTab('Variants');
  await screen.getByText('₹850.0').first().click();
  await input('Selling price').fill('700');
  await press('Save');
  await expect.poll(() => variant).toMatchObject({ price: 700, choices: [{ ...choice, optionId: null }] });
});

test('a saved variant stands in its row as it was sent, also when the rows cannot be loaded again', async () => {
  const { screen, service, press, openTab, input, says } = await openProduct('Monstera deliciosa');
  await openTab('Variants');
  await screen.getByText('12 cm').click();
  await input('Selling price').fill('450,50');
  // Set only after the list has been loaded, so it is the reload following the save that fails.
  // The row can then get its new price only from what was sent; the comma in '450,50' is read as a
  // decimal point.
  service.on('productVariants', refuse('Not now.'));
  await press('Save');
  await says('Error: Not now.');
  await says('₹450.5');
});

test('a picture that the product has, too, is only taken from the variant', async () => {
  const { screen, service, sent, openTab, press, confirm, says, stored, variants } = await openProduct('Glazed pot');
  await openTab('Variants');
  const edit = (place: number) => screen.getByText('Small').nth(place).click();
  const picture = () => screen.getByRole('group', { name: /^Variant photo/ });
  const remove = async () => {
    await picture().getByRole('button', { name: 'Delete' }).click();
    await confirm('Remove');
  };
  /** Three buttons are left: those that choose another one. */
  const gone = () => expect.poll(() => picture().getByRole('button').elements()).toHaveLength(3);

  await edit(0);
  await press('Select');
  await screen.getByRole('button', { name: 'Photo' }).first().click();
  await press('Save');
  // The variant now refers to the product's own first picture, so removing it from the variant
  // must not delete the file.
  await expect.poll(() => variants()[0]!.mediaIds).toEqual([stored().mediaIds[0]]);
  await openTab('Media');
  await press('Remove photo or video 1');
  await says('It will be removed from the product, and from each variant that uses it.');
  await confirm('Cancel');
  await openTab('Variants');
  await edit(0);
  await remove();
  await gone();
  await press('Select');
  await screen.getByRole('button', { name: 'Photo' }).first().click();
  const connect = service.on('productMedias', drop()); // so nobody knows whose it is
  await remove();
  await gone();
  connect();
  await press('Save');
  // With its picture removed, the variant is saved with -1 as its only media id.
  await expect.poll(() => sent('upsertProductVariant').at(-1)).toMatchObject({ mediaIds: [-1] });
  expect(sent('deleteMedia')).toEqual([]);

  // The second variant has a picture of its own, which is deleted in the service at once, without
  // waiting for Save.
  const own = variants()[1]!.mediaIds[0]!;
  await edit(1);
  const allow = service.on('deleteMedia', refuse('Not now.'));
  await remove();
  await says('Error: Not now.');
  // A refused deletion leaves the picture where it was, so that it can be removed again.
  await expect.element(picture().getByRole('button', { name: 'Delete' })).toBeVisible();
  allow();
  const loads = sent('productVariants').length;
  await remove();
  await gone();
  // Counts the refused request and the one that went through; the shared picture has added none.
  await expect.poll(() => sent('deleteMedia').length).toBe(2);
  expect(sent('deleteMedia').at(-1)).toMatchObject({ ids: own });
  await pressBack();
  await expect.poll(() => sent('productVariants').length).toBeGreaterThan(loads); // the list shows what is gone no longer
});

test('who may only look at variants is offered nothing else', async () => {
  const user = 'sam@castova.example';
  const { screen, press, button } = await openHome(undefined, user);
  await press('Products');
  await screen.getByText('Monstera deliciosa').click();
  await screen.getByRole('tab', { name: 'Attributes' }).click();
  await expect.element(screen.getByText('Pot size')).toBeVisible();
  await screen.getByRole('tab', { name: 'Variants' }).click();
  await screen.getByText('12 cm').click();
  await expect.element(screen.getByRole('textbox', { name: 'Selling price' })).toBeVisible();
  // An existing variant would have Save and a new one Create, so both names are checked.
  for (const name of ['Save', 'Create']) await expect.element(button(name)).not.toBeInTheDocument();
  await press('Delete'); // the photo
  // The button for the photo is there, but pressing it only leads to this dialog.
  await expect.element(screen.getByRole('dialog', { name: 'Oops' })).toBeVisible();
});
