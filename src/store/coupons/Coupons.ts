import { flag, mapper, number, numberText, record, text } from '../../base/records.ts';
import { toTime } from '../../toolkit/formats.ts';

const CouponsGraphQlEntity = record({
  id: numberText,
  description: text,
  discountType: text,
  expiryDate: text,
  status: text,
  code: text,
  visibleOnStore: flag,
  discountValue: number,
  minCartValue: number,
  maxDiscount: number,
  maxUses: number,
  usesPerCustomer: number,
  uses: number,
});

export const CouponsGraphQlEntityMapper = mapper(CouponsGraphQlEntity, ({ expiryDate, ...coupon }) => ({
  ...coupon,
  expiryDate: expiryDate ? toTime(expiryDate) : null,
}));

/** A code that makes an order cheaper. */
export type Coupons = ReturnType<typeof CouponsGraphQlEntityMapper.map>;

/** What a coupon took off an order. Without one, everything is empty. */
export const AppliedCouponGraphQlEntity = record({
  discountedAmount: number,
  discountType: text,
  code: text,
  discountValue: number,
});
