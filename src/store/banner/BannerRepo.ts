import { switchMap } from 'rxjs';
import { uiStatesOf } from '../../base/BaseUiState.ts';
import { done, needed, numberText, pagedRecord, record, text } from '../../base/records.ts';
import { MediaGraphQlEntityMapper, type Media } from '../../common/Media.ts';
import { MediaRepo } from '../../common/MediaRepo.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE } from '../Store.ts';

export const BannerGraphQlEntity = record({ id: numberText, url: text, media: MediaGraphQlEntityMapper });

/** A picture on the store's first page, which may lead to an address. */
export type StoreBanner = ReturnType<typeof BannerGraphQlEntity.fromJson>;

export class BannerRepo extends GraphQlSource {
  readonly #media = this.login.get(MediaRepo);
  readonly #upsert = this.sends(
    'upsertStoreBanner',
    { ...STORE, id: 'Int', input: { mediaId: 'Int', url: 'String' } },
    needed(BannerGraphQlEntity),
  );

  getBanners = this.asks('storeBanners', { ...STORE, ...PAGE }, pagedRecord(BannerGraphQlEntity));

  /** Adds a banner or changes the one with this id. A new picture is uploaded first. */
  addBanner = ({ media, url, ...banner }: { storeId: string; id?: string; url: string; media: Media }) =>
    this.#media
      .uploadPicture(media, 'store_banner')
      .pipe(switchMap(({ id: mediaId }) => this.#upsert({ id: null, ...banner, input: { mediaId, url } })));

  deleteStoreBanner = this.sends('deleteStoreBanner', { ...STORE, id: 'Int' }, done);
  reorderBanners = this.sends('reorderStoreBanner', { ...STORE, ids: '[Int]' }, done);
}

export class BannerUiStateManager extends uiStatesOf(BannerRepo) {}
