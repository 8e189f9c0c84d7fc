import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';
import { version } from '../../package.json';
import type { DeviceFacts } from './Phone.ts';

export async function device(): Promise<DeviceFacts> {
  const { model, manufacturer, osVersion } = await Device.getInfo();
  const appVersion = Capacitor.isNativePlatform() ? (await App.getInfo()).version : version;
  return { model, manufacturer, osVersion, appVersion };
}
