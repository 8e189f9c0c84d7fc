import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { dataUrl, partsOf } from './dataUrl.ts';
import { isDone } from './isDone.ts';
import type { SavedFile } from './Phone.ts';

/** Where such files stand on the phone, apart from what others keep in its cache. */
export const cache = { path: 'Castova', directory: Directory.Cache };

export const cached = (name: string, folder = cache.path) => ({ ...cache, path: `${folder}/${fileName(name)}` });

/** Makes a file of some content. The phone forgets it when it needs the space, the browser with the page. */
export async function temporaryFile(name: string, content: Blob, folder?: string): Promise<SavedFile> {
  if (!Capacitor.isNativePlatform()) return { name, uri: URL.createObjectURL(content) };
  const file = cached(name, folder);
  try {
    const { uri } = await Filesystem.writeFile({ ...file, data: '', recursive: true });
    for (const part of partsOf(content))
      await Filesystem.appendFile({ ...file, data: (await dataUrl(part)).replace(/^.*,/, '') });
    return { name, uri };
  } catch (error) {
    void isDone(Filesystem.deleteFile(file)); // on a full phone, a part of it may be there
    throw error;
  }
}

export async function clearCache() {
  if (!Capacitor.isNativePlatform()) return;
  await isDone(Filesystem.rmdir({ ...cache, recursive: true }));
  await clearPhotos();
}

/** Removes what the camera has left among the application's own files. */
export const clearPhotos = () =>
  isDone(Filesystem.rmdir({ path: 'Pictures', directory: Directory.External, recursive: true }));

/** The name of a file often has a part that somebody typed, such as "A/C Repairs". */
export const fileName = (name: string) => name.replace(/[\\/:*?"<>|#%\p{Cc}]/gu, '-');

export const pathOf = (uri: string) => decodeURIComponent(new URL(uri).pathname);
