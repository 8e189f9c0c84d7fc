/*
 * Lets the user choose which of the store's charges apply to a product. An AssignmentBloc is built
 * from three requests, for the store's charges, for those of the product and for switching one,
 * and AssignmentList shows each charge with its name and amount.
 */
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { AddChargeWidget } from '../../charges/AddChargeWidget.tsx';
import { ChargeRepo } from '../../charges/ChargeRepo.ts';
import { storeVariables } from '../../Store.ts';
import type { ProductTabProps } from './ProductTabProps.ts';
import { ProductRepo } from '../ProductRepo.ts';
import { AssignmentBloc, AssignmentList } from './AssignmentList.tsx';

/** The extra charges of the store, and whether they apply to the product. */
export function ProductChargesWidget({ product: { id: productId }, storeData }: ProductTabProps) {
  const { translate, showBottomSheet } = useBaseState();
  const bloc = useBloc((login) => {
    const product = { ...storeVariables(storeData), productId };
    const { getCharges } = login.get(ChargeRepo);
    const { getProductCharges, toggleProductCharges } = login.get(ProductRepo);
    return new AssignmentBloc(login, {
      name: `charges of ${productId}`,
      // The request is spread last, so its own keys win over the store's and the product's.
      getItems: (request) => getCharges({ ...product, ...request }),
      getAssigned: () => getProductCharges(product),
      toggle: (chargeId) => toggleProductCharges({ ...product, chargeId }),
    });
  });
  // Only flat charges use the symbol; another type is shown as a percentage. With the symbol $ and
  // the value 5, a flat charge reads "$ 5" and the other kind "5%".
  const { symbol } = storeData.store.currency;
  return (
    <AssignmentList
      bloc={bloc}
      texts={({ name, type, value }) => ({
        title: name,
        subtitle: type === 'flat' ? `${symbol} ${value}` : `${value}%`,
      })}
      openEditor={() => showBottomSheet(AddChargeWidget, { storeData, title: 'add_charge' })}
      missing={translate('charges')}
      addLabel={translate('add_charge')}
      success="success"
    />
  );
}
