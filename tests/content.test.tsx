/*
 * Checks how content is added to a digital product, changed and removed, by working the controls
 * of the opened app and then reading the requests it sent. Each test starts with openContent,
 * which opens one product at its Content tab and makes the phone's file picker hand over whatever
 * lies in the shared array chosen. A file must therefore be pushed there before the press that
 * opens the picker. Handlers for createMedia are set before the upload they concern, and decide
 * when it is answered or that it is refused.
 */
import { expect, test, vi } from 'vitest';
import { delay, refuse, drawPhoto } from './openApp.tsx';
import { openProduct } from './openProduct.tsx';

/** Opens the content of a digital product: a link, and a file with a thumbnail. */
async function openContent() {
  // The picker empties this array as it answers, so a file is handed over once and a later pick
  // without a new push gets an empty list.
  const chosen: File[] = [];
  const app = await openProduct(
    'Repotting step by step',
    ({ config }) => void (config.phone.pickFiles = async () => chosen.splice(0)),
  );
  await app.openTab('Content');
  const chooseFile = async (file: File) => {
    chosen.push(file);
    await app.press('Choose file');
  };
  return { ...app, chosen, chooseFile };
}

test('a file is sold as it was chosen: nothing is saved before it has arrived, and then it opens again', async () => {
  const { screen, service, events, button, press, says, field, sent, chooseFile } = await openContent();
  await press('Add content');
  await press('Create');
  await says('Enter a name');
  await says('Choose a file');
  await screen.getByRole('textbox', { name: 'Name' }).fill('Guide');
  const arrived = Promise.withResolvers<void>();
  const url = 'https://files.castova.example/guide';
  // The service does its work first and only the response is held back. The new row must exist
  // before its link can be set, so the order of these steps matters.
  service.on('createMedia', async (answer) => {
    const response = await answer();
    service.data.media.rows.at(-1)!.link = url;
    return delay(arrived.promise)(async () => response);
  });
  // The file has no type, so application/pdf below can only come from its name, in spite of the
  // second dot and the capitals. The ü takes two bytes in UTF-8 and would show a wrong conversion.
  const guide = new File(['%PDF-1.7 ü'], 'My guide.v2.PDF');
  await chooseFile(guide);
  await expect.element(button('Create')).toBeDisabled();
  await press('External link'); // which needs no file
  await expect.element(button('Create')).toBeEnabled();
  await press('Upload file');
  arrived.resolve();
  await expect.element(field('Upload file')).toHaveValue('My guide.v2.PDF');
  await press('Create');
  await press('View Guide');
  await expect.poll(() => events).toContainEqual(['openUrl', url]);
  const { file } = service.data.media.rows.find(({ link }) => link === url)!;
  expect([file.type, await file.text()]).toEqual(['application/pdf', '%PDF-1.7 ü']);

  await press('Guide');
  await press('View');
  await expect.poll(() => events.filter((event) => String(event) === `openUrl,${url}`)).toHaveLength(2);
  await press('Save');
  await expect.element(button('View Guide')).toBeVisible();
  // The second request comes from saving without a change. It must repeat the first, except that
  // id null has become a number and the empty url the link of the file.
  const [first, second] = sent('upsertProductContent');
  expect(second).toEqual({ ...first, id: expect.any(Number), url });
  expect(first).toMatchObject({ id: null, name: 'Guide', description: '', isUrl: false, url: '', thumbId: null });
});

test.each([
  ['Song.MP3', '', 'audio/mpeg'],
  ['scan.jpeg', 'image/jpeg', 'image/jpg'],
  ['letter.docx', 'application/msword', 'application/msword'],
  ['page.html', 'text/html', 'application/octet-stream'],
  ['drawing.svg', 'image/svg+xml', 'application/octet-stream'],
  ['constructor', '', 'application/octet-stream'],
])('the file %s of type "%s" goes out as %s', async (name, type, expected) => {
  const { press, sent, chooseFile } = await openContent();
  await press('Add content');
  // The one byte of "?" is 0x3F, which is Pw== in base64. The name constructor is a key that plain
  // objects inherit, so a careless lookup by extension would find something there.
  await chooseFile(new File(['?'], name, { type }));
  await expect.poll(() => sent('createMedia')).toHaveLength(1);
  expect(sent('createMedia')[0]).toMatchObject({
    uploadFor: 'digital_product',
    base64s: `data:${expected};base64,Pw==`,
  });
});

test('a thumbnail that does not get through can be taken off, and stays away', async () => {
  const { screen, service, chosen, button, press, field, sent } = await openContent();
  await press('Add content');
  await screen.getByRole('textbox', { name: 'Name' }).fill('Guide');
  await press('External link');
  await field('Web address').fill('https://castova.example/guide');
  const late = Promise.withResolvers<void>();
  service.on('createMedia', delay(late.promise));
  chosen.push(await drawPhoto());
  await press('Thumbnail');
  await press('Choose from gallery');
  await expect.element(button('Apply')).toBeEnabled();
  // Faked before Apply, so that a timeout set from then on runs out when the clock is advanced by
  // ten seconds.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await press('Apply');
  await expect.element(screen.getByRole('status')).toHaveTextContent('Please wait…');
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  await press('Delete');
  // The upload is answered only after the thumbnail was deleted; its late result must not bring a
  // thumbId back.
  late.resolve();
  await press('Create');
  await expect.element(button('View Guide')).toBeVisible();
  expect(sent('upsertProductContent')).toMatchObject([{ thumbId: null }]);
});

test('a thumbnail that is refused gives way to the old one; a link takes the place of a file', async () => {
  const { screen, service, chosen, button, press, confirm, says, field, sent } = await openContent();
  await press('Week by week');
  const picture = () => screen.getByRole('button', { name: 'Thumbnail' }).query()?.querySelector('img')?.src;
  await expect.poll(picture).toBeTruthy();
  const old = picture();
  service.on('createMedia', refuse('The picture is too large.'));
  chosen.push(await drawPhoto());
  await press('Thumbnail');
  await press('Choose from gallery');
  await press('Apply');
  await says('Error: The picture is too large.');
  expect(picture()).toBe(old);

  await press('External link');
  await field('Web address').fill('castova.example');
  await press('Save');
  await says('Enter a full web address, starting with https://');
  await field('Web address').fill('https://castova.example/guide');
  await press('Save');
  await expect.element(button('View Week by week')).toBeVisible();
  // The first request already has the full address, which shows that the try with
  // "castova.example" sent nothing.
  const [saved] = sent('upsertProductContent');
  expect(saved).toMatchObject({ isUrl: true, url: 'https://castova.example/guide', fileId: null });
  expect(saved!.thumbId).toBeGreaterThan(0);

  await press('Week by week');
  await button('Delete').last().click();
  await confirm('Delete');
  // Waiting for the list first gives the next check its meaning, since the row's button could also
  // be missing while the form is open.
  await expect.element(button('Add content')).toBeVisible();
  await expect.element(button('View Week by week')).not.toBeInTheDocument();
});
