/*
 * Plays out what the user sees when an answer comes late, is lost or is a refusal, and when the
 * app is used on meanwhile. Most tests open the whole app, replace the answer to one named
 * operation with service.on, then tap and read as a user would; two take a repository from logIn
 * and work without pages. The function that service.on returns ends the replacement, so that the
 * next attempt gets through. Order matters: a fault must be set before the tap that sends the
 * request, and a promise resolved only after the step it has to outlast.
 */
import { firstValueFrom } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { noContactFilter } from '../src/contacts/ContactProfile.ts';
import { ContactsRepo } from '../src/contacts/ContactsRepo.ts';
import { TagRepo } from '../src/crm/tag/TagRepo.ts';
import { delay, drop, logIn, lose, openHome, outwait, pressBack, refuse, reply } from './openApp.tsx';

/**
 * Waits for the first row, so that a fault set for 'tags' afterwards hits a later load and not the
 * first one. The locator rows is looked up anew at each use and shows the list as it stands then.
 * rename needs a tag called Regular on the list, so a second call fails once that has another
 * name.
 */
async function openTags() {
  const app = await openHome();
  const { press, screen } = app;
  await press('Tags');
  const rows = screen.getByRole('listitem');
  await expect.element(rows.first()).toBeVisible();
  const rename = async (name: string) => {
    await press('Edit Regular');
    await app.field('Name').fill(name);
    await press('Save');
  };
  return { ...app, rows, rename };
}

test('what was saved is in the list at once, and stays there when that cannot be loaded again', async () => {
  const { rows, rename, service, press, field, says } = await openTags();
  // Set after the list has loaded, so it is the load following the save that is refused. The new
  // name can then come only from what was saved.
  service.on('tags', refuse('Not now'));
  await rename('VIP');
  await says(/Not now/);
  // The text of a row runs on without a space, the name VIP and then 4 Contacts, so the count has
  // to survive the rename as well.
  await expect.element(rows.first()).toHaveTextContent('VIP4 Contacts');
  await press('Edit VIP');
  await expect.element(field('Name')).toHaveValue('VIP');
});

test('a query is sent again when a change was made before its answer came', async () => {
  const { login, service, sent } = await logIn();
  const { getTags, addTag } = login.get(TagRepo);
  const late = Promise.withResolvers<void>();
  const end = service.on('tags', delay(late.promise));
  // firstValueFrom subscribes at once, which sends the query. Awaiting it here would hang, as its
  // answer waits for late.promise.
  const asked = firstValueFrom(getTags({ page: 1, type: 1, search: '', filters: { archived: false } }));
  // Without this wait the change below might come before the query, and there would be no outdated
  // answer to test.
  await expect.poll(() => sent('tags')).toHaveLength(1);
  // Takes the delay off for later requests, while the one under way still waits.
  end();
  // The default comes in only if there are no rows. Otherwise this is the id of the first tag, so
  // addTag renames that one.
  const [{ id } = { id: 0 }] = service.data.tags.rows;
  await firstValueFrom(addTag({ input: { id, name: 'VIP', color: 'red', type: 1 } }));
  late.resolve();
  expect((await asked).items[0]).toMatchObject({ name: 'VIP' });
});

test('a file is asked for only once, whatever is changed meanwhile', async () => {
  const { login, service, sent } = await logIn();
  const { contactExport, moveContacts } = login.get(ContactsRepo);
  const late = Promise.withResolvers<void>();
  service.on('contactsExport', delay(late.promise));
  const asked = firstValueFrom(contactExport({ filters: noContactFilter }));
  await expect.poll(() => sent('contactsExport')).toHaveLength(1);
  // With no ids nobody is moved. What counts is that a change completes while the export still
  // waits.
  await firstValueFrom(moveContacts({ id: [] }));
  late.resolve();
  await asked;
  // Counted after the answer has come, so that a repeat set off by it would be noticed.
  expect(sent('contactsExport')).toHaveLength(1);
});

test('after a lost answer, an editor says so and keeps what was typed, and the list shows what was saved', async () => {
  const { screen, service, press, field, says, sent } = await openTags();
  await screen.getByRole('tab', { name: 'Media' }).click();
  // The service saves the tag but its answer gets lost. That is why VIP can be on the list below
  // although the editor knows only that it may be saved.
  const end = service.on('upsertTag', lose());
  await press('Add tag');
  await field('Name').fill('VIP');
  await screen.getByRole('radio', { name: 'cyan' }).click();
  await press('Create');
  await says(/it may be saved already/);
  await expect.element(field('Name')).toHaveValue('VIP');
  await press('Back');
  await expect.element(screen.getByRole('button', { name: 'Edit VIP' })).toBeInTheDocument();
  // A tag that may exist already must not be sent again unasked, or it could be created twice.
  expect(sent('upsertTag')).toHaveLength(1);

  // The fault still holds for this save. It changes a tag that exists, so repeating it does no
  // harm and the message asks for another try, unlike the one for a new tag.
  await press('Edit VIP');
  await press('Save');
  await says(/Try again to be sure/);
  end();
  await press('Save');
  await expect.element(screen.getByRole('heading', { name: 'Tags' })).toBeVisible();
});

test('a tab goes on with what was saved last, also when everything is loaded again', async () => {
  const { screen, service, press, openTab, confirm, field, says } = await openHome();
  await press('Contacts');
  await press(/Shalini Vaidya \+91/);
  await openTab('Profile');
  const late = Promise.withResolvers<void>();
  service.on('upsertContact', delay(late.promise));
  await field('Company').fill('Roses Ltd.');
  await outwait(() => press('Save'));
  await openTab('Activity');
  // Set before the save is answered, so the load that follows it fails and the company can come
  // only from the save itself.
  service.on('contacts', refuse('Not now'));
  late.resolve();
  await says('Your changes have been saved.');
  // A change whose answer is lost makes the app load everything again, and the company has to
  // survive that, too.
  service.on('deleteContactNote', lose());
  await screen
    .getByRole('button', { name: /^Wants no plastic pots/ })
    .first()
    .click();
  await press('Delete');
  await confirm('Delete');
  await says(/Try again to be sure/);
  await pressBack();
  await openTab('Profile');
  await expect.element(field('Company')).toHaveValue('Roses Ltd.');
  await pressBack();
  await press(/Shalini Vaidya \+91/);
  await openTab('Profile');
  await expect.element(field('Company')).toHaveValue('Roses Ltd.'); // though the list couldn't be loaded again
});

test('a change that is answered after its page was left shows in the list below, whether that loads again or not', async () => {
  const { screen, service, press, field } = await openTags();
  const late = Promise.withResolvers<void>();
  service.on('upsertTag', delay(late.promise));
  await press('Edit Regular');
  await field('Name').fill('VIP');
  await outwait(() => press('Save'));
  await pressBack();
  // Set between leaving the page and the answer, so the list cannot get the new name by loading.
  service.on('tags', drop());
  late.resolve();
  await expect.element(screen.getByRole('button', { name: 'Edit VIP' })).toBeVisible();
});

test('a row that was deleted without an answer leaves the list, also when the next try is refused', async () => {
  const { screen, service, press, confirm, says } = await openTags();
  await press('Edit Regular');
  // Each try sets its own fault, which takes the place of the one before.
  const remove = async (fault: ReturnType<typeof reply>) => {
    service.on('deleteTag', fault);
    await press('Delete');
    await confirm('Delete');
  };
  await remove(reply(504, 'Gateway Timeout'));
  await says(/No answer has come/);
  // A 504 leaves open whether the row was deleted. Here it was: the row is taken out of the
  // service's data by hand, since the fixed reply deletes nothing.
  const { rows } = service.data.tags;
  rows.splice(
    rows.findIndex(({ name }) => name === 'Regular'),
    1,
  );
  // Mocked for this one try, and restored before the last one, which has to run online.
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  await remove(drop());
  await says(/You seem to be offline/);
  online.mockRestore();
  // A clear refusal, as there is nothing left to delete. It must not settle the doubt of the first
  // try in favour of the row.
  await remove(reply(200, '{"data":{"deleteTag":false}}'));
  await says('Error: Failed to update data, try again');
  await pressBack();
  await expect.element(screen.getByText('Regular')).not.toBeInTheDocument();
});

test.each([
  ['SocketException', /Look before you try again/],
  ['UnknownHostException', /You seem to be offline/],
  ['OS-PLUG-FLTR-0008', /You seem to be offline/], // of a file
])('where the phone says that there is no network, %s tells whether anything was sent', async (code, message) => {
  const { screen, service, field, press, says } = await openTags();
  // The service does its work first, then the error takes the place of the answer. It has no
  // message, so the code is the only clue to which text is shown.
  service.on('upsertTag', async (answer) => {
    await answer();
    throw Object.assign(new Error(), { code });
  });
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  // Runs when an expectation fails, too, so the mocked onLine cannot reach the next test.
  onTestFinished(() => void vi.restoreAllMocks());
  await press('Add tag');
  await field('Name').fill('VIP');
  await screen.getByRole('radio', { name: 'cyan' }).click();
  await press('Create');
  await says(message);
});

test('an editor that is opened again before its first save is answered does not undo that', async () => {
  const { screen, service, press, field, rename } = await openTags();
  const late = Promise.withResolvers<void>();
  const end = service.on('upsertTag', delay(late.promise));
  await outwait(() => rename('VIP'));
  await press('Back');
  end();
  await press('Edit Regular');
  // Chosen before the first save is answered. The answer then has to bring the name VIP into this
  // editor without taking the colour back.
  await screen.getByRole('radio', { name: 'cyan' }).click();
  late.resolve();
  await expect.element(field('Name')).toHaveValue('VIP');
  await press('Save');
  await expect.element(screen.getByRole('button', { name: 'Edit VIP' })).toBeVisible();
  // Saving what the editor held when it was opened again would have put Regular back.
  expect(service.data.tags.rows[0]).toMatchObject({ name: 'VIP', color: 'cyan' });
});

test('ticked orders stay as they are while nothing is chosen for them, and can be changed after that', async () => {
  const { screen, press, pressInMenu, sent } = await openHome();
  await press(/Orders$/);
  await pressInMenu('Select orders');
  await screen.getByRole('checkbox').first().click();
  await press('Bulk actions');
  // No status is chosen yet. If this closed the dialog or dropped the ticks, the next steps would
  // have no orders to change.
  await press('Update');
  await press(/Shipped/);
  await press('Update');
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  // One request for two taps on Update: the first sent nothing.
  expect(sent('updateOrderStatusBatch')).toHaveLength(1);
});

test('an error goes once the next attempt has worked, another message keeps its time', async () => {
  const { service, screen, press, button, says } = await openHome();
  await press('Tags');
  await press('Edit Wholesale');
  const accept = service.on('upsertTag', refuse('Not now'));
  await press('Save');
  await says(/Not now/);
  await expect.element(button('Save')).toHaveFocus();
  accept();
  await press('Save');
  await expect.element(screen.getByRole('heading', { name: 'Tags' })).toBeVisible();
  // elements() looks once and does not retry, so the error must be gone by now and not just fade
  // later.
  expect(screen.getByText(/Not now/).elements()).toEqual([]);
});

test('a second tap on a field that drops down does nothing', async () => {
  const { screen, press } = await openHome();
  await press('Tickets');
  await press('Filter');
  const field = screen.getByRole('combobox').first();
  await expect.element(field).toBeVisible();
  const before = field.element().textContent;
  await new Promise((passed) => setTimeout(passed, 400)); // what has just opened takes no double tap anyway
  // The first click opens the list, the second lands while it is open. It must neither close the
  // list nor choose an option, which the unchanged text shows at the end.
  await field.dblClick();
  await expect.element(page.getByRole('listbox')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('listbox')).not.toBeInTheDocument();
  expect(field.element().textContent).toBe(before);
});

test('the title has the focus whenever what had it is gone', async () => {
  const { screen, press, confirm } = await openHome();
  // expect.element retries until it holds, so a focus that moves a little later still counts.
  const hasFocus = (name: string) => expect.element(screen.getByRole('heading', { name, level: 1 })).toHaveFocus();
  await press('Tags');
  await hasFocus('Tags');
  await press('Search');
  await screen.getByRole('searchbox').fill('Whole');
  await press('Back');
  await hasFocus('Tags');
  await press('Edit Wholesale');
  await hasFocus('Edit tag');
  await press('Delete');
  await confirm('Delete');
  await hasFocus('Tags');
});

test('the error of one switch stays when another one is changed', async () => {
  const { screen, service, press, toggle, button, says, sent } = await openHome();
  await expect.element(button(/^Notifications \(/)).toBeVisible(); // until then, the bell is called like the tile
  await press('Notifications');
  const accept = service.on('updateNotificationSetting', refuse('Not now'));
  await toggle('WhatsApp Order packed').click();
  await says(/Not now/);
  accept();
  await toggle('WhatsApp New order').click();
  await expect.poll(() => sent('updateNotificationSetting')).toHaveLength(2);
  // Gives a message that is wrongly cleared the time to go; a check right after the request could
  // pass too early.
  await new Promise((passed) => setTimeout(passed, 300));
  expect(screen.getByText(/Not now/).elements()).toHaveLength(1);
});
