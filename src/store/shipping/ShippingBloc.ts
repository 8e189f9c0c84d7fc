/*
 * Edits one shipping location of a store, or a new one when none is passed. The form works with
 * texts, so amounts are formatted on the way in and the fields are renamed on the way out to suit
 * the service.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required, requiredNumber } from '../../base/FormBloc.ts';
import { decimalText } from '../../toolkit/formats.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { ShippingRepo } from './ShippingRepo.ts';
import type { StoreShipping } from './StoreShipping.ts';

/**
 * A new location starts as inactive with a flat fee. Its minimum is left empty, while an existing
 * location without one shows "0", so a stored 0 isn't mistaken for a missing entry.
 */
const shippingValues = (location?: StoreShipping) => ({
  name: location?.name.trim() ?? '',
  feeType: location?.feeType || 'flat',
  rate: decimalText(location?.rate),
  minOrderAmount: location ? decimalText(location.minOrderAmount || null) || '0' : '',
  chargeNote: location?.chargeNote ?? '',
  status: location?.status || 'inactive',
});

export class ShippingBloc extends EditorBloc<StoreShipping, ReturnType<typeof shippingValues>> {
  constructor(login: LoginModule, storeData: StoreData, storeShipping?: StoreShipping) {
    const store = storeVariables(storeData);
    const { addShipping, deleteShipping } = login.get(ShippingRepo);
    super(login, {
      item: storeShipping,
      values: shippingValues,
      checks: {
        name: required('shipping_validation_location_name'),
        rate: requiredNumber('shipping_validation_charge_amount'),
      },
      together: [['feeType', 'rate']],
      // `feeType` is sent as `chargeType` and the minimum as `maxOrderAmount`, with 0 for an empty
      // field. A new location has no id to send.
      save: ({ feeType, minOrderAmount, ...values }, edited) =>
        addShipping({
          ...store,
          id: edited?.id,
          input: { ...values, chargeType: feeType, maxOrderAmount: minOrderAmount || 0 },
        }),
      // Takes the id from the item it is given, as the constructor may have had no location.
      move: ({ id }) => deleteShipping({ ...store, id }),
      kind: 'SHIPPING_LOCATION',
      // The details are reported only for a save; otherwise `isSaved` is false, and spreading
      // false adds nothing, leaving the id and name.
      properties: ({ id, name, ...location }, isSaved) => ({
        'Shipping Location Id': id,
        'Shipping Location': name,
        ...(isSaved && {
          'Shipping Location Charge Calculation': location.rate ?? 0,
          'Shipping Location Charge Calculation Method': location.feeType,
          'Shipping Location Free Delivery Above': location.minOrderAmount ?? 0,
          'Shipping Charge Note': location.chargeNote,
          'Shipping Location Status': location.status,
        }),
      }),
    });
  }
}
