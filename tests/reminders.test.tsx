/*
 * Runs the reminder list and its form in a browser, against the service that the helpers of
 * openApp.tsx provide. Most tests come in through openReminders, which sets the clock and the
 * stored rows before the list is opened, and the last one opens the form directly. They then work
 * the page as a user would and compare two sides: what is shown, in local time, and what was sent,
 * in seconds since 1970. A test that depends on a time zone has to set it before it builds a date,
 * because dates written without an offset are read in the current zone.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { AddReminderPage } from '../src/crm/reminder/AddReminderPage.tsx';
import { demo, drop, idOf, openApp, openHome, pressBack, type Setup } from './openApp.tsx';
import { setZone } from './setZone.ts';

/**
 * Date reads a text with Z as UTC and a date with a time but no offset as local time, so both
 * kinds can be passed. The result is a string because remindAt is stored and sent as one:
 * 2027-03-14T08:00Z becomes '1805011200'.
 */
const secondsOf = (time: string) => String(new Date(time).getTime() / 1000);

/** Opens the list from the home page at a time, when there are reminders for these moments, or those of the demo. */
async function openReminders({ now = new Date(), moments }: { now?: Date; moments?: string[] } = {}) {
  // The page reads the time through this object at each call of config.now, so a test that assigns
  // clock.now later moves the time for a page that is already open.
  const clock = { now };
  const app = await openHome();
  const { service, config, press } = app;
  config.now = () => clock.now;
  const { reminders } = service.data;
  // The first demo row serves as the pattern for the others, so it is taken before the rows are
  // replaced.
  const [example] = reminders.rows;
  // Leaving moments out keeps the demo rows, while an empty array empties the list. The ids count
  // from 1 in the order of the moments, which lets a test tell by the id which reminder was sent.
  if (moments)
    reminders.rows = moments.map((moment, index) => ({ ...example!, id: index + 1, remindAt: secondsOf(moment) }));
  await press('Reminders');
  return { ...app, clock };
}

/**
 * Each row holds the zone, the time typed for 14 March 2027, the same moment in UTC, how the list
 * shows it, and how the tracked event tells it. New York changes to summer time at two that night,
 * so 00:05 is still five hours behind UTC and gives 05:05Z. Auckland is thirteen hours ahead, so
 * its noon falls on 13 March in UTC.
 */
const zones = [
  ['Asia/Kolkata', '13:30', '2027-03-14T08:00Z', '14/03/2027 01:30 PM', '14/03/2027 08:00 AM'],
  ['America/New_York', '00:05', '2027-03-14T05:05Z', '14/03/2027 12:05 AM', '14/03/2027 05:05 AM'],
  ['Pacific/Auckland', '12:00', '2027-03-13T23:00Z', '14/03/2027 12:00 PM', '13/03/2027 11:00 PM'],
] as const;

test.each(zones)('in %s, a reminder for %s is kept for that moment', async (zone, time, moment, shown, inUtc) => {
  await setZone(zone);
  // This has no offset and is therefore ten o'clock in the zone of the row, which is why the zone
  // is set first.
  const now = new Date('2027-03-01T10:00');
  const { screen, press, field, type, sent, events } = await openReminders({ now, moments: [] });
  await press('+ Add reminder');
  await type('Contact', 'san');
  await press(/^Sana Khan/);
  await type('Title', ' Call back ');
  await type('Description', 'About the roses');
  await type('Date', '2027-03-14');
  await type('Time', time);
  await press('Create');
  await expect.element(screen.getByText(shown)).toBeVisible();
  // The spaces around the title are expected to be sent and stored as they were typed.
  const saved = { title: ' Call back ', description: 'About the roses', remindAt: secondsOf(moment) };
  expect(sent('upsertReminder')).toEqual([
    { ...saved, campaignId: 1, id: null, contactId: idOf(demo.contacts, 'Sana Khan') },
  ]);
  // Creating a reminder and returning to the list must not ask for a single reminder.
  expect(sent('reminder')).toEqual([]);
  const told = expect.objectContaining({ reminder_id: expect.any(Number), remindAt: inUtc });
  expect(events).toContainEqual(['track', 'Reminder Created', told]);
  // Opening the saved reminder again checks the way back, from the stored seconds to the time in
  // the field.
  await press(/Call back.*About the roses/);
  await expect.element(field('Time')).toHaveValue(time);
});

test('a name that was only typed is no contact, and a moment that has passed meanwhile is none to save', async () => {
  const { screen, service, clock, press, type, sent } = await openReminders({ now: new Date('2027-03-01T10:00') });
  await press('Add reminder');
  await type('Title', 'Call back');
  await type('Description', 'About the roses');
  await type('Time', '10:30'); // today
  // The name is complete and right, but no found contact is pressed, so the form has no id that it
  // could send.
  await type('Contact', 'Sana Khan');
  await press('Create');
  await expect.element(screen.getByText('Choose a contact')).toBeVisible();
  // While the contacts cannot be reached, the search shows an alert with a way to try again.
  // Calling reconnect first is what lets that second attempt succeed.
  const reconnect = service.on('contacts', drop());
  await type('Contact', 'Sana');
  await expect.element(screen.getByRole('alert')).toBeVisible();
  reconnect();
  await press('Try again');
  await press(/^Sana Khan/);
  // The chosen 10:30 was still ahead when it was typed and is one minute past now. The form
  // therefore has to compare with the clock at the moment of saving.
  clock.now = new Date('2027-03-01T10:31');
  await press('Create');
  await expect.element(screen.getByText('Choose a time in the future')).toBeVisible();
  // Neither of the two refused attempts may have reached the service.
  expect(sent('upsertReminder')).toEqual([]);
  // Only the day is changed, so the 10:30 typed earlier has to survive the refusal.
  await type('Date', '2027-03-02');
  await press('Create');
  await expect.poll(() => sent('upsertReminder')).toMatchObject([{ remindAt: secondsOf('2027-03-02T10:30') }]);
});

test('found contacts stay without the keyboard, show again when their field is entered again, and another can be chosen in peace', async () => {
  const { screen, press, field, type, button } = await openReminders();
  await press('Add reminder');
  await type('Contact', 'Khan ');
  // Enter takes the focus from the field, which puts the keyboard of a phone away, but the found
  // contacts have to stay so that one can be pressed.
  await userEvent.keyboard('{Enter}');
  await expect.element(field('Contact')).not.toHaveFocus();
  await expect.element(button(/^Sana Khan/)).toBeVisible();
  await type('Title', 'Call back');
  await expect.element(button(/^Sana Khan/)).not.toBeInTheDocument();
  await field('Contact').click();
  await press(/^Sana Khan/);
  await press('Edit Sana Khan');
  await expect.element(field('Contact')).toBeVisible();
  // Removing the chosen contact leaves the field empty, yet the message has to wait until Create
  // is pressed.
  expect(screen.getByText('Choose a contact').elements()).toEqual([]);
  await press('Create');
  await expect.element(screen.getByText('Choose a contact')).toBeVisible();
});

test('after the day the time is chosen, and where its picker stays closed, the time is marked as missing', async () => {
  const { screen, press, field } = await openReminders();
  await press('Add reminder');
  // The spy stands on the prototype that the inputs of the page share, so it sees a call on
  // whichever field and has to be removed after the test.
  const showPicker = vi.spyOn(HTMLInputElement.prototype, 'showPicker');
  onTestFinished(() => showPicker.mockRestore());
  await field('Date').fill('2030-03-14');
  // The contexts are the elements on which showPicker was called. Exactly one is expected, the
  // time field, so filling in the day must not open the picker of the day again.
  expect(showPicker.mock.contexts).toEqual([field('Time').element()]);
  await expect.element(field('Time')).toBeInvalid();
  await expect.element(screen.getByText('Choose a time')).toBeVisible();
  await field('Time').fill('13:30');
  await expect.element(field('Time')).toBeValid();
  // Filling in the time must not have changed the day that was chosen before it.
  await expect.element(field('Date')).toHaveValue('2030-03-14');
});

test('an overdue reminder is moved to another day, from today on, or to another time of its day', async () => {
  const now = new Date('2027-03-10T10:00');
  // At ten o'clock on 10 March the first of these is overdue and the second still lies ahead.
  const moments = ['2027-03-08T15:45', '2027-03-12T09:00'];
  const { screen, press, field, type, sent } = await openReminders({ now, moments });
  await press(/08\/03\/2027/);
  const day = field('Date');
  await expect.element(day).toHaveAttribute('min', '2027-03-10');
  // An overdue reminder can be opened without a complaint, which comes only when it is saved
  // unchanged.
  expect(screen.getByText('Choose a time in the future').elements()).toEqual([]);
  await press('Save');
  await expect.element(screen.getByText('Choose a time in the future')).toBeVisible();
  // The reminder keeps its 15:45, which on 10 March is still to come at ten o'clock, so today is
  // accepted as a day.
  await type('Date', '2027-03-10');
  await press('Save');
  await press(/12\/03\/2027/);
  await type('Time', '18:00');
  await press('Save');
  await expect.element(screen.getByText('12/03/2027 06:00 PM')).toBeVisible();
  expect(sent('upsertReminder').map(({ id, remindAt }) => [id, remindAt])).toEqual([
    [1, secondsOf('2027-03-10T15:45')],
    [2, secondsOf('2027-03-12T18:00')],
  ]);
});

test('a reminder in the hour that comes twice stays in its place when only its text is changed', async () => {
  await setZone('America/New_York');
  // New York sets its clocks back at 06:00Z on that day, so 01:30 happens at 05:30Z and again at
  // 06:30Z. Day and time alone cannot tell them apart, and JavaScript takes the earlier one when
  // it builds a date from them. A reminder whose time was not touched must therefore keep its
  // stored seconds, or it would ring an hour early.
  const { press, type, sent } = await openReminders({ now: new Date('2026-10-01'), moments: ['2026-11-01T06:30Z'] });
  await press(/01\/11\/2026/);
  await type('Title', 'Call again');
  await press('Save');
  await expect.poll(() => sent('upsertReminder')).toMatchObject([{ remindAt: secondsOf('2026-11-01T06:30Z') }]);
});

test('the list keeps its place behind a reminder, and loses a deleted one', async () => {
  const { screen, press, sent } = await openReminders();
  await expect.element(screen.getByText('#1', { exact: true })).toBeVisible();
  // The element itself is kept and not looked up again. Were the list built anew on the way back,
  // this one would be out of the page and its scrollTop would be 0 instead of 600.
  const scroller = screen.getByRole('list').element().parentElement!;
  scroller.scrollTop = 600;
  await press(/#8/);
  await expect.element(screen.getByRole('heading', { name: 'Edit reminder' })).toBeVisible();
  // The count is taken while the reminder is open, so that going back can be shown to ask for no
  // list.
  const asked = sent('reminders').length;
  await pressBack();
  await expect.element(screen.getByText('#8', { exact: true })).toBeVisible();
  expect(scroller.scrollTop).toBe(600);
  expect(sent('reminders')).toHaveLength(asked);

  await press(/#8/);
  await press('Delete');
  await press('Yes');
  // Seeing its neighbour first makes sure that the list is back, as #8 would also be absent from a
  // page that shows no list yet.
  await expect.element(screen.getByText('#7', { exact: true })).toBeVisible();
  await expect.element(screen.getByText('#8', { exact: true })).not.toBeInTheDocument();
});

test('a reminder opens by its id alone, and offline that can be tried again', async () => {
  let reconnect = () => {};
  // The connection is dropped before the page opens, so its very first question fails. The
  // assignment also hands the function that ends this to the test.
  const prepare = ({ service }: Setup) => (reconnect = service.on('reminder', drop()));
  const { id } = demo.reminders.rows.find(({ title }) => title === 'Send the repotting guide')!;
  // The page gets nothing but the id, as a string, and has to fetch the title and the contact's
  // number itself.
  const { screen } = await openApp({ prepare }, AddReminderPage, { reminderId: String(id) });
  await expect.element(screen.getByRole('alert')).toBeVisible();
  reconnect();
  await screen.getByRole('button', { name: 'Try again' }).click();
  await expect.element(screen.getByLabelText('Title')).toHaveValue('Send the repotting guide');
  await expect.element(screen.getByText('+91 98123 39595')).toBeVisible();
});
