/*
 * Lets the user choose which of the store's active badges a product carries. An AssignmentBloc is
 * given three requests, for the badges on offer, for those the product has and for switching one,
 * and AssignmentList draws the rows from that bloc. The bottom sheet opened from the list adds a
 * new badge to the store.
 */
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { AddBadgePage } from '../../badges/AddBadgePage.tsx';
import { BadgeChip } from '../../badges/BadgeChip.tsx';
import { BadgesRepo } from '../../badges/BadgesRepo.ts';
import { storeVariables } from '../../Store.ts';
import type { ProductTabProps } from './ProductTabProps.ts';
import { ProductRepo } from '../ProductRepo.ts';
import { AssignmentBloc, AssignmentList } from './AssignmentList.tsx';

/** The badges of the store that are in use, and whether the product has them. */
export function ProductBadgesWidget({ product: { id }, storeData }: ProductTabProps) {
  const { translate, showBottomSheet } = useBaseState();
  const bloc = useBloc((login) => {
    const store = storeVariables(storeData);
    const { getBadges } = login.get(BadgesRepo);
    const { getProductBadges, assignBadgesToProduct } = login.get(ProductRepo);
    return new AssignmentBloc(login, {
      name: `badges of ${id}`,
      // The filter comes after the spread, so it replaces whatever filters the request brings, and
      // other badges are not asked for.
      getItems: (request) => getBadges({ ...request, filters: { status: 'active' } }),
      // This request names the product `id`, while the one below names it `productId`.
      getAssigned: () => getProductBadges({ ...store, id }),
      toggle: (tagId) => assignBadgesToProduct({ ...store, productId: id, tagId }),
    });
  });
  return (
    <AssignmentList
      bloc={bloc}
      texts={(badge) => ({ title: <BadgeChip badge={badge} /> })}
      openEditor={() => showBottomSheet(AddBadgePage, { storeData })}
      missing={translate('badges')}
      addLabel={translate('add_badge')}
      success="common_text_generic_update_success"
    />
  );
}
