/*
 * Drives the tabs of a product page in a browser and compares what the page shows with what the
 * service stores and has been sent. A test opens a product on one tab, acts on it, and waits with
 * polling expectations, since answers come later than the taps. Handlers given to service.on take
 * the place of an operation's normal answer, and the failures are put in and lifted again one at a
 * time, so that each tap meets just one of them.
 */
import { expect, test } from 'vitest';
import { delay, demo, drop, idOf, leaveFor, refuse } from './openApp.tsx';
import { openProduct } from './openProduct.tsx';

async function openIn(name: string, tab: string) {
  const app = await openProduct(name);
  await app.openTab(tab);
  return app;
}

test('switches that are tapped quickly end as the service has them, also when answers get lost', async () => {
  const { screen, service, toggle, sent, stored, openTab } = await openIn('Balcony garden guide', 'Badges');
  await openTab('Charges'); // some have the ids of badges
  // Reads the store and not the page, so that both sides can be checked apart; the first value is
  // for GST, the second for Repotting.
  const kept = () => ['GST', 'Repotting'].map((name) => stored().chargeIds.includes(idOf(demo.storeCharges, name)));
  await expect.element(toggle('GST')).toBeChecked();
  // GST starts switched on, so three taps go off, on, off and must end at false, while the single
  // tap on Repotting ends at true. Nothing here waits for an answer between the taps.
  for (let tap = 0; tap < 3; tap++) await toggle('GST').click();
  await toggle('Repotting').click();
  await expect.poll(kept).toEqual([false, true]);
  await expect.element(toggle('GST')).not.toBeChecked();
  await expect.element(toggle('Repotting')).toBeChecked();

  const answer = service.on('toggleProductCharge', async (answered) => {
    // The service makes the change first and only then the answer gets lost, so GST is stored as
    // on and the page has to report success despite the error.
    await answered();
    throw new TypeError('Failed to fetch');
  });
  await toggle('GST').click();
  await expect.poll(kept).toEqual([true, true]);
  await expect.element(screen.getByText('Your changes have been saved.').last()).toBeVisible();
  answer();
  const refused = service.on('toggleProductCharge', refuse('Not today.'));
  await toggle('GST').click();
  await expect.element(screen.getByText('Error: Not today.')).toBeVisible();
  await expect.element(toggle('GST')).toBeChecked();
  refused();
  const dropped = service.on('toggleProductCharge', drop());
  await toggle('GST').click();
  await expect.element(screen.getByText(/No answer has come/)).toBeVisible();
  await expect.element(toggle('GST')).toBeChecked();
  dropped();
  // The taps above have sent requests of their own, so only a count taken right here can show that
  // the next tap adds none.
  const before = sent('toggleProductCharge').length;
  service.on('productCharges', drop());
  await toggle('GST').click();
  await expect.element(toggle('GST')).toBeChecked();
  expect(sent('toggleProductCharge')).toHaveLength(before); // nothing is switched while nobody knows how it stands
});

test('a product takes an attribute at once, and can do without it as long as there are no variants', async () => {
  const { screen, press, stored, openTab } = await openIn('Hanging pot', 'Attributes');
  await press('Add Size');
  await expect.element(screen.getByText('Success!!')).toBeVisible();
  await expect.element(screen.getByRole('button', { name: 'Delete Size' })).toBeVisible();
  expect(stored().attributeIds).toEqual([idOf(demo.attributes, 'Size')]);
  await press('Delete Size');
  await expect.element(screen.getByText('This product has no attributes yet.')).toBeVisible();
  await openTab('Stock');
  await expect.element(screen.getByText('Nothing to show yet')).toBeVisible();
});

test('variants get a new attribute with an option, and keep it', async () => {
  const { screen, press, confirm, choose, sent, stored } = await openIn('Monstera deliciosa', 'Attributes');
  await press('Add Size');
  await confirm('Apply');
  await expect.element(screen.getByRole('dialog').getByText('Choose an option').last()).toBeVisible();
  expect(sent('toggleProductAttribute')).toEqual([]);
  await choose('Option', 'Medium');
  await confirm('Apply');
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  await expect.element(screen.getByRole('button', { name: 'Delete Size' })).not.toBeInTheDocument();
  await expect.poll(() => stored().attributeIds).toHaveLength(2);
});

test('the stock of a product is corrected by a number, which has to be there', async () => {
  const { screen, press, field, sent, stored } = await openIn('Snake plant', 'Stock');
  await press('Save');
  await expect.element(screen.getByText('Enter how many to add or remove')).toBeVisible();
  const before = stored().stock ?? 0;
  // A lone minus sign may be the beginning of a number but is none yet, so it counts as a missing
  // entry.
  await field('Adjust stock').fill('-');
  await expect.element(screen.getByText('Enter how many to add or remove')).toBeVisible();
  // The button raises the typed number by one: -5 becomes -4, and this difference is sent, not the
  // new total.
  await field('Adjust stock').fill('-5');
  await press('+');
  await press('Save');
  await expect.poll(() => stored().stock).toBe(before - 4);
  await expect.element(field('Adjust stock')).toHaveValue('0');
  expect(sent('updateStock')).toEqual([expect.objectContaining({ stock: -4 })]);

  stored().stock = 50; // others sell, too
  leaveFor(10);
  await expect.element(screen.getByRole('tabpanel')).toMatchTextContent('Current stock50');
});

test('a refused stock is also said to whoever has gone on to another tab', async () => {
  const { screen, service, press, field, openTab } = await openIn('Snake plant', 'Stock');
  // Holds the refusal back until the other tab is open; an earlier one could be shown while the
  // Stock tab is still there, and would prove nothing.
  const late = Promise.withResolvers<void>();
  service.on('updateStock', (answer) => delay(late.promise)(() => refuse('Not today.')(answer)));
  await field('Adjust stock').fill('5');
  await press('Save');
  await openTab('Badges');
  late.resolve();
  await expect.element(screen.getByText('Error: Not today.').last()).toBeVisible();
});
