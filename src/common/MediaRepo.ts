import { defer, map, of, shareReplay, switchMap, type Observable } from 'rxjs';
import { AppException } from '../base/AppException.ts';
import { LoginSingleton } from '../base/AppModule.ts';
import { done, list, toInt } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { convertToBase64 } from './AppUtils.ts';
import { MediaGraphQlEntity, MediaGraphQlEntityMapper, type Media } from './Media.ts';

/** What a picture is uploaded for. */
export type UploadFor =
  | 'biz_profile_picture'
  | 'biz_cover'
  | 'campaign_mobile'
  | 'reply'
  | 'store_banner'
  | 'product_category'
  | 'product';

/** How many seconds an upload may take on a slow network. */
const PATIENCE = 300;

type UploadPictureRequest = { base64s: string; uploadFor: UploadFor };

class MediaGraphQlSource extends GraphQlSource {
  uploadPicture = (request: UploadPictureRequest) =>
    this.mutate(
      `mutation UploadMedia($campaignId: Int!, $uploadFor: String!, $base64s: String) {
        upsertMedia(campaignId: $campaignId, input: { for: $uploadFor, base64: $base64s }) {
          ${MediaGraphQlEntity.selection}
        }
      }`,
      request,
      list(MediaGraphQlEntity),
      PATIENCE,
    );
  deletePicture = (id: string) =>
    this.mutate(
      `mutation deleteMedia($campaignId: Int!, $ids: [Int]) { deleteMedia(campaignId: $campaignId, ids: $ids) }`,
      { ids: toInt(id) },
      done,
    );
}

/** Brings pictures to the service and removes them. */
export class MediaRepo extends LoginSingleton {
  readonly #source = this.login.get(MediaGraphQlSource);
  /** A save that is refused may be tried again without sending a picture once more, even one that is still on its way. */
  readonly #uploads = new WeakMap<File, Partial<Record<UploadFor, Observable<Media>>>>();

  /** Gives the picture as the service keeps it. One that it keeps already isn't sent. */
  uploadPicture = <Picture extends Media | null>(media: Picture, uploadFor: UploadFor): Observable<Media | Picture> => {
    const file = media?.file;
    if (!file) return of(media);
    const uploads = this.#uploads.get(file) ?? {};
    this.#uploads.set(file, uploads);
    return (uploads[uploadFor] ??= this.#upload(file, uploadFor).pipe(shareReplay(1)));
  };

  deletePicture = ({ id }: Media) => this.#source.deletePicture(id);

  #upload = (file: File, uploadFor: UploadFor) =>
    defer(() => convertToBase64(file)).pipe(
      switchMap((base64) => this.#source.uploadPicture({ uploadFor, base64s: `(data:image/png;base64,${base64})` })),
      map(([picture]) => {
        if (!picture) throw new AppException('Failed to update data, try again');
        return MediaGraphQlEntityMapper.map(picture);
      }),
    );
}
