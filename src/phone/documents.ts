import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { fetchFile } from './fetchFile.ts';
import { isDone } from './isDone.ts';
import type { FetchFile, SavedFile } from './Phone.ts';
import { cached, fileName, temporaryFile } from './temporaryFile.ts';

/** The application's folder among the user's documents. */
const FOLDER = 'Castova';

export const download: FetchFile = async (...request) => {
  const file = await fetchFile(...request);
  return file && keep(file);
};

export async function saveDocument(name: string, content: Blob | Uint8Array<ArrayBuffer>) {
  const file = await temporaryFile(name, content instanceof Blob ? content : new Blob([content])).catch(() => null);
  return file && keep(file);
}

/** Only a complete file takes the place of an older one. */
async function keep({ name, uri }: SavedFile): Promise<SavedFile | null> {
  if (!Capacitor.isNativePlatform()) {
    const link = document.createElement('a');
    link.href = uri;
    link.download = name;
    link.click();
    return { name, uri };
  }
  await isDone(Filesystem.mkdir({ path: FOLDER, directory: Directory.Documents, recursive: true }));
  const { path: from, directory } = cached(name);
  // What an earlier installation of the application has saved can't be replaced.
  for (const mark of ['', ' (2)', ' (3)', ' (4)', ' (5)']) {
    const ownName = fileName(name).replace(/(?=\.[^.]*$)|$/, mark);
    const target = { to: `${FOLDER}/${ownName}`, toDirectory: Directory.Documents };
    const saved = await Filesystem.copy({ from, directory, ...target }).catch(() => null);
    if (saved) return { name: ownName, uri: saved.uri };
  }
  return null;
}
