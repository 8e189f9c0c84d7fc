/*
 * Drives the two lists of links through the whole app in a browser. Each test opens its list from
 * the home page, fills in the forms by the labels on the screen, and then compares three records:
 * the requests sent, the rows the service holds and the events noted on the way.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { demo, openHome, type Setup } from './openApp.tsx';

/** Goes to one of the two lists from the home page. */
async function openList(name: 'Links' | 'Social links', prepare?: (setup: Setup) => void) {
  const app = await openHome(prepare);
  // The home page must have asked for the campaign user once before it is left, so both tests
  // start from the same point.
  await expect.poll(() => app.sent('campaignUser')).toHaveLength(1);
  await app.press(name);
  // The row is looked up anew at each call, and of several matches the first one counts.
  return { ...app, row: (text: RegExp) => app.screen.getByRole('button', { name: text }).first() };
}

test('a link is added with its title alone, changed, opened outside and deleted', async () => {
  const { service, events, press, confirm, field, row, says, sent } = await openList('Links', (setup) => {
    setup.service.data.otherLinks.rows = [];
  });
  await says("You haven't added any links.");
  await press('+ Add link');
  await field('Title').fill(' Press ');
  await field('Web address').fill('www.garden.example');
  await press('Create');
  await says('Enter a full web address, starting with https://');
  await field('Web address').fill(' https://garden.example/press ');
  await press('Create');
  await row(/^Press/).click();
  await field('Description (optional)').fill('What others write');
  await press('Save');
  await press('Open in browser Press');
  const { id } = service.data.otherLinks.rows[0]!;
  const link = { campaignId: 1, title: 'Press', url: 'https://garden.example/press' };
  // Exactly two requests: the refused address was not sent. Creating goes out with id null,
  // changing with the id that the service's row has got.
  expect(sent('upsertOtherLink')).toEqual([
    { ...link, id: null, description: '' },
    { ...link, id, description: 'What others write' },
  ]);
  await expect.poll(() => events).toContainEqual(['openUrl', link.url]);
  expect(events).toContainEqual([
    'track',
    'Clicked View Link',
    expect.objectContaining({ 'Link Id': String(id), 'Link Title': 'Press', 'Link Description': 'What others write' }),
  ]);
  await row(/^Press/).click();
  await press('Delete');
  await confirm('Delete');
  await says("You haven't added any links.");
  expect(service.data.otherLinks.rows).toEqual([]);
});

test('a social link has one of 25 networks; one of another network shows its address until it gets one', async () => {
  const { service, events, screen, press, choose, field, row, says, sent } = await openList('Social links');
  const url = 'https://mastodon.example/@corner-garden';
  await row(/^https:\/\/mastodon/).click();
  await expect.element(field('Web address')).toHaveValue(url);
  // The row's network is none of those on offer, so saving it unchanged is refused; the single
  // request expected below shows that nothing was sent here.
  await press('Save');
  await says('Choose a social network');
  await screen.getByRole('combobox').click();
  expect(page.getByRole('option').elements()).toHaveLength(25);
  await page.getByRole('option', { name: 'GitHub' }).click();
  await press('Save');
  const { id } = demo.socialLinks.rows.find((link) => link.url === url)!;
  await expect.poll(() => sent('upsertSocialLink')).toEqual([{ campaignId: 1, id, platform: 'github', url }]);
  const told = { 'Social Link Platform': 'GitHub', 'Social Link URL': url };
  await expect.poll(() => events).toContainEqual(['track', 'Social Link Updated', expect.objectContaining(told)]);

  await press('Add social link');
  await choose('Social network', 'Vimeo');
  await field('Web address').fill('https://vimeo.example/corner');
  await press('Create');
  await expect.element(row(/^Vimeo/)).toBeVisible();
  expect(service.data.socialLinks.rows.at(-1)).toMatchObject({ platform: 'vimeo' });
});
