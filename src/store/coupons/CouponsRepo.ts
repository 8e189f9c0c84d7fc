/*
 * Declares the calls that list, fetch, save and delete a store's coupons. The three that return
 * coupons share one mapper, so an expiry date arrives as a parsed time or null wherever the coupon
 * came from.
 */
import { done, needed, pagedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE } from '../Store.ts';
import { CouponsGraphQlEntityMapper } from './Coupons.ts';

export class CouponsRepo extends GraphQlSource {
  getCoupons = this.asks('coupons', { ...STORE, ...PAGE, search: 'String' }, pagedRecord(CouponsGraphQlEntityMapper));
  getCouponDetail = this.asks('coupon', { ...STORE, id: 'ID' }, needed(CouponsGraphQlEntityMapper));
  /**
   * Both creates and changes a coupon: AddCouponsBloc leaves the id undefined for a new one. The
   * id stands beside the input, not inside it.
   */
  addCoupon = this.sends(
    'upsertCoupon',
    {
      ...STORE,
      id: 'Int',
      input: {
        code: 'String',
        description: 'String',
        discountType: 'String',
        discountValue: 'Float',
        status: 'String',
        visibleOnStore: 'Boolean',
        expiryDate: 'String',
        minCartValue: 'Float',
        maxDiscount: 'Float',
        maxUses: 'Int',
        usesPerCustomer: 'Int',
      },
    },
    needed(CouponsGraphQlEntityMapper),
  );
  deleteCoupon = this.sends('moveCoupon', { ...STORE, id: 'Int' }, done);
}
