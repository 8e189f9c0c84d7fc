import { Capacitor } from '@capacitor/core';
import { FileTransfer } from '@capacitor/file-transfer';
import { Directory, Filesystem } from '@capacitor/filesystem';
import type { FetchFile } from './Phone.ts';
import { fileName, pathOf, temporaryFile } from './temporaryFile.ts';

export const fetchFile: FetchFile = async (...request) => {
  const fetching = Capacitor.isNativePlatform() ? fetchOnDevice(...request) : fetchInBrowser(...request);
  return fetching.catch(() => null);
};

/** The device's own client is not bound to what a server allows web pages. It can't be stopped, only ignored. */
const fetchOnDevice: FetchFile = async (url, name, onProgress, signal) => {
  const { uri } = await Filesystem.getUri({ path: fileName(name), directory: Directory.Cache });
  const listener = await FileTransfer.addListener('progress', (status) => {
    if (status.url === url && status.lengthComputable) onProgress?.(status.bytes / status.contentLength);
  });
  try {
    const patience = { connectTimeout: 30_000, readTimeout: 100_000 };
    await FileTransfer.downloadFile({ url, path: pathOf(uri), progress: true, ...patience });
    return signal?.aborted ? null : { name, uri };
  } finally {
    await listener.remove();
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
      if (length) onProgress?.(Math.min(received / length, 1));
      controller.enqueue(part);
    },
  });
  const { headers } = response;
  return temporaryFile(name, await new Response(response.body.pipeThrough(counted), { headers }).blob());
};
