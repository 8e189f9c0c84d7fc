/*
 * Offers text or files to a share dialog, through the Capacitor plugin on a device and the Web
 * Share API in a browser. A dialog that the user cancels counts as 'shared', so no fallback
 * follows it. After 'failed', text goes to the clipboard and a browser's files are saved as
 * documents.
 */
import { Capacitor } from '@capacitor/core';
import { Share, type ShareOptions } from '@capacitor/share';
import { copy } from './copy.ts';
import { saveDocument } from './documents.ts';
import type { SavedFile, Shared } from './Phone.ts';
import { temporaryFile } from './temporaryFile.ts';

const onDevice = Capacitor.isNativePlatform();

export async function shareText(text: string): Promise<Shared> {
  const shared = await (onDevice ? shareOnDevice({ text }) : shareInBrowser({ text }));
  if (shared !== 'failed') return shared;
  return (await copy(text)) ? 'copied' : 'failed';
}

export async function shareFiles(files: readonly (File | SavedFile)[], text = ''): Promise<Shared> {
  if (onDevice) {
    // One file without an address fails the whole share before a dialog opens.
    const addresses = await Promise.all(files.map(addressOf)).catch(() => null);
    return addresses ? shareOnDevice({ text, files: addresses }) : 'failed';
  }
  const contents = await Promise.all(files.map(contentOf));
  const shared = await shareInBrowser({ text, files: contents });
  if (shared !== 'failed') return shared;
  for (const file of contents) await saveDocument(file.name, file);
  // Without text the saved files alone count as 'copied', and the clipboard stays untouched.
  return !text || (await copy(text)) ? 'copied' : 'failed';
}

const shareOnDevice = (content: ShareOptions) =>
  Share.share({ ...content, dialogTitle: 'Share via' }).then(
    () => 'shared' as const,
    (error: Error) => (error.message === 'Share canceled' ? 'shared' : 'failed'),
  );

async function shareInBrowser(content: ShareData) {
  if (!navigator.canShare?.(content)) return 'failed';
  // Browsers share only shortly after a user's gesture, and reading files first may outlast it.
  // 'too late' differs from 'failed', so the callers skip their fallback.
  if (!navigator.userActivation.isActive) return 'too late';
  return navigator.share(content).then(
    () => 'shared' as const,
    (error: Error) => (error.name === 'AbortError' ? 'shared' : 'failed'),
  );
}

const addressOf = async (file: File | SavedFile) =>
  (file instanceof File ? await temporaryFile(file.name, file) : file).uri;

async function contentOf(file: File | SavedFile) {
  if (file instanceof File) return file;
  const content = await (await fetch(file.uri)).blob();
  return new File([content], file.name, { type: content.type });
}
