/*
 * Makes, changes and reorders store banners through the pages, then compares the requests, the
 * stored rows and the tracked events. Both tests begin with openBanners, which gives the phone a
 * picture to pick, opens the list and hands back the edit buttons as banners. Those buttons are a
 * locator, looked up anew at each use, so banners.first() follows the list when it changes.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { demo, idsOf, openHome, refuse, drawPhoto } from './openApp.tsx';

async function openBanners() {
  // Drawn once, before the application opens, so that each pick yields the same file.
  const picture = await drawPhoto();
  const app = await openHome(({ config }) => void (config.phone.pickFiles = async () => [picture]));
  await expect.poll(() => app.sent('campaignUser')).toHaveLength(1);
  await app.press('Banners');
  const banners = app.screen.getByRole('button', { name: /^Edit banner/ });
  await expect.element(banners.first()).toBeVisible();
  return { ...app, banners };
}

test('a picture is cut to 16:9 and uploaded once, also when the banner is refused at first', async () => {
  const { service, events, banners, press, field, says, sent } = await openBanners();
  await press('Add banner');
  await press('Create');
  await says('Choose a photo');
  await press('Photo');
  await press('Apply');
  await field('Link (optional)').fill('garden.example/sale');
  // The message does not hold the form back: the address is sent further down just as it was
  // typed.
  await says('Enter a full web address, starting with https://');
  const refusal = service.on('upsertStoreBanner', refuse('Not now'));
  await press('Create');
  await says('Error: Not now');
  refusal();
  await press('Create');
  await expect.poll(() => service.data.storeBanners.rows).toHaveLength(demo.storeBanners.rows.length + 1);
  // Create was pressed with a picture twice, yet there is one upload: the second try reuses the
  // mediaId of the first, which is why both requests below are equal.
  expect(sent('createMedia')).toMatchObject([{ uploadFor: 'store_banner' }]);
  const { id: mediaId, file } = service.data.media.rows.at(-1)!;
  const { width, height } = await createImageBitmap(file);
  // One digit allows a difference below 0.05, so about 1.73 to 1.83 passes, which leaves room for
  // whole pixels.
  expect(width / height).toBeCloseTo(16 / 9, 1);
  const banner = { campaignId: 1, storeId: 11, id: null, mediaId, url: 'garden.example/sale' };
  expect(sent('upsertStoreBanner')).toEqual([banner, banner]);
  const told = { 'Store Banner Id': String(service.data.storeBanners.rows.at(-1)!.id), 'Store Banner URL': banner.url };
  await expect.poll(() => events).toContainEqual(['track', 'Store Banner Created', expect.objectContaining(told)]);

  // Saving a banner whose picture was left alone makes a third banner request but no second
  // upload.
  await banners.first().click();
  await press('Save');
  await expect.poll(() => sent('upsertStoreBanner')).toHaveLength(3);
  expect(sent('createMedia')).toHaveLength(1);
});

test('banners are put into the order of the store, which the analytics learn with their pictures', async () => {
  const { service, events, screen, press, banners, field, sent } = await openBanners();
  const [first, second, ...others] = idsOf(demo.storeBanners);
  // Dragging the second handle onto the first swaps just these two; the rest must keep their
  // places.
  const ids = [second, first, ...others];
  await press('Reorder');
  const handles = screen.getByRole('button', { name: /^Move / });
  await userEvent.dragAndDrop(handles.nth(1), handles.nth(0), { steps: 10 });
  await expect.poll(() => sent('reorderStoreBanner')).toEqual([{ campaignId: 1, storeId: 11, ids }]);
  await expect.poll(() => idsOf(service.data.storeBanners)).toEqual(ids);
  // The analytics get the ids as strings, while the request carries them as they are.
  const images = ids.map((id) => ({ id: String(id), image: expect.stringMatching(/^blob:/) }));
  await expect
    .poll(() => events)
    .toContainEqual(['track', 'Store Banner Reordered', expect.objectContaining({ 'Store Banner Images': images })]);
  await banners.first().click();
  await expect.element(field('Link (optional)')).toBeVisible();
});
