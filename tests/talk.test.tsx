/*
 * Calls the repositories for quick replies, media, polls and tickets without opening a page and
 * checks what they send and what they make of the replies. Each test logs in with `logIn`, takes
 * its repository from the `login` object and turns the returned observables into promises with
 * `firstValueFrom`. `sent` gives the variables of the requests for one operation, while
 * `service.data` holds the rows on the other side. Several tests save something and read it back,
 * so both directions of a conversion are covered.
 */
import { firstValueFrom } from 'rxjs';
import { expect, test } from 'vitest';
import { localMedia, type Media } from '../src/common/Media.ts';
import { MediaRepo } from '../src/common/MediaRepo.ts';
import { noPollFilter } from '../src/crm/poll/Poll.ts';
import { PollRepo } from '../src/crm/poll/PollRepo.ts';
import { QuickReplyRepo } from '../src/crm/quick_reply/QuickReplyRepo.ts';
import { dueDateText, dueTime, noTicketFilter } from '../src/crm/tickets/Tickets.ts';
import { TicketsRepo } from '../src/crm/tickets/TicketsRepo.ts';
import { logIn, refuse, drawPhoto } from './openApp.tsx';
import { setZone } from './setZone.ts';

/**
 * Shared by the calls that read a list; they spread it and add or replace what they need.
 */
const firstPage = { page: 1, perPage: 15, search: '' };

test('a file is uploaded as it is, under the names that the service knows', async () => {
  const { login, service, sent } = await logIn();
  const replies = login.get(QuickReplyRepo);
  // A reply without files is chosen so that the list read back later holds the uploads of this
  // test and nothing else.
  const reply = service.data.quickReplies.rows.find(({ files }) => !files)!;
  const replyId = String(reply.id);
  // The columns are the file's name, its type, the name and type expected in the request, and the
  // kind read back. "song.mp3" with `audio/mpeg` goes out as "test.mp3" with `audio/mp3`, while
  // "wave.gif" keeps both.
  const files = [
    ['photo.png', 'image/png', 'test.jpg image/png', 'image'],
    ['song.mp3', 'audio/mpeg', 'test.mp3 audio/mp3', 'audio'],
    ['care.txt', 'text/plain', 'test.pdf text/plain', 'document'],
    ['wave.gif', 'image/gif', 'wave.gif image/gif', 'image'],
    ['film.mov', 'video/quicktime', 'film.mov video/quicktime', 'video'],
  ] as const;
  // Each upload is awaited before the next one starts, because the checks below compare by
  // position.
  for (const [name, type] of files)
    await firstValueFrom(replies.addQuickReplayImageMedia({ replyId, file: new File([name], name, { type }) }));
  const uploads = sent('addQuickReplyMedia').map(({ media }) => media as File);
  expect(uploads.map(({ name, type }) => `${name} ${type}`)).toEqual(files.map(([, , told]) => told));
  // Each file was made with its own name as content, so this shows that renaming left the content
  // alone.
  expect(await uploads[0]!.text()).toBe('photo.png');

  const kept = await firstValueFrom(replies.getQuickReplyImages({ quickReplyId: replyId, page: 1 }));
  expect(kept.items.map(({ type }) => type)).toEqual(files.map(([, , , kind]) => kind));
  // A type without a known kind makes the upload fail, and the error names that type.
  const unknown = new File(['?'], 'unknown', { type: 'application/octet-stream' });
  const refused = firstValueFrom(replies.addQuickReplayImageMedia({ replyId, file: unknown }));
  await expect(refused).rejects.toThrow('application/octet-stream');
});

test('what is uploaded together goes out in one text, and only once', async () => {
  const { login, service, sent } = await logIn();
  // Both functions are taken off the repository, so they have to work without `this`.
  const { uploadPicture, uploadPictures } = login.get(MediaRepo);
  // The length of 4194305 leaves a remainder of 2 when divided by 3, so the base64 text ends in
  // one "=". If pieces were encoded apart with padding in between, the result would differ from
  // `btoa(text)`.
  const text = 'x'.repeat(2 ** 22 + 1); // too long to be read at once
  const [first, second, book] = ['a', 'b', text].map((content) =>
    localMedia(new File([content], 'file', { type: 'application/pdf' })),
  );
  // The first attempt fails for both files, so neither may count as uploaded and the next attempt
  // has to send both again.
  const refusal = service.on('upsertMedia', refuse('Try again'));
  await expect(firstValueFrom(uploadPictures([first!, second!], 'product'))).rejects.toThrow('Try again');
  refusal();
  const kept = await firstValueFrom(uploadPictures([first!, second!], 'product'));
  // The first item now comes from the kept result and the second is still the local one. Both are
  // known as uploaded, so the same result comes back without a request.
  expect(await firstValueFrom(uploadPictures([kept[0]!, second!], 'product'))).toEqual(kept);
  // Two equal requests are expected, the refused one and its repetition; "YQ==" is "a" and "Yg=="
  // is "b". The text for products names `image/png` whatever the file's type is, unlike the one
  // for `digital_product` below.
  expect(sent('upsertMedia').map(({ base64s }) => base64s)).toEqual(
    Array(2).fill('(data:image/png;base64,YQ==, data:image/png;base64,Yg==)'),
  );
  await firstValueFrom(uploadPicture(book!, 'digital_product'));
  expect(sent('createMedia')).toMatchObject([
    { uploadFor: 'digital_product', base64s: `data:application/pdf;base64,${btoa(text)}` },
  ]);
});

test('a saved quick reply keeps what is not sent', async () => {
  const { login, service } = await logIn();
  const replies = login.get(QuickReplyRepo);
  const row = service.data.quickReplies.rows.find(({ url }) => url)!;
  const { url } = row;
  const input = { name: 'New name', message: 'Tea & cake\n#1 + 2', type: 'default' } as const;
  const attachment: Media = localMedia(await drawPhoto());
  const saved = await firstValueFrom(replies.addQuickReply({ id: String(row.id), input, media: attachment }));
  // The second call passes no media. It must give the same result as the first, so leaving the
  // media out does not remove it.
  const again = await firstValueFrom(replies.addQuickReply({ id: String(row.id), input }));
  expect(again).toEqual(saved);
  expect(again).toMatchObject({ name: 'New name', url, media: { id: String(row.mediaId) } });
  // Without this check a missing id could slip through above, since `String` turns `null` into the
  // text "null".
  expect(row.mediaId).toBeTruthy();
});

test('a poll keeps its options, and its voters have the names that the phone knows', async () => {
  // `known` is declared further down with `let`. The function reads it at each call, so it can be
  // set later, but a lookup before that declaration would throw.
  const { login } = await logIn(({ config }) => {
    config.phone.findContact = async (number) => (number === known ? { name: 'Mum', picture: '' } : null);
  });
  const polls = login.get(PollRepo);
  const find = { ...firstPage, search: 'sunday', filters: noPollFilter };
  const poll = (await firstValueFrom(polls.getPolls(find))).items[0]!;
  const input = { ...poll, name: 'Weekend', options: ['Yes', 'No'] };
  // For a poll that exists the new options are ignored: only the name differs from before. The
  // same input without an id creates a poll that does take them.
  expect(await firstValueFrom(polls.addPoll({ id: poll.id, input }))).toEqual({ ...poll, name: 'Weekend' });
  const added = await firstValueFrom(polls.addPoll({ input }));
  expect(added).toMatchObject({ name: 'Weekend', voteCount: '0', votesOnMobileNumber: '' });
  expect(added.options).toMatchObject([{ label: 'Yes' }, { label: 'No', votes: '0' }]);

  // More than one vote is needed, so that besides the voter who gets a name there are others who
  // must stay as they were.
  const option = poll.options.find(({ votes }) => Number(votes) > 1)!;
  const getVoters = async () =>
    (await firstValueFrom(polls.getPollVoters({ ...firstPage, pollId: poll.id, filters: { option } }))).items;
  // Matches no number during the first reading, so the voters come back under the names that the
  // service has.
  let known = '';
  const [first, ...others] = await getVoters();
  known = first!.voter.mobile.internationalFormat;
  expect(others).toHaveLength(Number(option.votes) - 1);
  // Only the voter whose number the phone knows changes, and only in the name; order and number of
  // the rows stay.
  expect(await getVoters()).toEqual([{ ...first, voter: { ...first!.voter, name: 'Mum' } }, ...others]);
});

// The two zones lie on either side of UTC. A day turned into UTC midnight or back would slip to a
// neighbouring day in one of them.
test.for(['Pacific/Auckland', 'America/Los_Angeles'])('a ticket is due on the same day in %s', async (zone) => {
  // The zone has to be set first, because each `Date` below is built in local time.
  await setZone(zone);
  const { login, service, sent } = await logIn();
  const tickets = login.get(TicketsRepo);
  const [contact] = service.data.contacts.in({ campaignId: 1 });
  const [status] = service.data.ticketStatuses.in({ campaignId: 1 });
  // Months count from 0, so this is 5 March, and the request carries "2031-3-5" without leading
  // zeros.
  const day = new Date(2031, 2, 5);
  const texts = { subject: 'Roses', description: '', priority: '' };
  const input = { ...texts, dueDate: dueDateText(day), contactId: String(contact!.id), statusId: String(status!.id) };
  const ticket = await firstValueFrom(tickets.addTicket({ id: null, input }));
  expect(sent('upsertTicket')).toMatchObject([{ id: null, dueDate: '2031-3-5' }]);
  // The way back has to end at local midnight of the same day.
  expect(dueTime(ticket)).toEqual(day);

  // A `null` start leaves the range open towards the past.
  const dueIn = async (startDate: Date | null, endDate: Date) => {
    const filters = { ...noTicketFilter, startDate, endDate };
    return (await firstValueFrom(tickets.getTickets({ ...firstPage, search: 'roses', filters }))).items;
  };
  const evening = new Date(2031, 2, 5, 23, 59, 59);
  expect(await dueIn(day, evening)).toEqual([ticket]);
  expect(await dueIn(null, evening)).toContainEqual(ticket);
  // The range ends on 4 March at 23:59:59, one second before the due day begins, so the ticket
  // must not be found.
  expect(await dueIn(null, new Date(day.getTime() - 1000))).not.toContainEqual(ticket);
});
