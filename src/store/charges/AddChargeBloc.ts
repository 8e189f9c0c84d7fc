/*
 * Holds the form for one charge of a store: it fills the fields from the given charge or from
 * defaults, checks name and value, and sends saving and deleting to the repo with the store's
 * variables.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required, requiredNumber } from '../../base/FormBloc.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { ChargeRepo, type Charge } from './ChargeRepo.ts';

/**
 * An empty type falls back to 'flat' because of `||`, while `??` keeps any value that is not null
 * or undefined, so "0" stays "0".
 */
const chargeValues = (charge?: Charge) => ({
  name: charge?.name.trim() ?? '',
  type: charge?.type || 'flat',
  value: charge?.value ?? '',
});

export class AddChargeBloc extends EditorBloc<Charge, ReturnType<typeof chargeValues>> {
  constructor(login: LoginModule, storeData: StoreData, charge?: Charge) {
    const store = storeVariables(storeData);
    const { addCharge, deleteStoreCharge } = login.get(ChargeRepo);
    super(login, {
      item: charge,
      values: chargeValues,
      checks: {
        name: required('please_provide_valid_name'),
        value: requiredNumber('please_provide_valid_value'),
      },
      together: [['type', 'value']],
      // With no charge being edited the id is undefined, which the nullable id of the mutation
      // allows.
      save: (values, edited) => addCharge({ ...store, id: edited?.id, input: values }),
      move: ({ id }) => deleteStoreCharge({ ...store, id }),
      kind: 'CHARGE',
      properties: ({ id, name, type, value }) => ({
        'Charge Id': id,
        'Charge Name': name,
        'Charge Calculation Method': type,
        'Charge Value': value,
      }),
    });
    this.judge('value'); // a new charge says at once that it needs one
  }
}
