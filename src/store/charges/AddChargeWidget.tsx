/*
 * Draws the form for a charge, with a name, a choice between flat and percentage, and a value. The
 * bloc owns the field values; this component reads the chosen type back from it to pick the unit
 * beside the value. The outcome goes to the caller through `close`.
 */
import type { TextKey } from '../../base/AppLocalizations.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useField } from '../../base/useField.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { RadioField } from '../../widget/RadioField.tsx';
import type { StoreData } from '../Store.ts';
import { AddChargeBloc } from './AddChargeBloc.ts';
import type { Charge } from './ChargeRepo.ts';

type Props = {
  storeData: StoreData;
  /**
   * When this is given, the heading is 'edit_charges' and `title` has no effect.
   */
  charge?: Charge;
  /** What stands above a new charge. */
  title?: TextKey;
  close: Close<Charge>;
};

/** Adds a charge, or edits the given one. Closes with what was done. */
export function AddChargeWidget({ storeData, charge, title = 'add_charges', close }: Props) {
  const { translate } = useBaseState();
  const bloc = useBloc((login) => new AddChargeBloc(login, storeData, charge));
  // Read here because the value's suffix depends on it: 'flat' shows the store's currency symbol,
  // and any other type shows '%'.
  const { value: type } = useField(bloc, 'type');
  return (
    <EditorView
      bloc={bloc}
      title={charge ? 'edit_charges' : title}
      actions={{ delete: ['remove_charge', 'charges_text_confirm_delete_charge', 'remove'] }}
      close={close}
    >
      <CustomFormTextField form={bloc} name="name" label="name" />
      <RadioField form={bloc} name="type" label="charge_calculation" items={['flat', 'percentage']}>
        {translate}
      </RadioField>
      <CustomFormTextField
        form={bloc}
        name="value"
        label="value"
        decimals={2}
        suffix={type === 'flat' ? storeData.store.currency.symbol : '%'}
      />
    </EditorView>
  );
}
