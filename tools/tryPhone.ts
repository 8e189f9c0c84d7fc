/**
 * Tries the main paths of the built application as on a phone: over Capacitor's own script, with plugins that answer as
 * their native code does. The application's own channels are missing.
 */
import { EventEmitter, on, once } from 'node:events';
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright';

/**
 * Requests for this address go through `standInFor`, and `send` puts it back in replies that name
 * `address`, so the application sees only this one.
 */
const SERVICE = 'https://api.castova.example';
for (const name of ['API', 'TRANSLATION', 'WEB_FONTS']) process.env[`VITE_${name}_URL`] = SERVICE;
Object.assign(process.env, { VITE_SURVEY_URL: `${SERVICE}/survey`, VITE_PUSH_APP_ID: 'push' });
/**
 * This is a dynamic import because static ones are evaluated before the body of a module, so
 * `built.ts` would run before the variables above are set.
 */
const { address, at, end, fail, logIn, openPage, standInFor } = await import('./built.ts');

type Call = Record<string, any>;
/**
 * `start` replaces it, and the functions below read the variable at each call, so they reach the
 * page that is open then.
 */
let page!: Page;
/** Emits each call of a plugin. */
const calls = new EventEmitter();
/**
 * Like `files` and `playerId`, these outlive the page, so a second `start` finds what the first
 * one has stored.
 */
const preferences = new Map<string, string>();
const files = new Map<string, Buffer>();
/** The notification that has started the application, until the push service hands it over. */
let tapped: Call | undefined;
/** The id by which the push service knows the phone, once it has registered. */
let playerId = '';

const uriOf = ({ path, directory }: Call) => (directory ? `file:///${directory}/${path}` : path);
/**
 * The error reaches the application as a failed call, by way of `onCall`. An empty file is no
 * error, as an empty buffer is still truthy.
 */
function read(uri: string) {
  const content = files.get(uri);
  if (!content) throw new Error(`There is no ${uri}`);
  return content;
}
/**
 * Replaces the whole file, so `appendFile` passes the old content as `before`, and fails if there
 * is no such file. Data without an encoding is taken as base64.
 */
function write(call: Call, before: Uint8Array = new Uint8Array()) {
  const uri = uriOf(call);
  files.set(uri, Buffer.concat([before, Buffer.from(call.data, call.encoding ?? 'base64')]));
  return { uri };
}
const download = async (url: string, uri: string) =>
  void files.set(uri, Buffer.from(await (await fetch(standInFor(url))).arrayBuffer()));
/**
 * The body is used up here, so callers take the text from the result and only status and headers
 * from `response`.
 */
async function send(url: string, init: RequestInit) {
  const response = await fetch(standInFor(url), init);
  return { response, text: (await response.text()).replaceAll(address, `${SERVICE}/`) };
}

/** The user taps a notification. */
const open = (additionalData: Call) =>
  notify('OneSignalCapacitor.notificationClick', { result: {}, notification: { additionalData } });

/** The push service gives the phone an id. */
function register() {
  const previous = { id: playerId || null };
  playerId = 'phone 1';
  notify('OneSignalCapacitor.pushSubscriptionChange', { previous, current: { id: playerId } });
}

/** What the plugins do with a call. The others answer nothing. */
const plugins: Record<string, (call: Call) => unknown> = {
  'App.getInfo': () => ({ version: '1.0.0' }),
  'AppLauncher.canOpenUrl': () => ({ value: true }),
  'CapacitorHttp.request': async ({ url, method, headers, data: body }) => {
    const { response, text } = await send(url, { method, headers, body });
    const isJson = response.headers.get('Content-Type')?.includes('application/json');
    const data = isJson ? JSON.parse(text) : text;
    return { status: response.status, headers: Object.fromEntries(response.headers), data };
  },
  'Device.getInfo': () => ({ model: 'Model 1', manufacturer: 'Maker', osVersion: '15' }),
  'Filesystem.writeFile': (call) => write(call),
  'Filesystem.appendFile': (call) => void write(call, read(uriOf(call))),
  'Filesystem.readFile': (call) => ({ data: read(uriOf(call)).toString(call.encoding ?? 'base64') }),
  'Filesystem.stat': (call) => ({ size: read(uriOf(call)).length }),
  'Filesystem.getUri': (call) => ({ uri: uriOf(call) }),
  'Filesystem.rename': ({ from, to, directory }) => {
    // Reading comes first, so a missing source fails before anything changes. Both paths lie in
    // the same directory.
    files.set(uriOf({ path: to, directory }), read(uriOf({ path: from, directory })));
    files.delete(uriOf({ path: from, directory }));
  },
  'Filesystem.deleteFile': (call) => void files.delete(uriOf(call)),
  'Filesystem.downloadFile': ({ url, ...file }) => download(url, uriOf(file)),
  'Filesystem.requestPermissions': () => ({ publicStorage: 'granted' }),
  'FileTransfer.uploadFile': async ({ url, path, headers: given }) => {
    const headers = new Headers(given);
    if (!given['Content-Type']) headers.set('Content-Type', 'application/octet-stream');
    const { response, text } = await send(url, {
      method: 'POST',
      headers,
      body: new Uint8Array(read(`file://${path}`)),
    });
    return { responseCode: String(response.status), response: text };
  },
  // It takes as long as it likes, so the first page must be there without whatever is asked for later.
  'OneSignalCapacitor.initialize': async () => {
    // Calls made after this one, even requests, stay queued until it ends. A first page that
    // needed one of them would never appear, and the wait would time out.
    const firstPage = page.getByText(/^(Corner Garden|Log in)$/i).first();
    await firstPage.waitFor();
    // If nobody listens for the click yet, `notify` keeps it until `listen` is called.
    if (tapped) open(tapped);
    tapped = undefined;
  },
  'OneSignalCapacitor.getPermission': () => ({ permission: true }),
  'OneSignalCapacitor.getPushSubscriptionId': () => {
    // The first answer is an empty id, and the real one follows as an event half a second later.
    // After that, a new start gets the id at once.
    if (!playerId) setTimeout(register, 500);
    return { id: playerId };
  },
  'Preferences.get': ({ key }) => ({ value: preferences.get(key) ?? null }),
  'Preferences.set': ({ key, value }) => void preferences.set(key, value),
  'Preferences.remove': ({ key }) => void preferences.delete(key),
};

/** Who listens to an event, and what has happened before somebody did. */
const listeners = new Map<string, string>();
/**
 * `start` leaves these alone, so an event without a listener waits for the next page that asks for
 * it.
 */
const kept = new Map<string, Call[]>();

const answer = (callbackId: string, result: object) =>
  page
    .evaluate((data) => (window as any).androidBridge.onmessage({ data }), JSON.stringify({ callbackId, ...result }))
    .catch(() => {}); // the application has ended meanwhile

/**
 * An event has one listener, the latest. `save` tells the bridge to keep the callback, since more
 * events may follow under the same id.
 */
function notify(event: string, data: Call) {
  const callbackId = listeners.get(event);
  if (callbackId) void answer(callbackId, { save: true, success: true, data });
  else kept.set(event, [...(kept.get(event) ?? []), data]);
}

/**
 * The listener is entered before the kept events are sent, or `notify` would put them back.
 * Deleting them last keeps a later listener from getting them again.
 */
function listen(event: string, callbackId: string) {
  listeners.set(event, callbackId);
  for (const data of kept.get(event) ?? []) notify(event, data);
  kept.delete(event);
}

/** All plugins are called on one thread. These go on with their work on others. */
const WITH_THREADS = new Set(['CapacitorHttp', 'Filesystem', 'FileTransfer']);
let thread: Promise<unknown> = Promise.resolve();

/**
 * Takes a message from the bridge and queues it. The reply finds its way back by `callbackId`.
 */
function onCall(message: string) {
  const { callbackId, pluginId, methodName, options } = JSON.parse(message);
  const method = `${pluginId}.${methodName}`;
  const run = async () => {
    // This comes before the lookup in `plugins`, so `nextCall` also notices methods without an
    // entry there, such as `Share.share`.
    calls.emit(method, options);
    if (methodName === 'addListener') return listen(`${pluginId}.${options.eventName}`, callbackId);
    // `Promise.try` turns an error thrown at once, as by `read`, into a rejection, so it is
    // answered as a failure. A method without an entry succeeds with no data.
    const result = await Promise.try(() => plugins[method]?.(options)).then(
      (data) => ({ success: true, data }),
      ({ message: text }: Error) => ({ success: false, error: { message: text } }),
    );
    await answer(callbackId, result);
  };
  // Calls start in the order they came. One that returns `done` holds up the next until it is
  // answered, while one of `WITH_THREADS` lets it start right away.
  thread = thread.then(() => {
    const done = run();
    return WITH_THREADS.has(pluginId) ? undefined : done;
  });
}

/** The plugins and methods that are there on a phone. */
const packages = join(import.meta.dirname, '../node_modules');
const sources = [
  '{@cap*/*,@onesignal/*,capacitor-*}/android/**/*Plugin.{java,kt}',
  '@capacitor/android/**/plugin/*.java',
];
/**
 * Read from the native sources, so a method that Android lacks is not announced to the application
 * either. Without a name in the annotation, the file name counts: `BarPlugin.java` gives
 * `BarPlugin`.
 */
const PluginHeaders = globSync(sources, { cwd: packages }).map((path) => {
  const source = readFileSync(join(packages, path), 'utf8');
  const name = /@CapacitorPlugin\([^)]*?name = "(\w+)"/.exec(source)?.[1] ?? /(\w+)\.\w+$/.exec(path)![1];
  const methods = [...source.matchAll(/@PluginMethod[^;{]*?(?:void|fun) (\w+)\(/g)];
  const withAnswer = methods.map(([, method]) => ({ name: method, rtype: 'promise' }));
  // The two listener methods have no `rtype`, as they work with a callback that can be called
  // repeatedly instead of a promise.
  return { name, methods: [...withAnswer, { name: 'addListener' }, { name: 'removeListener' }] };
});
/**
 * Init scripts run in frames too, hence the condition. `androidBridge` has to be there before the
 * native script, which tells the platform by it.
 */
const bridge = `if (window === top) {
  window.Capacitor = { Plugins: {} };
  window.CapacitorNativeConfig = { httpEnabled: true };
  window.WEBVIEW_SERVER_URL = 'https://localhost';
  window.androidBridge = { postMessage: window.callPhone };
  ${readFileSync(join(packages, '@capacitor/android/capacitor/src/main/assets/native-bridge.js'), 'utf8')}
  window.Capacitor.PluginHeaders = ${JSON.stringify(PluginHeaders)};
}`;

/** Starts the application, after the phone has ended it. */
async function start() {
  await page?.close();
  // The callback ids belonged to the closed page. Until the new one listens, events are kept.
  listeners.clear();
  page = await openPage();
  // The function and the script must both be in place before `goto`, as they have to be there when
  // the application starts.
  await page.exposeFunction('callPhone', onCall);
  await page.addInitScript(bridge);
  await page.goto('https://localhost/');
}

const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const pressBack = (canGoBack: boolean) => notify('App.backButton', { canGoBack });
/**
 * Call it before the action that leads to the call, as earlier calls are not seen. It rejects
 * after a minute.
 */
const nextCall = async (method: string): Promise<Call> =>
  (await once(calls, method, { signal: AbortSignal.timeout(60_000) }))[0];
/** Waits until the application asks the service for something. */
async function nextRequest(operation: string) {
  // Listening begins as soon as the function is called, and requests that come meanwhile are
  // queued. A request without data counts as an empty text, since `JSON.stringify(undefined)` is
  // no string.
  for await (const [{ data }] of on(calls, 'CapacitorHttp.request', { signal: AbortSignal.timeout(60_000) }))
    if (JSON.stringify(data ?? '').includes(operation)) return;
}

try {
  at('Start on a phone');
  await start();
  await press('Continue');
  // Waiting starts before the login, because the request may be sent while `logIn` is still
  // running.
  const registration = nextRequest('upsertUserDevice');
  await logIn(page);

  at('Notifications on a new phone');
  await registration;

  at('Upload on a phone');
  await press('Banners');
  await press('Add banner');
  const chooser = page.waitForEvent('filechooser');
  await press('Photo');
  await (await chooser).setFiles(join(import.meta.dirname, '../assets/images/ic_logo_dark.png'));
  await press('Apply');
  await press('Create');
  await page.getByRole('button', { name: 'Add banner' }).waitFor();

  at('Opened notification');
  const order = { screen: 'order_details', order_id: 1, store_id: 11, campaign_id: 1 };
  // Set before the start, so that `OneSignalCapacitor.initialize` finds it and opens the order.
  tapped = order;
  await start();
  await page.getByText('Order 1001').waitFor();
  pressBack(false); // says the browser of a page that nobody has touched yet

  at('Copied receipt');
  // This time the application is already running, so the click goes straight to its listener.
  open(order);
  await press('Menu');
  const copying = nextCall('Clipboard.write');
  await page.getByRole('menuitem', { name: 'Copy receipt' }).click();
  if (!(await copying).string.includes('1001')) fail('It is of another order');
  await page.getByText('Receipt copied to the clipboard').waitFor();
  pressBack(true);
  await press('Products');

  at('Shared photo');
  const sharing = nextCall('Share.share');
  await press('Share Snake plant');
  const { text, files: photos } = await sharing;
  // `read` also fails if the shared URI names no file that the application has written.
  if (!text.includes('*Snake plant*') || !read(photos[0]).length) fail('Something is missing');

  at('Back on a phone');
  pressBack(true);
  await page.locator('main:first-of-type:not([inert])').waitFor();
  // The first press led back to the home page. From there, the next one must minimize the
  // application, even though the browser could still go back.
  const leaving = nextCall('App.minimizeApp');
  pressBack(true);
  await leaving;
  if (!process.exitCode) console.log('The main paths of the built application work as on a phone.');
} catch (error) {
  fail(error);
}
await end();
