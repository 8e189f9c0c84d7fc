import { registerPlugin, type PermissionState } from '@capacitor/core';
import type { AddressBookEntry, ChangedEntry, NewEntry, PhoneContact } from './Phone.ts';

/** The application's native code for the address book. A name is the one that is shown, or else the given name. */
type AddressBookChannel = {
  checkPermissions: () => Promise<{ contacts: PermissionState }>;
  requestPermissions: () => Promise<{ contacts: PermissionState }>;
  findContact: (contact: { number: string }) => Promise<Partial<PhoneContact>>;
  getEntries: () => Promise<{ entries: readonly AddressBookEntry[] }>;
  addEntries: (added: { entries: readonly NewEntry[] }) => Promise<void>;
  updateEntries: (changed: { entries: readonly ChangedEntry[] }) => Promise<void>;
};

export const addressBook = registerPlugin<AddressBookChannel>('addressBook');

export const findContact = (number: string): Promise<PhoneContact | null> =>
  addressBook.findContact({ number }).then(
    ({ name = '', picture = '' }) => ({ name, picture }),
    () => null,
  );

export const getEntries = async () => (await addressBook.getEntries()).entries;
export const add = (entries: readonly NewEntry[]) => addressBook.addEntries({ entries });
export const update = (entries: readonly ChangedEntry[]) => addressBook.updateEntries({ entries });
