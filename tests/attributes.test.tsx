import { expect, test } from 'vitest';
import { delay, lose, openHome, outwait, pressBack, refuse, reply } from './openApp.tsx';

async function openAttributes() {
  const app = await openHome();
  app.service.data.attributes.rows.splice(3);
  await app.press('Attributes');
  return app;
}

test('a suggested attribute leads on to its options, and the list knows what became of it', async () => {
  const { screen, press, button, confirm, field, events, service, openTab } = await openAttributes();
  await press('Add attribute');
  await press(/^Color/);
  await expect.element(field('Name')).toHaveValue('Color');
  await field('Name').fill('Glaze');
  await press('Create');
  await expect.element(screen.getByRole('heading', { name: 'Edit Glaze' })).toBeVisible();
  await press('+ Add option');
  await press('Create');
  await expect.element(screen.getByText('Choose a color', { exact: true })).toBeVisible();
  await field('Color name').fill('Mine');
  await screen.getByRole('radio', { name: 'Teal' }).click();
  await expect.element(field('Color name')).toHaveValue('Teal');
  await field('Color name').fill('Lagoon');
  await press('Create');
  await expect.element(screen.getByText('Lagoon')).toBeVisible();
  expect(service.data.attributeOptions.rows.at(-1)).toMatchObject({ label: 'Lagoon', value: '#14B8A6' });
  await openTab('Details');
  await pressBack();
  const row = screen.getByRole('button', { name: 'Glaze Options: 1 Color-palette' });
  await expect.element(row).toBeVisible();

  await row.click();
  await openTab('Details');
  await press('Delete');
  await confirm('Delete');
  await expect.element(button('Add attribute')).toBeVisible();
  await expect.element(row).not.toBeInTheDocument();
  const told = { 'Store Attribute Name': 'Glaze', 'Store Attribute UI Element': 'color-palette' };
  for (const event of ['Attribute Created', 'Attribute Deleted'])
    expect(events).toContainEqual(['track', event, expect.objectContaining(told)]);
});

test.each([
  ['some', [null, 'odd', { name: 'Odd', media: {} }, { name: 'Odd', descList: 1 }, { name: 'Brand' }], /^Brand/],
  ['all', 'odd', 'Create your own'],
])('odd suggestions keep nobody from adding an attribute: %s', async (_, productAttributePresets, choice) => {
  const { service, screen, press, field } = await openAttributes();
  service.on('metaData', reply(200, JSON.stringify({ data: { metaData: { productAttributePresets } } })));
  await press('Add attribute');
  await expect.element(screen.getByRole('button', { name: choice })).toBeVisible();
  await expect.element(screen.getByText('Odd')).not.toBeInTheDocument();
  await press(choice);
  await expect.element(field('Name')).toBeVisible();
});

test('a plain option is called as it is, and one that variants need stays', async () => {
  const { screen, press, confirm, field, sent, openTab } = await openAttributes();
  await screen.getByRole('listitem').first().getByRole('button').click();
  await openTab('Options');
  await screen.getByRole('tabpanel').last().getByRole('listitem').first().getByRole('button').click();
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByText(/There are variants that need this/)).toBeVisible();
  await field('Value').fill('Tiny');
  await press('Save');
  await expect.element(screen.getByText('Tiny')).toBeVisible();
  expect(sent('upsertProductAttributeOption')).toEqual([expect.objectContaining({ label: 'Tiny', value: 'Tiny' })]);
});

test('the list shows an attribute as it was saved, also when the answer came in another tab and nothing can be refetched', async () => {
  const { screen, service, press, field, openTab } = await openAttributes();
  await screen.getByRole('listitem').first().getByRole('button').click();
  await field('Name').fill('Height');
  const late = Promise.withResolvers<void>();
  service.on('upsertProductAttribute', delay(late.promise));
  await outwait(() => press('Save'));
  await openTab('Options');
  service.on('productAttributes', refuse('Not now.'));
  late.resolve();
  await expect.element(screen.getByText('Your changes have been saved.')).toBeVisible();

  service.on('upsertProductAttributeOption', lose());
  await press('Add option');
  await field('Value').fill('Tall');
  await press('Create');
  await expect.element(screen.getByText(/it may be saved already/)).toBeVisible();
  await pressBack();
  await openTab('Details');
  await expect.element(field('Name')).toHaveValue('Height');
  await pressBack();
  await press(/^Height/);
  await openTab('Details');
  await expect.element(field('Name')).toHaveValue('Height');
});
