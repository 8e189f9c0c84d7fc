import { AppLauncher } from '@capacitor/app-launcher';
import { Capacitor } from '@capacitor/core';

const onDevice = Capacitor.isNativePlatform();

export async function openUrl(url: string) {
  if (onDevice) return (await AppLauncher.openUrl({ url })).completed;
  if (!(await canOpenUrl(url))) return false;
  const address = /^whatsapp:/i.test(url) ? whatsAppPage(url) : url;
  if (/^https?:/i.test(address)) {
    const page = open(address, '_blank');
    if (page) page.opener = null;
    return !!page;
  }
  // With the page's own address, the browser would ask whether to leave the page.
  Object.assign(document.createElement('a'), { href: url, target: '_blank' }).click();
  return true;
}

/** The web page that hands a message to WhatsApp. Of a number it takes only the digits. */
function whatsAppPage(url: string) {
  const message = new URL(url).searchParams;
  const number = (message.get('phone') ?? '').replaceAll(/\D/g, '');
  return `https://wa.me/${number}?text=${encodeURIComponent(message.get('text') ?? '')}`;
}

/** A browser doesn't tell which applications there are, but it has its own ways for these addresses. */
export async function canOpenUrl(url: string) {
  return onDevice ? (await AppLauncher.canOpenUrl({ url })).value : /^(https?|tel|mailto|sms|whatsapp):/i.test(url);
}

/** Opens the page in the phone's settings that has the permissions of this application. */
export async function openSettings() {
  if (!onDevice) return false;
  const { AndroidSettings, NativeSettings } = await import('capacitor-native-settings');
  return (await NativeSettings.openAndroid({ option: AndroidSettings.ApplicationDetails })).status;
}
