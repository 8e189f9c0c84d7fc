import { map, of, switchMap, type Observable } from 'rxjs';
import { LoginSingleton } from '../../base/AppModule.ts';
import { mapped, uiStatesOf } from '../../base/BaseUiState.ts';
import type { ListRequest, ReorderRequest } from '../../base/ListBloc.ts';
import { done, needed, pagedMapper, pagedRecord, toInt } from '../../base/records.ts';
import type { Media } from '../../common/Media.ts';
import { MediaRepo } from '../../common/MediaRepo.ts';
import { GraphQlSource, pageVariables } from '../../graphql/GraphQlSource.ts';
import { MobileGraphQlEntity, MobileGraphQlEntityMapper } from '../Mobile.ts';

/** One number of the business. */
export type MobileRequest = { id: string };

/** A number with everything that is to be kept of it; a new one has no id yet. */
export type SaveMobileRequest = {
  id?: string;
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

const MobileGraphQlResponse = pagedRecord(MobileGraphQlEntity);

const MobileGraphQlRequests = {
  getMobiles: `
    query GetCampaignMobiles($campaignId: Int!, $page: Int, $perPage: Int, $search: String) {
      campaignMobiles(campaignId: $campaignId, page: $page, perPage: $perPage, search: $search) {
        ${MobileGraphQlResponse.selection}
      }
    }`,
  getMobilesDetails: `
    query campaignMobileDetails($campaignId: Int!, $id: Int) {
      campaignMobile(campaignId: $campaignId, id: $id) { ${MobileGraphQlEntity.selection} }
    }`,
  saveMobile: `
    mutation upsertCampaignMobile($campaignId: Int!, $id: Int, $status: String!, $mobile: String!, $name: String,
        $designation: String, $isAvailable: Boolean, $isAvailableForWhatsappSupport: Boolean,
        $isAvailableForCallSupport: Boolean, $profilePictureId: Int) {
      upsertCampaignMobile(input: {
        campaignId: $campaignId, id: $id, status: $status, mobile: $mobile, name: $name, designation: $designation,
        isAvailable: $isAvailable, isAvailableForWhatsappSupport: $isAvailableForWhatsappSupport,
        isAvailableForCallSupport: $isAvailableForCallSupport, profilePictureId: $profilePictureId
      }) { ${MobileGraphQlEntity.selection} }
    }`,
  deleteMobile: `
    mutation deleteCampaignMobile($campaignId: Int!, $id: Int) {
      deleteCampaignMobile(campaignId: $campaignId, id: $id)
    }`,
  reOrderNumber: `
    mutation reorderCampaignMobile($campaignId: Int!, $ids: [Int]) {
      reorderCampaignMobile(campaignId: $campaignId, ids: $ids) { pagination { total } }
    }`,
};

class MobileGraphQlSource extends GraphQlSource {
  getMobiles = (request: ListRequest<object>) =>
    this.query(MobileGraphQlRequests.getMobiles, pageVariables(request), MobileGraphQlResponse);
  getMobilesDetails = ({ id }: MobileRequest) =>
    this.query(MobileGraphQlRequests.getMobilesDetails, { id: toInt(id) }, needed(MobileGraphQlEntity));
  saveMobile = (request: SaveMobileRequest) => {
    /** Only a number that is already kept can have a text to be emptied. */
    const nothing = request.id ? '' : null;
    const variables = {
      id: toInt(request.id),
      status: request.status,
      mobile: request.mobile,
      name: request.name || nothing,
      designation: request.designation || nothing,
      isAvailable: request.isAvailable,
      isAvailableForWhatsappSupport: request.isAvailableForWhatsappSupport,
      isAvailableForCallSupport: request.isAvailableForCallSupport,
      profilePictureId: toInt(request.photo?.id),
    };
    return this.mutate(MobileGraphQlRequests.saveMobile, variables, needed(MobileGraphQlEntity));
  };
  deleteMobile = ({ id }: MobileRequest) => this.mutate(MobileGraphQlRequests.deleteMobile, { id: toInt(id) }, done);
  reOrderNumber = (request: ReorderRequest) => this.mutate(MobileGraphQlRequests.reOrderNumber, request, done);
}

/** The numbers under which customers reach the business. */
export class MobileRepo extends LoginSingleton {
  readonly #source = this.login.get(MobileGraphQlSource);
  readonly #media = this.login.get(MediaRepo);

  getMobiles = mapped(this.#source.getMobiles, pagedMapper(MobileGraphQlEntityMapper).map);
  getMobilesDetails = mapped(this.#source.getMobilesDetails, MobileGraphQlEntityMapper.map);

  /** Adds a number or changes the one with this id. A new photo is uploaded first. */
  saveMobile = (request: SaveMobileRequest) => {
    const photo: Observable<Media | null> = request.photo
      ? this.#media.uploadPicture(request.photo, 'campaign_mobile')
      : of(null);
    return photo.pipe(
      switchMap((uploaded) => this.#source.saveMobile({ ...request, photo: uploaded })),
      map(MobileGraphQlEntityMapper.map),
    );
  };

  deleteMobile = this.#source.deleteMobile;
  reOrderNumber = this.#source.reOrderNumber;
}

export class MobileUiStateManager extends uiStatesOf(MobileRepo) {}
