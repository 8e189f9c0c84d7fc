/*
 * Tries what the app asks of the device, as a browser provides it: stored values and files, links,
 * downloads, sharing, messages and events. The calls go through the one phone object to the
 * browser's own storage, history, clipboard and fetch. Where a failure is needed, or a window or
 * download must not really open, a single browser function is mocked. Mocks are undone after each
 * test, but stored values are not cleared here, so the tests for files use paths of their own.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { phone } from '../src/phone/facilities.ts';

const { files, preferences } = phone;

afterEach(() => vi.restoreAllMocks());

test('preferences keep the last value until they are removed', async () => {
  await preferences.set('language', 'fr');
  await preferences.set('language', 'es');
  await preferences.set('session', '');
  expect(await preferences.get('language')).toBe('es');
  expect(await preferences.get('session')).toBe('');
  // Compares the complete list, so no other preference may be stored when this test starts.
  expect((await preferences.keys()).toSorted()).toEqual(['language', 'session']);

  await preferences.remove('language');
  expect(await preferences.get('language')).toBeNull();
  expect(await preferences.keys()).toEqual(['session']);
});

test('a file is replaced as a whole, by the last of several writes', async () => {
  expect(await files.read('texts/fr.json')).toBeNull();
  // The three writes start without waiting for each other, and the one started last has to win.
  // The longest text comes first, so remains of it would show behind a shorter one.
  await Promise.all(['a longer text', 'Prénom', 'Nom'].map((text) => files.write('texts/fr.json', text)));
  await files.write('texts/es.json', '');
  expect(await files.read('texts/fr.json')).toBe('Nom');
  expect(await files.read('texts/es.json')).toBe('');
});

// The step counts calls of put. One write makes at least two, and a failure at either must leave
// the old text whole.
test.for([1, 2])('a write that fails at step %i leaves the old file, and the next one works', async (step) => {
  await files.write('texts/pt.json', 'old');
  // Fetched before the spy takes its place, so that the mock can still call the real put on its
  // store.
  const put = Object.getOwnPropertyDescriptor(IDBObjectStore.prototype, 'put')!.value;
  let steps = 0;
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore, value) {
    // The count runs on, so just one put fails. With step 2, the first put works, the second
    // throws, and those of the write of "newer" pass.
    if (++steps === step) throw new DOMException('The disk is full', 'QuotaExceededError');
    return put.call(this, value);
  });
  await expect(files.write('texts/pt.json', 'new')).rejects.toThrow('The disk is full');
  expect(await files.read('texts/pt.json')).toBe('old');
  await files.write('texts/pt.json', 'newer');
  expect(await files.read('texts/pt.json')).toBe('newer');
});

test('the link that starts the application is heard, and each later one', async () => {
  const address = location.href;
  // The link is encoded, so its own ?a=1&b=2 stays part of the one parameter.
  history.replaceState(null, '', '?link=https%3A%2F%2Fshop.castova.example%2Forders%2F7%3Fa%3D1%26b%3D2');
  const links: string[] = [];
  phone.onLink((link) => links.push(link));
  await expect.poll(() => links).toEqual(['https://shop.castova.example/orders/7?a=1&b=2']);
  expect(location.search, 'a link is followed once').toBe('');
  // Puts the address of the test page back for the tests that follow.
  history.replaceState(null, '', address);

  // dispatchEvent calls its listeners before it returns, so the result can be checked without
  // waiting.
  dispatchEvent(new CustomEvent('castova-link', { detail: 'https://shop.castova.example/contacts' }));
  expect(links).toHaveLength(2);
  expect(links[1]).toBe('https://shop.castova.example/contacts');
});

test('a file from the web comes with its progress, or not at all', async () => {
  const content = new Blob(['%PDF'.repeat(100_000)], { type: 'application/pdf' });
  const url = URL.createObjectURL(content);
  const progress: number[] = [];
  const file = await phone.fetchFile(url, 'invoice.pdf', (part) => progress.push(part));
  const received = await (await fetch(file!.uri)).blob();
  expect([received.size, received.type]).toEqual([content.size, content.type]);
  // toSorted sorts a copy. The progress may stand still but not go back, and it has to end at 1,
  // the whole file.
  expect(progress).toEqual(progress.toSorted((a, b) => a - b));
  expect(progress.at(-1)).toBe(1);

  // Holds for one call. The next one has the real fetch again, so there it is the aborted signal
  // that leads to null.
  vi.spyOn(window, 'fetch').mockResolvedValueOnce(new Response('Not found', { status: 404 }));
  expect(await phone.fetchFile(url, 'invoice.pdf')).toBeNull();
  expect(await phone.fetchFile(url, 'invoice.pdf', undefined, AbortSignal.abort())).toBeNull();
});

test('where there is nothing to share with, texts are copied and files are saved', async () => {
  const saved: string[] = [];
  // Keeps the name of each file in place of a real download.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    saved.push(this.download);
  });
  const field = document.body.appendChild(document.createElement('textarea'));
  await userEvent.click(field);
  expect(await phone.shareText('Tea & ')).toBe('copied');
  await userEvent.keyboard('{Control>}v{/Control}');
  // From here on the clipboard refuses writeText, so the text has to get there in another way. The
  // second paste proves it, and also that the field has the focus again: "coffee" lands behind
  // "Tea & ".
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('Not allowed here'));
  const invoice = { name: '1.pdf', uri: URL.createObjectURL(new Blob(['%PDF'])) };
  expect(await phone.shareFiles([new File(['a'], 'a.txt'), invoice], 'coffee')).toBe('copied');
  await userEvent.keyboard('{Control>}v{/Control}');
  expect(field.value).toBe('Tea & coffee');
  expect(saved).toEqual(['a.txt', '1.pdf']);
  field.remove();
});

test('a browser hands messages to the web page of WhatsApp', async () => {
  // window.open gives null when no window opens. The empty object plays one that did.
  const open = vi.spyOn(window, 'open').mockReturnValue({} as Window);
  expect(await phone.canOpenUrl('whatsapp://send')).toBe(true);
  // URLSearchParams writes a space as + and a plus as %2B. The web address needs %20 for the
  // space, has to keep %2B, and takes the number without its plus.
  const message = new URLSearchParams({ text: 'Tea & coffee\n10% + 5%' });
  expect(await phone.openUrl(`whatsapp://send?${message}&phone=+919876500000`)).toBe(true);
  expect(open.mock.lastCall![0]).toBe('https://wa.me/919876500000?text=Tea%20%26%20coffee%0A10%25%20%2B%205%25');
});

test('events go to the given address alone, nowhere without a key, and leave nothing on the phone', async () => {
  const requests: [unknown, unknown][] = [];
  vi.spyOn(window, 'fetch').mockImplementation(async (url, init) => {
    requests.push([url, JSON.parse(init?.body as string)]);
    return new Response('{}');
  });
  await phone.events.start('https://events.castova.example/v1', '');
  await phone.events.track('Tag Created', {});
  expect(requests).toEqual([]);

  // The address now ends with a slash, which must not be doubled: /v1/ and i give /v1/i.
  await phone.events.start('https://events.castova.example/v1/', 'key');
  await phone.events.identify('7', { name: 'Maya' });
  await phone.events.screen('Orders', { Platform: 'android' });
  await phone.events.track('Tag Created', { Platform: 'android' });
  // The id given to identify has to be on the later calls, too, though they do not pass it.
  expect(requests).toMatchObject([
    ['https://events.castova.example/v1/i', { userId: '7', traits: { name: 'Maya' } }],
    ['https://events.castova.example/v1/s', { userId: '7', name: 'Orders', properties: { Platform: 'android' } }],
    ['https://events.castova.example/v1/t', { userId: '7', event: 'Tag Created', properties: { Platform: 'android' } }],
  ]);
  expect(JSON.stringify(localStorage) + document.cookie).not.toContain('Maya');
});
