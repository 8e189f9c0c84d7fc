import { concatMap, filter, from, map, timeout, toArray } from 'rxjs';
import type { AppConfig } from '../../base/AppConfig.ts';
import { downloadFile } from '../../common/FileDownloader.ts';
import type { Media } from '../../common/Media.ts';
import type { QuickReply } from './QuickReply.ts';

/** How long, in milliseconds, a download may stand still. */
const PATIENCE = 60_000;

/** Brings the files of a quick reply to the phone, one after the other: all of them, or it fails. */
export const fetchFiles = (config: AppConfig, { message, medias = [] }: QuickReply) =>
  from(medias).pipe(
    concatMap((media, place) =>
      downloadFile(config, media.url, nameOf(media, place)).pipe(timeout({ each: PATIENCE })),
    ),
    filter(({ state }) => state !== 'downloading'),
    map((download) => {
      if (download.state === 'completed') return download.file;
      throw new Error('A file could not be fetched');
    }),
    toArray(),
    map((files) => ({ message, files })),
  );

/** What a customer gets to see. By the ending, the customer's phone knows what opens the file. */
const nameOf =
  ({ url, mimetype }: Media, place: number) =>
  (served: string) => {
    const types = [served, mimetype].flatMap((type) => (type ? [bare(type)] : []));
    const inAddress = /\.(\w+)$/.exec(new URL(url).pathname)?.[1];
    const ending = types.map(endingOf).find(Boolean) ?? inAddress ?? types[0]?.split('/')[1];
    if (!ending) throw new Error('Nobody knows what kind of file this is');
    return `castova_${place}.${ending}`;
  };

/** The service may write "/image/png", and servers "text/plain; charset=utf-8". */
const bare = (type: string) => type.toLowerCase().replaceAll(/^\/|\s*;.*/g, '');

/** Most types end like the files themselves, such as "image/png" and "audio/x-m4a". */
const endingOf = (type: string) => ENDINGS[type] ?? /^\w+\/(?:x-)?([a-z\d]{2,4})$/.exec(type)?.[1];

const ENDINGS: Partial<Record<string, string>> = {
  'audio/mpeg': 'mp3',
  'audio/mp4': 'm4a',
  'audio/3gpp': '3gp',
  'text/plain': 'txt',
  'text/vcard': 'vcf',
  'text/x-vcard': 'vcf',
  'text/calendar': 'ics',
  'image/svg+xml': 'svg',
  'video/quicktime': 'mov',
  'video/3gpp': '3gp',
  'video/x-msvideo': 'avi',
  'video/x-matroska': 'mkv',
  'video/x-ms-wmv': 'wmv',
  'application/x-zip-compressed': 'zip',
  'application/vnd.rar': 'rar',
  'application/x-rar-compressed': 'rar',
  'application/x-7z-compressed': '7z',
  'application/msword': 'doc',
  'application/vnd.ms-excel': 'xls',
  'application/vnd.ms-powerpoint': 'ppt',
  'application/vnd.oasis.opendocument.text': 'odt',
  'application/vnd.oasis.opendocument.spreadsheet': 'ods',
  'application/vnd.oasis.opendocument.presentation': 'odp',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': 'docx',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': 'xlsx',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation': 'pptx',
};
