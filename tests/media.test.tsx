/*
 * Checks how photos and videos of a product are added, removed and reordered, above all when
 * answers are refused or lost. Most tests start from a product page with two pictures, act through
 * its buttons, and compare the screen with the requests sent and with the rows the service has
 * stored. Pictures are drawn with different widths, and the width read back from a stored file
 * tells which picture it is. The last test leaves the pages out and calls the repository directly.
 */
import { firstValueFrom } from 'rxjs';
import { expect, test } from 'vitest';
import { localMedia } from '../src/common/Media.ts';
import { MediaRepo } from '../src/common/MediaRepo.ts';
import { drop, expectErrors, logIn, lose, outwait, pressBack, refuse, reply, drawPhoto } from './openApp.tsx';
import { openProduct } from './openProduct.tsx';

/** Opens the media of a product that has two pictures, and one whose file is gone. */
async function openMedia(files: File[] = []) {
  const app = await openProduct('Monstera deliciosa', ({ config, service }) => {
    config.phone.pickFiles = async () => files;
    // Lets the service answer normally and then puts an entry without media in front. The page
    // must skip it: the tests count two pictures, not three.
    service.on('productMedias', async (answer) => {
      const { data } = await (await answer()).json();
      data.productMedias.data.unshift({ media: null });
      return Response.json({ data });
    });
  });
  const { screen, service, stored } = app;
  await app.openTab('Media');
  await expect.element(screen.getByRole('button', { name: '2 Photo' })).toBeVisible();
  // Follows the order of the product's own `mediaIds` rather than that of the media rows, and
  // reads both anew on each call, so it can be used before and after an upload.
  const mediaOf = () => stored().mediaIds.flatMap((id) => service.data.media.rows.filter((media) => media.id === id));
  const add = async (source: string) => {
    await app.press('Add photo or video');
    await app.press(source);
  };
  return { ...app, mediaOf, add };
}

/** How far from the edge of the page something ends. */
const marginOf = (found: { element: () => Element }) => innerWidth - found.element().getBoundingClientRect().right;

const widthOf = async ({ file }: { file: Blob }) => (await createImageBitmap(file)).width;

test('of ten pictures nine arrive in their order, and the refused one waits for another try', async () => {
  const widths = [31, 32, 33, 34, 35, 36, 37, 38, 39, 40];
  const files = await Promise.all(widths.map((width) => drawPhoto(width, 20)));
  const { screen, service, button, press, says, sent, mediaOf, add } = await openMedia(files);
  let count = 0;
  // Refuses the fourth request alone, which is the picture 34 wide. The counter runs on, so the
  // six after it get through.
  const handled = service.on('upsertProductMedia', (answer) =>
    ++count === 4 ? refuse('The picture is too dark.')(answer) : answer(),
  );
  await add('Choose from gallery');
  await button('Photo 4').click();
  await press('Crop photo');
  await expect.element(screen.getByRole('heading', { name: 'Crop photo' })).toBeVisible();
  expect(marginOf(button('Apply'))).toBe(16);
  await pressBack(); // leaves the picture as it was
  await press('Upload');
  await says('Error: The picture is too dark.');
  await expect.element(button('Upload')).toBeVisible();
  expect(screen.getByRole('button', { name: /^Photo \d/ }).elements()).toHaveLength(1);
  // The first two are the pictures the product had already. Of the new ones 34 is missing, and the
  // rest keep the order in which they were chosen.
  const arrived = await Promise.all(mediaOf().slice(2).map(widthOf));
  expect(arrived).toEqual([31, 32, 33, 35, 36, 37, 38, 39, 40]);

  handled();
  await press('Upload');
  await expect.element(button('12 Photo')).toBeVisible();
  // The second try appends, so the picture that was chosen fourth now stands last. Ten requests
  // and one repetition make eleven.
  expect(await widthOf(mediaOf().at(-1)!)).toBe(34);
  expect(sent('upsertProductMedia')).toHaveLength(11);
  for (const { name, base64 } of sent('upsertProductMedia'))
    expect([name, String(base64)]).toEqual(['', expect.stringMatching(/^data:image\/png;base64,\/9j\//)]);
});

test.each([
  ['right away', false],
  ['again before the next try', true],
])('a picture whose answer is lost comes only once: the product is looked at %s', async (_, isLookLost) => {
  const { screen, service, button, press, says, sent, mediaOf, add } = await openMedia([
    await drawPhoto(31, 20),
    await drawPhoto(32, 20),
  ]);
  // Gathers the functions that remove the handlers, including those installed while an upload is
  // running, so that the second try meets a service that answers normally.
  const ends: (() => void)[] = [];
  ends.push(
    service.on('upsertProductMedia', async (answer) => {
      // Set during the upload and not before, because the page had to load its pictures first.
      // `lose` lets the service save the picture and withholds the answer; with this look dropped
      // too, the application cannot find out whether it arrived.
      if (isLookLost) ends.push(service.on('productMedias', drop()));
      return lose()(answer);
    }),
  );
  await add('Choose from gallery');
  await press('Upload');
  if (isLookLost) {
    await says(/it may be saved already/);
    // As long as the outcome is unknown, the first picture stays among the chosen ones and the
    // second is not sent.
    expect(screen.getByRole('button', { name: /^Photo \d/ }).elements()).toHaveLength(2);
    for (const end of ends) end();
    await press('Upload');
  }
  await expect.element(button('4 Photo')).toBeVisible();
  // Two requests for two pictures in both rows: a picture found at the product after a lost answer
  // is not sent again.
  expect(sent('upsertProductMedia')).toHaveLength(2);
  expect(await Promise.all(mediaOf().slice(2).map(widthOf))).toEqual([31, 32]);
});

test('who has left the upload hears that it ended before all photos had arrived', async () => {
  const { screen, service, button, press, says, sent, add } = await openMedia([
    await drawPhoto(31, 20),
    await drawPhoto(32, 20),
  ]);
  const answered = Promise.withResolvers<void>();
  service.on('upsertProductMedia', async (answer) => {
    await answered.promise;
    // The list fails from here on and no earlier, since the page the user goes back to has to load
    // it once more.
    service.on('productMedias', drop());
    return lose()(answer);
  });
  await add('Choose from gallery');
  await expect.element(button('Upload')).toBeVisible();
  await outwait(() => press('Upload'));
  await expect.poll(() => sent('upsertProductMedia')).toHaveLength(1);
  await pressBack();
  await expect.element(screen.getByRole('button', { name: '2 Photo' })).toBeVisible();
  answered.resolve();
  await says(/Not all photos were uploaded/);
  // With the first picture in doubt, the second must not be sent behind the user's back.
  expect(sent('upsertProductMedia')).toHaveLength(1);
});

test('chosen pictures can be dropped, and one that nobody can read is told and holds up no other', async () => {
  expectErrors('Expected a picture');
  // The type promises a PNG but the content is none, so the file passes as a picture until
  // somebody tries to read it.
  const broken = new File(['?'], 'broken.png', { type: 'image/png' });
  const { screen, button, press, confirm, says, mediaOf, add } = await openMedia([
    await drawPhoto(31, 20),
    broken,
    await drawPhoto(33, 20),
  ]);
  await add('Choose from gallery');
  await button('Photo 3').click();
  await press('Delete');
  await confirm('Delete');
  await expect.element(button('Photo 3')).not.toBeInTheDocument();
  // After the last picture is deleted, the one before it is selected, here the broken one.
  await expect.element(button('Photo 2')).toHaveAttribute('aria-pressed', 'true');
  await press('Upload');
  await says(/Choose a JPEG or PNG/);
  // The first picture has been uploaded and has left the list, so this deletes the broken one and
  // empties it. The product ends with its two old pictures and the one 31 wide.
  await press('Delete');
  await confirm('Delete');
  await says('No Images Found');
  await pressBack();
  await expect.element(button('3 Photo')).toBeVisible();
  expect(screen.getByRole('listitem').elements()).toHaveLength(3);
  expect(await widthOf(mediaOf()[2]!)).toBe(31);
});

test('the link of a video is checked, played in a frame of its own, and kept', async () => {
  const { screen, button, press, says, field, sent, stored, add } = await openMedia();
  await add('Add video');
  await expect.element(button('Save')).toBeVisible(); // once the sheet is gone
  expect(marginOf(button('Save'))).toBe(16);
  await field('Video link').fill('https://castova.example/video');
  await press('Save');
  await says('Enter the link of a video on one of these platforms');
  const link = 'https://youtu.be/dQw4w9WgXcQ?t=1';
  // A leading space and capitals in scheme and host must not matter. The link is saved trimmed and
  // with both in lower case, while the case of the path, which identifies the video, is kept.
  await field('Video link').fill(' Https://YouTu.be/dQw4w9WgXcQ?t=1');
  const player = screen.getByTitle('Video');
  // The player's address drops `?t=1`, whereas the link that is saved keeps it.
  await expect.element(player).toHaveAttribute('src', 'https://www.youtube.com/embed/dQw4w9WgXcQ');
  // Without this permission the page in the frame cannot navigate the whole application away.
  expect(player.element().getAttribute('sandbox')).not.toContain('top-navigation');
  await press('Save');
  await button('3 Video').click();
  await expect.element(player).toBeVisible();
  expect(sent('upsertProductMedia')).toEqual([{ campaignId: 1, storeId: 11, productId: stored().id, url: link }]);
});

test('a picture that the service keeps stays, and one whose removal has lost its answer is gone', async () => {
  const { screen, service, button, press, confirm, says } = await openMedia();
  const handled = service.on('deleteMedia', refuse('It is the only one.'));
  const remove = async (answer: string) => {
    await press('Remove photo or video 1');
    await confirm(answer);
  };
  await remove('Cancel');
  await remove('Remove');
  await says('Error: It is the only one.');
  expect(screen.getByRole('listitem').elements()).toHaveLength(2);
  handled();
  // The service really deletes the picture, and the application then sees a failed connection. It
  // has to find out that the picture is gone instead of reporting an error and keeping it.
  service.on('deleteMedia', async (answer) => {
    await answer();
    return drop()(answer);
  });
  await remove('Remove');
  await expect.element(button('2 Photo')).not.toBeInTheDocument();
  await expect.element(button('1 Photo')).toBeVisible();
});

test('a new order is sent whole, and stays where it was put when it is refused', async () => {
  const { screen, service, press, says, sent, stored, mediaOf } = await openMedia();
  const [first, second] = mediaOf().map(({ id }) => id);
  // A refusal in GraphQL manner: the status is 200 and the error stands in the body, so the status
  // alone would pass for success.
  service.on('reorderProductMedia', reply(200, '{"errors":[{"message":"Not now."}]}'));
  await press('Reorder');
  const handle = screen.getByRole('button', { name: /^Move / }).first();
  // The event must bubble, because React listens at the root of the page and not at the button.
  handle.element().dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true }));
  await says('Error: Not now.');
  expect(sent('reorderProductMedia')).toEqual([
    { campaignId: 1, storeId: 11, productId: stored().id, ids: [second, first] },
  ]);
  const rows = screen.getByRole('listitem').elements() as HTMLElement[];
  expect(rows.map((row) => row.dataset.id)).toEqual([String(second), String(first)]);
});

test('what is uploaded together goes out in one text, and only once', async () => {
  const { login, service, sent } = await logIn();
  // Both methods are called apart from their object, so they must not rely on `this`.
  const { uploadPicture, uploadPictures } = login.get(MediaRepo);
  const text = 'x'.repeat(2 ** 22 + 1); // too long to be read at once
  const [first, second, book] = ['a', 'b', text].map((content) =>
    localMedia(new File([content], 'file', { type: 'application/pdf' })),
  );
  const refusal = service.on('upsertMedia', refuse('Try again'));
  await expect(firstValueFrom(uploadPictures([first!, second!], 'product'))).rejects.toThrow('Try again');
  refusal();
  const kept = await firstValueFrom(uploadPictures([first!, second!], 'product'));
  // One picture is given as its uploaded result and the other as the local original, which has
  // been uploaded as well. Neither may go out again: the two requests counted below are the
  // refused one and its repetition.
  expect(await firstValueFrom(uploadPictures([kept[0]!, second!], 'product'))).toEqual(kept);
  expect(sent('upsertMedia').map(({ base64s }) => base64s)).toEqual(
    Array(2).fill('(data:image/png;base64,YQ==, data:image/png;base64,Yg==)'),
  );
  await firstValueFrom(uploadPicture(book!, 'digital_product'));
  // Comparing with `btoa` of the whole text guards encoding in pieces: a piece whose length is not
  // divisible by three would leave padding in the middle. Unlike the pictures above, the single
  // file keeps its own type in the prefix.
  expect(sent('createMedia')).toMatchObject([
    { uploadFor: 'digital_product', base64s: `data:application/pdf;base64,${btoa(text)}` },
  ]);
});
