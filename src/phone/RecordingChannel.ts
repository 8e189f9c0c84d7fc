import { registerPlugin } from '@capacitor/core';
import { isDone } from './isDone.ts';

/**
 * The application's native code that records sessions. It leaves the naming of screens to the application, and goes on
 * after the user has been in another application for a moment.
 */
type RecordingChannel = {
  start: (options: { key: string }) => Promise<void>;
  setUser: (user: { name: string; email: string }) => Promise<void>;
  tagScreen: (screen: { name: string }) => Promise<void>;
  hideScreen: (options: { isHidden: boolean }) => Promise<void>;
};

const channel = registerPlugin<RecordingChannel>('recording');

/** How many want the screen to be hidden. */
let hiding = 0;

export async function start(key: string) {
  if (key) await isDone(channel.start({ key }));
}

export async function setUser(name: string, email: string) {
  await isDone(channel.setUser({ name, email }));
}

export async function tagScreen(name: string) {
  await isDone(channel.tagScreen({ name }));
}

export async function hideScreen(isHidden: boolean) {
  hiding += isHidden ? 1 : -1;
  await isDone(channel.hideScreen({ isHidden: hiding > 0 }));
}
