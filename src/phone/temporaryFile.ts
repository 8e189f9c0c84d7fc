import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { dataUrl, partsOf } from './dataUrl.ts';
import type { SavedFile } from './Phone.ts';

/** Makes a file of some content. The phone forgets it when it needs the space, the browser with the page. */
export async function temporaryFile(name: string, content: Blob): Promise<SavedFile> {
  if (!Capacitor.isNativePlatform()) return { name, uri: URL.createObjectURL(content) };
  const file = { path: fileName(name), directory: Directory.Cache };
  const { uri } = await Filesystem.writeFile({ ...file, data: '' });
  for (const part of partsOf(content))
    await Filesystem.appendFile({ ...file, data: (await dataUrl(part)).replace(/^.*,/, '') });
  return { name, uri };
}

/** The name of a file often has a part that somebody typed, such as "A/C Repairs". */
export const fileName = (name: string) => name.replace(/[\\/:*?"<>|#%\p{Cc}]/gu, '-');

export const pathOf = (uri: string) => decodeURIComponent(new URL(uri).pathname);
