import { getUserName, type CSContact } from '../common/CSContact.ts';
import type { AddressBookEntry, ChangedEntry, NewEntry } from '../phone/Phone.ts';
import { asDialled } from '../toolkit/numbers.ts';
import type { ContactProfile } from './ContactProfile.ts';

/** A number without what people put between its digits, and without the invisible marks that come along with a copy. */
const bare = (number: string) => asDialled(number.replaceAll(/[\s().\p{Pd}\p{Cf}]/gu, '').replace(/^00/, '+'));

/** The forms that the whole number of a contact may have in the address book. The surest come first. */
function getPossibleFormats({ internationalFormat, callingCode, number }: CSContact['mobile']) {
  const [first = '', ...others] = internationalFormat.split(' ');
  const code = (callingCode || first).replace('+', '');
  const national = bare(number || others.join(''));
  const forms = [internationalFormat, bare(internationalFormat)];
  if (code && national) forms.push(`+${code}${national}`, code + national);
  if (national) forms.push(national, `0${national}`);
  return forms.filter(Boolean);
}

/**
 * What has to be written so that the address book knows the contacts. Of several with one number the last counts, and
 * nothing is taken away that only the phone knows.
 */
export function addressBookChanges(
  entries: readonly AddressBookEntry[],
  contacts: readonly ContactProfile[],
  prefix: string,
) {
  const known = new Map<string, AddressBookEntry>();
  for (const entry of entries)
    for (const { value } of entry.phones)
      for (const form of [value, bare(value)]) if (!known.has(form)) known.set(form, entry);

  const added = new Map<string, NewEntry>();
  const changed = new Map<string, ChangedEntry | undefined>();
  for (const contact of contacts) {
    const forms = getPossibleFormats(contact.mobile);
    const [number] = forms;
    if (!number) continue;
    const wanted = toEntry(contact, number, prefix);
    const entry = forms.map((form) => known.get(form)).find(Boolean);
    const isNamed = !forms.includes(bare(getUserName(contact)));
    if (!entry) added.set(number, wanted);
    else changed.set(entry.id, changesOf(entry, isNamed ? wanted : { ...wanted, name: '' }, forms));
  }
  return { added: [...added.values()], changed: [...changed.values()].filter((entry) => entry !== undefined) };
}

const toEntry = (contact: ContactProfile, number: string, prefix: string): NewEntry => ({
  name: `${prefix}${getUserName(contact)}`.trim(),
  company: contact.company.trim(),
  emails: contact.email.trim() ? [{ value: contact.email.trim() }] : [],
  phones: [{ value: number }],
});

/** What an entry lacks or has otherwise; nothing when that is nothing. */
function changesOf(entry: AddressBookEntry, wanted: NewEntry, forms: readonly string[]): ChangedEntry | undefined {
  const { name, company } = wanted;
  const emails = wanted.emails.filter(({ value }) => !entry.emails.some((own) => own.value.trim() === value));
  const changes = {
    ...(name && name !== entry.name.trim() && { name }),
    ...(company && company !== entry.company.trim() && { company }),
    ...(emails.length && { emails: [...entry.emails, ...emails] }),
  };
  if (!Object.keys(changes).length) return undefined;
  const phones = entry.phones.map((own) => (forms.includes(bare(own.value)) ? { ...own, value: forms[0]! } : own));
  return { id: entry.id, ...changes, phones };
}
