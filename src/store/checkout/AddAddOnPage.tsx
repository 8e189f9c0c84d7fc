/*
 * Creates a checkout add-on, or edits one together with its options. A new add-on gets a plain
 * editor, while an existing one gets two tabs, the first with the same fields and the second with
 * its options. The bloc handles the add-on itself; the options tab has a list of its own, tied to
 * the add-on by its id. Both layouts report the outcome through the same `close`.
 */
import { useState } from 'react';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { StatusField } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { EditorTab, EditorView } from '../../widget/EditorView.tsx';
import { SortIconWidget } from '../../widget/SortIconWidget.tsx';
import { TabbedPage } from '../../widget/TabbedPage.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { AddOnOptionsListWidget } from './AddOnOptionsListWidget.tsx';
import { CheckoutAddonRepo, type CheckoutAddon } from './CheckoutAddonRepo.ts';

/**
 * A missing or empty status starts as 'active', so a new add-on is active by default; a status
 * other than 'active' becomes 'inactive'. The `||` binds tighter than the `?`, so both conditions
 * together choose the result.
 */
const addonValues = (addon?: CheckoutAddon) => ({
  name: addon?.name.trim() ?? '',
  desc: addon?.desc.trim() ?? '',
  status: !addon?.status || addon.status === 'active' ? 'active' : 'inactive',
});

/**
 * Works on the add-on without its options, which are saved by calls of their own.
 */
class AddCheckoutAddonBloc extends EditorBloc<CheckoutAddon, ReturnType<typeof addonValues>> {
  constructor(login: LoginModule, storeData: StoreData, addon?: CheckoutAddon) {
    const store = storeVariables(storeData);
    const { addAddon, deleteAddon } = login.get(CheckoutAddonRepo);
    super(login, {
      item: addon,
      values: addonValues,
      checks: { name: required('please_provide_valid_name') },
      save: (values, edited) => addAddon({ ...store, id: edited?.id, input: values }),
      move: ({ id }) => deleteAddon({ ...store, id }),
      kind: 'CHECKOUT_ADDON',
      properties: ({ id, name, desc, status }) => ({
        'Checkout Addon Id': Number(id),
        'Checkout Addon Name': name,
        'Checkout Addon Description': desc,
        'Checkout Addon Status': status,
      }),
    });
  }
}

type Props = {
  storeData: StoreData;
  /**
   * Left out for a new add-on, and then there are no tabs.
   */
  addon?: CheckoutAddon;
  /** The tab that is open at first. */
  initial?: 'details' | 'options';
  close: Close<CheckoutAddon>;
};

/** Makes an add-on, or edits the given one and its options. Closes with what was done to the add-on. */
export function AddAddOnPage({ storeData, addon, initial, close }: Props) {
  const { translate } = useBaseState({ name: 'add-addon-page', className: 'AddAddOnPage' });
  // The hook is called in both cases, with undefined for an existing add-on, because hooks have to
  // run in the same order on each render.
  useBaseState(addon ? undefined : ScreenConstants.CHECKOUT_ADD_ADDON_WIDGET); // a tab names it itself
  const bloc = useBloc((login) => new AddCheckoutAddonBloc(login, storeData, addon));
  // Shared by the options list and the sort icon of its tab, so that both act on the same state.
  // The initialiser keeps one instance across renders, and it stands above the early return
  // because a hook may not be skipped.
  const [options] = useState(() => new ListMainBloc({}));
  // Built once for both layouts below, so a field added here appears when creating and when
  // editing.
  const fields = (
    <>
      <CustomFormTextField form={bloc} name="name" label="name" />
      <CustomFormTextField form={bloc} name="desc" label="description" isOptional lines={5} />
      <StatusField form={bloc} name="status" />
    </>
  );
  // Options need the id of an add-on, which a new one doesn't have yet.
  if (!addon)
    return (
      <EditorView bloc={bloc} title="add_new_addon" close={close}>
        {fields}
      </EditorView>
    );
  // The heading uses the name that was passed in, not the one being typed, and falls back to the
  // word for add-ons when that name is empty.
  return (
    <TabbedPage
      title={{ text: `${translate('edit')} ${addon.name || translate('addons')}` }}
      initial={initial}
      tabs={[
        {
          label: 'details',
          screen: ScreenConstants.CHECKOUT_ADD_ADDON_WIDGET,
          page: (
            <EditorTab
              bloc={bloc}
              actions={{ delete: ['remove_addon', 'addons_text_confirm_remove', 'remove'] }}
              close={close}
            >
              {fields}
            </EditorTab>
          ),
        },
        {
          label: 'options',
          screen: ScreenConstants.CHECKOUT_ADDON_OPTIONS_LIST_WIDGET,
          page: <AddOnOptionsListWidget storeData={storeData} addonId={addon.id} main={options} />,
          actions: <SortIconWidget main={options} />,
        },
      ]}
    />
  );
}
