import { Capacitor, registerPlugin, type PermissionState } from '@capacitor/core';
import type { AddressBookEntry, ChangedEntry, NewEntry, PhoneContact } from './Phone.ts';

/** The application's native code for the address book. */
type AddressBookChannel = {
  requestPermissions: () => Promise<{ contacts: PermissionState }>;
  findContact: (contact: { number: string }) => Promise<Partial<PhoneContact>>;
  getEntries: () => Promise<{ entries: readonly AddressBookEntry[] }>;
  /** What has no id is new: a mobile number, an e-mail address at work. */
  saveEntries: (saved: { entries: readonly (NewEntry | ChangedEntry)[] }) => Promise<void>;
};

export const addressBook = registerPlugin<AddressBookChannel>('addressBook');

export const findContact = (number: string): Promise<PhoneContact | null> =>
  addressBook.findContact({ number }).then(
    ({ name = '', picture = '' }) => ({ name, picture: Capacitor.convertFileSrc(picture) }),
    () => null,
  );

export const getEntries = async () => (await addressBook.getEntries()).entries;
export const add = (entries: readonly NewEntry[]) => addressBook.saveEntries({ entries });
export const update = (entries: readonly ChangedEntry[]) => addressBook.saveEntries({ entries });
