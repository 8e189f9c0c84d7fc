import { Capacitor } from '@capacitor/core';
import { Filesystem } from '@capacitor/filesystem';
import { isDone } from './isDone.ts';
import type { FetchFile, FileName } from './Phone.ts';
import { cache, cached, temporaryFile } from './temporaryFile.ts';

export const fetchFile: FetchFile = async (...request) => {
  const fetching = Capacitor.isNativePlatform() ? fetchOnDevice(...request) : fetchInBrowser(...request);
  return fetching.catch(() => null);
};

/**
 * The device's own client is not bound to what a server allows web pages. It can't be stopped, only ignored, so it
 * writes aside: only a complete file that is still wanted gets the name. The package that is meant for this asks older
 * phones for a permission, which the application's own folder doesn't need.
 */
const fetchOnDevice: FetchFile = async (url, name, onProgress, signal) => {
  const aside = cached(crypto.randomUUID());
  const ownName = nameFor(name);
  const file = cached(ownName);
  await isDone(Filesystem.mkdir({ ...cache, recursive: true }));
  const listener = await Filesystem.addListener('progress', (status) => {
    if (status.url === url) onProgress?.(status.contentLength ? status.bytes / status.contentLength : 0);
  });
  try {
    const patience = { connectTimeout: 30_000, readTimeout: 100_000 };
    await Filesystem.downloadFile({ url, ...aside, progress: true, ...patience });
    if (signal?.aborted) return null;
    await Filesystem.rename({ from: aside.path, to: file.path, directory: file.directory });
    return { name: ownName, uri: (await Filesystem.getUri(file)).uri };
  } finally {
    await listener.remove();
    await isDone(Filesystem.deleteFile(aside));
  }
};

const fetchInBrowser: FetchFile = async (url, name, onProgress, signal) => {
  const response = await fetch(new URL(url), { signal }); // an empty address would bring the page itself
  if (!response.ok || !response.body) return null;
  const length = Number(response.headers.get('Content-Length'));
  let received = 0;
  const counted = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
    transform(part, controller) {
      received += part.length;
      onProgress?.(length ? Math.min(received / length, 1) : 0);
      controller.enqueue(part);
    },
  });
  const { headers } = response;
  const content = await new Response(response.body.pipeThrough(counted), { headers }).blob();
  return temporaryFile(nameFor(name, headers.get('Content-Type')), content);
};

const nameFor = (name: FileName, type?: string | null) => (typeof name === 'string' ? name : name(type ?? ''));
