import { registerPlugin } from '@capacitor/core';
import { isDone } from './isDone.ts';

/** The application's native code that records sessions. It leaves the naming of screens to the application. */
type RecordingChannel = {
  start: (options: { key: string }) => Promise<void>;
  setUser: (user: { name: string; email: string }) => Promise<void>;
  tagScreen: (screen: { name: string }) => Promise<void>;
  /** Whether the recording goes on after the user has been in another application for a moment. */
  allowShortBreak: (options: { allow: boolean }) => Promise<void>;
};

const channel = registerPlugin<RecordingChannel>('recording');

export async function start(key: string) {
  if (!key) return;
  await allowShortBreak(true);
  await isDone(channel.start({ key }));
}

export async function setUser(name: string, email: string) {
  await isDone(channel.setUser({ name, email }));
}

export async function tagScreen(name: string) {
  await isDone(channel.tagScreen({ name }));
}

export async function allowShortBreak(allow: boolean) {
  await isDone(channel.allowShortBreak({ allow }));
}
