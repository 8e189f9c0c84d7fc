/*
 * Lists the charges of a store without a search field and opens a bottom sheet to add or edit one.
 * A plain list bloc is set up in place, with loading and reordering bound to the store, and each
 * row shows the name beside the fee as text.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { feeText, storeVariables, type StoreData } from '../Store.ts';
import { AddChargeWidget } from './AddChargeWidget.tsx';
import { ChargeRepo } from './ChargeRepo.ts';

/** What a store charges besides its products. */
export function ChargePage({ storeData }: { storeData: StoreData }) {
  const { translate, showBottomSheet } = useBaseState(ScreenConstants.STORE_CHARGE_PAGE);
  // The store's variables are worked out once for this bloc, and both calls below share them.
  const bloc = useBloc((login) => {
    const store = storeVariables(storeData);
    const { getCharges, reorderCharge } = login.get(ChargeRepo);
    return new ListBloc(login, {
      kind: 'CHARGE',
      load: (request) => getCharges({ ...store, ...request }),
      reorder: (order) => reorderCharge({ ...store, ...order }),
    });
  });
  // The fee text needs the type as well as the value, since the same number can be an amount or a
  // percentage.
  return (
    <ListPage
      title={translate('charges')}
      hasSearch={false}
      bloc={bloc}
      row={({ name, type, value }, { onEdit }) => (
        <ListRow title={name} detail={feeText(type, value, storeData.store)} onTap={onEdit} />
      )}
      opensAlways
      openEditor={(charge) => showBottomSheet(AddChargeWidget, { storeData, charge })}
      missing={translate('charges')}
      addLabel={translate('add_charges')}
    />
  );
}
