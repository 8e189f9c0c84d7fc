/*
 * Lays out the form for a coupon, from its code and discount to its limits, visibility and status.
 * The page keeps no values itself: each field is bound by name to the AddCouponsBloc, which loads,
 * checks and saves. EditorView frames the fields and gets the close callback, so the page itself
 * never calls it.
 */
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { ChargeTypeButtons } from '../../widget/ChargeTypeButtons.tsx';
import { CommonStatusWidget, StatusField } from '../../widget/CommonStatusWidget.tsx';
import { ComingDayField } from '../../widget/ComingDayField.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import type { StoreData } from '../Store.ts';
import { AddCouponsBloc } from './AddCouponsBloc.ts';
import type { Coupons } from './Coupons.ts';

/**
 * Without coupons the page adds a new one. The property holds a single coupon despite its plural
 * name.
 */
type Props = { storeData: StoreData; coupons?: Coupons; close: Close<Coupons> };

/** Adds a coupon, or edits the given one. Closes with what was done. */
export function AddCouponsPage({ storeData, coupons, close }: Props) {
  useBaseState(ScreenConstants.ADD_COUPON_PAGE);
  // The bloc and the title must agree on whether this is an edit, and both decide it by whether a
  // coupon was given.
  const bloc = useBloc((login) => new AddCouponsBloc(login, storeData, coupons));
  // The store's currency labels the optional amounts and the buttons that switch the discount
  // type.
  const { symbol } = storeData.store.currency;
  // Shared by the minimum cart value and the maximum discount. The discount value is written out
  // separately because it is required, and because its unit depends on the chosen type: a
  // percentage or an amount of money. The optional marks here have to match the checks in
  // AddCouponsBloc, where only the code and the discount value are required.
  const amount = { form: bloc, isOptional: true, decimals: 2, suffix: symbol };
  // No decimals, since CouponsRepo declares both usage limits as Int; a fraction would not fit
  // that type, unlike the amounts, which are Float.
  const count = { form: bloc, isOptional: true, decimals: 0 };
  return (
    <EditorView
      bloc={bloc}
      title={coupons ? 'edit_coupon' : 'add_coupon'}
      actions={{ delete: 'at once' }}
      close={close}
    >
      <CustomFormTextField
        form={bloc}
        name="code"
        label="coupon_code"
        hint="coupon_hint_code"
        note="only_uppercase_and_numbers_are_allowed"
        isCapitalized
      />
      <CustomFormTextField
        form={bloc}
        name="discountValue"
        label="discount_value"
        decimals={2}
        beside={<ChargeTypeButtons form={bloc} name="discountType" currencySymbol={symbol} />}
      />
      <ComingDayField form={bloc} name="expiryDate" label="expiry_date" isOptional />
      <CustomFormTextField
        {...amount}
        name="minCartValue"
        label="minimum_cart_amount"
        note="coupon_hint_minimum_cart_amount"
      />
      <CustomFormTextField
        {...amount}
        name="maxDiscount"
        label="maximum_discount_amount"
        note="coupon_hint_maximum_cart_amount"
      />
      <CustomFormTextField {...count} name="maxUses" label="max_usage" note="coupon_hint_max_usage" />
      <CustomFormTextField
        {...count}
        name="usesPerCustomer"
        label="max_usage_per_customer"
        note="coupon_hint_max_usage_per_customer"
      />
      <CommonStatusWidget
        form={bloc}
        name="visibleOnStore"
        label="visible_on_store"
        note="coupon_hint_visible_on_store"
      />
      <CustomFormTextField form={bloc} name="description" label="details" note="coupon_hint_details" lines={5} />
      <StatusField form={bloc} name="status" />
    </EditorView>
  );
}
