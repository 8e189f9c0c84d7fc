/*
 * Lists a store's shipping locations and leads from there to their editor. The bloc fetches the
 * rows and sends a new order through ShippingRepo, adding the store's variables to what the list
 * asks for. ListPage draws the bloc, and a tap on a row runs the onEdit that came with it. The
 * editor is ShippingPage, which gets the same storeData.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { decimalText } from '../../toolkit/formats.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { ListRow } from '../../widget/ListRow.tsx';
import { ActiveStatusWidget } from '../../widget/StatusWidget.tsx';
import { feeText, storeVariables, type StoreData } from '../Store.ts';
import { ShippingPage } from './ShippingPage.tsx';
import { ShippingRepo } from './ShippingRepo.ts';

/** The places that a store delivers to. */
export function ShippingListPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigate } = useBaseState(ScreenConstants.SHIPPING_LISTING_PAGE);
  const bloc = useBloc((login) => {
    const store = storeVariables(storeData);
    // These can be taken off the repository because they are fields that hold functions, not
    // methods that look for their own "this".
    const { getShippingList, reorderShipping } = login.get(ShippingRepo);
    return new ListBloc(login, {
      kind: 'SHIPPING_LOCATION',
      // The request comes last, so its value would win if both had the same key.
      load: (request) => getShippingList({ ...store, ...request }),
      reorder: (order) => reorderShipping({ ...store, ...order }),
    });
  });
  return (
    <ListPage
      title={translate('shipping')}
      hasSearch={false}
      bloc={bloc}
      row={({ name, feeType, rate, status }, { onEdit }) => (
        <ListRow
          title={name}
          detail={
            <>
              {feeText(feeType, decimalText(rate), storeData.store)}
              <ActiveStatusWidget status={status} />
            </>
          }
          onTap={onEdit}
        />
      )}
      opensAlways
      openEditor={(storeShipping) => navigate(ShippingPage, { storeData, storeShipping })}
      missing={translate('shipping_locations')}
      addLabel={translate('add_shipping_location')}
    />
  );
}
