import OneSignal, { type OSNotification } from '@onesignal/capacitor-plugin';
import { isDone } from './isDone.ts';
import { newest } from './newest.ts';
import type { PushData, Tags } from './Phone.ts';
import { queue } from './queue.ts';

let settle!: (isStarted: boolean | Promise<boolean>) => void;
/** The plugin must not be asked for anything before it has been started. Whatever comes earlier waits for that. */
const started = new Promise<boolean>((resolve) => (settle = resolve));
/** Settles when the user has said whether notifications may come. */
const answered = started.then((isStarted) => isStarted && isDone(OneSignal.Notifications.requestPermission(true)));

export async function start(appId: string) {
  settle(!!appId && isDone(OneSignal.initialize(appId)));
  await answered;
}

const inTurn = queue();

export const login = (userId: string, email: string) =>
  inTurn(async () => {
    if (!(await started)) return;
    await OneSignal.login(userId);
    await answered;
    // Without the permission, no logout has switched anything off, and this would ask for it again.
    if (await hasPermission()) await OneSignal.User.pushSubscription.optIn();
    if (email) await OneSignal.User.addEmail(email);
  });

export const logout = () =>
  inTurn(async () => {
    if (!(await started)) return;
    await isDone(OneSignal.Notifications.clearAll());
    if (await hasPermission()) await OneSignal.User.pushSubscription.optOut();
    await OneSignal.logout();
  });

export async function sendTags(tags: Tags) {
  const given = Object.entries(tags).filter(([, value]) => value !== null && value !== undefined);
  if (await started)
    await OneSignal.User.addTags(Object.fromEntries(given.map(([key, value]) => [key, String(value)])));
}

export const playerId = async () => ((await started) && (await OneSignal.User.pushSubscription.getIdAsync())) || null;

/** A logout changes the subscription, too, but not its id. */
export const onPlayerId = newest<string>((pass) =>
  OneSignal.User.pushSubscription.addEventListener('change', ({ previous, current: { id } }) => {
    if (id && id !== previous.id) pass(id);
  }),
);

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
