/*
 * Loads, edits and saves the smallest amount a store accepts for an order, with a note to it. The
 * form holds the amount as text, so amountText turns the loaded number into what the field shows.
 * The tab and both fields share one EditorBloc, which gets its load and save calls from
 * CheckoutRepo.
 */
import { EditorBloc } from '../../base/EditorBloc.ts';
import { toInt } from '../../base/records.ts';
import { useBloc } from '../../base/useBloc.ts';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorTab } from '../../widget/EditorView.tsx';
import { HelpButton } from '../../widget/HelpButton.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { CheckoutRepo } from './CheckoutRepo.ts';

/** Two decimals; more only where the amount would otherwise be saved rounded. */
function amountText(amount: number | null = null) {
  // A missing amount leaves the field empty, while 0 is shown as "0.00".
  if (amount === null) return '';
  const text = amount.toFixed(2);
  // Reading the text back shows whether rounding changed the number: 99.5 gives "99.50", which is
  // 99.5 again and is used, but 0.125 gives "0.13", so "0.125" is shown instead.
  return Number(text) === amount ? text : String(amount);
}

/** From which amount on the store takes orders. */
export function MinOrderWidget({ storeData }: { storeData: StoreData }) {
  const bloc = useBloc((login) => {
    const store = storeVariables(storeData);
    const { getMinOrderDetails, updateMinOrderDetails } = login.get(CheckoutRepo);
    return new EditorBloc(login, {
      load: () => getMinOrderDetails(store),
      values: (order) => ({ amount: amountText(order?.amount), note: order?.note ?? '' }),
      save: (values, order) => updateMinOrderDetails({ input: { ...store, ...values, id: toInt(order?.id) } }),
      event: 'CHECKOUT_MINIMUM_ORDER_CONFIGURED',
      // An amount that is not set is reported as 0.
      properties: ({ id, note, amount }) => ({
        'Minimum Order Id': id,
        'Minimum Order Note': note,
        'Minimum Order Amount': amount ?? 0,
      }),
    });
  });
  return (
    <EditorTab bloc={bloc}>
      <CustomFormTextField
        form={bloc}
        name="amount"
        label="amount"
        isOptional
        decimals={2}
        beside={<HelpButton title="amount" text="checkout_text_min_amount" />}
      />
      <CustomFormTextField
        form={bloc}
        name="note"
        label="note"
        isOptional
        lines={5}
        note="checkout_text_min_amount_note"
      />
    </EditorTab>
  );
}
