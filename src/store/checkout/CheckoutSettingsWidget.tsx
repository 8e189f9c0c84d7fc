/*
 * Loads, edits and saves the note that belongs to a store's checkout settings. One EditorBloc
 * joins the two settings calls of CheckoutRepo to the form, and the tab and its single text field
 * both work on that bloc.
 */
import { EditorBloc } from '../../base/EditorBloc.ts';
import { useBloc } from '../../base/useBloc.ts';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorTab } from '../../widget/EditorView.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { CheckoutRepo } from './CheckoutRepo.ts';

/** What the store tells customers when they order. */
export function CheckoutSettingsWidget({ storeData }: { storeData: StoreData }) {
  const bloc = useBloc((login) => {
    const store = storeVariables(storeData);
    const { getCheckoutSettings, updateCheckoutSettings } = login.get(CheckoutRepo);
    return new EditorBloc(login, {
      load: () => getCheckoutSettings(store),
      // The field edits a text, so a missing record or a null note becomes an empty one.
      values: (settings) => ({ note: settings?.note ?? '' }),
      // The id comes from the loaded settings, not from the form, because the form holds only the
      // note.
      save: (values, settings) => updateCheckoutSettings({ input: { ...store, ...values, id: settings?.id } }),
      event: 'CHECKOUT_SETTINGS_CONFIGURED',
      properties: ({ id, note }) => ({ 'Checkout Settings Id': id, 'Checkout Settings Note': note }),
    });
  });
  return (
    <EditorTab bloc={bloc}>
      <CustomFormTextField
        form={bloc}
        name="note"
        label="checkout_note"
        isOptional
        lines={5}
        note="checkout_hint_help_note"
      />
    </EditorTab>
  );
}
