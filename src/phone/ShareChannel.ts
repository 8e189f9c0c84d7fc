import { registerPlugin } from '@capacitor/core';
import { isDone } from './isDone.ts';
import type { SavedFile } from './Phone.ts';
import { pathOf } from './temporaryFile.ts';

type Answer = Promise<{ value: boolean }>;

/** The application's native code for WhatsApp, orders that light up the screen, and the SIM card. */
type ShareChannel = {
  shareImageOnWhatsApp: (content: { text: string; filePath: string; phone: string }) => Promise<void>;
  checkFullScreenPermission: () => Answer;
  requestFullScreenPermission: () => Answer;
  requestToSettingScreen: () => Answer;
  checkMiASeries: () => Answer;
  dismissFullScreen: (reason: { isFromNotificationClick: boolean }) => Answer;
  simCountry: () => Promise<{ value: string }>;
};

const channel = registerPlugin<ShareChannel>('share');

/** Native code that is missing or fails has no answer. */
const answerOf = (answer: Answer) =>
  answer.then(
    ({ value }) => value,
    () => null,
  );

const isYes = async (answer: Answer) => (await answerOf(answer)) ?? false;

export const shareImageOnWhatsApp = (text: string, { uri }: SavedFile, phone = '') =>
  isDone(channel.shareImageOnWhatsApp({ text, filePath: pathOf(uri), phone }));

export const checkFullScreenPermission = () => answerOf(channel.checkFullScreenPermission());
export const requestFullScreenPermission = () => isYes(channel.requestFullScreenPermission());
export const requestToSettingScreen = () => isYes(channel.requestToSettingScreen());
export const checkMiASeries = () => answerOf(channel.checkMiASeries());
export const dismissFullScreen = (isFromNotificationClick: boolean) =>
  isYes(channel.dismissFullScreen({ isFromNotificationClick }));

export const simCountry = () =>
  channel.simCountry().then(
    ({ value }) => value,
    () => '',
  );
