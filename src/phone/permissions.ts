import { Capacitor } from '@capacitor/core';
import { Filesystem } from '@capacitor/filesystem';
import { addressBook } from './AddressBookChannel.ts';
import type { Permission, PermissionAnswer } from './Phone.ts';

export async function askPermission(permission: Permission): Promise<PermissionAnswer> {
  if (!Capacitor.isNativePlatform()) return 'granted'; // a browser asks by itself when it has to
  const state = await (permission === 'contacts' ? askForContacts() : askForFiles());
  if (state === 'granted') return 'granted';
  return state === 'denied' ? 'permanentlyDenied' : 'denied';
}

/** Without native code there is no address book to see, and nothing that the settings could change. */
const askForContacts = () =>
  addressBook.requestPermissions().then(
    ({ contacts }) => contacts,
    () => 'prompt' as const,
  );

/** Up to Android 10, no file is sent or saved among the user's without it. Later there is nothing to ask for. */
const askForFiles = async () => (await Filesystem.requestPermissions()).publicStorage;
