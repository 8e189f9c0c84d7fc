import { lastValueFrom, Subject, takeUntil, toArray } from 'rxjs';
import { expect, test } from 'vitest';
import { AppModule, LoginModule } from '../src/base/AppModule.ts';
import { addressBookChanges } from '../src/contacts/addressBookChanges.ts';
import { ContactProfileGraphQlEntityMapper, noContactFilter } from '../src/contacts/ContactProfile.ts';
import { SyncHelper } from '../src/contacts/SyncHelper.ts';
import { openApp, reply } from './openApp.tsx';

const asha = { internationalFormat: '+61 412 345 678', callingCode: '61', number: '412345678' };

const contact = (about: object, mobileNumber: object = asha) =>
  ContactProfileGraphQlEntityMapper.fromJson({ name: 'Asha', mobileNumber, ...about });

const entry = (number: string, about: object = {}) => ({
  id: number,
  name: 'CS - Asha',
  company: '',
  emails: [],
  phones: [{ id: 'home', value: number }],
  ...about,
});

const forms = `+61 412 345 678|+61412345678|+61-412-345-678|+61412-345-678|+61412 345678|61412345678|61 412345678
  |412 345 678|412345678|0412345678|0412 345 678|0 412345678|(0412) 345-678|0061 412 345 678`.split(/\s*\|/);
const copied = '\u202A+61 412 345 678\u202C'; // with the invisible marks that messages have around numbers

test.each([...forms, copied])('a contact is found under %s', (number) => {
  expect(addressBookChanges([entry(number)], [contact({})], 'CS - ')).toEqual({ added: [], changed: [] });
});

test('a contact is also found as WhatsApp shows its number', () => {
  const rosa = contact({}, { internationalFormat: '+55 31 98888-7777', callingCode: '55', number: '31988887777' });
  expect(addressBookChanges([entry('+55 31 8888-7777')], [rosa], 'CS - ')).toEqual({ added: [], changed: [] });
});

test.each(['61412345', '412345', '0412345', '', '678', '+61 412 345 6789'])('but not under %s', (number) => {
  const { added, changed } = addressBookChanges([entry(number)], [contact({})], 'CS - ');
  expect([added.length, changed]).toEqual([1, []]);
});

test('a contact without a number is left out, and a number without blanks has no empty form', () => {
  const unnamed = contact({}, { internationalFormat: '+61412345678' });
  const { added, changed } = addressBookChanges([entry('')], [contact({}, {}), unnamed], '');
  expect([added.map(({ phones }) => phones[0]!.value), changed]).toEqual([['+61412345678'], []]);
});

test('nothing is taken away that only the phone knows', () => {
  const home = { id: 'home', value: '0412 345 678' };
  const work = { id: 'work', value: '+61 2 5550 1234' };
  const mum = entry('1', {
    name: 'Mum',
    company: 'Rose Cafe',
    emails: [{ id: 'home', value: 'mum@home.example' }],
    phones: [work, home],
  });
  const changesOf = (...about: object[]) =>
    addressBookChanges(
      [mum],
      about.map((one) => contact(one)),
      'CS - ',
    ).changed;
  expect(changesOf({ name: '' })).toEqual([]);
  expect(changesOf({ name: '+61 412345678', email: ' mum@home.example ', company: '' })).toEqual([]);
  expect(changesOf({ name: ' ', whatsapp: { name: 'Asha' }, email: 'asha@work.example' })).toEqual([
    {
      id: '1',
      name: 'CS - Asha',
      emails: [...mum.emails, { value: 'asha@work.example' }],
      phones: [work, { id: 'home', value: '+61 412 345 678' }],
    },
  ]);
  // Of several contacts in one entry the last counts, whoever that is.
  expect(changesOf({ name: 'Asha' }, { name: 'Ravi' })).toMatchObject([{ name: 'CS - Ravi' }]);
  expect(changesOf({ name: 'Asha' }, { name: '' })).toEqual([]);
});

test('thousands of contacts are written once, as far as the user lets them', async () => {
  const { config, service, sent } = await openApp({}, () => null);
  const { contacts } = service.data;
  const [first] = contacts.rows;
  const mobileOf = (index: number) => String(919_800_000_000 + index);
  contacts.rows = Array.from({ length: 3300 }, (_, index) => ({ ...first!, id: index + 1, mobile: mobileOf(index) }));
  const { addressBook } = config.phone;
  const { add } = addressBook;
  await add([entry('98000 00007', { name: 'Neighbour' })]);
  // The user stops while the phone is writing the third part.
  const stopped = new Subject<void>();
  let parts = 0;
  addressBook.add = async (entries) => {
    if (++parts === 3) setTimeout(() => stopped.next());
    await new Promise((written) => setTimeout(written, 20));
    await add(entries);
  };

  const { sync } = new LoginModule(new AppModule(config)).get(SyncHelper);
  const steps = sync(noContactFilter, 'CS - ');
  const started = await lastValueFrom(steps.pipe(takeUntil(stopped), toArray()));
  expect(started.map(({ synced, total }) => `${synced} / ${total}`)).toEqual(['0 / 3300', '100 / 3300', '200 / 3300']);
  expect(sent('contacts').map(({ page, perPage }) => [page, perPage])).toEqual(
    [1, 2, 3, 4].map((page) => [page, 1500]),
  );

  const finished = await lastValueFrom(steps.pipe(toArray()));
  expect(finished.at(-1)).toEqual({ synced: 3000, total: 3000 });
  expect(await lastValueFrom(steps.pipe(toArray()))).toEqual([{ synced: 0, total: 0 }]);
  const entries = await addressBook.getEntries();
  expect(entries).toHaveLength(3300);
  expect(entries[0]).toMatchObject({ name: `CS - ${first!.name}`, phones: [{ value: '+91 98000 00007' }] });
});

test('an answer without paging data ends with an empty page', async () => {
  const { config, service, sent } = await openApp({}, () => null);
  service.on('contacts', reply(200, JSON.stringify({ data: { contacts: { data: [] } } })));
  const { sync } = new LoginModule(new AppModule(config)).get(SyncHelper);
  expect(await lastValueFrom(sync(noContactFilter, ''))).toEqual({ synced: 0, total: 0 });
  expect(sent('contacts')).toHaveLength(1);
});
