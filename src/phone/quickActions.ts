import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { AppShortcuts } from '@capawesome/capacitor-app-shortcuts';
import { dataUrl } from './dataUrl.ts';
import { isDone } from './isDone.ts';
import { fromWindow, newest } from './newest.ts';
import type { QuickAction } from './Phone.ts';

const onDevice = Capacitor.isNativePlatform();

export async function set(actions: readonly QuickAction[]) {
  // A shortcut that is made after the application was started by a link would open that link each time.
  if (!onDevice || (await App.getLaunchUrl())?.url) return;
  const shortcuts = actions.map(async ({ id, title, icon }) => {
    const androidIcon = icon && (await pixelsOf(icon));
    return { id, title, androidIcon };
  });
  await isDone(AppShortcuts.set({ shortcuts: await Promise.all(shortcuts) }));
}

/** Android can't read a drawing. */
async function pixelsOf(icon: string) {
  const image = new Image();
  image.src = icon;
  await image.decode();
  const canvas = new OffscreenCanvas(192, 192);
  canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height);
  return dataUrl(await canvas.convertToBlob());
}

/** The device keeps the action that has started the application until somebody listens. */
export const onTapped = newest<string>((pass) => {
  if (onDevice) void AppShortcuts.addListener('click', ({ shortcutId }) => pass(shortcutId));
  else fromWindow<string>('castova-action')(pass);
});
