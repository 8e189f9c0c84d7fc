import { switchMap } from 'rxjs';
import { done, needed, numberText, pagedRecord, record, text } from '../../base/records.ts';
import { PictureGraphQlEntityMapper, type Media } from '../../common/Media.ts';
import { MediaRepo } from '../../common/MediaRepo.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE, type storeVariables } from '../Store.ts';

const BannerGraphQlEntity = record({ id: numberText, url: text, media: PictureGraphQlEntityMapper });

/** A picture on the store's first page, which may lead to an address. */
export type StoreBanner = ReturnType<typeof BannerGraphQlEntity.fromJson>;

/** What the product analytics are told about it. */
export const bannerProperties = ({ id, media, url }: StoreBanner) => ({
  'Store Banner Id': id,
  'Store Banner Image': media.thumbnail.size700x394,
  'Store Banner URL': url,
});

type AddBannerRequest = ReturnType<typeof storeVariables> & { id: string | undefined; url: string; media: Media };

export class BannerRepo extends GraphQlSource {
  readonly #media = this.login.get(MediaRepo);
  readonly #upsert = this.sends(
    'upsertStoreBanner',
    { ...STORE, id: 'Int', input: { mediaId: 'Int', url: 'String' } },
    needed(BannerGraphQlEntity),
  );

  getBanners = this.asks('storeBanners', { ...STORE, ...PAGE }, pagedRecord(BannerGraphQlEntity));

  uploadPicture = <Picture extends Media | null>(media: Picture) => this.#media.uploadPicture(media, 'store_banner');
  /** Adds a banner or changes the one with this id. A new picture is uploaded first. */
  addBanner = ({ media, url, ...banner }: AddBannerRequest) =>
    this.uploadPicture(media).pipe(
      switchMap(({ id: mediaId }) => this.#upsert({ ...banner, input: { mediaId, url } })),
    );

  deleteStoreBanner = this.sends('deleteStoreBanner', { ...STORE, id: 'Int' }, done);
  reorderBanners = this.sends('reorderStoreBanner', { ...STORE, ids: '[Int]' }, done);
}
