/*
 * These tests add, change, delete and reorder a store's charges through the page and its sheet.
 * They compare what is shown with the variables sent to the service, and use refused or made-up
 * answers for the cases that its demo data does not offer.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { demo, idsOf, openHome, pressBack, refuse, reply, type Setup } from './openApp.tsx';

/** Goes to the store's charges from the home page. */
async function openCharges(prepare?: (setup: Setup) => void) {
  const app = await openHome(prepare);
  await app.press('Charges');
  return app;
}

test('a new charge asks for its value at once, and is in the list when it is saved', async () => {
  const { screen, button, press, type, says, sent, events } = await openCharges();
  await press('Add charge');
  // Nothing has been pressed yet: a missing value is told on opening, a missing name only after
  // Create.
  await says('Enter a value');
  expect(screen.getByText('Enter a name').elements()).toEqual([]);
  await type('Value', '7.5');
  await expect.element(screen.getByText('Enter a value')).not.toBeInTheDocument();
  await press('Create');
  await says('Enter a name');
  expect(sent('upsertStoreCharge')).toEqual([]);

  await type('Name', ' Express ');
  await says(/^₹$/);
  await screen.getByRole('radio', { name: 'Percentage' }).click();
  await says(/^%$/);
  // The second click must not create a second charge; the list of sent saves below has one entry.
  await userEvent.dblClick(button('Create'));
  await expect.element(button('Express 7.5 %')).toBeVisible();
  expect(screen.getByRole('dialog').elements()).toEqual([]);
  expect(sent('upsertStoreCharge')).toEqual([
    { campaignId: 1, storeId: 11, id: null, name: 'Express', type: 'percentage', value: 7.5 },
  ]);
  const properties = { 'Charge Name': 'Express', 'Charge Calculation Method': 'percentage', 'Charge Value': '7.5' };
  expect(events).toContainEqual(['track', 'Charge Created', expect.objectContaining(properties)]);
});

test('a charge is changed or deleted in its sheet, which stays open when it is refused', async () => {
  const { screen, service, button, press, confirm, type, says, sent } = await openCharges();
  await press('Repotting 80 ₹');
  await pressBack();
  await press('Repotting 80 ₹');
  // Opening the same charge twice takes no further request, as the page's single load is enough.
  expect(sent('storeCharges')).toHaveLength(1);
  const recover = service.on('upsertStoreCharge', refuse('Invalid', { value: ['Too much'] }));
  await type('Value', '900');
  await press('Save');
  await says('Too much');
  recover();
  // Typing goes on without opening the charge again, which works only if the refusal has left the
  // sheet open.
  await type('Value', '90');
  await press('Save');

  await press('Repotting 90 ₹');
  await press('Delete');
  await confirm('Remove');
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  await expect.element(button('Repotting 90 ₹')).not.toBeInTheDocument();
  expect(service.data.storeCharges.rows).toHaveLength(demo.storeCharges.rows.length - 1);
});

test('charges are put into order, and a missing value is empty', async () => {
  const { screen, service, button, press, field, sent } = await openCharges();
  await press('Reorder');
  // The pointer travels in ten steps instead of one jump, so the list sees it pass over the rows.
  await userEvent.dragAndDrop(button(/^Move /).last(), button(/^Move /).first(), { steps: 10 });
  const ids = idsOf(demo.storeCharges);
  // The last id moves to the front, as 1, 2, 3 would become 3, 1, 2.
  ids.unshift(ids.pop()!);
  await expect.poll(() => sent('reorderStoreCharge')).toEqual([{ campaignId: 1, storeId: 11, ids }]);
  const data = [{ id: 1, name: 'Packing', type: 'flat', value: null }];
  const answer = { data: { storeCharges: { data, pagination: { hasMorePages: false } } } };
  service.on('storeCharges', reply(200, JSON.stringify(answer)));
  // The new answer is not asked for yet, so the old list still serves. The first step back closes
  // the sheet, the second leaves the page, and only then does Charges load "Packing".
  await press(/^Repotting/);
  await expect.element(field('Value')).toHaveValue('80');
  await pressBack();
  await pressBack();
  await press('Charges');
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('Packing ₹');
});
