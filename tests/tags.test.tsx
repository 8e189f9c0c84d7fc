/*
 * Follows tags through their page, from creating to deleting, and through search, filter, order
 * and the contacts that carry them. `openTags` goes there from the home page and adds two helpers
 * to the app's handles: one that shows archived tags and one that reads the latest request for the
 * list. The tests compare the screen with the requests sent, and some change the rows in
 * `service.data` directly to see whether the app notices.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { demo, openHome, pressBack } from './openApp.tsx';

async function openTags() {
  const app = await openHome();
  const { screen, press, openTab, sent } = app;
  await press('Tags');
  // It clicks the switch and does not set it, so it shows archived tags only when the filter is
  // off beforehand.
  const showArchived = async () => {
    await press('Filter');
    await screen.getByRole('switch').click();
    await press('Apply');
  };
  // Gives `undefined` as long as no list was requested, which `expect.poll` simply tries again.
  const lastAsked = () => sent('tags').at(-1);
  return { ...app, openTab, showArchived, lastAsked };
}

test('a tag is added, changed, archived and deleted', async () => {
  const { screen, tracked, press, confirm, openTab, showArchived } = await openTags();
  await openTab('Media');
  await press('Add tag');
  // The spaces around the name must be gone by the time the tag is created: the analytics and the
  // edit button below say "Video".
  await screen.getByLabelText('Name').fill(' Video ');
  // Without a color this only brings up the message. The tag is created by the second "Create", so
  // a single "Tag Created" is expected.
  await press('Create');
  await expect.element(screen.getByText('Choose a color')).toBeVisible();
  await screen.getByRole('radio', { name: 'cyan' }).click();
  await press('Create');
  await press('Edit Video');
  await expect.element(screen.getByRole('radio', { name: 'cyan' })).toBeChecked();
  await screen.getByLabelText('Name').fill('Film');
  await press('Save');

  await press('Edit Film');
  await press('Archive');
  await confirm('Archive');
  await expect.element(screen.getByText('Film')).not.toBeInTheDocument();
  // An archived tag has left the normal list and can be deleted only after the filter shows it
  // again.
  await showArchived();
  await press('Edit Film');
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByText('Film')).not.toBeInTheDocument();

  const told = { 'Tag Id': expect.stringMatching(/\d/), 'Tag Name': 'Film' };
  // `toMatchObject` allows more properties in an object but no more entries in an array, so these
  // four events must be all, in this order.
  expect(tracked(/^Tag/)).toMatchObject([
    ['Tag Created', { 'Tag Name': 'Video', 'Tag is for': 'Media', 'Tag Color': 'cyan' }],
    ['Tag Updated', { ...told, 'Tag is for': 'Media', 'Tag Color': 'cyan' }],
    ['Tag Archived', told],
    ['Tag Deleted', told],
  ]);
});

test('search and filter count for every tab, also for one that is opened later, and outlast the editor', async () => {
  const { screen, press, confirm, openTab, showArchived, lastAsked } = await openTags();
  await press('Reorder');
  // Opening the search ends the reordering that was just started, so the handles for moving are
  // gone.
  await press('Search');
  await expect.element(screen.getByText('Regular')).toBeVisible();
  expect(screen.getByRole('button', { name: /^Move / }).elements()).toEqual([]);
  await screen.getByRole('searchbox').fill('a');
  await expect.poll(lastAsked).toMatchObject({ search: 'a' });
  await showArchived();
  await expect.element(screen.getByText('Moved away')).toBeVisible();
  await openTab('Message');
  await press('Edit Market day');
  // The tab was opened after both settings were made. Its request starts at page 1 of its own type
  // and carries the search as well as the filter.
  expect(lastAsked()).toMatchObject({ type: 2, page: 1, search: 'a', archived: true });
  await press('Unarchive');
  await confirm('Unarchive');
  // "Market day" is no longer archived, so it drops out of a list that shows archived tags. The
  // unchanged request below proves that the filter was not reset.
  await expect.element(screen.getByText(/^No results/)).toBeVisible();
  expect(lastAsked()).toMatchObject({ type: 2, page: 1, search: 'a', archived: true });
});

test('the order of the tags is kept', async () => {
  const { screen, service, press, openTab } = await openTags();
  await openTab('Media');
  await press('Reorder');
  const handles = screen.getByRole('button', { name: /^Move / });
  // Takes the ids of type 3 in the order of the demo rows, which is the order the handles are
  // expected to have.
  const [first, second, ...others] = demo.tags.rows.flatMap(({ id, type }) => (type === 3 ? [id] : []));
  // Waits for the last handle: `others` lacks the first two tags, so with 5 tags it holds 3 and
  // the index is 4. Dragging starts only when the whole list is there.
  await expect.element(handles.nth(others.length + 1)).toBeVisible();
  await userEvent.dragAndDrop(handles.nth(0), handles.nth(1), { steps: 10 });
  // The complete order is sent and not just the moved tag, with the first two ids exchanged.
  await expect
    .poll(() => service.received.at(-1)?.variables)
    .toMatchObject({ type: 3, ids: [second, first, ...others] });
  // Leaving the page and opening it again shows that the order does not live in the open list
  // alone.
  await pressBack();
  await press('Tags');
  await openTab('Media');
  await expect.element(screen.getByRole('listitem').nth(0)).toHaveTextContent('Invoice3 Media');
});

test('only a tag of contacts opens something: the contacts that have it, which are counted again after that', async () => {
  const { screen, service, press, openTab } = await openTags();
  await openTab('Message');
  await expect.element(screen.getByText('Plant care')).toBeVisible();
  expect(screen.getByRole('button', { name: /^Plant care/ }).elements()).toEqual([]);
  await openTab('Contacts');
  await press(/^Wholesale \d+ Contacts/);
  await expect.element(screen.getByRole('heading', { name: 'Contacts' })).toBeVisible();
  const contact = screen.getByRole('listitem').first().getByRole('button').first();
  await expect.element(contact).toBeVisible();
  // Takes the tags off the contacts behind the app's back. Only a new count can then show 0.
  for (const row of service.data.contacts.rows) row.tagIds = [];
  await contact.click();
  await openTab('Profile');
  // Saving the contact is the change after which the tags have to be counted again.
  await press('Save');
  await expect.element(screen.getByRole('heading', { name: 'Contacts' })).toBeVisible();
  await press('Back');
  await expect.element(screen.getByText('Wholesale')).toBeVisible();
  // `exact` matters here: without it "10 Contacts" would also match "0 Contact" and old counts
  // could pass.
  await expect.poll(() => screen.getByText('0 Contact', { exact: true }).elements().length).toBeGreaterThan(9);
});

test('a new tag is seen also when it begins another page', async () => {
  const { service, screen, press, field, openTab } = await openTags();
  const { tags } = service.data;
  // Fills the type up to 15 tags, so the one created below is the sixteenth and begins another
  // page.
  while (tags.rows.filter(({ type }) => type === 3).length < 15)
    tags.save({ campaignId: 1, type: 3, name: `Tag ${tags.rows.length}`, color: 'grey' });
  await openTab('Media');
  await press('Add tag');
  await field('Name').fill('Video');
  await screen.getByRole('radio', { name: 'cyan' }).click();
  await press('Create');
  // Being in the list is not enough: the page must also have scrolled to the new tag.
  await expect.element(screen.getByRole('button', { name: 'Edit Video' })).toBeInViewport();
});

test('a color that can no longer be chosen has to be replaced', async () => {
  const { screen, service, press } = await openTags();
  // This is the service's own row and not a copy, so setting the color changes what the app will
  // load, and reading it later shows what was saved.
  const wholesale = service.data.tags.rows.find(({ name }) => name === 'Wholesale')!;
  wholesale.color = 'brown';
  await press('Search');
  await screen.getByRole('searchbox').fill('whole');
  await expect.element(screen.getByRole('listitem')).toBeVisible();
  await press('Edit Wholesale');
  // The old color does not count as a choice, so saving asks for one although the user changed
  // nothing.
  await press('Save');
  await expect.element(screen.getByText('Choose a color')).toBeVisible();
  await screen.getByRole('radio', { name: 'grey' }).click();
  await press('Save');
  await expect.poll(() => wholesale.color).toBe('grey');
});
