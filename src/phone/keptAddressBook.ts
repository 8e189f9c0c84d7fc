import * as files from './files.ts';
import type { AddressBookEntry, ChangedEntry, NewEntry, Phone } from './Phone.ts';

const PATH = 'address-book.json';

/** An address book that is kept as a file. It stands in for the phone's, which a browser doesn't have. */
export function keptIn({ read, write }: Phone['files']) {
  const getEntries = async (): Promise<readonly AddressBookEntry[]> => JSON.parse((await read(PATH)) ?? '[]');
  const save = (entries: readonly AddressBookEntry[]) => write(PATH, JSON.stringify(entries));
  return {
    getEntries,
    add: async (added: readonly NewEntry[]) =>
      save([...(await getEntries()), ...added.map((entry) => ({ id: crypto.randomUUID(), ...entry }))]),
    update: async (changed: readonly ChangedEntry[]) => {
      const changes = new Map(changed.map((entry) => [entry.id, entry]));
      await save((await getEntries()).map((entry) => ({ ...entry, ...changes.get(entry.id) })));
    },
    findContact: async (number: string) => {
      const isSame = ({ value }: { value: string }) => value.replaceAll(/\D/g, '') === number.replaceAll(/\D/g, '');
      const found = (await getEntries()).findLast(({ phones }) => phones.some(isSame));
      return found ? { name: found.name, picture: '' } : null;
    },
  };
}

export const { getEntries, add, update, findContact } = keptIn(files);
