/*
 * Lists a store's coupons and opens the editor for adding or changing one. A ListBloc fetches
 * through CouponsRepo, ListPage draws the rows and decides when the editor is needed, and the
 * row's tap is wired to its edit action.
 */
import { ListBloc } from '../../base/ListBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { CouponItemWidget } from './CouponItemWidget.tsx';
import { CouponsRepo } from './CouponsRepo.ts';

/** The coupons of a store. */
export function CouponsPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigateNamed } = useBaseState(ScreenConstants.COUPONS_PAGE);
  const bloc = useBloc((login) => {
    const { getCoupons } = login.get(CouponsRepo);
    return new ListBloc(login, {
      kind: 'COUPON',
      // The list supplies the paging and search; the variables of the store are added to each
      // request, as the service needs them to know whose coupons to return.
      load: (request) => getCoupons({ ...storeVariables(storeData), ...request }),
    });
  });
  // The editor receives storeData and coupons under the names AddCouponsPage expects, and it needs
  // the store for the currency and for saving.
  return (
    <ListPage
      title={translate('coupons')}
      bloc={bloc}
      row={(coupon, { onEdit }) => (
        <CouponItemWidget coupon={coupon} currencySymbol={storeData.store.currency.symbol} onTap={onEdit} />
      )}
      openEditor={(coupons) => navigateNamed('/addCoupon', { storeData, coupons })}
      missing={translate('coupons')}
      addLabel={translate('add_coupon')}
      notFound="coupons_text_no_found"
      rowHeight={100}
    />
  );
}
