/*
 * Turns a coupon into form values and back into the input of the service, and ties both to
 * loading, saving and deleting. With a given coupon the bloc loads its details first; without one
 * there is no load and the form starts from defaults. On saving, toInput settles the two values
 * whose meaning depends on the coupon before the edit: the description and the expiry date.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required, type Checks } from '../../base/FormBloc.ts';
import { decimalText, timeText } from '../../toolkit/formats.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import type { Coupons } from './Coupons.ts';
import { CouponsRepo } from './CouponsRepo.ts';

/**
 * A new coupon starts as flat, inactive and visible on the store. The type and status fall back on
 * empty texts as well as on null. A limit of 0 is kept as "0", while a missing one becomes an
 * empty text.
 */
const valuesOf = (coupon?: Coupons) => ({
  code: coupon?.code ?? '',
  discountType: coupon?.discountType || 'flat',
  discountValue: decimalText(coupon?.discountValue),
  expiryDate: coupon?.expiryDate ?? null,
  minCartValue: decimalText(coupon?.minCartValue),
  maxDiscount: decimalText(coupon?.maxDiscount),
  maxUses: String(coupon?.maxUses ?? ''),
  usesPerCustomer: String(coupon?.usesPerCustomer ?? ''),
  visibleOnStore: coupon ? coupon.visibleOnStore : true,
  description: coupon?.description ?? '',
  status: coupon?.status || 'inactive',
});
type Values = ReturnType<typeof valuesOf>;

/**
 * The other fields have no check here, so they may stay empty.
 */
const checks: Checks<Values> = {
  code: required('coupon_validation_code'),
  discountValue: required('coupon_validation_discount_value'),
};

/**
 * An expiry date is compared by identity, not by time: the very Date object that was loaded counts
 * as untouched and keeps its time of day, while any other object is treated as a picked day. No
 * date stays null.
 */
const toInput = (values: Values, edited?: Coupons) => ({
  ...values,
  // Only a text that was there can be emptied.
  description: values.description || (edited?.description ? '' : null),
  expiryDate:
    values.expiryDate &&
    (values.expiryDate === edited?.expiryDate ? timeText(values.expiryDate) : pickedDayText(values.expiryDate)),
});

/** The service takes 00:00 UTC in local time; west of UTC, where that is on the day before, it takes local midnight. */
function pickedDayText(day: Date) {
  // For a day at local midnight, 10 March at UTC+5:30 gives "5:30", the local time of 00:00 UTC.
  // At UTC-5 that moment is 19:00 on 9 March, before the day began, so "0:0" keeps the date right.
  // Months count from 0, hence the 1 added below.
  const [year, month, date] = [day.getFullYear(), day.getMonth(), day.getDate()];
  const utc = new Date(Date.UTC(year, month, date));
  const time = utc < day ? '0:0' : `${utc.getHours()}:${utc.getMinutes()}`;
  return `${year}-${month + 1}-${date} ${time}:0`;
}

/**
 * Missing numbers are reported as 0, and a missing date or visibility as an empty text, so no
 * property is null for these.
 */
const savedProperties = (coupon: Coupons) => ({
  'Coupon Id': coupon.id,
  'Coupon Coupon Code': coupon.code,
  'Coupon Discount Value': coupon.discountValue ?? 0,
  'Coupon Discount Type': coupon.discountType,
  'Coupon Expiry Date': coupon.expiryDate ? `${timeText(coupon.expiryDate)}.000` : '',
  'Coupon Minimum Cart Amount': coupon.minCartValue ?? 0,
  'Coupon Maximum Discount Amount': coupon.maxDiscount ?? 0,
  'Coupon Max Usage': coupon.maxUses ?? 0,
  'Coupon Max Usage per Customer': coupon.usesPerCustomer ?? 0,
  'Coupon Visible on Store': coupon.visibleOnStore ?? '',
  'Coupon Details': coupon.description,
  'Coupon Status': coupon.status,
});

/** Makes a coupon, or changes or deletes the given one. */
export class AddCouponsBloc extends EditorBloc<Coupons, Values> {
  /**
   * The given coupon supplies only its id for the load; the form is filled from what
   * getCouponDetail returns.
   */
  constructor(login: LoginModule, storeData: StoreData, coupon?: Coupons) {
    const store = storeVariables(storeData);
    const { getCouponDetail, addCoupon, deleteCoupon } = login.get(CouponsRepo);
    super(login, {
      load: coupon && (() => getCouponDetail({ ...store, id: coupon.id })),
      values: valuesOf,
      checks,
      untrimmed: ['description'],
      together: [['discountType', 'discountValue']],
      // Adding and changing use the same call. Without an edited coupon the id is undefined.
      save: (values, edited) => addCoupon({ ...store, id: edited?.id, input: toInput(values, edited) }),
      move: ({ id }) => deleteCoupon({ ...store, id }),
      kind: 'COUPON',
      // A save reports the whole coupon, anything else only its id and code.
      properties: (changed, isSaved) =>
        isSaved ? savedProperties(changed) : { 'Coupon Id': changed.id, 'Coupon Code': changed.code },
    });
  }
}
