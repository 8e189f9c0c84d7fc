import { registerPlugin } from '@capacitor/core';
import { isDone } from './isDone.ts';

/** The application's native code that tells the social network about new users. */
type SocialChannel = {
  setUserId: (user: { id: string }) => Promise<void>;
  logCompletedRegistration: () => Promise<void>;
};

const channel = registerPlugin<SocialChannel>('social');

export async function setUserId(id: string) {
  if (id) await isDone(channel.setUserId({ id }));
}

export async function logCompletedRegistration() {
  await isDone(channel.logCompletedRegistration());
}
