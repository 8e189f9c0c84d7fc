import { expect, test } from 'vitest';

type Call = { path: string; data: string; url: string; from: string; to: string; files: string[] };

/** What the phone's own side has written, by path. */
const files = new Map<string, string>();
const answers: (() => unknown)[] = [];
const sent: unknown[] = [];

const native: Record<string, Record<string, (call: Call) => unknown>> = {
  Filesystem: {
    writeFile: ({ path, data }) => void files.set(path, atob(data)),
    appendFile: ({ path, data }) => void files.set(path, files.get(path)! + atob(data)),
    rmdir: ({ path }) => {
      for (const file of files.keys()) if (file.startsWith(`${path}/`)) files.delete(file);
    },
    deleteFile: ({ path }) => void files.delete(path.replace('file:///', '')),
    rename: ({ from, to }) => {
      files.set(to, files.get(from)!);
      files.delete(from);
    },
    getUri: () => {},
  },
  FileTransfer: {
    uploadFile: async ({ path, ...request }) => {
      sent.push({ ...request, content: files.get(path.slice(1)) });
      return answers.shift()!();
    },
    downloadFile: async ({ path }) => {
      files.set(path.slice(1), 'half');
      files.set(path.slice(1), (await answers.shift()!()) as string);
    },
    addListener: () => {},
    removeListener: () => {},
  },
  OneSignalCapacitor: Object.fromEntries(
    ['initialize', 'requestPermission', 'clearAllNotifications', 'optOutPushSubscription', 'logout'].map((method) => [
      method,
      () => void sent.push(method),
    ]),
  ),
  Share: { share: ({ files: shared }) => void sent.push(shared) },
};

/** The application on a device: plugins are called through the bridge, which stands in the window before it starts. */
async function openDevice() {
  const PluginHeaders = Object.entries(native).map(([name, methods]) => ({
    name,
    methods: Object.keys(methods).map((method) => ({ name: method, rtype: /Listener/.test(method) ? '' : 'promise' })),
  }));
  const nativePromise = async (plugin: string, method: string, call = {} as Call) => ({
    uri: `file:///${call.path}`,
    ...((await native[plugin]![method]!(call)) as object | undefined),
  });
  Object.assign(window, {
    androidBridge: {},
    Capacitor: { PluginHeaders, nativePromise, nativeCallback: () => '1' },
  });
  const { request } = await import('../src/phone/request.ts');
  const { fetchFile } = await import('../src/phone/fetchFile.ts');
  const { shareFiles } = await import('../src/phone/share.ts');
  const { clearCache } = await import('../src/phone/temporaryFile.ts');
  const push = await import('../src/phone/oneSignal.ts');
  return { request, fetchFile, shareFiles, clearCache, push };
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
  const [done, refused] = [await send(), await send()];
  expect([done.ok, await done.text()]).toEqual([true, '{"data":1}']);
  expect([refused.status, await refused.text()]).toEqual([422, '{"errors":[]}']);
  await expect(send()).rejects.toThrow('No network');

  const { headers, content } = sent[0] as { headers: Record<string, string>; content: string };
  expect(headers).toMatchObject({ a: 'b', 'content-type': expect.stringMatching(/^multipart\/form-data; boundary=/) });
  const received = await new Response(content, { headers }).formData();
  expect(await (received.get('video') as File).text()).toBe(video);
  await expect.poll(() => files.size).toBe(0);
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
  await expect.poll(() => answers).toHaveLength(2);
  left.abort();
  const photo = await fetchPhoto();
  late.resolve('old');
  expect([await first, await fetchPhoto()]).toEqual([null, null]);
  expect([...files]).toEqual([['Castova/1.jpg', 'new']]);

  sent.length = 0;
  expect(await shareFiles([photo!])).toBe('shared');
  expect(sent).toEqual([['file:///Castova/1.jpg']]);

  files.set('WebView/1', ''); // the cache isn't the application's alone
  await clearCache();
  expect([...files.keys()]).toEqual(['WebView/1']);
  files.clear();
});

test('a logout leaves no notification in the tray', async () => {
  const { push } = await openDevice();
  await push.start('id');
  sent.length = 0;
  await push.logout();
  expect(sent).toEqual(['clearAllNotifications', 'optOutPushSubscription', 'logout']);
});
