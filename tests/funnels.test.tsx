/*
 * Follows funnels through the list page, its editor, the search, the filter and the reordering.
 * openFunnels goes there from the home page, and the tests compare what the list shows with the
 * requests and the tracked events. The steps of a test build on each other, since a funnel changed
 * in one step is looked up by its new name in the next.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { idOf, openHome, pressBack } from './openApp.tsx';

async function openFunnels() {
  const app = await openHome();
  await app.press('Funnels');
  return app;
}

test('a funnel is added, found, changed, and archived among those that a search finds', async () => {
  const { screen, service, events, press, confirm } = await openFunnels();
  await press('Add funnel');
  await screen.getByLabelText('Name').fill('Spring fair');
  await screen.getByRole('radio', { name: 'lime' }).click();
  await press('Create');
  await press('Search');
  // The blank at the end is dropped before the request, which carries 'fair' as checked below.
  await screen.getByRole('searchbox').fill('fair ');
  await press('Edit Spring fair');
  await screen.getByLabelText('Name').fill('Summer fair');
  await press('Save');
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('Summer fairContact');
  await press('Edit Summer fair');
  await press('Archive');
  await confirm('Archive');
  // The archived funnel leaves the results at once, and comes back when the filter asks for
  // archived ones with the search still in place.
  await expect.element(screen.getByText(/^No results/)).toBeVisible();
  await press('Filter');
  await screen.getByRole('switch').click();
  await press('Apply');
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('Summer fairContact');
  // The last request has to combine the search with the filter and start again at page 1.
  expect(service.received.at(-1)!.variables).toMatchObject({ page: 1, search: 'fair', archived: true });
  const told = { 'Funnel Id': String(idOf(service.data.funnels, 'Summer fair')), 'Funnel Name': 'Summer fair' };
  expect(events).toContainEqual([
    'track',
    'Funnel Updated',
    expect.objectContaining({ ...told, 'Funnel Color': 'lime' }),
  ]);
  expect(events).toContainEqual(['track', 'Funnel Archived', expect.objectContaining(told)]);
});

test('funnels are deleted and put into order', async () => {
  const { screen, press, confirm, sent } = await openFunnels();
  await press('Edit New lead');
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByText('New lead')).not.toBeInTheDocument();

  await press('Reorder');
  const handles = screen.getByRole('button', { name: /^Move / });
  // With 'New lead' deleted, dragging the first handle onto the second brings 'Waiting for photos'
  // to the top.
  await userEvent.dragAndDrop(handles.nth(0), handles.nth(1), { steps: 10 });
  await expect.poll(() => sent('reorderFunnel')).toHaveLength(1);
  // Leaving and opening the page again shows that the new order was kept and was not just the look
  // of the list after the drag.
  await pressBack();
  await press('Funnels');
  await expect.element(screen.getByRole('listitem').first()).toHaveTextContent('Waiting for photosContacts');
});

test('a funnel opens the contacts in it', async () => {
  const { screen, press } = await openFunnels();
  await press('Offer sent Contacts');
  await expect.element(screen.getByRole('heading', { name: 'Contacts' })).toBeVisible();
});
