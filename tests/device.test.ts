/*
 * Exercises the phone side of the application in a browser, with plain functions standing behind
 * the plugin bridge instead of a device. `openDevice` puts that bridge into the window and then
 * imports the modules, whose plugin calls end in `native`. There they change the `files` map,
 * write to the log `sent`, or take the next entry from the queue `answers`, and the tests compare
 * these afterwards. `openDevice` empties `files` and `sent` but not the other shared variables, so
 * a test has to use up its answers and put back its switches.
 */
import { expect, test, vi } from 'vitest';
import { UnwrittenException } from '../src/phone/UnwrittenException.ts';

type Call = { path: string; data: string; url: string; from: string; to: string; files: string[] };

/** What the phone's own side has written, by path. */
const files = new Map<string, string>();
/**
 * While this is true, `appendFile` throws but `writeFile` still works, so a file can be begun and
 * not finished.
 */
let isFull = false;
/** Those that another installation has written. */
const foreign = new Set<string>();
/**
 * One entry is taken for each upload or download, in the order the calls arrive. Its length
 * therefore also tells a test how many calls have reached the bridge. A call that finds the queue
 * empty fails with a TypeError.
 */
const answers: (() => unknown)[] = [];
const sent: unknown[] = [];
/** Whether the user lets notifications come. */
let isAllowed = false;
/**
 * Holds back the answer to the permission request until a test resolves it. It can be settled
 * once, so later requests are answered immediately.
 */
const asked = Promise.withResolvers<void>();

const native: Record<string, Record<string, (call: Call) => unknown>> = {
  Filesystem: {
    // Contents cross the bridge as base64. The map keeps them decoded, with one character for each
    // byte.
    writeFile: ({ path, data }) => void files.set(path, atob(data)),
    appendFile: ({ path, data }) => {
      if (isFull) throw new Error("'appendFile' failed with: No space left on device");
      // Each part is decoded before it is joined, because base64 texts with padding in the middle
      // can't be decoded as one.
      files.set(path, files.get(path)! + atob(data));
    },
    rmdir: ({ path }) => {
      // The slash keeps a folder from matching a longer name: `a` removes `a/1` but not `ab/1`.
      // Deleting from a Map while walking its keys is allowed in JavaScript.
      for (const file of files.keys()) if (file.startsWith(`${path}/`)) files.delete(file);
    },
    deleteFile: ({ path }) => void files.delete(path.replace('file:///', '')),
    rename: ({ from, to }) => {
      files.set(to, files.get(from)!);
      files.delete(from);
    },
    getUri: () => {},
    mkdir: () => {},
    copy: ({ from, to }) => {
      if (foreign.has(to)) throw new Error('Not allowed');
      files.set(to, files.get(from)!);
      return { uri: `file:///${to}` };
    },
    downloadFile: async ({ path }) => {
      // The unfinished content stands at the path while the answer is awaited, and stays there if
      // the answer throws. Cleaning it up is left to the caller.
      files.set(path, 'half');
      files.set(path, (await answers.shift()!()) as string);
    },
    addListener: () => {},
    removeListener: () => {},
  },
  FileTransfer: {
    uploadFile: async ({ path, ...request }) => {
      // The content is read when the upload starts, so deleting the file later doesn't change the
      // record. The map's keys lack the path's first character, hence the slice.
      sent.push({ ...request, content: files.get(path.slice(1)) });
      return answers.shift()!();
    },
  },
  OneSignalCapacitor: {
    initialize: () => {},
    requestPermission: () => asked.promise,
    ...Object.fromEntries(
      ['login', 'optInPushSubscription', 'clearAllNotifications', 'optOutPushSubscription', 'logout'].map((method) => [
        method,
        () => void sent.push(method),
      ]),
    ),
    getPermission: () => ({ permission: isAllowed }),
  },
  Share: { share: ({ files: shared }) => void sent.push(shared) },
};

/** The application on a device: plugins are called through the bridge, which stands in the window before it starts. */
async function openDevice() {
  files.clear();
  sent.length = 0;
  // Capacitor builds a plugin's methods from these headers: those with the type `promise` go
  // through `nativePromise`, the listeners through `nativeCallback`.
  const PluginHeaders = Object.entries(native).map(([name, methods]) => ({
    name,
    methods: Object.keys(methods).map((method) => ({ name: method, rtype: /Listener/.test(method) ? '' : 'promise' })),
  }));
  // An address made from the path is the default result. A method's own result is spread after it
  // and wins, as with the `uri` of `copy`; spreading undefined adds nothing.
  const nativePromise = async (plugin: string, method: string, call = {} as Call) => ({
    uri: `file:///${call.path}`,
    ...((await native[plugin]![method]!(call)) as object | undefined),
  });
  Object.assign(window, {
    androidBridge: {},
    Capacitor: { PluginHeaders, nativePromise, nativeCallback: () => '1' },
  });
  // These have to be dynamic imports, because static ones would run before the bridge is in place.
  // A module is evaluated once, so later tests get the same instances with the state they hold.
  const { request } = await import('../src/phone/request.ts');
  const { fetchFile } = await import('../src/phone/fetchFile.ts');
  const { saveDocument } = await import('../src/phone/documents.ts');
  const { pickFiles } = await import('../src/phone/pickFiles.ts');
  const { shareFiles } = await import('../src/phone/share.ts');
  const { clearCache } = await import('../src/phone/temporaryFile.ts');
  const push = await import('../src/phone/oneSignal.ts');
  return { request, fetchFile, saveDocument, pickFiles, shareFiles, clearCache, push };
}

test('a video goes out from a file that is written part by part, and back comes what the server says', async () => {
  const { request } = await openDevice();
  const form = new FormData();
  const video = 'x'.repeat(2 ** 22 + 1); // too long for one part
  form.set('video', new File([video], 'test.mp4', { type: 'video/mp4' }));
  answers.push(
    () => ({ responseCode: '200', response: '{"data":1}' }),
    () => {
      throw Object.assign(new Error('Refused'), { data: { httpStatus: 422, body: '{"errors":[]}' } });
    },
    () => {
      throw new Error('No network');
    },
  );
  const send = () => request('https://castova.example/graphql', { method: 'POST', headers: { a: 'b' }, body: form });
  // The elements are awaited one after the other, which pairs the first request with the first
  // answer. An error that carries an HTTP status comes back as a response with 422, while one
  // without it rejects.
  const [done, refused] = [await send(), await send()];
  expect([done.ok, await done.text()]).toEqual([true, '{"data":1}']);
  expect([refused.status, await refused.text()]).toEqual([422, '{"errors":[]}']);
  await expect(send()).rejects.toThrow('No network');

  const { headers, content } = sent[0] as { headers: Record<string, string>; content: string };
  expect(headers).toMatchObject({ a: 'b', 'Content-Type': expect.stringMatching(/^multipart\/form-data; boundary=/) });
  // Parsing the recorded body with the boundary from its own header shows that the parts were
  // joined completely and in order.
  const received = await new Response(content, { headers }).formData();
  expect(await (received.get('video') as File).text()).toBe(video);

  isFull = true;
  await expect(send()).rejects.toThrow(UnwrittenException);
  await expect.poll(() => files.size).toBe(0);
  isFull = false;
});

test('only a complete file that is still wanted takes the place of another, is shared by its address, and forgotten', async () => {
  const { fetchFile, shareFiles, clearCache } = await openDevice();
  const fetchPhoto = (signal?: AbortSignal) =>
    fetchFile('https://castova.example/1', (type) => `1.${type || 'jpg'}`, undefined, signal);
  const left = new AbortController();
  const late = Promise.withResolvers();
  answers.push(
    () => late.promise,
    () => 'new',
    () => {
      throw new Error('No network');
    },
  );
  const first = fetchPhoto(left.signal);
  // Two of three answers left means that the first download has started and is waiting, so the
  // next one can't take its answer.
  await expect.poll(() => answers).toHaveLength(2);
  left.abort();
  const photo = await fetchPhoto();
  // The abandoned download ends after the newer one, and its `old` must not replace `new`. The
  // third download fails halfway, and its `half` must not remain either.
  late.resolve('old');
  expect([await first, await fetchPhoto()]).toEqual([null, null]);
  expect([...files]).toEqual([['Castova/1.jpg', 'new']]);

  expect(await shareFiles([photo!])).toBe('shared');
  expect(sent).toEqual([['file:///Castova/1.jpg']]);

  files.set('WebView/1', ''); // the cache isn't the application's alone
  await clearCache();
  expect([...files.keys()]).toEqual(['WebView/1']);
});

test('a photo leaves nothing in the phone but itself, and is sent even after a logout', async () => {
  const { request, pickFiles, clearCache } = await openDevice();
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    // A camera may leave its own copy in the gallery; `files.size` being 0 below requires that
    // this copy is removed.
    files.set('Pictures/1.jpg', '');
    const taken = new DataTransfer();
    taken.items.add(new File(['photo'], '1.jpg', { type: 'image/jpeg' }));
    this.files = taken.files;
    this.dispatchEvent(new Event('change'));
  });
  const [photo] = await pickFiles({ accept: 'image/*', capture: true });
  expect([photo!.name, photo!.type, await photo!.text(), files.size]).toEqual(['1.jpg', 'image/jpeg', 'photo', 0]);

  const late = Promise.withResolvers();
  answers.push(() => late.promise);
  const sending = request('https://castova.example/graphql', { method: 'POST', body: photo });
  // An empty queue means the upload has begun, so `clearCache` runs while the file is in use and
  // has to spare it.
  await expect.poll(() => answers).toHaveLength(0);
  await clearCache();
  expect([...files.values()]).toEqual(['photo']);
  late.resolve({ responseCode: '200', response: '' });
  await sending;
  await expect.poll(() => files.size).toBe(0);
});

test('a document that another installation has saved stays, and the new one stands beside it', async () => {
  const { saveDocument } = await openDevice();
  foreign.add('Castova/order_7.pdf');
  const save = () => saveDocument('order_7.pdf', new Blob(['%PDF']));
  const saved = { name: 'order_7 (2).pdf', uri: 'file:///Castova/order_7 (2).pdf' };
  // The second save gets the same name as the first, because `copy` refuses just the foreign file
  // and lets the application overwrite its own.
  expect([await save(), await save()]).toEqual([saved, saved]);
});

test('a logout leaves no notification in the tray, and a login waits for the answer whether they may come', async () => {
  const { push } = await openDevice();
  const early = push.login('7', '');
  void push.start('id');
  await expect.poll(() => sent).toEqual(['login']);
  // Set before the request is answered, so that whoever continues after it reads the new
  // permission.
  isAllowed = true;
  asked.resolve();
  await early;
  expect(sent).toEqual(['login', 'optInPushSubscription']);
  // The loop assigns the shared variable itself, which `getPermission` reads. Logout and login
  // start together, yet all calls of the logout must come first. Without permission there is
  // neither an opt-out nor an opt-in.
  for (isAllowed of [true, false]) {
    sent.length = 0;
    await Promise.all([push.logout(), push.login('7', '')]);
    expect(sent).toEqual(
      isAllowed
        ? ['clearAllNotifications', 'optOutPushSubscription', 'logout', 'login', 'optInPushSubscription']
        : ['clearAllNotifications', 'logout', 'login'],
    );
  }
});
