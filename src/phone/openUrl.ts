import { AppLauncher } from '@capacitor/app-launcher';
import { Capacitor } from '@capacitor/core';

const onDevice = Capacitor.isNativePlatform();

export async function openUrl(url: string) {
  if (onDevice) return (await AppLauncher.openUrl({ url })).completed;
  if (!(await canOpenUrl(url))) return false;
  if (/^https?:/i.test(url)) {
    const page = open(url, '_blank');
    if (page) page.opener = null;
    return !!page;
  }
  location.href = url;
  return true;
}

/** A browser doesn't tell which applications there are, but it has its own ways for these addresses. */
export async function canOpenUrl(url: string) {
  return onDevice ? (await AppLauncher.canOpenUrl({ url })).value : /^(https?|tel|mailto|sms):/i.test(url);
}

/** Opens the page in the phone's settings that has the permissions of this application. */
export async function openSettings() {
  if (!onDevice) return false;
  const { AndroidSettings, NativeSettings } = await import('capacitor-native-settings');
  return (await NativeSettings.openAndroid({ option: AndroidSettings.ApplicationDetails })).status;
}
