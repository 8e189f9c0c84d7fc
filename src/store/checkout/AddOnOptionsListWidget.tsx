/*
 * Lists the options of one add-on and opens a page to add or edit them. Loading and reordering
 * carry both the store's variables and the add-on's id, and so does the navigation to the option
 * page.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import type { ListMainBloc } from '../../base/ListMainBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListRow } from '../../widget/ListRow.tsx';
import { ListView } from '../../widget/ListView.tsx';
import { ActiveStatusWidget } from '../../widget/StatusWidget.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { AddAddOnOptionPage } from './AddAddOnOptionPage.tsx';
import { CheckoutAddonRepo } from './CheckoutAddonRepo.ts';

/**
 * `main` comes from the parent, because the sort icon outside this list has to work on the same
 * object.
 */
type Props = { storeData: StoreData; addonId: string; main: ListMainBloc<object> };

/** What customers can choose from when they want an add-on. */
export function AddOnOptionsListWidget({ storeData, addonId, main }: Props) {
  const { translate, navigate } = useBaseState();
  const bloc = useBloc((login) => {
    // Spread into both calls below, which keeps the listed and the reordered options within one
    // add-on.
    const addon = { ...storeVariables(storeData), checkoutAddonId: addonId };
    const { getCheckoutAddonOptions, reorderAddonOption } = login.get(CheckoutAddonRepo);
    return new ListBloc(login, {
      main,
      kind: 'CHECKOUT_ADDON_OPTION',
      // The request adds the list's own variables, such as those for paging, to the fixed ones.
      load: (request) => getCheckoutAddonOptions({ ...addon, ...request }),
      reorder: (order) => reorderAddonOption({ ...addon, ...order }),
      perPage: 10,
    });
  });
  return (
    <ListView
      bloc={bloc}
      row={({ label, status }, { onEdit }) => (
        <ListRow title={label} detail={<ActiveStatusWidget status={status} />} onTap={onEdit} />
      )}
      opensAlways
      openEditor={(option) => navigate(AddAddOnOptionPage, { storeData, addonId, option })}
      missing={translate('options')}
      addLabel={translate('add_option')}
    />
  );
}
