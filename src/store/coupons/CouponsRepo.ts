import { LoginSingleton } from '../../base/AppModule.ts';
import { mapped, uiStatesOf } from '../../base/BaseUiState.ts';
import type { ListRequest } from '../../base/ListBloc.ts';
import { done, needed, pagedMapper, pagedRecord, toInt } from '../../base/records.ts';
import { GraphQlSource, pageVariables } from '../../graphql/GraphQlSource.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { CouponsGraphQlEntity, CouponsGraphQlEntityMapper } from './Coupons.ts';

export type GetCouponsRequest = ListRequest<object> & { storeData: StoreData };
/** One coupon of a store. */
export type CouponRequest = { storeData: StoreData; id: string };
export type AddCouponRequest = {
  storeData: StoreData;
  /** Missing for a new coupon. */
  id?: string;
  code: string;
  description: string | null;
  discountType: string;
  discountValue: number | null;
  status: 'active' | 'inactive';
  visibleOnStore: boolean;
  expiryDate: string | null;
  minCartValue: number | null;
  maxDiscount: number | null;
  maxUses: number | null;
  usesPerCustomer: number | null;
};

const CouponsGraphQlResponse = pagedRecord(CouponsGraphQlEntity);

const CouponsGraphQlRequest = {
  couponsQuery: `
    query GetCoupons($campaignId: Int!, $storeId: Int!, $search: String, $page: Int, $perPage: Int) {
      coupons(campaignId: $campaignId, storeId: $storeId, search: $search, page: $page, perPage: $perPage) {
        ${CouponsGraphQlResponse.selection}
      }
    }`,
  couponsDetail: `
    query GetCoupon($campaignId: Int!, $storeId: Int!, $id: ID) {
      coupon(campaignId: $campaignId, storeId: $storeId, id: $id) { ${CouponsGraphQlEntity.selection} }
    }`,
  couponUpsert: `
    mutation UpsertCoupon($campaignId: Int!, $storeId: Int!, $id: Int, $code: String, $discountValue: Float,
        $discountType: String, $minCartValue: Float, $expiryDate: String, $usesPerCustomer: Int, $status: String,
        $visibleOnStore: Boolean, $maxUses: Int, $maxDiscount: Float, $description: String) {
      upsertCoupon(campaignId: $campaignId, storeId: $storeId, id: $id, input: {
        code: $code, discountValue: $discountValue, discountType: $discountType, minCartValue: $minCartValue,
        expiryDate: $expiryDate, usesPerCustomer: $usesPerCustomer, status: $status, visibleOnStore: $visibleOnStore,
        maxUses: $maxUses, maxDiscount: $maxDiscount, description: $description
      }) { ${CouponsGraphQlEntity.selection} }
    }`,
  couponDelete: `
    mutation DeleteCoupon($campaignId: Int!, $storeId: Int!, $id: Int) {
      moveCoupon(campaignId: $campaignId, storeId: $storeId, id: $id)
    }`,
};

class CouponsSource extends GraphQlSource {
  getCoupons = ({ storeData, ...request }: GetCouponsRequest) =>
    this.query(
      CouponsGraphQlRequest.couponsQuery,
      { ...storeVariables(storeData), ...pageVariables(request) },
      CouponsGraphQlResponse,
    );
  getCouponDetail = ({ storeData, id }: CouponRequest) =>
    this.query(
      CouponsGraphQlRequest.couponsDetail,
      { ...storeVariables(storeData), id: toInt(id) },
      needed(CouponsGraphQlEntity),
    );
  addCoupon = ({ storeData, id, ...coupon }: AddCouponRequest) =>
    this.mutate(
      CouponsGraphQlRequest.couponUpsert,
      { ...storeVariables(storeData), id: toInt(id), ...coupon },
      needed(CouponsGraphQlEntity),
    );
  deleteCoupon = ({ storeData, id }: CouponRequest) =>
    this.mutate(CouponsGraphQlRequest.couponDelete, { ...storeVariables(storeData), id: toInt(id) }, done);
}

export class CouponsRepo extends LoginSingleton {
  readonly #source = this.login.get(CouponsSource);
  getCoupons = mapped(this.#source.getCoupons, pagedMapper(CouponsGraphQlEntityMapper).map);
  getCouponDetail = mapped(this.#source.getCouponDetail, CouponsGraphQlEntityMapper.map);
  addCoupon = mapped(this.#source.addCoupon, CouponsGraphQlEntityMapper.map);
  deleteCoupon = this.#source.deleteCoupon;
}

export class CouponsUiStateManager extends uiStatesOf(CouponsRepo) {}
