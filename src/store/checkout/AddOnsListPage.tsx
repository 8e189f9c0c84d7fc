/*
 * Lists a store's checkout add-ons and leads from a newly made one straight to its options. The
 * list bloc loads and reorders through the repo, while the list state comes from the parent, which
 * shares it with a sort icon.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import type { ListMainBloc } from '../../base/ListMainBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListRow } from '../../widget/ListRow.tsx';
import { ListView } from '../../widget/ListView.tsx';
import { ActiveStatusWidget } from '../../widget/StatusWidget.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { AddAddOnPage } from './AddAddOnPage.tsx';
import { CheckoutAddonRepo, type CheckoutAddon } from './CheckoutAddonRepo.ts';

type Props = { storeData: StoreData; main: ListMainBloc<object> };

/** What customers can add to their order at the checkout. */
export function AddOnsListPage({ storeData, main }: Props) {
  const { translate, navigate } = useBaseState();
  const bloc = useBloc((login) => {
    const store = storeVariables(storeData);
    const { getCheckoutAddonsList, reorderAddon } = login.get(CheckoutAddonRepo);
    return new ListBloc(login, {
      main,
      kind: 'CHECKOUT_ADDON',
      load: (request) => getCheckoutAddonsList({ ...store, ...request }),
      reorder: (order) => reorderAddon({ ...store, ...order }),
      perPage: 10,
    });
  });

  /** A new add-on is of use only with options. */
  const openEditor = async (edited?: CheckoutAddon) => {
    // Waits for the editor's result; a falsy one means that there is no add-on to continue with.
    const addon = await navigate(AddAddOnPage, { storeData, addon: edited });
    // Runs only after creation: with `edited` undefined and a returned add-on of id "7", the page
    // opens again for "7" on its options tab. After an edit it doesn't open again.
    if (addon && !edited) void navigate(AddAddOnPage, { storeData, addon, initial: 'options' });
  };
  return (
    <ListView
      bloc={bloc}
      row={({ name, status }, { onEdit }) => (
        <ListRow title={name} detail={<ActiveStatusWidget status={status} />} onTap={onEdit} />
      )}
      opensAlways
      openEditor={openEditor}
      missing={translate('addons')}
      addLabel={translate('add_addon')}
    />
  );
}
