/*
 * Shows the form for one shipping location. One ShippingBloc, made from the login, the store and
 * the location if there is one, is shared by EditorView and all the fields. Each field names the
 * value of the form that it edits, so these names have to match what the bloc knows. EditorView
 * also gets the page's close and the texts for deleting.
 */
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { ChargeTypeButtons } from '../../widget/ChargeTypeButtons.tsx';
import { StatusField } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { HelpButton } from '../../widget/HelpButton.tsx';
import type { StoreData } from '../Store.ts';
import { ShippingBloc } from './ShippingBloc.ts';
import type { StoreShipping } from './StoreShipping.ts';

/**
 * Without a storeShipping the page adds a location. The list passes on whatever its openEditor is
 * given.
 */
type Props = { storeData: StoreData; storeShipping?: StoreShipping; close: Close<StoreShipping> };

/** Adds a shipping location, or edits the given one. Closes with what was done. */
export function ShippingPage({ storeData, storeShipping, close }: Props) {
  useBaseState(ScreenConstants.SHIPPING_PAGE);
  const form = useBloc((login) => new ShippingBloc(login, storeData, storeShipping));
  // The rate's type buttons and the amount for free delivery both show this symbol, so they agree
  // on the store's currency.
  const { symbol } = storeData.store.currency;
  // The rate and its feeType are two values of the form that stand side by side, as the type
  // decides how the rate is read. Only the note is marked as optional.
  return (
    <EditorView
      bloc={form}
      title="shipping"
      actions={{ delete: ['remove_shipping', 'shipping_text_confirm_delete', 'remove'] }}
      close={close}
    >
      <CustomFormTextField
        form={form}
        name="name"
        label="location"
        beside={<HelpButton title="description" text="shipping_text_provide_location" />}
      />
      <CustomFormTextField
        form={form}
        name="rate"
        label="charge_calculation"
        decimals={2}
        beside={<ChargeTypeButtons form={form} name="feeType" currencySymbol={symbol} />}
      />
      <CustomFormTextField
        form={form}
        name="minOrderAmount"
        label="free_delivery_above"
        decimals={2}
        suffix={symbol}
        beside={<HelpButton title="shipping_text_applicable_only" text="shipping_hint_applicable" />}
      />
      <CustomFormTextField
        form={form}
        name="chargeNote"
        label="shipping_charge_note"
        isOptional
        lines={3}
        note="shipping_text_charge_note"
      />
      <StatusField form={form} name="status" />
    </EditorView>
  );
}
