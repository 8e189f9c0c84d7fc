import { catchError, defer, forkJoin, map, of, shareReplay, switchMap, throwError, type Observable } from 'rxjs';
import { AppException, NoAnswerException, RefusalException } from '../base/AppException.ts';
import { done, list, toInt } from '../base/records.ts';
import { GraphQlSource, UPLOAD_SECONDS } from '../graphql/GraphQlSource.ts';
import { partsOf } from '../phone/dataUrl.ts';
import { convertToBase64 } from './AppUtils.ts';
import { PictureGraphQlEntityMapper, type Media } from './Media.ts';

/** What a file can be uploaded for, with how the service takes it. */
const uploads = {
  biz_profile_picture: 'upsertMedia',
  biz_cover: 'upsertMedia',
  campaign_mobile: 'upsertMedia',
  reply: 'upsertMedia',
  product: 'upsertMedia',
  product_category: 'createMedia',
  store_banner: 'createMedia',
  digital_product: 'createMedia',
} as const;
type UploadFor = keyof typeof uploads;

const argumentsOf = {
  upsertMedia: 'input: { for: $uploadFor, base64: $base64s }',
  createMedia: 'for: $uploadFor, base64s: [$base64s]',
};

/** Brings pictures and other files to the service and removes them. */
export class MediaRepo extends GraphQlSource {
  #send = (uploadFor: UploadFor, base64s: Blob) =>
    this.mutate(
      `mutation UploadMedia($campaignId: Int!, $uploadFor: String!, $base64s: String) {
        ${uploads[uploadFor]}(campaignId: $campaignId, ${argumentsOf[uploads[uploadFor]]}) {
          ${PictureGraphQlEntityMapper.selection}
        }
      }`,
      { uploadFor, base64s },
      list(PictureGraphQlEntityMapper),
      { seconds: UPLOAD_SECONDS, isQuiet: true },
    );
  #delete = (id: string) =>
    this.mutate(
      `mutation deleteMedia($campaignId: Int!, $ids: [Int]) { deleteMedia(campaignId: $campaignId, ids: $ids) }`,
      { ids: toInt(id) },
      done,
    );
  /** A save that is refused may be tried again without sending a file once more, even one that is still on its way. */
  readonly #uploads = new WeakMap<File, Partial<Record<UploadFor, Observable<Media>>>>();
  /** The ids of pictures whose deletion had no answer. When the next one is refused, they are gone already. */
  readonly #perhapsGone = new Set<string>();

  /** Gives the picture or other file as the service keeps it. One that it keeps already isn't sent. */
  uploadPicture = <Picture extends Media | null>(media: Picture, uploadFor: UploadFor): Observable<Media | Picture> =>
    this.uploadPictures(media ? [media] : [], uploadFor).pipe(map(([kept]) => kept ?? media));

  /** The same for several, which go out together. */
  uploadPictures = (medias: readonly Media[], uploadFor: UploadFor): Observable<readonly Media[]> => {
    const uploadsOf = (file: File) => this.#uploads.get(file) ?? {};
    const files = medias.flatMap(({ file }) => (file && !uploadsOf(file)[uploadFor] ? [file] : []));
    const upload = this.#upload(files, uploadFor).pipe(shareReplay(1));
    for (const [index, file] of files.entries())
      this.#uploads.set(file, { ...uploadsOf(file), [uploadFor]: upload.pipe(map((kept) => kept[index]!)) });
    if (!medias.length) return of([]);
    return forkJoin(medias.map((media) => (media.file && uploadsOf(media.file)[uploadFor]) ?? of(media)));
  };

  deletePicture = ({ id }: Media): Observable<true> =>
    this.#delete(id).pipe(
      catchError((error: unknown) => {
        if (error instanceof RefusalException && this.#perhapsGone.has(id)) return of(true as const);
        if (error instanceof NoAnswerException) this.#perhapsGone.add(id);
        return throwError(() => error);
      }),
    );

  #upload = (files: readonly File[], uploadFor: UploadFor) =>
    defer(() => textOf(files, uploadFor)).pipe(
      switchMap((base64s) => this.#send(uploadFor, base64s)),
      map((kept) => {
        if (kept.length < files.length) throw new AppException('Failed to update data, try again');
        return kept;
      }),
    );
}

/** The files as the service takes them: pictures in parentheses, each called a PNG; only what is sold has its own type. */
async function textOf(files: readonly File[], uploadFor: UploadFor) {
  const isSold = uploadFor === 'digital_product';
  const uris = await Promise.all(
    files.map(async (file) => [`data:${isSold ? file.type : 'image/png'};base64,`, ...(await base64PiecesOf(file))]),
  );
  const texts = uris.flatMap((uri, index) => (index ? [', ', ...uri] : uri));
  return new Blob(isSold ? texts : ['(', ...texts, ')']);
}

/** What was read of a large file is left to the browser. */
async function base64PiecesOf(file: Blob) {
  const pieces: Blob[] = [];
  for (const part of partsOf(file)) pieces.push(new Blob([await convertToBase64(part)]));
  return pieces;
}
