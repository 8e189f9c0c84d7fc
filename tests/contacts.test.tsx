/*
 * Browser tests that drive the contact pages as a user would, against a service whose rows a test
 * can read and change. A test opens a page, acts through the helpers from openApp, then compares
 * three things: what is on the screen, which requests went out and what the service now holds.
 * service.on replaces the answer to one request and returns a function that ends this, so the
 * order of that call, the user's action and the late or refused answer is what many tests are
 * about. Checks that depend on an answer are polled, because requests run beside the test.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { modules } from '../service/features/team.ts';
import type { Business } from '../src/business/Business.ts';
import { AddContactPage } from '../src/contacts/AddContactPage.tsx';
import { ContactsPage } from '../src/contacts/ContactsPage.tsx';
import { noStore } from '../src/store/Store.ts';
import { delay, demo, idOf, leaveFor, openApp, openHome, outwait, pressBack, refuse, type Setup } from './openApp.tsx';

/**
 * What a test may set before the page opens. appliedContactFilter goes to the page together with
 * the store data; the rest is handed to openApp.
 */
type Options = { user?: string; prepare?: (setup: Setup) => void; appliedContactFilter?: object };

/**
 * Opens the contacts list for store 11 and returns the helpers of openApp with two more. The
 * filter is taken out of the options first, because openApp gets it in its third argument and not
 * among its own options.
 */
async function openContacts({ appliedContactFilter, ...options }: Options = {}) {
  const storeData = { business: {} as Business, store: { ...noStore, id: '11' } };
  const app = await openApp(options, ContactsPage, { storeData, appliedContactFilter });
  const { screen, press } = app;
  return {
    ...app,
    // The input of the latest contacts request, or undefined before the first one. It is a
    // function so that expect.poll can call it again until the awaited request has gone out.
    asked: () => app.sent('contacts').at(-1),
    search: async (text: string) => {
      await press('Search');
      await screen.getByRole('searchbox').fill(text);
    },
  };
}

test('only what is ticked among the hits of a search is deleted, and stays ticked after a refusal', async () => {
  const { screen, service, press, confirm, pressInMenu, search, sent, tracked, asked } = await openContacts();
  // The text occurs inside both names used below: "Mane" and "Nandini" contain "an". Waiting for
  // the request and then for a hit makes sure that the ticks land on the results of the search and
  // not on the list before it.
  await search('an');
  await expect.poll(asked).toMatchObject({ search: 'an' });
  await expect.element(screen.getByText('Nandini Sen')).toBeVisible();
  await pressInMenu('Select contacts');
  for (const name of [/Rohit Mane/, /Nandini Sen/]) await screen.getByRole('checkbox', { name }).click();
  await expect.element(screen.getByRole('heading', { name: '2 selected' })).toBeVisible();

  // The first deletion is refused. The second one below ticks nothing again and doesn't reopen the
  // bulk actions, so it can succeed only if both the ticks and the open panel have outlived the
  // refusal.
  const allow = service.on('moveContact', refuse('Not today'));
  await press('Bulk actions');
  await press('Delete contacts');
  await confirm('Delete contacts');
  await expect.element(screen.getByText('Error: Not today')).toBeVisible();
  allow();
  service.on('contacts', refuse('Not now')); // they are gone all the same
  await press('Delete contacts');
  await confirm('Delete contacts');
  await expect.element(screen.getByText('Rohit Mane')).not.toBeInTheDocument();
  await expect.element(screen.getByRole('searchbox')).toHaveValue('an');
  // One refused and one accepted request: both contacts travel in a single request, not in one
  // apiece.
  expect(sent('moveContact')).toHaveLength(2);
  expect(service.data.contacts.rows).toHaveLength(demo.contacts.rows.length - 2);
  // An array in toMatchObject must also match in length, so this proves that the refused attempt
  // was not tracked.
  expect(tracked()).toMatchObject([['Bulk Action Contact Deleted', { 'Number Of Contact Deleted': 2 }]]);
});

test('contacts are deleted also while an earlier deletion has no answer yet', async () => {
  const { screen, service, press, confirm, pressInMenu, sent } = await openContacts();
  // Resolved by hand near the end, which keeps the first deletion without an answer for as long as
  // the test needs.
  const late = Promise.withResolvers<void>();
  const end = service.on('moveContact', delay(late.promise));
  await pressInMenu('Select contacts');
  const deleteOnly = async (row: number) => {
    await screen.getByRole('checkbox').nth(row).click();
    await press('Bulk actions');
    await press('Delete contacts');
    await confirm('Delete contacts');
  };
  await outwait(async () => {
    await deleteOnly(0);
    await expect.element(screen.getByRole('progressbar')).toBeVisible();
  });
  await press('Close');
  // The contact being deleted is still in the list and still ticked. This click unticks it, so
  // that the next deletion is for the second row alone.
  await screen.getByRole('checkbox').first().click();
  // Ends the delay for requests still to come; the first one goes on waiting for its promise.
  end();
  await deleteOnly(1);
  // Checked before late is resolved: the second request must not queue behind the first.
  await expect.poll(() => sent('moveContact')).toHaveLength(2);
  late.resolve();
  await expect.poll(() => service.data.contacts.rows.length).toBe(demo.contacts.rows.length - 2);
});

test('of ticked contacts, one that somebody else has deleted holds up only the first attempt', async () => {
  const { screen, service, press, confirm, pressInMenu, says, sent, answered } = await openContacts();
  await pressInMenu('Select contacts');
  for (const row of [0, 1]) await screen.getByRole('checkbox').nth(row).click();
  const [gone, other] = service.data.contacts.rows;
  // Deleted in the service directly, behind the page's back, so the list still shows the contact
  // with its tick.
  service.data.contacts.delete(gone!);
  const remove = async () => {
    await press('Delete contacts');
    await confirm('Delete contacts');
  };
  await press('Bulk actions');
  await remove();
  await says('Error: This item no longer exists');
  await expect.poll(() => sent('contacts')).toHaveLength(3); // the last one tells which of them is gone
  // The second attempt has to wait for this answer. Until it is in, the page can't know which of
  // the two ids to leave out.
  await answered();
  await remove();
  // The array must match in length too, so the id of the missing contact is no longer sent.
  await expect.poll(() => sent('moveContact').at(-1)).toMatchObject({ id: [other!.id] });
  await expect.element(screen.getByRole('checkbox')).not.toBeInTheDocument();
});

test('a contact whose tag somebody has deleted can be saved, with what was changed in the others', async () => {
  const { screen, service, press, openTab, says } = await openContacts();
  const { contacts, tags } = service.data;
  const [regular, wholesale, newsletter] = ['Regular', 'Wholesale', 'Newsletter'].map((name) => idOf(tags, name));
  // This is the service's own row and not a copy: the assignment below changes what the service
  // holds, and the last line of the test reads from it what was saved.
  const contact = contacts.rows.find(({ tagIds }) => tagIds.includes(regular!))!;
  contact.tagIds = [regular!, newsletter!];
  await press(new RegExp(`${contact.name} \\+91`));
  await openTab('Profile');
  await press('Wholesale');
  // Just the tag goes. The contact still refers to its id, and so does the open form, which is
  // what makes the first save fail.
  tags.rows = tags.rows.filter(({ id }) => id !== regular);
  await press('Save');
  await says('Error: This item no longer exists');
  await expect.element(screen.getByRole('button', { name: 'Regular' })).not.toBeInTheDocument();
  await press('Save');
  // Regular has dropped out, Newsletter was never touched and Wholesale was added before the
  // failure, so the second save must neither lose the user's change nor bring back the deleted
  // tag.
  await expect.poll(() => contact.tagIds).toEqual([newsletter, wholesale]);
});

test('after some minutes, a contact is looked for by its number before it is saved', async () => {
  const { service, press, field, openTab, sent, events } = await openContacts();
  const contact = service.data.contacts.rows.find(({ name }) => name === 'Sameer Kamat')!;
  await press('WhatsApp Sameer Kamat');
  await expect.poll(() => events).toContainEqual(['openUrl', `whatsapp://send?text=&phone=${contact.mobile}`]);
  // The number in the pattern picks the button that opens the contact. The name alone would also
  // fit the button "WhatsApp Sameer Kamat".
  await press(/Sameer Kamat \+91/);
  await openTab('Profile');
  await field('Company').fill('Roses Ltd.');
  // Changed in the service while the form is open. The saved contact must have this city together
  // with the company typed above, so the form's stale city may not overwrite it.
  contact.city = 'Nagpur';
  leaveFor(10);
  await press('Save');
  await expect.poll(() => sent('upsertContact')).toMatchObject([{ company: 'Roses Ltd.', city: 'Nagpur' }]);
  // The first contacts request loaded the list; the second is the look-up before saving. Its
  // search text must be the end of the contact's number, which leaves room for a calling code in
  // front.
  const { search } = sent('contacts').at(1)!;
  expect(contact.mobile).toMatch(new RegExp(`${String(search)}$`));
});

test('a filter counts for the list, the export and the next filter only when it is applied', async () => {
  const regular = idOf(demo.tags, 'Regular');
  const { screen, press, pressInMenu, sent, tracked, asked } = await openContacts({
    appliedContactFilter: { tagIds: [String(regular)] },
  });
  // The filter was passed in with the id as a string, but the request has to carry it as the tag's
  // own id.
  await expect.poll(asked).toMatchObject({ filters: { tagIds: [regular] } });
  await press('Filter');
  await press('Newsletter');
  // Closing without applying drops the choice, so Newsletter must be unpressed when the filter
  // opens again.
  await press('Close');
  await press('Filter');
  // Needs exact, because a name is otherwise matched as a part of longer names.
  const tag = (name: string) => screen.getByRole('button', { name, exact: true });
  await expect.element(tag('Newsletter')).toHaveAttribute('aria-pressed', 'false');
  await tag('Regular').click();
  await screen.getByRole('radio', { name: 'Not specified' }).click();
  await press('Apply');
  await expect.poll(asked).toMatchObject({ filters: { gender: 'not_specified' } });
  // toMatchObject above would overlook a leftover tagIds. toEqual shows that unticking Regular has
  // removed the tag condition.
  expect(asked()!.filters).toEqual({ gender: 'not_specified' });

  await pressInMenu('Export');
  await press('Generate file');
  await expect.element(screen.getByText('Request sent')).toBeVisible();
  expect(sent('contactsExport')).toMatchObject([{ filters: { gender: 'not_specified' } }]);
  expect(tracked()).toMatchObject([['Export Report', { 'Report Type': 'Contact Export' }]]);
});

test('a changed or deleted contact shows in the list at once, which keeps its place', async () => {
  const { screen, press, confirm, openTab, sent, tracked } = await openContacts();
  // Looks inside list items alone, and takes the first match because a row has more than one
  // button with the contact's name in it.
  const row = (name: RegExp) => screen.getByRole('listitem').getByRole('button', { name }).first();
  await expect.element(row(/Usha Nambiar/)).toBeVisible();
  // The element around the list is the one that scrolls. Its position is set once and compared
  // after the change and after the deletion.
  const list = screen.getByRole('list').element().parentElement!;
  list.scrollTop = 150;
  await row(/Sameer Kamat/).click();
  await openTab('Profile');
  await expect.element(screen.getByRole('combobox', { name: 'Salutation' })).toHaveTextContent('Select');
  // Not an email address, so this save must stop at the form. The single upsertContact checked
  // below proves that nothing was sent for it; an empty address is accepted.
  await screen.getByLabelText('Email').fill('sameer');
  await press('Save');
  await expect.element(screen.getByText('Enter a valid email address')).toBeVisible();
  await screen.getByLabelText('Email').fill('');
  await screen.getByLabelText('Name').fill('Sameer K.');
  await press('Save');
  // Fits the name with or without one more S before it: "Sameer K." and "SSameer K.".
  await expect.element(row(/^S?Sameer K\./)).toBeVisible();
  expect(list.scrollTop).toBe(150);
  // A salutation left at "Select" is sent as 0, and the gender, which nobody touched, goes along
  // unchanged.
  expect(sent('upsertContact')).toMatchObject([{ salutation: 0, name: 'Sameer K.', email: '', gender: 'male' }]);

  await row(/^S?Sameer K\./).click();
  await openTab('Profile');
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByText('Sameer K.')).not.toBeInTheDocument();
  expect(list.scrollTop).toBe(150);
  expect(tracked().map(([event]) => event)).toEqual([
    'Funnel Assigned',
    'Tag Assigned',
    'Contact Updated',
    'Contact Deleted',
  ]);
});

test('notes are written with formatting, changed, found, copied and deleted', async () => {
  const copied: string[] = [];
  const { screen, service, press, confirm, search, tracked } = await openContacts({
    prepare: ({ config }) => {
      // push returns the new length, at least 1, so the callback reports success as true while it
      // records the text.
      config.phone.copy = async (text) => !!copied.push(text);
    },
  });
  await press(/Shalini Vaidya \+91/);
  await press('Add note');
  const text = screen.getByRole('textbox', { name: 'Notes' });
  await text.click();
  // A note of nothing but a space counts as empty and is turned down.
  await userEvent.keyboard(' ');
  await press('Create');
  await expect.element(screen.getByText('Enter a note')).toBeVisible();
  await text.click();
  await userEvent.keyboard('Wants ');
  await press('Bold');
  await userEvent.keyboard('roses{Enter}');
  await press('Bulleted list');
  await userEvent.keyboard('red{Enter}white');
  await press('Create');
  await press(/Wants roses/);
  await expect.element(screen.getByRole('heading', { name: 'Edit note' })).toBeVisible();
  // Text content has no breaks between lines, so "Wants roses", "red" and "white" run together.
  await expect.element(text).toHaveTextContent('Wants rosesredwhite');
  await text.click();
  // Moves the caret to the very end first, so that the words join the last list item: "white or
  // yellow".
  await userEvent.keyboard('{Control>}{End}{/Control} or yellow');
  await press('Save');
  // The word was added by the edit, so finding it shows that the search sees the changed note.
  await search('yellow');
  await expect
    .element(screen.getByRole('listitem').first())
    .toHaveTextContent('Wants rosesredwhite or yellowa moment ago');
  await screen.getByRole('listitem').first().getByRole('button', { name: 'Copy' }).click();
  await expect.element(screen.getByText('Copied to the clipboard')).toBeVisible();
  // The clipboard gets plain text: a line break for each block, without tags or bullets.
  expect(copied).toEqual(['Wants roses\nred\nwhite or yellow']);
  // Read before the deletion, since the tracked event is compared with this text at the end.
  const { note } = service.data.contactNotes.rows[0]!;
  expect(note).toContain('<strong>roses</strong>');

  await press(/Wants roses/);
  await press('Delete');
  await confirm('Delete');
  await expect.element(screen.getByText(/^No results/)).toBeVisible();
  expect(tracked().map(([event]) => event)).toEqual([
    'Contact Activity Created',
    'Contact Activity Updated',
    'Clicked Contact Activity Copy',
    'Contact Activity Deleted',
  ]);
  expect(tracked().at(-1)![1]).toMatchObject({
    'Contact Activity ID': expect.any(Number),
    'Contact Activity Note': note,
  });
});

test('a note keeps a text as it was typed or pasted, and the cells of a table apart', async () => {
  const { screen, service, press } = await openContacts();
  await press(/Shalini Vaidya \+91/);
  await press('Add note');
  const text = screen.getByRole('textbox', { name: 'Notes' });
  await text.click();
  await userEvent.keyboard('2 * 450 + 3 * 120{Enter}# 12 MG Road');
  // The middle cell is empty, to see that it still counts as a cell and the numbers don't move up
  // beside the name.
  const table = '<table><tr><td>Fern</td><td></td><td>2450</td></tr></table>';
  // Pairs of plain text and HTML as a clipboard offers them. Where both hold the table, the tabs
  // of the plain text win: "Fern\t\t2450". With HTML alone, spaces part the cells, two of them
  // around the empty one: "Fern  2450". In the last pair the HTML counts, because its bold must
  // survive.
  for (const [plain, html] of [
    ['1. *Fern*  450\r\n\r\n2. Rose', ''],
    ['Fern\t\t2450\nPaid', `${table}<p>Paid</p>`],
    ['', table],
    ['42 Lane\nBaner 🌸', '<b style="white-space: pre-line">42 Lane\nBaner <img alt="🌸"></b>'],
    ['Paid now', '<p>Paid <b>now</b></p>'],
  ] as const) {
    await userEvent.keyboard('{Enter}');
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', plain);
    clipboardData.setData('text/html', html);
    // A browser inserts nothing by itself for a paste event made by a script, so all the pasted
    // text comes from the page's own handler.
    text.element().dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  }
  await press('Create');
  await press(/^2 \* 450/);
  // Read from the reopened note, one child per line, so it covers saving and loading as well. The
  // typed asterisks and the leading # must still be there as characters.
  await expect
    .poll(() => Array.from(text.element().children, (line) => line.textContent))
    .toEqual([
      '2 * 450 + 3 * 120',
      '# 12 MG Road',
      '1. *Fern*  450',
      '',
      '2. Rose',
      'Fern\t\t2450',
      'Paid',
      'Fern  2450',
      '42 Lane',
      'Baner 🌸',
      'Paid now',
    ]);
  expect(service.data.contactNotes.rows[0]!.note).toContain('<strong>now</strong>');
});

test('nothing in a note can run, load or be followed', async () => {
  const { screen, press } = await openContacts({
    prepare: ({ service }) => {
      const note =
        '<p>Hi</p><img src="/x" onerror="document.title=1"><a href="//bad.example">there</a><script>1</script>';
      const notes = service.data.contactNotes;
      notes.rows = [{ ...notes.rows[0]!, note }];
    },
  });
  await press(/Shalini Vaidya \+91/);
  const row = screen.getByRole('listitem').first();
  // The picture becomes the word "Photo", the link is reduced to its text and the script leaves
  // nothing; the note's age follows directly.
  await expect.element(row).toHaveTextContent('HiPhototherea moment ago');
  expect(row.element().querySelector('img, a, script')).toBeNull();
  await press(/^Hi Photo ?there/);
  // In the editor the picture adds no text, so "Hi" and "there" meet.
  await expect.element(screen.getByRole('textbox')).toHaveTextContent('Hithere');
  expect(document.querySelector('[onerror]')).toBeNull();
});

test('a note from elsewhere keeps what only others can draw, until that is deleted', async () => {
  const picture = '<p class="wide"><img src="/x.png" width="90"></p>';
  const others =
    '<table><tbody><tr><td colspan="2">Fern</td></tr></tbody></table><p>Next</p><div class="box"><p>A</p><p>B</p></div>' +
    '<p>2 m<sup>2</sup> <a href="whatsapp://send" data-id="7">chat</a> <b class="x">now</b></p><pre><code>1 2</code></pre>';
  const centred = (text: string) =>
    `<p style="text-align: center">Likes <span style="color: rgb(230, 0, 0)">${text}</span></p>`;
  const { screen, service, press } = await openContacts({
    prepare: ({ service: { data } }) => {
      const [note] = data.contactNotes.rows;
      // Two notes with the ids 1 and 2: the first is a picture alone, the second a mixture in
      // which the test edits a single word.
      data.contactNotes.rows = [picture, centred('red') + picture + others].map((text, id) => ({
        ...note!,
        id: id + 1,
        note: text,
      }));
    },
  });
  const saved = () => service.data.contactNotes.rows[1]!.note;
  await press(/Shalini Vaidya \+91/);
  await expect.element(screen.getByRole('listitem').first().getByText('Photo')).toBeVisible();
  await press(/^Likes red/);
  const boxes = screen.getByRole('img', { name: "Can't be changed here" });
  await expect.poll(() => boxes.elements()).toHaveLength(2);
  await screen.getByRole('textbox').getByText('red').dblClick();
  await userEvent.keyboard('blue');
  await press('Save');
  // The one difference allowed in the parts nobody edited: the bold tag is written as strong, with
  // its class kept on a span inside. Everything else must come back character for character.
  const known = others.replace('<b class="x">now</b>', '<strong><span class="x">now</span></strong>');
  await expect.poll(saved).toBe(centred('blue') + picture + known);

  await press(/^Likes blue/);
  await screen.getByRole('textbox').getByText('Next').dblClick();
  // The double click has selected "Next". The first Backspace removes the word, the second the
  // table before it, while the picture further up has to stay.
  await userEvent.keyboard('{Backspace}{Backspace}');
  await press('Save');
  await expect.poll(saved).not.toContain('<table>');
  expect(saved()).toContain(picture);
});

test('contacts are added one after the other, each chat with the number that was sent', async () => {
  const { screen, service, events, press, sent } = await openApp({}, AddContactPage);
  // Picks the opened addresses out of the events, which are not all arrays.
  const chats = () => events.flatMap((event) => (Array.isArray(event) && event[0] === 'openUrl' ? [event[1]] : []));
  const number = screen.getByLabelText('WhatsApp number');
  const name = screen.getByLabelText('Name');
  await expect.element(screen.getByRole('button', { name: 'Country code IN +91' })).toBeVisible();
  await name.fill(' Zara ');
  // The leading 0 and the space must go and the calling code come in front: "098123 11111" is sent
  // as 919812311111. The name loses its outer spaces too.
  await number.fill('098123 11111');
  const late = Promise.withResolvers<void>();
  const answer = service.on('insertContact', delay(late.promise));
  await press('Add and send message');
  // Pressed while the first request has no answer. It must not add the contact again: the test
  // presses a button to add five times, and exactly five requests are listed at the end.
  await userEvent.keyboard('{Tab}{Enter}');
  late.resolve();
  answer();
  await expect.element(screen.getByText('The contact has been added.')).toBeVisible();
  await expect.element(number).toHaveValue('');
  // A pasted calling code moves out of the field, leaving 4155552671, yet is sent as part of
  // 14155552671. After adding, the code returns to +91 for the next contact.
  await number.fill('+1 415 555 2671');
  await expect.element(number).toHaveValue('4155552671');
  await press('Add');
  await expect.element(screen.getByRole('button', { name: 'Country code IN +91' })).toBeVisible();
  await number.fill('9812322222');
  await press('Add');
  await expect.element(number).toHaveValue('');
  await expect.element(screen.getByRole('button', { name: 'Add', exact: true })).toHaveFocus();
  await number.fill('9812311111');
  await press('Add');
  await expect.element(screen.getByText('Error: There is a contact with this number already.')).toBeVisible();
  // After a refusal the number stays, so that it needn't be typed again.
  await expect.element(number).toHaveValue('9812311111');
  await press('Add and send message');
  // One chat for the first contact and one for the last press: a number that exists already still
  // opens its chat.
  await expect.poll(chats).toEqual(Array(2).fill('whatsapp://send?text=&phone=919812311111'));
  expect(sent('insertContact').map((input) => [input.name, input.mobileNumberWithCallingCode])).toEqual([
    ['Zara', '919812311111'],
    ['', '14155552671'],
    ['', '919812322222'],
    ['', '919812311111'],
    ['', '919812311111'],
  ]);
});

test.each(['late', 'refused'])('the next contact has its own calling code when the countries are %s', async (fault) => {
  const late = Promise.withResolvers<void>();
  // Does nothing until prepare puts in the function that ends the fault; prepare runs while the
  // page is being opened.
  let end = () => {};
  const { button, field, press, says, sent } = await openApp(
    {
      prepare: ({ service }) =>
        void (end = service.on('countries', fault === 'late' ? delay(late.promise) : refuse('Not now'))),
    },
    AddContactPage,
  );
  if (fault === 'refused') await says('Error: Not now');
  end();
  const number = field('WhatsApp number');
  await number.fill('+1 202 555 0123');
  await press('Add');
  // In the late case the countries arrive only after the first contact was submitted, and must not
  // leave its +1 on the next one.
  late.resolve();
  await expect.element(number).toHaveValue('');
  await expect.element(button('Country code IN +91')).toBeVisible();
  // A local number that happens to begin with 91. These digits may not be taken for the calling
  // code, so the result is 919162345678, with 91 twice.
  await number.fill('91623 45678');
  await press('Add');
  await expect
    .poll(() => sent('insertContact').map((contact) => contact.mobileNumberWithCallingCode))
    .toEqual(['12025550123', '919162345678']);
});

test('the sync can be left, and says how it has ended', async () => {
  const { screen, service, config, press, pressInMenu, answered } = await openContacts();
  const start = async () => {
    await pressInMenu('Sync contacts');
    await press('Continue');
  };
  const late = Promise.withResolvers<void>();
  const answer = service.on('contacts', delay(late.promise));
  await start();
  await expect.element(screen.getByText('Loading your contacts…')).toBeVisible();
  // Going back during the sync asks first: No stays, and Yes on the second try leaves.
  await pressBack();
  await press('No');
  await pressBack();
  await press('Yes');
  late.resolve();
  answer();
  // Without this wait the check for an empty address book would pass simply because the contacts
  // had not arrived yet.
  await answered();
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument();
  expect(await config.phone.addressBook.getEntries()).toEqual([]);

  const allow = service.on('contacts', refuse('Not today'));
  await start();
  await expect.element(screen.getByText('Error: Not today')).toBeVisible();
  allow();
  await pressInMenu('Sync contacts');
  // After this click the names go in as they are, which the last check confirms by finding no
  // entry that starts with CS.
  await screen.getByRole('switch', { name: 'Put a prefix before their names' }).click();
  await press('Continue');
  await expect.element(screen.getByText('Your contacts have been synced.')).toBeVisible();
  const entries = await config.phone.addressBook.getEntries();
  // Counts the contacts of campaign 1, not all rows of the demo data.
  expect(entries).toHaveLength(demo.contacts.in({ campaignId: 1 }).length);
  expect(entries.filter(({ name }) => name.startsWith('CS'))).toEqual([]);
});

test("a contact's orders are found by the same search as the notes, and narrowed by a filter of their own", async () => {
  const { screen, service, press, openTab, search, sent } = await openContacts();
  await press(/Shalini Vaidya \+91/);
  const { id: contactId } = service.data.contacts.in({ campaignId: 1 })[0]!;
  await openTab('Orders');
  await search(' 12 ');
  await press('Filter');
  await press(/Unpaid/);
  await press('Apply');
  // The search is trimmed from " 12 " to "12", and the contact's id is sent beside the chosen
  // payment status.
  await expect
    .poll(() => sent('orders').at(-1))
    .toMatchObject({ page: 1, search: '12', filters: { contactId, paymentStatusId: 1 } });
  // Back closes the search and not the contact. The text is cleared for the orders and the notes
  // alike, while the payment filter remains.
  await press('Back');
  await expect.element(screen.getByRole('heading', { name: 'Shalini Vaidya' })).toBeVisible();
  await expect.poll(() => sent('orders').at(-1)).toMatchObject({ search: '', filters: { paymentStatusId: 1 } });
  await openTab('Activity');
  await expect.poll(() => sent('contactActivities').at(-1)).toMatchObject({ search: '' });
  await openTab('Reviews');
  // Exactly one request: reviews are not asked for before their tab is opened.
  await expect.poll(() => sent('productReviews')).toMatchObject([{ search: '', filters: { contactId } }]);
});

test('a role for contacts alone can use them all, and never asks for orders or reviews', async () => {
  const permissions = modules.map((key) => {
    // Allows everything for modules whose key begins with CONTACT and nothing for the others.
    const isAllowed = key.startsWith('CONTACT');
    return { read: isAllowed, upsert: isAllowed, delete: isAllowed, feature: { key } };
  });
  const { screen, press, confirm, sent } = await openHome((setup) =>
    setup.service.on('campaignUser', async () => Response.json({ data: { campaignUser: { permissions } } })),
  );
  await press('Contacts');
  await press(/Shalini Vaidya \+91/);
  await press('Search');
  // Typed before the tabs are visited, so that a search in progress can't trigger requests for
  // orders or reviews either.
  await screen.getByRole('searchbox').fill('a');
  for (const name of ['Orders', 'Reviews']) {
    await screen.getByRole('tab', { name }).click();
    await expect.element(screen.getByRole('tabpanel').getByText(/^Your role doesn't allow this/)).toBeVisible();
  }
  await screen.getByRole('tab', { name: 'Activity' }).click();
  await screen.getByRole('listitem').first().getByRole('button').first().click();
  await press('Delete');
  await confirm('Delete');
  await expect.poll(() => sent('deleteContactNote')).toHaveLength(1);
  await screen.getByRole('tab', { name: 'Profile' }).click();
  await press('Save');
  await expect.element(screen.getByRole('heading', { name: 'Contacts' })).toBeVisible();
  // The home page only counts orders.
  expect([...sent('productReviews'), ...sent('orders').filter(({ filters }) => filters)]).toEqual([]);
});
