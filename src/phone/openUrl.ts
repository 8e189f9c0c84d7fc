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

/** Opens the list of applications, from where the user reaches the permissions of this one. */
export const openSettings = async () => onDevice && openUrl('android.settings.APPLICATION_SETTINGS');
