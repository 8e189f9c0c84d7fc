import { FileTransfer, type FileTransferError } from '@capacitor/file-transfer';
import { Filesystem } from '@capacitor/filesystem';
import { isDone } from './isDone.ts';
import { pathOf, temporaryFile } from './temporaryFile.ts';
import { UnwrittenException } from './UnwrittenException.ts';

/** Sends a request of any size: the device's own client takes its body from a file. */
export async function sendFromFile(url: string, init: RequestInit) {
  const request = new Request(url, init); // gives a form its type
  // In a folder of its own, since it is sent even after a logout.
  const { uri } = await temporaryFile(crypto.randomUUID(), await request.blob(), 'Sending').catch(() => {
    throw new UnwrittenException();
  });
  // The client finds the type only under this name. It would put its own in place of any other.
  const { 'content-type': type, ...headers } = Object.fromEntries(request.headers);
  try {
    const { responseCode, response } = await FileTransfer.uploadFile({
      url,
      path: pathOf(uri),
      headers: { ...headers, 'Content-Type': type! },
      chunkedMode: true,
      readTimeout: 600_000, // whoever waits for the answer knows how long
    });
    return new Response(response, { status: Number(responseCode) });
  } catch (error) {
    const { httpStatus, body } = (error as { data?: FileTransferError }).data ?? {};
    if (!httpStatus) throw error;
    return new Response(body, { status: httpStatus });
  } finally {
    void isDone(Filesystem.deleteFile({ path: uri }));
  }
}
