/*
 * Tests what works behind the pages: notifications and links, device registration, picking
 * pictures, permissions, asking for a review or an update, downloads and the client of the web
 * application. Some tests render a tiny component inside the opened application, because the hooks
 * they try out need one around them. Others build an AppModule from the configuration of an opened
 * application and take the service object from it. The phone is replaced piece by piece through
 * config.phone, mostly in a prepare function that openApp is given, so that the pieces are in
 * place when the application starts.
 */
import { Button } from '@mui/material';
import { firstValueFrom, toArray } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { AppConfig } from '../src/base/AppConfig.ts';
import { AppModule, LoginModule } from '../src/base/AppModule.ts';
import { useBaseState } from '../src/base/useBaseState.ts';
import { useLogin } from '../src/base/useLogin.ts';
import { AppReviewManager } from '../src/common/AppReviewManager.ts';
import { DeepLinkHelper } from '../src/common/DeepLinkHelper.ts';
import { downloadFile, type DownloadData } from '../src/common/FileDownloader.ts';
import type { Media } from '../src/common/Media.ts';
import { SessionExpirationHelper } from '../src/graphql/AppGraphQlClient.ts';
import { isUpdateRequired } from '../src/home/AppUpdateHelper.ts';
import { DeviceTokenHelper } from '../src/push/DeviceTokenHelper.ts';
import { OneSignalHelper } from '../src/push/OneSignalHelper.ts';
import { phone } from '../src/phone/facilities.ts';
import { RestClient } from '../src/rest/RestClient.ts';
import { SplashPage } from '../src/splash/SplashPage.tsx';
import { useListen } from '../src/toolkit/streams.ts';
import { useFollow } from '../src/toolkit/useFollow.ts';
import { useImagePicker } from '../src/widget/useImagePicker.ts';
import { usePermission } from '../src/widget/usePermission.ts';
import { createOutside, delay, openApp, openHome, pressBack, reply, type Setup, drawPhoto } from './openApp.tsx';

/**
 * Events from outside arrive as custom events on the window, so 'opened' is sent as
 * 'castova-opened' with the content in its detail.
 */
const send = (event: string, detail: unknown) => dispatchEvent(new CustomEvent(`castova-${event}`, { detail }));
/**
 * Puts the push part of the phone from facilities.ts into the configuration, which the window
 * events need to get through. The void keeps the assigned value from being returned.
 */
const withPush = ({ config }: Setup) => void (config.phone.push = phone.push);

/** Follows what comes from outside, as the first page after a login does. */
function Follower({ targets }: { targets: unknown[] }) {
  const { app } = useLogin();
  // The three sources write to one array in different shapes: an object for a notification, a pair
  // for a link and a text for changed orders. A test can thus see from the entry which way
  // something came.
  useFollow(app.get(OneSignalHelper).notificationOpened, (target) => targets.push(target));
  useFollow(app.get(DeepLinkHelper).deepLinkStream, ({ type, identifier }) => targets.push([type, identifier]));
  useListen(app.get(OneSignalHelper).ordersChanged, () => targets.push('orders changed'));
  return <h1>Following</h1>;
}

test('opened notifications and links lead to what they are about', async () => {
  const targets: unknown[] = [];
  await openApp({ prepare: withPush }, Follower, { targets });
  const app = 'https://app.castova.example';
  const order = { order_id: 57, store_id: '3', campaign_id: 1 };
  // Each row has the event, its detail and the target it leads to, where a missing target means
  // that nothing may happen. Numbers become strings, and the content may lie in data or directly
  // in the detail. An order without its store and a poll without its id lead nowhere. A
  // redirection_url wins over the screen beside it. A received notification only tells that orders
  // have changed, and only when its address is one of orders.
  const events = [
    [
      'opened',
      { data: { screen: 'order_details', ...order } },
      { screen: 'order_details', orderId: '57', storeId: '3', campaignId: '1' },
    ],
    ['opened', { data: { screen: 'order_details', ...order, store_id: null } }],
    ['opened', { screen: 'poll_voters', poll_id: 8 }, { screen: 'poll_voters', pollId: '8' }],
    ['opened', { data: { screen: 'poll_voters' } }],
    [
      'opened',
      { data: { screen: 'whats_new' } },
      { screen: 'whats_new', url: 'https://www.castova.example/', title: "What's New" },
    ],
    ['opened', { data: { screen: 'poll_voters', poll_id: 8, redirection_url: `${app}/#/orders/9` } }, ['orders', '9']],
    ['opened', { data: 'no map' }],
    ['received', { data: { redirection_url: `${app}/#/store/orders` } }, 'orders changed'],
    ['received', { data: { redirection_url: `${app}/shop/orders/57` } }, 'orders changed'],
    ['received', { data: { redirection_url: `${app}/shop/products` } }],
    ['received', { data: null }],
    ['message', `${app}/shop/credits`, ['credits', undefined]],
    ['link', `${app}/shop/products/88/stock`, ['stock-updated', '88']],
    ['link', 'https://elsewhere.example/?whatsapp'],
  ] as const;
  for (const [event, detail, target] of events) {
    // Each attempt empties the array and sends the event anew, so repeated attempts cannot add up
    // and exactly one target is expected. A row without a target is satisfied at once, even if
    // nobody listens yet. It is the first row, which has one, that waits until the application
    // listens.
    const follow = () => {
      targets.length = 0;
      send(event, detail);
      return targets;
    };
    // The application takes a moment until it listens to its phone.
    await expect.poll(follow, { message: JSON.stringify(detail) }).toEqual(target ? [target] : []);
  }
});

test('what was opened before anybody could follow it is followed once', async () => {
  const targets: unknown[] = [];
  const Start = () => {
    const { navigate } = useBaseState();
    return <Button onClick={() => navigate(Follower, { targets })}>Go on</Button>;
  };
  // Here the outside is an object whose functions the test calls itself, in place of events on the
  // window.
  const { outside, prepare } = createOutside();
  const { screen } = await openApp({ user: null, prepare }, Start);
  // Nobody is logged in and no Follower is on the page, so the notification has to be kept until
  // one appears.
  outside.opened({ screen: 'poll_voters', poll_id: 8 });
  // The first visit to the Follower gets the kept notification. The second one, after going back,
  // must find nothing, or the user would be led to the same poll again.
  for (const expected of [[{ screen: 'poll_voters', pollId: '8' }], []]) {
    targets.length = 0;
    await screen.getByRole('button', { name: 'Go on' }).click();
    await expect.element(screen.getByText('Following')).toBeVisible();
    expect(targets).toEqual(expected);
    await pressBack();
  }
});

test('a phone that is still being registered at the logout gets no more notifications either', async () => {
  const prepare = ({ config }: Setup) => void (config.phone.push.playerId = async () => 'phone 1');
  const { config, service } = await openApp({ prepare }, () => null);
  // The modules are built from the configuration of the opened application, so this helper talks
  // to the same service as its logged-in user.
  const tokens = new LoginModule(new AppModule(config)).get(DeviceTokenHelper);
  const answered = Promise.withResolvers<void>();
  // Only the answer is held back: the device turns up in the rows below before the promise is
  // resolved.
  service.on('upsertUserDevice', delay(answered.promise));
  const registered = tokens.updateTokenIfRequired();
  // Neither call is awaited before the other starts, so the removal is asked for while the
  // registration has no answer yet.
  const removed = tokens.deleteUserToken();
  await expect.poll(() => service.data.devices.rows).toMatchObject([{ onesignalPlayerId: 'phone 1', userId: 1 }]);
  // Once the answer is there, both calls can finish. The registration still reports success, and
  // the removal has to take away the row it left, or the phone would go on getting notifications
  // after the logout.
  answered.resolve();
  expect(await registered).toBe(true);
  await removed;
  expect(service.data.devices.rows).toEqual([]);
});

/** The size of a picture and the colours along its middle line. */
async function look({ file }: Media) {
  const bitmap = await createImageBitmap(file!);
  const { width, height } = bitmap;
  const context = new OffscreenCanvas(width, height).getContext('2d')!;
  context.drawImage(bitmap, 0, 0);
  // Takes one pixel at half the height, at a part of the width: 0.4 of a picture 200 wide is x 80.
  // The limits leave room for the small changes of colour that JPEG makes, and the green value is
  // skipped.
  const colorAt = (part: number) => {
    const [red = 0, , blue = 0] = context.getImageData(width * part, height / 2, 1, 1).data;
    return red > 200 && blue < 50 ? 'red' : red < 50 && blue > 200 ? 'blue' : 'other';
  };
  return [file!.name, file!.type, width, height, ...[0.1, 0.4, 0.6, 0.9].map(colorAt)];
}

async function openPicker(files: File[], options: Parameters<ReturnType<typeof useImagePicker>['pickImages']>[0]) {
  // Each finished pick adds one entry, even an empty one. Waiting for a length of 1 therefore
  // means waiting until the whole pick is done.
  const picked: Media[][] = [];
  const Picker = () => {
    const { pickImages } = useImagePicker();
    return <Button onClick={async () => picked.push([...(await pickImages(options))])}>Pick</Button>;
  };
  // The phone hands over the given files whatever it is asked for, so sorting out unsuitable ones
  // is left to the picker.
  const { screen } = await openApp({ prepare: ({ config }) => (config.phone.pickFiles = async () => files) }, Picker);
  await screen.getByRole('button', { name: 'Pick' }).click();
  return { screen, picked };
}

test('a picked picture is cut to what its frame shows, and left out when the user goes back', async () => {
  // The left half of the photo is red and the right half is blue, which shows afterwards which
  // part was kept. The same file is given three times, for one picture that is applied, one that
  // is skipped and one that is moved.
  const file = await drawPhoto(400, 200);
  const { screen, picked } = await openPicker([file, file, file], { multiple: true });
  const apply = screen.getByRole('button', { name: 'Apply' });
  await apply.click();
  // The pictures are cropped one after the other, and the button can be pressed again only when
  // the next one is ready. Going back before that would not be sure to meet the second picture.
  await expect.element(apply).toBeEnabled();
  await pressBack();
  const picture = screen.getByTestId('container');
  const [sourcePosition, targetPosition] = [
    { x: 100, y: 300 },
    { x: 300, y: 300 },
  ];
  // Pulling the picture 200 to the right brings its left end into the frame. The cut then runs
  // from x 0 to 200 and is all red, while the untouched first picture was cut from 100 to 300 and
  // is half red, half blue.
  await userEvent.dragAndDrop(picture, picture, { sourcePosition, targetPosition });
  await apply.click();
  await expect.poll(() => picked).toHaveLength(1);
  // Two results come from three files: going back leaves out one picture and does not end the
  // pick.
  expect(await Promise.all(picked[0]!.map(look))).toEqual([
    ['400.jpg', 'image/jpeg', 200, 200, 'red', 'red', 'blue', 'blue'],
    ['400.jpg', 'image/jpeg', 200, 200, 'red', 'red', 'red', 'red'],
  ]);
});

test('whole pictures are made smaller, other files stay as they are, broken pictures are told', async () => {
  const invoice = new File(['%PDF'], 'invoice.pdf', { type: 'application/pdf' });
  const broken = new File(['?'], 'broken.png', { type: 'image/png' });
  const files = [await drawPhoto(3840, 1000), broken, invoice];
  // With a ratio of null nothing is cropped, so no page comes in between. The photo only shrinks,
  // from 3840 by 1000 to 1920 by 500, which keeps its proportions and both colours.
  const { screen, picked } = await openPicker(files, { multiple: true, accept: '', ratio: null });
  await expect.element(screen.getByText(/can't be read. Choose a JPEG or PNG/)).toBeVisible();
  await expect.poll(() => picked).toHaveLength(1);
  const [picture, document] = picked[0]!;
  expect(await look(picture!)).toEqual(['3840.jpg', 'image/jpeg', 1920, 500, 'red', 'red', 'blue', 'blue']);
  expect(document).toMatchObject({ type: 'document', file: invoice });
  // The unreadable picture is told to the user and left out, without losing the files before and
  // after it.
  expect(picked[0]).toHaveLength(2);
});

test('where only pictures go, a file that is none is refused, whatever the phone calls it', async () => {
  // The name ends like that of a picture, but the type and the content are plain text. No accept
  // is given, so only pictures are taken.
  const files = [new File(['Hello'], 'hello.jpg', { type: 'text/plain' }), await drawPhoto(400, 200)];
  const { screen, picked } = await openPicker(files, { multiple: true, ratio: null });
  await expect.element(screen.getByText(/Choose a JPEG or PNG/)).toBeVisible();
  await expect.poll(() => picked.flat().map(({ type }) => type)).toEqual(['image']);
});

test('a photo that the cropping cannot show is refused, with what to choose instead', async () => {
  // The type does begin with 'image/', so a look at that beginning alone would let this file
  // through to the cropping.
  const heic = new File(['ftypheic'], 'photo.heic', { type: 'image/heic' });
  const { screen, picked } = await openPicker([heic], {});
  await expect.element(screen.getByText(/Choose a JPEG or PNG/)).toBeVisible();
  // The pick still ends, with an empty list, so whoever waits for it is not left waiting.
  await expect.poll(() => picked).toEqual([[]]);
});

// Each row has the phone's answer, the button pressed in the explanation and how often the
// settings are opened. null stands for a permission that is granted and needs no explanation. Only
// a permanent refusal answered with OK leads to the settings.
test.each([
  ['granted', null, 0],
  ['denied', 'OK', 0],
  ['permanentlyDenied', 'Cancel', 0],
  ['permanentlyDenied', 'OK', 1],
] as const)('a permission is asked for once and, when %s, explained: %s', async (answer, button, visits) => {
  const askPermission = vi.fn(async () => answer);
  const openSettings = vi.fn(async () => true);
  const answers: boolean[] = [];
  const Asker = () => {
    const requestPermission = usePermission();
    const ask = async () => answers.push(await requestPermission('camera'));
    // Both requests start in the same click, before the phone has answered the first. They have to
    // share one question and one explanation, yet each must get its answer.
    return <Button onClick={() => Promise.all([ask(), ask()])}>Ask</Button>;
  };
  const prepare = ({ config }: Setup) => void Object.assign(config.phone, { askPermission, openSettings });
  const { screen } = await openApp({ prepare }, Asker);
  await screen.getByRole('button', { name: 'Ask' }).click();
  if (button) {
    await expect.element(screen.getByText(/needs access to your camera/)).toBeVisible();
    await screen.getByRole('button', { name: button }).click();
  }
  // Only the granted row has no button, so !button is true there and false for the three refusals.
  // Opening the settings does not count as a permission either.
  await expect.poll(() => answers).toEqual([!button, !button]);
  expect(openSettings).toHaveBeenCalledTimes(visits);
  expect(askPermission).toHaveBeenCalledOnce();
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
});

test('a review is asked for at the fifth start and every tenth one after it, until the user refuses', async () => {
  // The answers belong to the first and the second time that the question is asked.
  const answers = ['maybe_later', 'no_thanks'] as const;
  const askedAt: number[] = [];
  const { config } = await openApp({}, () => null);
  const reviews = new AppModule(config).get(AppReviewManager);
  // The loop runs to 25 because that would be the next turn after 5 and 15. The refusal at 15 is
  // what has to keep it from being asked.
  for (let start = 1; start <= 25; start++) {
    await reviews.increaseAppOpenCount();
    // push returns the new length, so the first question gives index 0, 'maybe_later', and the
    // second index 1, 'no_thanks'. The same call notes the start at which it was asked.
    const ask = async () => answers[askedAt.push(start) - 1];
    await reviews.requestReviewIfRequired(ask);
    await reviews.requestReviewIfRequired(ask); // the first page after a login can open again
  }
  expect(askedAt).toEqual([5, 15]);
});

test('the fifth start leads to the store, when the user likes to', async () => {
  const openStoreListing = vi.fn(async () => true);
  const prepare = ({ config, keyValues, files }: Setup) => {
    config.phone.openStoreListing = openStoreListing;
    // Four starts are already counted, so opening the application here makes the fifth.
    keyValues.set('key_app_open_count', '4');
    files.set('localization/en.json', JSON.stringify({ rate: 'Rate the app' }));
  };
  const { screen } = await openApp({ prepare }, SplashPage);
  await screen.getByRole('button', { name: 'Rate the app' }).click();
  expect(openStoreListing).toHaveBeenCalledOnce();
});

test('an update is asked for when the newest version is later than the installed one', () => {
  // The parts are compared as numbers: 1.10.0 is later than 1.9.0, although as text it would come
  // first. A fourth part or an ending such as -beta does no harm. A version without three numeric
  // parts, installed or newest, never asks for an update, so '1.2' stays without one even beside
  // 9.0.0.
  const versions = [
    ['1.9.0', '1.10.0', true],
    ['1.9.9.45', '2.0.0-beta', true],
    ['2.0.0', '2.0.0', false],
    ['2.0.1', '2.0.0', false],
    ['1.2', '9.0.0', false],
    ['1.2.x', '9.0.0', false],
    ['1.2.3', '', false],
    ['1.2.3', '9', false],
  ] as const;
  for (const [installed, newest, expected] of versions)
    expect(isUpdateRequired(installed, newest), `${installed} and ${newest}`).toBe(expected);
});

test('a start with an old version leads to the new one, and nowhere else', async () => {
  // The answer is given as raw text, and the version it names is later than the one the test
  // application says is installed.
  const prepare = ({ service }: Setup) =>
    void service.on('versions', reply(200, '{"data":{"versions":{"android":"2.0.1"}}}'));
  const { screen } = await openHome(prepare);
  await expect.element(screen.getByRole('heading', { name: 'Update available' })).toBeVisible();
  // Going back must not get past this page, so the button is looked for again afterwards.
  await pressBack();
  await expect.element(screen.getByRole('button', { name: 'Update' })).toBeVisible();
});

test('a download tells its progress, then the file or that it has failed', async () => {
  // Only the phone is filled in, as that is what the download needs here. The cast covers the rest
  // of the configuration.
  const config = { phone } as AppConfig;
  // Four characters repeated 100,000 times make the 400,000 bytes that are compared below.
  const url = URL.createObjectURL(new Blob(['%PDF'.repeat(100_000)]));
  const reports = await firstValueFrom(downloadFile(config, url, 'invoice.pdf').pipe(toArray()));
  // pop takes the final report away, so the last one left in the array is the progress just before
  // it, which has to have reached 100.
  const { file } = reports.pop() as Extract<DownloadData, { state: 'completed' }>;
  expect((await (await fetch(file.uri)).blob()).size).toBe(400_000);
  expect(reports.at(-1)).toEqual({ state: 'downloading', progress: 100 });

  for (const address of ['', 'blob:gone'])
    expect(await firstValueFrom(downloadFile(config, address, 'invoice.pdf'))).toEqual({ state: 'error' });
});

test('a download ends when nobody waits for it any more', async () => {
  // This fetch never settles, so the download is certain to be still under way when it is given
  // up.
  const fetching = vi.spyOn(window, 'fetch').mockReturnValueOnce(new Promise(() => {}));
  const download = downloadFile({ phone } as AppConfig, 'https://castova.example/1.pdf', '1.pdf').subscribe();
  // The wait allows for a fetch that starts a moment after subscribing. Its second argument holds
  // the signal by which it can be stopped.
  await expect.poll(() => fetching).toHaveBeenCalledOnce();
  const { signal } = fetching.mock.calls[0]![1]!;
  fetching.mockRestore();
  expect(signal!.aborted).toBe(false);
  // The signal is checked on both sides of this call, which shows that unsubscribing is what stops
  // the request.
  download.unsubscribe();
  expect(signal!.aborted).toBe(true);
});

test('the web application is told who asks, and its refusals are said in its own words', async () => {
  // Each row has the status, the body and what the caller gets, a text where the request is
  // refused. A 200 with errors in its data is a refusal too. Errors can be a text or lists by
  // field, of which the first message is taken, so ['Too large', 'Odd'] gives 'Too large'. Where
  // no message can be found, as in {} or '<html>', a general sentence stands in.
  const answers = [
    [200, [1], [1]],
    [200, { data: { id: 1 } }, { data: { id: 1 } }],
    [200, { data: { errors: 'Wrong size' } }, 'Wrong size'],
    [200, { data: { errors: { size: ['Too large', 'Odd'] } } }, 'Too large'],
    [200, { data: { errors: {} } }, 'Something went wrong, please try again!'],
    [422, { errors: { size: ['Too large'] } }, 'Too large'],
    [502, '<html>', 'Something went wrong, please try again!'],
    [401, { error: 'Token expired' }, 'Token expired'],
  ] as const;
  const { config, service } = await openApp({}, () => null);
  const app = new AppModule(config);
  const expired = vi.fn();
  app.get(SessionExpirationHelper).expirationSubject.subscribe(expired);
  // A refusal is turned into its text, so answers and refusals can be compared in the same way.
  const ask = () => firstValueFrom(app.get(RestClient).send('sizes')).catch(String);
  for (const [status, body, expected] of answers) {
    // A new mock for each row makes sure that the call checked below belongs to this row and not
    // to an earlier one.
    config.fetch = vi.fn(async () => Response.json(body, { status }));
    expect(await ask()).toEqual(expected);
    // The first key of the service's sessions is the token of the logged-in user, and each request
    // has to carry it in its headers.
    const [token] = service.data.sessions.keys();
    const headers = expect.objectContaining({ token });
    expect(config.fetch).toHaveBeenCalledWith(`${config.webAppUrl}sizes`, expect.objectContaining({ headers }));
  }
  // The expiry is told once for the whole table, although several rows were refused: only the 401
  // may end the session.
  await expect.poll(() => expired).toHaveBeenCalledOnce();
  // fetch rejects with a TypeError when it cannot reach the network, and that gets a sentence of
  // its own.
  config.fetch = () => Promise.reject(new TypeError('Failed to fetch'));
  expect(await ask()).toBe('No internet connection found!');

  // From here on the time stands still until it is moved by hand, so the test need not really
  // wait. The real timers come back even if an expectation fails.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  config.fetch = () => new Promise(() => {});
  // The request has to start before the time is moved, or its time limit would not be running yet.
  // After 20 seconds without an answer it must have given up.
  const answer = ask();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await answer).toBe("Couldn't connect with server. Please try again.");
});
