import { switchMap } from 'rxjs';
import { done, doneWithObject, needed, pagedRecord } from '../../base/records.ts';
import type { Media } from '../../common/Media.ts';
import { MediaRepo } from '../../common/MediaRepo.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { MobileGraphQlEntityMapper } from '../Mobile.ts';

/** A number with everything that is to be kept of it; a new one has no id yet. */
type SaveMobileRequest = {
  id: string | undefined;
  status: string;
  /** The calling code directly followed by the number. */
  mobile: string;
  name: string;
  designation: string;
  isAvailable: boolean | null;
  isAvailableForWhatsappSupport: boolean | null;
  isAvailableForCallSupport: boolean | null;
  photo: Media | null;
};

const INPUT = {
  campaignId: 'Int!',
  id: 'Int?',
  status: 'String!',
  mobile: 'String!',
  name: 'String',
  designation: 'String',
  isAvailable: 'Boolean',
  isAvailableForWhatsappSupport: 'Boolean',
  isAvailableForCallSupport: 'Boolean',
  profilePictureId: 'Int',
} as const;

/** The numbers under which customers reach the business. */
export class MobileRepo extends GraphQlSource {
  readonly #media = this.login.get(MediaRepo);
  readonly #upsert = this.sends('upsertCampaignMobile', { input: INPUT }, needed(MobileGraphQlEntityMapper));

  getMobiles = this.asks('campaignMobiles', { ...PAGE, search: '= null' }, pagedRecord(MobileGraphQlEntityMapper));
  getMobilesDetails = this.asks('campaignMobile', { campaignId: 'Int!', id: 'Int' }, needed(MobileGraphQlEntityMapper));

  uploadPhoto = (photo: Media | null) => this.#media.uploadPicture(photo, 'campaign_mobile');
  /** Adds a number or changes the one with this id. A new photo is uploaded first. */
  saveMobile = ({ photo, ...request }: SaveMobileRequest) => {
    /** Only a number that is already kept can have a text to be emptied. */
    const nothing = request.id ? '' : null;
    return this.uploadPhoto(photo).pipe(
      switchMap((picture) =>
        this.#upsert({
          input: {
            ...request,
            name: request.name || nothing,
            designation: request.designation || nothing,
            profilePictureId: picture?.id,
          },
        }),
      ),
    );
  };

  deleteMobile = this.sends('deleteCampaignMobile', { campaignId: 'Int!', id: 'Int' }, done);
  reOrderNumber = this.sends('reorderCampaignMobile', { campaignId: 'Int!', ids: '[Int]' }, doneWithObject);
}
