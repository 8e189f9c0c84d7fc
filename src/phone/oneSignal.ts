import OneSignal, { type OSNotification } from '@onesignal/capacitor-plugin';
import { isDone } from './isDone.ts';
import { newest } from './newest.ts';
import type { PushData, Tags } from './Phone.ts';

/** The plugin must not be asked for anything before it has been started. */
let started = Promise.resolve(false);

export async function start(appId: string) {
  if (!appId) return;
  started = isDone(OneSignal.initialize(appId));
  if (!(await started)) return;
  await OneSignal.Notifications.requestPermission(true);
}

export async function login(userId: string, email: string) {
  if (!(await started)) return;
  await OneSignal.login(userId);
  await OneSignal.User.pushSubscription.optIn();
  if (email) await OneSignal.User.addEmail(email);
}

export async function logout() {
  if (!(await started)) return;
  await isDone(OneSignal.Notifications.clearAll());
  await OneSignal.User.pushSubscription.optOut();
  await OneSignal.logout();
}

export async function sendTags(tags: Tags) {
  const given = Object.entries(tags).filter(([, value]) => value !== null && value !== undefined);
  if (await started)
    await OneSignal.User.addTags(Object.fromEntries(given.map(([key, value]) => [key, String(value)])));
}

export const playerId = async () => ((await started) && (await OneSignal.User.pushSubscription.getIdAsync())) || null;

export const hasPermission = async () => (await started) && OneSignal.Notifications.hasPermission();

export const onReceived = newest<PushData>((pass) =>
  OneSignal.Notifications.addEventListener('foregroundWillDisplay', (event) => passData(event.getNotification(), pass)),
);

export const onOpened = newest<PushData>((pass) =>
  OneSignal.Notifications.addEventListener('click', ({ notification }) => passData(notification, pass)),
);

export const onMessageClicked = newest<string>((pass) =>
  OneSignal.InAppMessages.addEventListener('click', ({ result }) => pass(result.actionId ?? '')),
);

function passData({ additionalData }: OSNotification, pass: (data: PushData) => void) {
  if (additionalData) pass(additionalData as PushData);
}
