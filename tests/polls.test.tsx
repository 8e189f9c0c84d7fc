/*
 * Drives the pages of polls in a rendered app against a service whose rows the test can read and
 * change. Most tests act as a user does, then compare the screen with the requests that `sent` has
 * recorded. Rows in `service.data` are changed directly where a vote or an edit comes from
 * elsewhere. Handlers given to `service.on` hold back or drop an answer, which fixes the order of
 * presses and answers. The last test goes without pages and calls the repository of a login.
 */
import { firstValueFrom } from 'rxjs';
import { expect, test } from 'vitest';
import { PollDetailPage } from '../src/crm/poll/PollDetailPage.tsx';
import { noPollFilter } from '../src/crm/poll/Poll.ts';
import { PollRepo } from '../src/crm/poll/PollRepo.ts';
import { delay, demo, drop, idOf, idsOf, logIn, openApp, openHome, pressBack, swipe, type Setup } from './openApp.tsx';

async function openPolls() {
  const app = await openHome();
  await app.press('Polls');
  return app;
}

const pollOf = (name: string) => demo.polls.rows.find((poll) => poll.name === name)!;

/** Opens a poll as a notification does: by its id alone. */
async function openPoll({ id }: { id: number }, prepare?: (setup: Setup) => void) {
  // Only the id is handed over, so the page has to load the poll itself. Rows and handlers that
  // `prepare` has changed already count for this first load.
  const app = await openApp({ prepare }, PollDetailPage, { pollId: String(id) });
  return { ...app, openTab: (name: string) => app.screen.getByRole('tab', { name }).click() };
}

test('a poll is made, shared with the message of the service, and its results grow with the votes', async () => {
  const { screen, service, events, says, press, field, choose, sent } = await openPolls();
  await press('Add poll');
  await field('Option 1').fill('Red');
  expect(screen.getByText(/is required/).elements()).toEqual([]);
  await press('Create');
  await says('Enter a name');
  await says('Enter a question');
  await says('Option 2 is required');
  await press('Add option');
  await field('Option 3').fill('Blue');
  // With Red and Blue left there is no Remove button any more, so two options are the least a poll
  // can have.
  await press('Remove Option 2');
  expect(screen.getByRole('button', { name: /^Remove/ }).elements()).toEqual([]);
  await field('Name').fill('Roses');
  await field('Question').fill('Which ones?');
  await press('Create');
  await says('Choose whether contacts may vote more than once');
  expect(sent('upsertPoll')).toEqual([]);
  await choose('Multiple votes', 'Allow');
  await expect.element(screen.getByRole('radio', { name: 'Public' })).toBeChecked();
  await press('Create');

  await press('Share Roses');
  const [roses] = service.data.polls.rows;
  const [red, blue] = roses!.options;
  const link = `https://vote.castova.example/${roses!.id}/${red!.id}`;
  // `link=` has five characters, so `slice(5)` leaves the bare link in its encoded form, with
  // `%3A%2F%2F` for `://`. That is how it stands inside the opened address.
  const message = expect.stringContaining(new URLSearchParams({ link }).toString().slice(5));
  await expect.poll(() => events).toContainEqual(['openUrl', message]);
  const note = 'Choose your answer and send it to us on WhatsApp.';
  const texts = { name: 'Roses', question: 'Which ones?', note, multipleVotes: 'allow' };
  expect(sent('upsertPoll')).toEqual([
    { campaignId: 1, ...texts, options: ['Red', 'Blue'], status: 'active', privacy: 'public' },
  ]);
  const created = expect.objectContaining({ 'Poll Options': 'Red,Blue' });
  expect(events).toContainEqual(['track', 'Poll Created', created]);

  await press(/^Roses.*Public/);
  await expect.poll(() => screen.getByText('0%').elements()).toHaveLength(2);
  const vote = { campaignId: 1, pollId: roses!.id, contactId: idOf(demo.contacts, 'Sana Khan') };
  // Three votes of one contact, two for Red and one for Blue, give 2/3 = 66.67% and 1/3 = 33.33%.
  // They are saved past the app, so the poll is left and opened again to show them.
  for (const { id } of [red!, red!, blue!]) service.data.pollVotes.save({ ...vote, optionId: id });
  await pressBack();
  await press(/^Roses/);
  await says('66.67%');
  await says('33.33%');
});

test('the tabs of a poll stay as they were left, and a swipe over a voter opens the way to a chat', async () => {
  const { screen, events, says, press, field, openTab, sent } = await openPoll(pollOf('Workshop'));
  await says('54.55%');
  // No tab is pressed before Name is filled: this swipe alone has to bring up the form.
  swipe(screen.getByText('54.55%').element());
  await field('Name').fill('Next workshop');
  await openTab('Voters');
  const voter = screen.getByText('Shalini Vaidya');
  await expect.element(voter).toBeVisible();
  // The same gesture over a voter must not change the tab, because the row itself scrolls sideways
  // to its chat button.
  swipe(voter.element());
  await expect.element(screen.getByRole('tab', { name: 'Voters' })).toHaveAttribute('aria-selected', 'true');
  const chat = screen.getByRole('button', { name: 'WhatsApp Shalini Vaidya' });
  await expect.element(chat).not.toBeInViewport();
  chat.element().parentElement!.scrollLeft = 1000;
  await expect.element(chat).toBeInViewport({ ratio: 1 });
  await press('WhatsApp Shalini Vaidya');
  await expect.poll(() => events).toContainEqual(['openUrl', expect.stringMatching(/^whatsapp:.*&phone=\+91\d+$/)]);
  // Counted before going back through the tabs: the poll must not be loaded again on the way, and
  // the unsaved name must still be there.
  const asked = sent('poll').length;
  await openTab('Results');
  await says('54.55%');
  await openTab('Edit');
  await expect.element(field('Name')).toHaveValue('Next workshop');
  expect(sent('poll')).toHaveLength(asked);
});

test('voters are narrowed to an option, and exported even before they are there', async () => {
  const workshop = pollOf('Workshop');
  const chosen = { pollId: workshop.id, optionId: workshop.options.at(-1)!.id };
  const { screen, service, events, says, press, openTab, choose, sent } = await openPoll(workshop, ({ service }) => {
    const [first] = service.data.pollVotes.rows.filter(({ pollId }) => pollId === workshop.id);
    // Without an id the row is added instead of replacing the first vote. The list has an entry
    // for each vote, not for each person, so the name appears twice.
    service.data.pollVotes.save({ ...first!, ...chosen, id: undefined }); // a second vote of the same person
    service.data.contacts.find({ id: first!.contactId, campaignId: 1 }).name = 'Asha Twice';
  });
  await openTab('Voters');
  await expect.poll(() => screen.getByText('Asha Twice').elements()).toHaveLength(2);
  await press('Filter');
  await choose('Options', 'Bonsai');
  // Leaving the filter without Apply drops the choice of Bonsai, so there is still only the first
  // request.
  await pressBack();
  expect(sent('pollVotes')).toHaveLength(1);
  const late = Promise.withResolvers<void>();
  // Held back until the file has been asked for: the export must take its option from the filter,
  // not from voters that have arrived.
  service.on('pollVotes', delay(late.promise));
  await press('Filter');
  await choose('Options', 'Balcony vegetables');
  await press('Apply');
  await expect.poll(() => sent('pollVotes').at(-1)).toMatchObject({ ...chosen, page: 1 });
  await press('Export');
  await press('Generate file');
  await says('Request sent');
  expect(sent('pollVotersExport')).toEqual([{ campaignId: 1, ...chosen }]);
  const report = expect.objectContaining({ 'Report Type': 'Poll Voter Export' });
  expect(events).toContainEqual(['track', 'Export Report', report]);
  await press('Close');
  late.resolve();
  await expect.poll(() => screen.getByText(/^Voted for/).elements()).toHaveLength(4);
  await press('Filter');
  await press('Reset');
  await expect.poll(() => screen.getByText(/^Voted for/).elements()).toHaveLength(12);
});

test('a poll that could not be loaded has no form, and one that was is saved as it is', async () => {
  // Filled in by `prepare`, where the service is first at hand; calling it lets requests for the
  // poll through again.
  let reconnect = () => {};
  const { id, question } = pollOf('Sunday opening');
  const { screen, service, press, field, confirm, openTab, sent } = await openPoll({ id }, ({ service }) => {
    reconnect = service.on('poll', drop());
    const poll = service.data.polls.find({ campaignId: 1, id });
    // None of this is touched in the form, so it must be sent back as it is, the empty note too.
    // The option without a label must not hold up the save.
    Object.assign(poll, { note: '', multipleVotes: 'override', status: 'inactive' });
    poll.options[1]!.label = '';
  });
  await openTab('Edit');
  await expect.element(screen.getByRole('alert')).toBeVisible();
  expect(screen.getByRole('button', { name: 'Save' }).elements()).toEqual([]);
  reconnect();
  await press('Try again');
  await field('Name').fill('');
  await press('Save');
  await expect.element(screen.getByText('Enter a name')).toBeVisible();
  await field('Name').fill('Sundays');
  await press('Save');
  const kept = { note: '', multipleVotes: 'override', status: 'inactive', privacy: 'public' };
  await expect.poll(() => sent('upsertPoll')).toEqual([{ campaignId: 1, id, name: 'Sundays', question, ...kept }]);
  await press('Delete');
  await confirm('Delete');
  await expect.poll(() => idsOf(service.data.polls)).not.toContain(id);
});

test('"All" is a choice of the filter, too, and archived polls are found when there are no others', async () => {
  const { screen, service, says, press, choose, sent } = await openPolls();
  await press('Filter');
  await choose('Status', 'All');
  await choose('Privacy', 'Private');
  await choose('Multiple votes', 'Override');
  await press('Apply');
  const chosen = { archived: false, status: '', privacy: 'private', multipleVotes: 'override' };
  await expect.poll(() => sent('polls').at(-1)).toMatchObject(chosen);
  await press('Filter');
  await expect.element(screen.getByRole('combobox', { name: 'Status' })).toHaveTextContent('All');
  await press('Reset');
  await expect.poll(() => sent('polls').at(-1)).toMatchObject({ status: '', privacy: '', multipleVotes: '' });

  // The last row is the archived Old logo. The list counts as empty without it, but the filter
  // must still be offered, as the poll is reached through it.
  service.data.polls.rows = service.data.polls.rows.slice(-1);
  await pressBack();
  await press('Polls');
  await says("You haven't added any polls.");
  await press('Filter');
  await screen.getByRole('switch').click();
  await press('Apply');
  await press(/^Old logo/);
  await screen.getByRole('tab', { name: 'Edit' }).click();
  await press('Unarchive');
  await press('Unarchive');
  await says(/^No results/);
});

test('a poll keeps its options, and its voters have the names that the phone knows', async () => {
  const { login } = await logIn(({ config }) => {
    // Reads `known` when called, not when defined. A call before the declaration further down is
    // reached would end in a ReferenceError, so voters may be loaded only after it.
    config.phone.findContact = async (number) => (number === known ? { name: 'Mum', picture: '' } : null);
  });
  const polls = login.get(PollRepo);
  const firstPage = { page: 1, perPage: 15, search: '' };
  const find = { ...firstPage, search: 'sunday', filters: noPollFilter };
  const poll = (await firstValueFrom(polls.getPolls(find))).items[0]!;
  const input = { ...poll, name: 'Weekend', options: ['Yes', 'No'] };
  // Yes and No are passed but have no effect on a poll that has an id: the answer keeps the old
  // options and differs just in the name.
  expect(await firstValueFrom(polls.addPoll({ id: poll.id, input }))).toEqual({ ...poll, name: 'Weekend' });
  const added = await firstValueFrom(polls.addPoll({ input }));
  expect(added).toMatchObject({ name: 'Weekend', voteCount: '0', votesOnMobileNumber: '' });
  expect(added.options).toMatchObject([{ label: 'Yes' }, { label: 'No', votes: '0' }]);

  // Counts are text, hence `Number`. More than one vote is needed so that somebody is left whose
  // name must not change; all of them have to fit into the 15 of the first page.
  const option = poll.options.find(({ votes }) => Number(votes) > 1)!;
  const getVoters = async () =>
    (await firstValueFrom(polls.getPollVoters({ ...firstPage, pollId: poll.id, filters: { option } }))).items;
  // Matches no number during the first load, which gives the names to compare with. Then it
  // becomes the number of the first voter, and only that name may turn into Mum.
  let known = '';
  const [first, ...others] = await getVoters();
  known = first!.voter.mobile.internationalFormat;
  expect(others).toHaveLength(Number(option.votes) - 1);
  expect(await getVoters()).toEqual([{ ...first, voter: { ...first!.voter, name: 'Mum' } }, ...others]);
});
