/*
 * Tests tickets and their statuses from the list to the requests that the service receives. Most
 * tests go through openTickets, which fixes the time and, if wanted, replaces the stored tickets
 * by ones due on given days; openBulkSheet builds on it for changes to many tickets at once. Time
 * zones matter throughout: strings with a time but no offset are read as local time, so a test
 * that sets a zone does it before it makes its dates. The last test leaves out the screen and asks
 * TicketsRepo directly.
 */
import { firstValueFrom } from 'rxjs';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { dueDateText, dueTime, noTicketFilter } from '../src/crm/tickets/Tickets.ts';
import { TicketsRepo } from '../src/crm/tickets/TicketsRepo.ts';
import { delay, demo, drop, idOf, idsOf, logIn, openHome, outwait, pressBack, refuse, type Setup } from './openApp.tsx';
import { setZone } from './setZone.ts';

/** Opens the list from the home page at a time, when tickets are due on these days, or those of the demo. */
async function openTickets({
  now = new Date(),
  days,
  user,
}: { now?: Date; days?: (string | null)[]; user?: string } = {}) {
  // The app reads the time through this object at each call of config.now, so a test can move the
  // time later by assigning clock.now.
  const clock = { now };
  const prepare = ({ service, config }: Setup) => {
    config.now = () => clock.now;
    const { tickets } = service.data;
    const [example] = tickets.in({ campaignId: 1 });
    // Each day gives a copy of the first ticket of campaign 1, with ids counting from 1 in the
    // order of the days. An empty array leaves no tickets at all, null makes a ticket without a
    // due date, and leaving out days keeps the demo's.
    if (days) tickets.rows = days.map((dueDate, index) => ({ ...example!, id: index + 1, dueDate }));
  };
  const app = await openHome(prepare, user);
  await app.press('Tickets');
  return { ...app, clock };
}

const zones = ['Pacific/Auckland', 'Asia/Kolkata', 'America/Los_Angeles'];

test.each(zones)('in %s a day without a time is due as a whole', async (zone) => {
  // The zone comes first, because '2027-03-10T09:00' below means nine o'clock in whatever zone is
  // set when it is parsed.
  await setZone(zone);
  const days = ['2027-03-08', '2027-03-09', '2027-03-10', '2027-03-11', '2027-03-20', '2027-03-10T12:00:00', null];
  const { screen } = await openTickets({ now: new Date('2027-03-10T09:00'), days });
  const rows = screen.getByRole('listitem');
  await expect.poll(() => rows.elements()).toHaveLength(7);
  // A row's text runs together, with an earlier time that ends in 'ago' or 'now' before the due
  // date. The first such word is matched and the rest of the text is taken, so a ticket without a
  // due date gives an empty string.
  const due = rows.elements().map((row) => /(?:ago|now)(.*)$/.exec(row.textContent)![1]);
  // At 09:00 on the 10th, that day itself still has 15 hours to run, while the ticket with a time
  // is due at 12:00, in 3 hours. The other days count as whole days. In Los Angeles the clocks go
  // forward on the 14th, and the 20th must still be 10 days away.
  expect(due).toEqual(['2 days ago', 'a day ago', 'in 15 hours', 'in a day', 'in 10 days', 'in 3 hours', '']);
});

test('what is said of times is true again when the user comes back', async () => {
  const { screen, clock } = await openTickets({ now: new Date('2027-03-10T09:00'), days: ['2027-03-10T12:00:00'] });
  await expect.element(screen.getByText('in 3 hours')).toBeVisible();
  // Moving the clock alone tells the page nothing; the event below stands for the user's return.
  // From noon on the 10th to noon on the 12th are exactly 2 days.
  clock.now = new Date('2027-03-12T12:00');
  document.dispatchEvent(new Event('visibilitychange'));
  await expect.element(screen.getByText('2 days ago').last()).toBeVisible();
  await expect.element(screen.getByText('in 3 hours')).not.toBeInTheDocument();
});

/**
 * Seconds since 1970, the unit of the start and end filters. The time must be written without an
 * offset to count as local.
 */
const secondsOf = (time: string) => new Date(time).getTime() / 1000;

test('a ticket is made for a contact, keeps its blanks, and goes back as it came where nothing was changed', async () => {
  await setZone('America/Los_Angeles');
  const { screen, service, events, says, press, field, choose, confirm, sent } = await openTickets({
    now: new Date('2027-03-10T09:00'),
    days: [],
  });
  await press('+ Add ticket');
  await press('Create');
  // One press of Create on the empty form brings up all four messages together.
  for (const message of ['Choose a contact', 'Enter a subject', 'Enter a description', 'Choose a status'])
    await says(message);
  await field('Contact').fill('san');
  await press(/^Sana Khan/);
  await field('Subject').fill(' Roses ');
  await field('Description').fill('They are late.');
  await choose('Status', 'In progress');
  await press('High');
  await press('High'); // a chosen priority stays
  const day = field('Due date (optional)');
  // The range runs from today to the same day next year. Once a day is chosen, the upper end moves
  // to a year after that day, as 2028-01-01 gives 2029-01-01 below.
  await expect.element(day).toHaveAttribute('min', '2027-03-10');
  await expect.element(day).toHaveAttribute('max', '2028-03-10');
  await day.fill('2028-01-01');
  await expect.element(day).toHaveAttribute('max', '2029-01-01');
  await press('Create');
  await expect.element(screen.getByRole('heading', { name: 'Tickets' })).toBeVisible();
  await says('In progress');
  // Returning to the list after creating a ticket has not asked for a single ticket.
  expect(sent('ticket')).toEqual([]);
  const texts = { subject: ' Roses ', description: 'They are late.', priority: 'high' };
  // The list began empty, so the first row of the campaign is the ticket just made.
  const { id } = service.data.tickets.in({ campaignId: 1 })[0]!;
  const [contactId, statusId] = [idOf(demo.contacts, 'Sana Khan'), idOf(demo.ticketStatuses, 'In progress')];
  const ids = { campaignId: 1, contactId, statusId };
  await press(/Roses.*They are late/);
  await field('Description').fill('They came.');
  await press('Save');
  // The new ticket sends its day as the form writes it, without leading zeros. The update sends
  // the date in the form the service gave, '2028-01-01', because the field was not touched; only
  // the description differs. The blanks around the subject survive both ways.
  await expect
    .poll(() => sent('upsertTicket'))
    .toEqual([
      { ...ids, id: null, ...texts, dueDate: '2028-1-1' },
      { ...ids, id, ...texts, description: 'They came.', dueDate: '2028-01-01' },
    ]);
  await press(/Roses/);
  await press('Delete');
  await confirm('Delete');
  await says('+ Add ticket');
  const told = { 'Ticket Subject': ' Roses ', 'Ticket Id': String(id) };
  // Among the recorded events only arrays whose second entry starts with 'Ticket' count. The
  // update gives the contact as digits, the deletion as a name.
  expect(events.filter((event) => Array.isArray(event) && String(event[1]).startsWith('Ticket'))).toMatchObject([
    ['track', 'Ticket Created', { ...told, 'Ticket Due Date': '2028-01-01', 'Ticket Status': 'In progress' }],
    ['track', 'Ticket Updated', { ...told, 'Ticket Contact': expect.stringMatching(/^\d+$/) }],
    ['track', 'Ticket Deleted', { ...told, 'Ticket Contact': 'Sana Khan' }],
  ]);
});

test('a ticket without a priority has no flag, and one without a status says so before it is saved', async () => {
  const { screen, service, press, says, choose, sent } = await openTickets({ days: [null, null] });
  const [first, second] = service.data.tickets.in({ campaignId: 1 });
  // The list is already open when the rows are changed, so the test leaves it and opens it again
  // to have them loaded.
  Object.assign(first!, { subject: 'Bare', priority: null, statusId: null });
  Object.assign(second!, { subject: 'Blank', priority: '' });
  await press('Back');
  await press('Tickets');
  await says('Bare');
  const flags = screen
    .getByRole('listitem')
    .elements()
    .map((row) => !!row.querySelector('[role=img] > svg'));
  // null and an empty text are not the same here: only the ticket whose priority is null goes
  // without a flag.
  expect(flags).toEqual([false, true]);
  await press(/Bare/);
  // The message is there as soon as the ticket is opened, before Save has been pressed.
  await says('Choose a status');
  await choose('Status', 'Solved');
  await press('Save');
  // The missing priority must go back as null and not turn into an empty text.
  await expect.poll(() => sent('upsertTicket')).toMatchObject([{ priority: null }]);
});

test('a link that starts the application shows its ticket, which keeps its contact, but no form before it is there', async () => {
  // Filled in by prepare, which runs inside openHome; until then there is no failure to end.
  let reconnect = () => {};
  const { id } = demo.tickets.rows.find(({ subject }) => subject === 'Olive tree arrived broken')!;
  const prepare = ({ service, config }: Setup) => {
    const link = `https://app.castova.example/shop/tickets/open/${id}`;
    // The handler is called with the link at the moment it is registered, as when the link itself
    // has started the app.
    config.phone = { ...config.phone, onLink: (handler) => handler(link) };
    reconnect = service.on('ticket', drop());
    service.data.tickets.find({ campaignId: 1, id }).dueDate = '2020-05-07T10:00:00';
  };
  const { screen, press, field, sent } = await openHome(prepare);
  await expect.element(screen.getByRole('alert')).toBeVisible();
  // The alert is awaited first, so this looks at the page after the load has failed and not while
  // it is still under way.
  expect(screen.getByRole('button', { name: 'Save' }).elements()).toEqual([]);
  reconnect();
  await press('Try again');
  await expect.element(field('Subject')).toHaveValue('Olive tree arrived broken');
  await expect.element(screen.getByText('Shalini Vaidya')).toBeVisible();
  expect(screen.getByRole('button', { name: /^Edit/ }).elements()).toEqual([]);
  await press('Save');
  // The due date lies years in the past and has a time of day, and still has to be sent back
  // exactly as it was stored.
  const kept = { id, priority: 'urgent', dueDate: '2020-05-07T10:00:00' };
  await expect.poll(() => sent('upsertTicket')).toMatchObject([kept]);
});

test('tickets are found by text, priority, status and due date; only what is applied counts', async () => {
  const { screen, clock, press, field, choose, sent } = await openTickets({ now: new Date('2027-03-10T09:00') });
  // Drops the fields that belong to paging and search, so that a request without filters is left
  // as an empty object.
  const isFilter = ([name]: [string, unknown]) => !['campaignId', 'page', 'perPage', 'search'].includes(name);
  const filters = () => sent('tickets').map((request) => Object.fromEntries(Object.entries(request).filter(isFilter)));
  const asked = () => filters().at(-1);
  // Applies a period, then resets it, and waits until the latest request has no filters. The
  // request before that one is the one with the period, hence at(-2). Each call leaves the list
  // unfiltered for the next.
  const periodOf = async (start: string, end = '') => {
    await press('Filter');
    if (start) await field('Start date').fill(start);
    if (end) await field('End date').fill(end);
    await press('Apply');
    await press('Filter');
    await press('Reset');
    await expect.poll(asked).toEqual({});
    return filters().at(-2);
  };
  const duration = (start: number, end: string) => ({ start, end: secondsOf(end), preset: 'custom' });
  // With only a start in the past, the period ends now, at 09:00. A start still to come would lie
  // after that, so 1 April ends with its own last second instead. With only an end, the period
  // starts at 0.
  expect(await periodOf('2027-03-01')).toEqual(duration(secondsOf('2027-03-01T00:00'), '2027-03-10T09:00'));
  expect(await periodOf('2027-04-01')).toEqual(duration(secondsOf('2027-04-01T00:00'), '2027-04-01T23:59:59'));
  expect(await periodOf('', '2027-04-01')).toEqual(duration(0, '2027-04-01T23:59:59'));

  await press('Filter');
  await press('Urgent');
  await choose('Status', 'New');
  await press('Apply');
  const chosen = { priority: 'urgent', status: idOf(demo.ticketStatuses, 'New') };
  await expect.poll(asked).toEqual(chosen);
  await press('Filter');
  // Low is pressed but left with Back instead of Apply, so the requests that follow must still ask
  // for urgent.
  await press('Low');
  await pressBack();
  // The clock moves on an hour before the list is loaded again, which must not add anything to the
  // filters.
  clock.now = new Date('2027-03-10T10:00');
  await press(/^S.*Olive tree/);
  await press('Save');
  await expect.element(screen.getByRole('heading', { name: 'Tickets' })).toBeVisible();
  expect(asked()).toEqual(chosen);
  await press('Search');
  await screen.getByRole('searchbox').fill('leaves');
  await expect.element(screen.getByText('Leaves turn yellow')).toBeVisible();
  expect(sent('tickets').at(-1)).toMatchObject({ search: 'leaves' });
  // Searching drops the filters that were applied, and the Filter button no longer shows as
  // pressed.
  expect(asked()).toEqual({});
  await expect.element(screen.getByRole('button', { name: 'Filter' })).toHaveAttribute('aria-pressed', 'false');
});

/** Ticks all tickets of two pages and opens the sheet that changes them. */
async function openBulkSheet(user?: string) {
  const app = await openTickets({ user });
  const { screen, press, pressInMenu, sent } = app;
  await expect.element(screen.getByText('Olive tree arrived broken')).toBeVisible();
  const scroller = screen.getByRole('list').element().parentElement!;
  // Far more than the list's height; the browser stops at the end, which makes the list ask for
  // its second page.
  scroller.scrollTop = 10_000;
  await expect.poll(() => sent('tickets')).toHaveLength(2);
  // Both pages have to be answered before everything is ticked, or 'Select all' would reach only
  // the first one.
  await app.answered();
  scroller.scrollTop = 0;
  // Handed to the caller as well, because the tickets have to be ticked again after a change has
  // gone through.
  const select = async () => {
    await pressInMenu('Select tickets');
    await press('Select all');
    await press('Bulk actions');
  };
  await select();
  return { ...app, select };
}

test('ticked tickets of several pages are changed together, and a refusal takes nothing away', async () => {
  const { screen, service, says, press, choose, select, sent } = await openBulkSheet();
  await press('High');
  await choose('Status', 'Solved');
  // Choosing a status releases the priority pressed before it: one update changes either the one
  // or the other.
  await expect.element(screen.getByRole('button', { name: 'High', pressed: false })).toBeVisible();
  const end = service.on('updateTicketStatusBatch', refuse('Not today'));
  await press('Update');
  await says('Error: Not today');
  await expect.element(screen.getByRole('combobox', { name: 'Status' })).toHaveTextContent('Solved');
  end();
  await press('Update');
  await expect.element(screen.getByRole('heading', { name: 'Tickets' })).toBeVisible();
  // The same request goes out twice, so the refusal has cost neither the ticks nor the chosen
  // status. The two pages hold 30 tickets.
  const [first, second] = sent('updateTicketStatusBatch');
  expect(second).toEqual(first);
  expect(second).toMatchObject({
    statusId: idOf(demo.ticketStatuses, 'Solved'),
    ids: idsOf(demo.tickets).slice(0, 30),
  });
  expect(sent('updateTicketPriorityBatch')).toEqual([]);
  await select();
  // The sheet remembers the last choice when it is opened again. Pressing Urgent then switches the
  // change from the status to the priority.
  await expect.element(screen.getByRole('combobox', { name: 'Status' })).toHaveTextContent('Solved');
  await press('Urgent');
  await press('Update');
  await expect.poll(() => sent('updateTicketPriorityBatch')).toMatchObject([{ priority: 'urgent' }]);
});

test('the late outcome of one change does not end the next one', async () => {
  const { screen, service, press, sent } = await openBulkSheet();
  const sheet = screen.getByRole('dialog');
  const late = Promise.withResolvers<void>();
  // The answer is held back until late is resolved, so the test decides when the first change
  // ends.
  service.on('updateTicketPriorityBatch', delay(late.promise));
  await press('Low');
  await outwait(async () => {
    await press('Update');
    // While the update is under way, Back does not close the sheet; the Close button does.
    await pressBack();
    await expect.element(sheet).toBeVisible();
  });
  await press('Close');
  await expect.element(sheet).not.toBeInTheDocument();
  // The sheet opens again without new ticks, so closing it early has kept the selection.
  await press('Bulk actions');
  // Counted before the answer is let through, so that exactly one further request can be put down
  // to it. The sheet opened meanwhile must stay, although the outcome of the first change has
  // arrived.
  const asked = sent('tickets').length;
  late.resolve();
  await expect.poll(() => sent('tickets')).toHaveLength(asked + 1); // the list shows what has changed
  await expect.element(sheet).toBeVisible();
});

test('who may only look finds and opens everything, and changes nothing', async () => {
  const { service, says, press, field } = await openBulkSheet('sam@castova.example');
  // Each refusal has to be dismissed with OK before the test can go on to the next control.
  const expectDenied = async () => {
    await says(/^Your role doesn't allow this/);
    await press('OK');
  };
  await press('High');
  await press('Update');
  await expectDenied();
  await press('Close');
  await press('Back');
  await press('Add ticket');
  await expectDenied();
  await press(/Olive tree/);
  await field('Subject').fill('Changed');
  await press('Save');
  await expectDenied();
  await press('Delete');
  await expectDenied();
  // The pattern matches the start of the operation's name, so it covers the batch updates and the
  // statuses as well as single tickets.
  expect(service.received.filter(({ operation }) => /^(upsert|delete|update)Ticket/.test(operation))).toEqual([]);
});

test('a status has its new name and colour everywhere, and a question of its own before it is deleted', async () => {
  const { screen, service, press, field, confirm, says, sent } = await openTickets();
  await pressBack();
  await press('Ticket status');
  await press('Edit New');
  // The blanks around the name are not shown in the list afterwards, unlike those of a ticket's
  // subject.
  await field('Name').fill(' Fresh ');
  await screen.getByRole('radio', { name: 'pink' }).click();
  await press('Save');
  await says('Fresh');
  const pink = { backgroundColor: 'rgb(233, 30, 99)' };
  // The colour is on the first span of the row that contains the text.
  const dot = (text: string) => screen.getByText(text).element().closest('.list-row')!.querySelector('span');
  expect(dot('Fresh')).toHaveStyle(pink);
  await pressBack();
  await press('Tickets');
  await expect.element(screen.getByText('Fresh').nth(0)).toHaveStyle({ color: 'rgb(233, 30, 99)' });
  // The filter and the form for a new ticket each have a Status field, and both must offer the new
  // name with its colour. Back leaves each one before the next is opened.
  for (const open of [() => press('Filter'), () => press('Add ticket')]) {
    await open();
    await screen.getByRole('combobox', { name: 'Status' }).click();
    const option = page.getByRole('option', { name: 'Fresh' });
    await expect.element(option).toBeVisible();
    expect(option.element().querySelector('span span')).toHaveStyle(pink);
    await option.click();
    await pressBack();
  }
  await pressBack();

  await press('Ticket status');
  await press('Edit Duplicate');
  await press('Delete');
  // The whole text of the dialog, run together: a title, the name of the status and two buttons,
  // with no further sentence.
  await expect.element(screen.getByRole('dialog')).toHaveTextContent('DeleteDuplicateCancelDelete');
  await confirm('Delete');
  await expect.element(screen.getByText('Duplicate')).not.toBeInTheDocument();
  expect(sent('deleteTicketStatus')).toEqual([{ campaignId: 1, id: idOf(demo.ticketStatuses, 'Duplicate') }]);
  // Empties the statuses of campaign 1 in the service, so the page has to be left and opened again
  // to show the empty list.
  service.data.ticketStatuses.wipe(1);
  await pressBack();
  await press('Ticket status');
  await says('No ticket statuses found.');
  await press('Add ticket status');
  await says('Add ticket status');
});

// One zone is ahead of UTC and the other behind it, so a day that took a detour through UTC would
// shift in at least one of them.
test.for(['Pacific/Auckland', 'America/Los_Angeles'])('a ticket is due on the same day in %s', async (zone) => {
  await setZone(zone);
  const { login, service, sent } = await logIn();
  const tickets = login.get(TicketsRepo);
  const [contact] = service.data.contacts.in({ campaignId: 1 });
  const [status] = service.data.ticketStatuses.in({ campaignId: 1 });
  // Months count from 0, so this is local midnight on 5 March. It is sent as '2031-3-5', and
  // dueTime must lead back to the very same moment.
  const day = new Date(2031, 2, 5);
  const texts = { subject: 'Roses', description: '', priority: '' };
  const input = { ...texts, dueDate: dueDateText(day), contactId: String(contact!.id), statusId: String(status!.id) };
  const ticket = await firstValueFrom(tickets.addTicket({ id: null, input }));
  expect(sent('upsertTicket')).toMatchObject([{ id: null, dueDate: '2031-3-5' }]);
  expect(dueTime(ticket)).toEqual(day);

  const dueIn = async (startDate: Date | null, endDate: Date) => {
    const filters = { ...noTicketFilter, startDate, endDate };
    return (await firstValueFrom(tickets.getTickets({ page: 1, perPage: 15, search: 'roses', filters }))).items;
  };
  const evening = new Date(2031, 2, 5, 23, 59, 59);
  // The start counts as inside: the ticket is due at the first moment of the period. Without a
  // start other tickets may match as well, so the next checks only ask whether this one is among
  // them. An end one second before midnight falls on 4 March and leaves it out.
  expect(await dueIn(day, evening)).toEqual([ticket]);
  expect(await dueIn(null, evening)).toContainEqual(ticket);
  expect(await dueIn(null, new Date(day.getTime() - 1000))).not.toContainEqual(ticket);
});
