/*
 * Lets a store switch the fields of its checkout form on or off. One table of field names and
 * titles drives both the rows on screen and the properties of the event, so the two can't drift
 * apart. The bloc loads the form for the store and saves the values back with the store's
 * variables.
 */
import { Box } from '@mui/material';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { CommonStatusWidget } from '../../widget/CommonStatusWidget.tsx';
import { EditorTab } from '../../widget/EditorView.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { checkoutFormFields, CheckoutRepo, noForm, type CheckoutFormField } from './CheckoutRepo.ts';

/**
 * `Object.entries` types its keys as plain strings; the cast restores the field names, which are
 * needed to index the form and to name its controls.
 */
const fields = Object.entries(checkoutFormFields) as [CheckoutFormField, string][];

/** What customers are asked for when they order. */
export function CheckoutFormDataWidget({ storeData }: { storeData: StoreData }) {
  const { translate } = useBaseState();
  const bloc = useBloc((login) => {
    const store = storeVariables(storeData);
    const { getFormData, updateFormData } = login.get(CheckoutRepo);
    return new EditorBloc(login, {
      load: () => getFormData(store),
      // The default stands in for undefined only; a null would pass through.
      values: (form = noForm) => form,
      // Here the store's variables go inside `input`, next to the values.
      save: (values) => updateFormData({ input: { ...store, ...values } }),
      event: 'CHECKOUT_FORM_CONFIGURED',
      // A pair of field name and title gives one property: the title "City" would become "Checkout
      // Form City", with that field's value.
      properties: (form) => ({
        ...Object.fromEntries(fields.map(([name, title]) => [`Checkout Form ${title}`, form[name]])),
        'Checkout Form Id': form.id,
      }),
    });
  });
  return (
    <EditorTab bloc={bloc} title="checkout_form" hint="checkout_hint_form_data">
      <Box sx={{ '& > *': { py: 0.5, borderTop: '1px solid var(--grey-100)' } }}>
        <Box sx={{ display: 'flex', justifyContent: 'space-between', fontSize: 14, fontWeight: 600 }}>
          <span>{translate('field')}</span>
          <span>{translate('status')}</span>
        </Box>
        {fields.map(([name, text]) => (
          <CommonStatusWidget key={name} form={bloc} name={name} label={{ text }} hasWord={false} />
        ))}
      </Box>
    </EditorTab>
  );
}
