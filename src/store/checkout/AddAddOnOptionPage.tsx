/*
 * Edits one option of a checkout add-on, or makes a new one. The page passes its props except
 * `close` to the bloc, which derives the starting values, checks label and rate, and saves or
 * deletes through the repo. The add-on's id goes out with both calls, so an option can't be saved
 * without knowing the add-on it belongs to.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required, requiredNumber } from '../../base/FormBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { StatusField } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorView } from '../../widget/EditorView.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { CheckoutAddonRepo, type CheckoutAddonOptionData } from './CheckoutAddonRepo.ts';

/**
 * Only the exact status 'active' starts as active. A new option has no status and so starts as
 * 'inactive', as does one with any other status.
 */
const optionValues = (option?: CheckoutAddonOptionData) => ({
  label: option?.label.trim() ?? '',
  rate: option?.rate ?? '',
  status: option?.status === 'active' ? 'active' : 'inactive',
});

/**
 * What the page and its bloc both need; without `option` a new one is made.
 */
type Given = { storeData: StoreData; addonId: string; option?: CheckoutAddonOptionData };

class AddAddonOptionBloc extends EditorBloc<CheckoutAddonOptionData, ReturnType<typeof optionValues>> {
  constructor(login: LoginModule, { storeData, addonId, option }: Given) {
    // The option calls expect the add-on under the name `checkoutAddonId`, because `id` is the
    // option's own.
    const addon = { ...storeVariables(storeData), checkoutAddonId: addonId };
    const { addAddonOption, deleteAddonOption } = login.get(CheckoutAddonRepo);
    super(login, {
      item: option,
      values: optionValues,
      checks: {
        label: required('please_provide_valid_name'),
        rate: requiredNumber('please_provide_valid_value'),
      },
      // The id is undefined unless an option is being edited, so the same call creates and
      // updates.
      save: (values, edited) => addAddonOption({ ...addon, id: edited?.id, input: values }),
      move: ({ id }) => deleteAddonOption({ ...addon, id }),
      kind: 'CHECKOUT_ADDON_OPTION',
      // The id is text in the record and is turned into a number for the properties: "42" becomes
      // 42. The rate is passed on as it is.
      properties: ({ id, label, rate, status }) => ({
        'Checkout Addon Option Id': Number(id),
        'Checkout Addon Option Name': label,
        'Checkout Addon Option Charge': rate,
        'Checkout Addon Status': status,
      }),
    });
  }
}

/** Makes an option of an add-on, or edits the given one. Closes with what was done. */
export function AddAddOnOptionPage({ close, ...given }: Given & { close: Close<CheckoutAddonOptionData> }) {
  useBaseState({ name: 'add-addon-option-page', className: 'AddAddOnOptionPage' });
  useBaseState(ScreenConstants.CHECKOUT_ADD_OPTION_WIDGET);
  // `given` is the props without `close`, which concerns the view and not the bloc.
  const bloc = useBloc((login) => new AddAddonOptionBloc(login, given));
  return (
    <EditorView
      bloc={bloc}
      title={given.option ? 'edit_option' : 'add_option'}
      actions={{ delete: ['remove_option', 'addons_text_confirm_remove_option', 'remove'] }}
      close={close}
    >
      <CustomFormTextField form={bloc} name="label" label="name" />
      <CustomFormTextField
        form={bloc}
        name="rate"
        label="charge"
        decimals={0}
        suffix={given.storeData.store.currency.symbol}
      />
      <StatusField form={bloc} name="status" />
    </EditorView>
  );
}
