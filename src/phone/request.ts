import { Capacitor } from '@capacitor/core';

/** Sends a request. On the device only texts leave through `fetch`, which there reads all else into memory at once. */
export const request = async (url: string, init: RequestInit) =>
  Capacitor.isNativePlatform() && init.body instanceof Object
    ? (await import('./sendFromFile.ts')).sendFromFile(url, init)
    : fetch(url, init);
