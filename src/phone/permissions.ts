import { Capacitor } from '@capacitor/core';
import { Filesystem } from '@capacitor/filesystem';
import { addressBook } from './AddressBookChannel.ts';
import type { Permission, PermissionAnswer } from './Phone.ts';

export async function askPermission(permission: Permission): Promise<PermissionAnswer> {
  if (asksByItself(permission)) return 'granted';
  if (permission === 'notifications') return (await import('./oneSignal.ts')).askPermission();
  const state = await stateOf(permission, 'requestPermissions');
  if (state === 'granted') return 'granted';
  return state === 'denied' ? 'permanentlyDenied' : 'denied';
}

export async function hasPermission(permission: Permission) {
  if (asksByItself(permission)) return true;
  if (permission === 'notifications') return (await import('./oneSignal.ts')).hasPermission();
  return (await stateOf(permission, 'checkPermissions')) === 'granted';
}

/** The browser asks when it has to; on the device, so do its camera and its file chooser. */
const asksByItself = (permission: Permission) =>
  !Capacitor.isNativePlatform() || permission === 'camera' || permission === 'photo';

/** Without native code there is no address book to see, and nothing that the settings could change. */
const stateOf = async (permission: Permission, ask: 'checkPermissions' | 'requestPermissions') =>
  permission === 'contacts'
    ? addressBook[ask]().then(
        ({ contacts }) => contacts,
        () => 'prompt' as const,
      )
    : (await Filesystem[ask]()).publicStorage;
