import { registerPlugin, type PermissionState } from '@capacitor/core';
import type { PhoneContact } from './Phone.ts';

/** The application's native code for the address book. */
type AddressBookChannel = {
  checkPermissions: () => Promise<{ contacts: PermissionState }>;
  requestPermissions: () => Promise<{ contacts: PermissionState }>;
  findContact: (contact: { number: string }) => Promise<Partial<PhoneContact>>;
};

export const addressBook = registerPlugin<AddressBookChannel>('addressBook');

export const findContact = (number: string): Promise<PhoneContact | null> =>
  addressBook.findContact({ number }).then(
    ({ name = '', picture = '' }) => ({ name, picture }),
    () => null,
  );
