import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { HomePage } from '../src/home/HomePage.tsx';
import { openApp, pressBack, refuse, reply, type Setup } from './openApp.tsx';

/** Goes to the store's charges from the home page. */
async function openCharges(prepare?: (setup: Setup) => void) {
  const app = await openApp({ prepare }, HomePage, { isFromLogin: false });
  const { screen, service } = app;
  const button = (name: string) => screen.getByRole('button', { name, exact: true });
  await button('Charges').click();
  return {
    ...app,
    button,
    type: (label: string, text: string) => screen.getByLabelText(label, { exact: true }).fill(text),
    says: (text: string) => expect.element(screen.getByText(text)).toBeVisible(),
    /** What was sent to an operation. */
    sent: (operation: string) =>
      service.received.flatMap((request) => (request.operation === operation ? [request.variables] : [])),
  };
}

test('a new charge asks for its value at once, and is in the list when it is saved', async () => {
  const { screen, button, type, says, sent, events } = await openCharges();
  await button('Add charge').click();
  await says('Enter a value');
  expect(screen.getByText('Enter a name').elements()).toEqual([]);
  await type('Value', '7.5');
  await expect.element(screen.getByText('Enter a value')).not.toBeInTheDocument();
  await button('Create').click();
  await says('Enter a name');
  expect(sent('upsertStoreCharge')).toEqual([]);

  await type('Name', ' Express ');
  await screen.getByRole('radio', { name: 'Percentage' }).click();
  await userEvent.dblClick(button('Create'));
  await expect.element(button('Express 7.5 %')).toBeVisible();
  expect(screen.getByRole('dialog').elements()).toEqual([]);
  expect(sent('upsertStoreCharge')).toEqual([
    { campaignId: 1, storeId: 1, id: null, name: 'Express', type: 'percentage', value: 7.5 },
  ]);
  const properties = { 'Charge Name': 'Express', 'Charge Calculation Method': 'percentage', 'Charge Value': '7.5' };
  expect(events).toContainEqual(['track', 'Charge Created', expect.objectContaining(properties)]);
});

test('a charge is changed or deleted in its sheet, which stays open when that fails', async () => {
  const { service, button, type, says, sent } = await openCharges();
  const remove = async () => {
    await button('Delete').click();
    await button('Remove').click();
  };
  await button('Repotting 80 ₹').click();
  await pressBack();
  await button('Repotting 80 ₹').click();
  expect(sent('storeCharges')).toHaveLength(1);
  const recover = service.on('upsertStoreCharge', refuse('Invalid', { value: ['Too much'] }));
  await type('Value', '900');
  await button('Save').click();
  await says('Too much');
  recover();
  await type('Value', '90');
  await button('Save').click();

  await button('Repotting 90 ₹').click();
  const admit = service.on('deleteStoreCharge', reply(200, '{"data":{"deleteStoreCharge":false}}'));
  await remove();
  await says('Error: Failed to update data, try again');
  admit();
  await remove();
  await expect.element(button('Repotting 90 ₹')).not.toBeInTheDocument();
  expect(service.data.storeCharges.rows).toHaveLength(4);
});

test('charges are put into order, and a missing value is empty', async () => {
  const { screen, service, button, sent } = await openCharges();
  await button('Reorder').click();
  await userEvent.dragAndDrop(button('Move').nth(4), button('Move').nth(0), { steps: 10 });
  await expect.poll(() => sent('reorderStoreCharge')).toEqual([{ campaignId: 1, storeId: 1, ids: [5, 1, 2, 3, 4] }]);
  const data = [{ id: 1, name: 'Packing', type: 'flat', value: null }];
  const answer = { data: { storeCharges: { data, pagination: { hasMorePages: false } } } };
  service.on('storeCharges', reply(200, JSON.stringify(answer)));
  await pressBack();
  await button('Charges').click();
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('Packing ₹');
});
