/*
 * Drives the badge pages from the home page, with a service whose rows a test can read and change.
 * The tests start at openBadges, which swaps the rows of type 4 for forty of its own and waits
 * until the first is seen. From there they press buttons by name and check the page, the requests
 * listed by sent, or the rows themselves. What happens in the background is polled, while a plain
 * expect follows something already seen on the page.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openHome, pressBack, refuse, scroller } from './openApp.tsx';

/** Opens the list of forty badges, every fourth of which is inactive. */
async function openBadges(user?: string) {
  const app = await openHome(({ service: { data } }) => {
    // The badges that came with the data go first, so the forty below are the only rows of type 4;
    // tags of other types stay.
    data.tags.rows = data.tags.rows.filter(({ type }) => type !== 4);
    for (let place = 1; place <= 40; place++)
      data.tags.save({
        campaignId: 1,
        type: 4,
        name: `Badge ${place}`,
        color: 'green',
        status: place % 4 ? 'active' : 'inactive',
      });
  }, user);
  await expect.poll(() => app.sent('campaignUser')).toHaveLength(1);
  await app.press('Badges');
  // Without exact, the text would also match Badge 10 to Badge 19.
  await expect.element(app.screen.getByText('Badge 1', { exact: true })).toBeVisible();
  return app;
}

test('badges are paged, filtered and searched, and a search goes through all of them', async () => {
  const { screen, press, sent } = await openBadges();
  const last = screen.getByText('Badge 40');
  // The jump to the end is repeated inside the poll: every page that arrives makes the list
  // longer, so a single jump would stop at the end of the first one.
  await expect
    .poll(() => {
      scroller().scrollTop = 1e6;
      return last.elements();
    })
    .toHaveLength(1);
  await press(/^Badge 40/);
  await press('Save');
  // After the save the list is asked for again as one page of 45 rows, enough for all forty, so
  // Badge 40 stays in view.
  await expect.poll(() => sent('tags').at(-1)).toMatchObject({ page: 1, perPage: 45 });
  await expect.element(last).toBeVisible();
  await press('Filter');
  await press('Inactive');
  await press('Apply');
  await expect.element(screen.getByText('Badge 4', { exact: true })).toBeVisible();
  expect(screen.getByText('Badge 1', { exact: true }).elements()).toEqual([]);
  expect(sent('tags').at(-1)).toMatchObject({ filters: { status: 'inactive' } });
  await press('Search');
  await screen.getByRole('searchbox').fill('badge 3');
  await expect.element(screen.getByText('Badge 31')).toBeVisible();
  // Badge 31 is active (31 % 4 is 3), so it could not be found if the search still kept to the
  // inactive ones.
  expect(sent('tags').at(-1)).not.toHaveProperty('filters');
});

test('a badge is made with all it needs, changed and deleted', async () => {
  const { screen, press, confirm, field, events, service } = await openBadges();
  await press('Add badge');
  await press('Create');
  await expect.element(screen.getByText('Choose a color')).toBeVisible();
  await field('Badge').fill(' New in ');
  await screen.getByRole('radio', { name: 'lime' }).click();
  await screen.getByRole('switch').click();
  await press('Create');
  // The spaces around the typed name are gone, and one click on the switch has turned a new badge
  // from active to inactive.
  await expect.poll(() => service.data.tags.rows.at(-1)).toMatchObject({ name: 'New in', status: 'inactive', type: 4 });
  await press('Search');
  await screen.getByRole('searchbox').fill('new');
  await press(/^New in/);
  // The function that service.on returns takes the refusal away again, so the first deletion fails
  // and the second goes through.
  const allow = service.on('deleteTag', refuse('It is on 12 products.'));
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByText('Error: It is on 12 products.')).toBeVisible();
  allow();
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByText(/^No results/)).toBeVisible();
  const told = { 'Badge Name': 'New in', 'Badge Color': 'lime', 'Badge Status': 'inactive' };
  for (const event of ['Badge Created', 'Badge Deleted'])
    expect(events).toContainEqual(['track', event, expect.objectContaining(told)]);
});

test('the order of badges is kept', async () => {
  const { screen, press, sent } = await openBadges();
  await press('Reorder');
  const handles = screen.getByRole('button', { name: /^Move / });
  await userEvent.dragAndDrop(handles.nth(4), handles.nth(0), { steps: 10 });
  await expect.poll(() => sent('reorderTag')).toHaveLength(1);
  // Leaving the page and opening it again shows that the order does not live in the open list
  // alone.
  await pressBack();
  await press('Badges');
  // Handle 4 belongs to the fifth badge, now first. Name and status are separate elements, so
  // their texts join without a space.
  await expect.element(screen.getByRole('listitem').first()).toHaveTextContent('Badge 5Active');
});

test('a role that may only read adds none', async () => {
  const { screen, press, sent } = await openBadges('sam@castova.example');
  await press('Add badge');
  await expect.element(screen.getByText(/Your role doesn't allow this/)).toBeVisible();
  expect(sent('upsertTag')).toEqual([]);
});
