/*
 * Follows quick replies from writing them to sharing them, mostly through the pages and in three
 * tests directly through the repository or the code that fetches files. The page tests open the
 * list on a phone whose file chooser and share function are replaced, so that picked files come
 * from a queue and shared ones are recorded with their contents. Most of them then hold back,
 * refuse or change an answer of the service and check that the page, the stored rows and the
 * tracked events still agree. Rows in service.data are changed directly where somebody else is
 * meant to have made the change.
 */
import { firstValueFrom } from 'rxjs';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { AppConfig } from '../src/base/AppConfig.ts';
import { localMedia, type Media } from '../src/common/Media.ts';
import { fetchFiles } from '../src/crm/quick_reply/fetchFiles.ts';
import type { QuickReply } from '../src/crm/quick_reply/QuickReply.ts';
import { QuickReplyRepo } from '../src/crm/quick_reply/QuickReplyRepo.ts';
import type { FileName, Phone, Shared } from '../src/phone/Phone.ts';
import {
  delay,
  demo,
  drawPhoto,
  expectErrors,
  idOf,
  idsOf,
  leaveFor,
  logIn,
  openHome,
  pressBack,
  refuse,
  scroller,
  type Setup,
} from './openApp.tsx';

// One test fakes the interval timers and could fail before it restores them, so real ones are put
// back after each test.
afterEach(() => void vi.useRealTimers());

const WORD = 'application/vnd.openxmlformats-officedocument.wordprocessingml.document';
const photo = new File(['photo'], 'IMG_7.jpg', { type: 'image/jpeg' });

/** Goes to the quick replies from the home page, on a phone whose file chooser gives these files, one each time. */
async function openReplies({ picked = [photo], prepare }: { picked?: File[]; prepare?: (setup: Setup) => void } = {}) {
  const shared: unknown[] = [];
  // The contents are fetched at the moment of sharing, so an address that no longer leads to its
  // file fails here instead of passing by name only. Each call adds one entry: the text first,
  // then 'name: content' for each file in order.
  const shareFiles: Phone['shareFiles'] = async (files, text) => {
    const contents = files.map(async ({ name, uri }: any) => `${name}: ${await (await fetch(uri)).text()}`);
    shared.push([text, ...(await Promise.all(contents))]);
    return 'shared';
  };
  const app = await openHome((setup) => {
    const { phone } = setup.config;
    // Each call takes the next file off the list, so a test has to give as many files as it picks;
    // the default list is enough for one.
    Object.assign(phone, { shareFiles, pickFiles: async () => [picked.shift()!] });
    prepare?.(setup);
  });
  await app.press('Quick replies');
  const { screen, press } = app;
  return {
    ...app,
    shared,
    rows: screen.getByRole('listitem'),
    addFile: async () => {
      await press(/Add file/);
      await press('Choose a file');
    },
    tracked: () => app.tracked(/^Quick/),
  };
}

test('an answer is written, gets its files, and is sent with them as it was prepared', async () => {
  const picked = [
    photo,
    new File(['song'], 'Song.mp3', { type: 'audio/mpeg' }),
    new File(['prices'], 'Prices.docx', { type: WORD }),
    new File(['?'], 'unknown'),
  ];
  // Starting without any replies makes the new one the first row, which is where its id is read
  // from further down.
  const app = await openReplies({ picked, prepare: ({ service }) => (service.data.quickReplies.rows = []) });
  const { screen, press, field, says, rows, addFile, shared, sent, tracked } = app;
  await press('+ Add quick reply');
  await press('Create');
  await says('Enter a name');
  await says('Enter a message');
  await field('Name').fill(' Roses ');
  await field('Message').fill('Tea & cake\n#1 + 2 🌹');
  await press('Create');
  // The position shown counts from 1: index 0 with kind Image gives '1TypeImage'. Waiting for each
  // row before the next pick keeps the uploads in this order.
  for (const [index, kind] of ['Image', 'Audio', 'Document'].entries()) {
    await addFile();
    await expect.element(rows.nth(index)).toHaveTextContent(`${index + 1}Type${kind}`);
  }
  await addFile();
  await says("Files of this type can't be uploaded.");
  // The fourth file has neither a type nor an ending, so it is turned down before a request is
  // sent and the count stays at three.
  expect(sent('addQuickReplyMedia')).toHaveLength(3);

  await pressBack();
  await press('Share Roses');
  const file = (name: string) => expect.stringContaining(name);
  await expect
    .poll(() => shared)
    .toEqual([
      [
        'Tea & cake\n#1 + 2 🌹',
        file('castova_0.jpeg: photo'),
        file('castova_1.mp3: song'),
        file('castova_2.docx: prices'),
      ],
    ]);
  // One row in the list shows that creating, adding files and going back have not left a second
  // copy of the reply.
  expect(rows.elements()).toHaveLength(1);
  await expect.element(screen.getByRole('heading', { name: 'Quick replies' })).toBeVisible();
  const { id } = app.service.data.quickReplies.rows[0]!;
  const told = { 'Quick Reply Id': String(id), 'Quick Reply Name': 'Roses' };
  await expect.poll(tracked).toMatchObject([
    ['Quick Reply Created', { ...told, 'Quick Reply Message': 'Tea & cake\n#1 + 2 🌹', 'Quick Reply URL': '' }],
    ['Quick Reply Sent', told],
  ]);
});

test('a file is called so that the phone of the customer can open it', async () => {
  // Each row holds the type told by the server, the type stored with the file, the ending of its
  // address and the name expected. The type of the server goes first unless it is empty or as
  // general as application/octet-stream; then the stored one decides, even with a stray slash in
  // front as in '/image/png'. For an unknown type the ending of the address is used without its
  // query, so '.epub?signature=a.b' gives epub and not b. The subtype is the last resort.
  const names = [
    ['text/plain; charset=utf-8', '', '', 'castova_0.txt'],
    ['application/octet-stream', '/image/png', '', 'castova_1.png'],
    ['', 'video/quicktime', '.bin', 'castova_2.mov'],
    ['audio/x-m4a', '', '', 'castova_3.m4a'],
    ['text/x-vcard', '', '', 'castova_4.vcf'],
    ['video/3gpp', '', '', 'castova_5.3gp'],
    ['application/x-unheard-of', '', '.epub?signature=a.b', 'castova_6.epub'],
    ['application/x-unheard-of', '', '', 'castova_7.x-unheard-of'],
  ] as const;
  const medias = names.map(([served, mimetype, end]) => ({ url: `https://cdn.example/${served}${end}`, mimetype }));
  const fetchFile = async (url: string, name: FileName) => {
    const served = names.find(([type, , end]) => url === `https://cdn.example/${type}${end}`)![0];
    return { name: typeof name === 'string' ? name : name(served), uri: url };
  };
  const reply = { message: '', medias } as unknown as QuickReply;
  const { files } = await firstValueFrom(fetchFiles({ phone: { fetchFile } } as unknown as AppConfig, reply));
  expect(files.map(({ name }) => name)).toEqual(names.map(([, , , name]) => name));
});

test('a text alone goes to WhatsApp unchanged, and the user is told when there is none', async () => {
  // The message is declared one line further down, which works because this function does not run
  // before openReplies is called.
  const prepare = ({ service }: Setup) => void (service.data.quickReplies.rows[0]!.message = message);
  const message = 'Tea & cake\n\n#1 + 2 = 100% 🌹';
  const { press, events, says, config } = await openReplies({ prepare });
  await press('Share Welcome');
  // URLSearchParams escapes the characters that would otherwise cut or change the text: & becomes
  // %26, # becomes %23 and + becomes %2B, while a space is written as +.
  await expect
    .poll(() => events)
    .toContainEqual(['openUrl', `whatsapp://send?${new URLSearchParams({ text: message })}`]);
  // A result of false means that nothing on the phone could open the address, and the user has to
  // be told so.
  config.phone.openUrl = async () => false;
  await press('Share Welcome');
  await says(/^WhatsApp isn.t installed/);
});

test('when one file is missing or stands still, or the page is left, nothing is sent, and the next try works', async () => {
  expectErrors('A file could not be fetched', 'Timeout has occurred');
  const { press, says, service, config, shared, button } = await openReplies();
  const { fetchFile } = config.phone;
  const failed = 'Something went wrong. Please try again.';
  const { files = [] } = service.data.quickReplies.rows.find(({ name }) => name === 'How to repot')!;
  // Makes sure that there are files after the second one, so the missing file below lies in the
  // middle and not at the end.
  expect(files).toHaveLength(4);
  let count = 0;
  // Only the second request gives null. One missing file must stop the whole share, because a
  // message with three of four files would look complete to the sender.
  config.phone.fetchFile = async (...request) => (++count === 2 ? null : fetchFile(...request));
  await press('Share How to repot');
  await says(failed);

  let left: AbortSignal | undefined;
  // Only intervals are faked, since the time limit of the download is what has to pass quickly;
  // other timers stay real.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  // This download never ends and ignores its signal. The signal is kept so that the test can see
  // whether the app has given up the request.
  config.phone.fetchFile = (_url, _name, _onProgress, signal) => {
    left = signal;
    return new Promise(() => {});
  };
  await press('Share How to repot');
  await says(/^Downloading/);
  vi.advanceTimersByTime(60_000);
  await expect.element(button('Share How to repot')).toBeEnabled();
  // An enabled button alone is not enough: the request that stood still must be aborted too, or it
  // would go on behind the next try.
  await expect.poll(() => left?.aborted).toBe(true);
  vi.useRealTimers();

  // Starts another endless download, this time to be ended by leaving the page. It brings a signal
  // of its own, which replaces the aborted one as soon as the file is requested.
  await press('Share How to repot');
  await says(/^Downloading/);
  await press('Back');
  await expect.poll(() => left?.aborted).toBe(true);
  await press('Quick replies');

  config.phone.fetchFile = fetchFile;
  // Neither the missing file, nor the timeout, nor leaving the page has shared anything, so the
  // one entry expected below must come from the last try.
  expect(shared).toEqual([]);
  await press('Share How to repot');
  await expect.poll(() => shared).toHaveLength(1);
  // Five parts are the text and the four files.
  expect(shared[0]).toHaveLength(5);
});

test('what comes too late after the tap is shared with the next one', async () => {
  // The first call is answered with 'too late' and the second with 'shared', so the app has to ask
  // for another tap in between.
  const answers: Shared[] = ['too late', 'shared'];
  const shareFiles = vi.fn(async () => answers.shift()!);
  const { press, confirm } = await openReplies({
    prepare: ({ config }) => void Object.assign(config.phone, { shareFiles }),
  });
  await press('Share Price list');
  await confirm('Share');
  await expect.poll(() => shareFiles.mock.calls).toHaveLength(2);
  // The second call gets the same files and text as the first, so what was prepared is not lost
  // when the first tap has expired.
  expect(shareFiles.mock.calls[1]).toEqual(shareFiles.mock.calls[0]);
});

test('forty answers are paged, searched, put into order and deleted together, and the share message is none of them', async () => {
  // This row has the type 'share' and belongs to the same campaign, so the list would show it if
  // it did not ask for the default type.
  const prepare = ({ service }: Setup) =>
    void service.data.quickReplies.save({ campaignId: 1, name: 'Hello', message: 'Come and see!', type: 'share' });
  const { screen, press, pressInMenu, confirm, rows, says, sent, service } = await openReplies({ prepare });
  await expect
    .poll(() => {
      // Scrolling is repeated at each poll because the list grows with every page that arrives,
      // and its end moves further down.
      scroller().scrollTop = 1e6;
      return rows.elements().map((row) => row.textContent);
    })
    .toContainEqual(expect.stringContaining('Review'));
  const asked = sent('quickReplies').filter(({ type }) => type === 'default');
  // Three requests in the order 1, 2, 3 show that no page is asked for twice, however often the
  // end is reached.
  expect(asked).toMatchObject([1, 2, 3].map((page) => ({ page, search: '', archived: false })));

  await press('Filter');
  await screen.getByRole('switch').click();
  await press('Apply');
  await says('Summer break');
  await expect.poll(() => rows.elements()).toHaveLength(4);
  await press('Search');
  await screen.getByRole('searchbox').fill('e');
  await says('Welcome');
  // Searching starts again at page 1 and leaves out archived replies, although a filter was
  // applied just before.
  expect(sent('quickReplies').at(-1)).toMatchObject({ page: 1, search: 'e', archived: false });
  await screen.getByRole('searchbox').fill('payment');
  await expect.poll(() => rows.elements()).toHaveLength(3);

  await pressInMenu('Select quick replies');
  // While replies are being selected, a tap on the text of a row still opens it. Going back must
  // return to the selection, otherwise 'Select all' would not be there.
  await press(/^Payment reminder/);
  await expect.element(screen.getByLabelText('Name', { exact: true })).toHaveValue('Payment reminder');
  await pressBack();
  await press('Select all');
  await press('Bulk actions');
  await press('Delete quick replies');
  await confirm('Yes');
  await says(/^No results/);
  const deleted = ['Payment', 'Payment reminder', 'Payment received'].map((name) => idOf(demo.quickReplies, name));
  expect(sent('deleteQuickReplyBatch')).toMatchObject([{ ids: deleted }]);
  // The added share message accounts for the 1, and exactly the three payment replies are missing.
  // 'Select all' has therefore taken the search result and not the whole list.
  expect(service.data.quickReplies.rows).toHaveLength(demo.quickReplies.rows.length + 1 - deleted.length);
  await press('Back');

  await pressInMenu('Reorder');
  const handles = screen.getByRole('button', { name: /^Move / });
  await expect.element(handles.nth(1)).toBeVisible();
  // Moving in steps gives the page several pointer moves to follow; a single jump could be missed
  // by code that watches the way of the handle.
  await userEvent.dragAndDrop(handles.nth(0), handles.nth(1), { steps: 10 });
  const [first, second, third] = idsOf(demo.quickReplies);
  // Dropping the first row on the second exchanges the two and leaves the third in place. One
  // single request is expected, not one for each step of the drag.
  await expect
    .poll(() => sent('reorderQuickReply').map(({ ids }) => (ids as number[]).slice(0, 3)))
    .toEqual([[second, first, third]]);
});

test('a changed text leaves link and files as they are, and survives a look at the files', async () => {
  const { screen, press, field, openTab, sent, service, says, confirm, tracked } = await openReplies();
  const [row] = service.data.quickReplies.rows.filter(({ name }) => name === 'Plant care');
  const { url } = row!;
  await press(/^Plant care/);
  await field('Name').fill('Care');
  await openTab('Files');
  // Looking at the files must neither save the form nor reset it: the name typed before is still
  // unsaved at this point and is sent only by the Save below.
  await says(/haven't added any files/);
  await openTab('Details');
  await press('Save');
  await says('Care');
  // The request carries no url and no files. Sending them empty could wipe what the service has,
  // so the link is compared with its old value right after.
  expect(sent('upsertQuickReply')).toEqual([
    { campaignId: 1, id: row!.id, name: 'Care', message: row!.message, type: 'default' },
  ]);
  expect(service.data.quickReplies.rows.find(({ id }) => id === row!.id)!.url).toBe(url);

  await press(/^Care/);
  await press('Archive');
  await confirm('Archive');
  await expect.element(screen.getByText('Care', { exact: true })).not.toBeInTheDocument();
  expect(tracked().map(([event]) => event)).toEqual(['Quick Reply Updated', 'Quick Reply Archived']);
});

test('a saved answer keeps its files in the list, though the service tells nothing of them then', async () => {
  const prepare = ({ service: { data } }: Setup) =>
    void (data.quickReplies.rows = data.quickReplies.rows.filter(({ name }) => name === 'Plant of the month'));
  const { screen, press, field, says, service } = await openReplies({ prepare });
  await press(/^Plant of the month/);
  await field('Name').fill('Fern of the month');
  // This reload never gets an answer, so the row shown after saving can only come from what the
  // app already knows and from the answer to the save.
  service.on('quickReplies', delay(new Promise(() => {})));
  await press('Save');
  await says('Fern of the month');
  expect(screen.getByText('N/A').elements()).toEqual([]); // stands for no file
});

test('an upload goes on when its page is left, is seen when that is opened again, and tells how it ended', async () => {
  const { press, openTab, addFile, says, service, rows, button, tracked } = await openReplies({
    picked: [photo, photo],
  });
  const openFiles = async () => {
    await press(/^Welcome/);
    await openTab('Files');
  };
  // The upload is held open while the page is left, opened again and left once more, so each visit
  // meets the same unfinished upload.
  const arrived = Promise.withResolvers();
  const onTime = service.on('addQuickReplyMedia', delay(arrived.promise));
  await openFiles();
  await addFile();
  await says('Please wait…');
  await pressBack();
  await openFiles();
  await says('Please wait…');
  await pressBack();
  await press('Share Welcome');
  await says('Please wait…');
  // Sharing has to wait for the upload. An event here would mean that the reply was sent without
  // its file.
  expect(tracked()).toEqual([]);
  arrived.resolve(null);
  // The picture in the list may be hidden from assistive technology, so the search by role has to
  // include hidden elements.
  await expect.element(rows.nth(0).getByRole('img', { includeHidden: true })).toBeInTheDocument();
  // Ends the first delay before the second handler is set, so that the next upload is ruled by the
  // refusal alone.
  onTime();

  const refused = Promise.withResolvers();
  // The refusal comes only after the page has been left, so its message has to show up in the
  // list.
  service.on('addQuickReplyMedia', (answer) => refused.promise.then(() => refuse('It is too large')(answer)));
  await openFiles();
  await addFile();
  await says('Please wait…');
  await pressBack();
  await expect.element(button('Share Welcome')).toBeVisible();
  refused.resolve(null);
  await says(/It is too large/);
});

test('what is done to a new answer shows in the list, which shares nothing until it has the files', async () => {
  // Cuts the list down to its first reply, which keeps the new ones on the first page and makes
  // the newest easy to find as the last row.
  const prepare = ({ service }: Setup) => void service.data.quickReplies.rows.splice(1);
  const { screen, press, confirm, field, openTab, addFile, rows, says, service, shared } = await openReplies({
    prepare,
  });
  const add = async (name: string) => {
    await press('Add quick reply');
    await field('Name').fill(name);
    await field('Message').fill('Red');
    await press('Create');
    // This hint belongs to the Files tab, so it tells that the reply has been created and its page
    // has moved on from the details.
    await says(/haven't added any files/);
  };
  await add('Lilies');
  await openTab('Details');
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByRole('heading', { name: 'Quick replies' })).toBeVisible();
  // The deleted reply must vanish without a reload by hand, or a tap would open something that the
  // service no longer has.
  await expect.element(screen.getByText('Lilies')).not.toBeInTheDocument();

  await add('Roses');
  await pressBack();
  await rows.last().getByText('Roses').click();
  await openTab('Files');
  const loaded = Promise.withResolvers<void>();
  // From now on the list cannot be loaded again, so at first it knows Roses only without the
  // photo. Sharing from that state would send the text alone.
  const onTime = service.on('quickReplies', delay(loaded.promise));
  await addFile();
  await expect.element(rows.first()).toHaveTextContent('1TypeImage');
  await pressBack();
  await press('Share Roses');
  await says('Please wait…');
  // Lifted before the held answer is released, so that requests made from then on are answered at
  // once.
  onTime();
  loaded.resolve();
  // There is exactly one share, made after the list had loaded, and the photo is in it although
  // the button was pressed earlier.
  await expect.poll(() => shared).toEqual([['Red', 'castova_0.jpeg: photo']]);
});

test('the title makes room while the files are scrolled, and is back when there is little left', async () => {
  const { screen, press, openTab, rows, service, field } = await openReplies({
    prepare: ({ service: { data } }) => {
      const file = { campaignId: 1, path: '', file: photo };
      // Fourteen files make the page long enough to scroll. Each is saved as an entry of its own,
      // so that the ids differ and one can be removed alone.
      data.quickReplies.rows[0]!.files = Array.from({ length: 14 }, () => data.media.save(file).id);
    },
  });
  // A title pushed above the upper edge of the window has a negative top, so zero or more counts
  // as in sight.
  const isTitleInSight = () =>
    screen.getByRole('heading', { name: 'Edit quick reply' }).element().getBoundingClientRect().top >= 0;
  await press(/^Welcome/);
  await field('Message').fill('Line\n'.repeat(40));
  // Forty lines make the text field itself scroll, and this inner scrolling must not push the
  // title away.
  field('Message').element().scrollTop = 300;
  // A first frame callback runs before that frame is painted; the second one runs after it, when
  // the page has had the chance to react to the scrolling.
  await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
  expect(isTitleInSight()).toBe(true);

  await openTab('Files');
  await expect.element(rows.nth(0)).toBeVisible();
  scroller().scrollTop = 1e6;
  await expect.poll(isTitleInSight).toBe(false);
  // The short tab cannot be scrolled back to the title, so changing tabs has to bring it back by
  // itself.
  await openTab('Details');
  await expect.poll(isTitleInSight).toBe(true);
  await openTab('Files');
  scroller().scrollTop = 200;
  await expect.poll(isTitleInSight).toBe(false);
  // The service is left with three files while the page still shows more. Removing the third
  // leaves two, too few to scroll, and the title must not stay hidden then.
  service.data.quickReplies.rows[0]!.files!.splice(3);
  await press('Remove file 3');
  await press('Remove');
  await expect.poll(isTitleInSight).toBe(true);
});

test('a link leads to a new answer and on to its files, and what a colleague makes of it stays', async () => {
  // Does nothing until the app registers its handler, which then takes its place. The test waits
  // for the home page before following a link, so that this has happened.
  let follow = (_link: string) => {};
  const prepare = ({ config }: Setup) => void (config.phone.onLink = async (handler) => void (follow = handler));
  const app = await openHome(prepare);
  const { screen, press, field, button, service } = app;
  await expect.element(button('Quick replies')).toBeVisible();
  follow('https://app.castova.example/shop/settings/quick-replies');
  await field('Name').fill('Roses');
  await field('Message').fill('Red or white?');
  await press('Create');
  await expect.element(screen.getByRole('tab', { name: 'Files' })).toHaveAttribute('aria-selected', 'true');
  const reply = service.data.quickReplies.rows.find(({ name }) => name === 'Roses')!;
  // Changes the stored row behind the open page, as a colleague on another device would.
  reply.message = 'Red, white or yellow?';
  leaveFor(10);
  await screen.getByRole('tab', { name: 'Details' }).click();
  await field('Name').fill('Tulips');
  await press('Save');
  await expect.element(button('Quick replies')).toBeVisible();
  // Only the name was edited here, so the message must be the one of the colleague and not the
  // older text with which the form was opened.
  expect(reply).toMatchObject({ name: 'Tulips', message: 'Red, white or yellow?' });
});

test('a file is uploaded as it is, under the names that the service knows', async () => {
  const { login, service, sent } = await logIn();
  const replies = login.get(QuickReplyRepo);
  // A reply without files is needed, because the list read back below is compared as a whole.
  const reply = service.data.quickReplies.rows.find(({ files }) => !files)!;
  const replyId = String(reply.id);
  const files = [
    ['photo.png', 'image/png', 'test.jpg image/png', 'image'],
    ['song.mp3', 'audio/mpeg', 'test.mp3 audio/mp3', 'audio'],
    ['care.txt', 'text/plain', 'test.pdf text/plain', 'document'],
    ['wave.gif', 'image/gif', 'wave.gif image/gif', 'image'],
    ['film.mov', 'video/quicktime', 'film.mov video/quicktime', 'video'],
  ] as const;
  // Each upload is awaited before the next starts, which makes the order of the requests and of
  // the stored files predictable.
  for (const [name, type] of files)
    await firstValueFrom(replies.addQuickReplayImageMedia({ replyId, file: new File([name], name, { type }) }));
  const uploads = sent('addQuickReplyMedia').map(({ media }) => media as File);
  expect(uploads.map(({ name, type }) => `${name} ${type}`)).toEqual(files.map(([, , told]) => told));
  // The content of this file is its own name and no real picture, so it arrives intact only if
  // nothing tries to draw or compress it.
  expect(await uploads[0]!.text()).toBe('photo.png');

  const kept = await firstValueFrom(replies.getQuickReplyImages({ quickReplyId: replyId, page: 1 }));
  expect(kept.items.map(({ type }) => type)).toEqual(files.map(([, , , kind]) => kind));
  const unknown = new File(['?'], 'unknown', { type: 'application/octet-stream' });
  const refused = firstValueFrom(replies.addQuickReplayImageMedia({ replyId, file: unknown }));
  // The message has to name the type, since that is what tells which kind of file was turned down.
  await expect(refused).rejects.toThrow('application/octet-stream');
});

test('a saved quick reply keeps what is not sent', async () => {
  const { login, service } = await logIn();
  const replies = login.get(QuickReplyRepo);
  const row = service.data.quickReplies.rows.find(({ url }) => url)!;
  const { url } = row;
  const input = { name: 'New name', message: 'Tea & cake\n#1 + 2', type: 'default' } as const;
  // A drawn picture is used here, unlike the plain text files elsewhere, so this one can really be
  // decoded as an image.
  const attachment: Media = localMedia(await drawPhoto());
  const saved = await firstValueFrom(replies.addQuickReply({ id: String(row.id), input, media: attachment }));
  // The second save leaves out the media. The equal result shows that a missing picture means
  // unchanged and not removed; the same holds for the url, which neither save mentions.
  const again = await firstValueFrom(replies.addQuickReply({ id: String(row.id), input }));
  expect(again).toEqual(saved);
  expect(again).toMatchObject({ name: 'New name', url, media: { id: String(row.mediaId) } });
  // Guards the comparison above: with no id in the row, String would give 'null' or 'undefined',
  // and two such texts could match by accident.
  expect(row.mediaId).toBeTruthy();
});
