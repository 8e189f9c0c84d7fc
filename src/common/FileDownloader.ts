import { Observable } from 'rxjs';
import type { AppConfig } from '../base/AppConfig.ts';
import type { FileName, SavedFile } from '../phone/Phone.ts';

/** How far a download has come; the progress is a percentage. */
export type DownloadData =
  | { readonly state: 'downloading'; readonly progress: number }
  | { readonly state: 'completed'; readonly file: SavedFile }
  | { readonly state: 'error' };

/** Brings a file from the web: to share it, unless `fetchFile` keeps it. It ends when nobody listens any more. */
export const downloadFile = ({ phone }: AppConfig, url: string, name: FileName, fetchFile = phone.fetchFile) =>
  new Observable<DownloadData>((listener) => {
    const left = new AbortController();
    const onProgress = (part: number) => listener.next({ state: 'downloading', progress: part * 100 });
    void fetchFile(url, name, onProgress, left.signal).then((file) => {
      listener.next(file ? { state: 'completed', file } : { state: 'error' });
      listener.complete();
    });
    return () => left.abort();
  });
