import type { TextKey } from '../../base/AppLocalizations.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { EditorBloc } from '../../base/EditorBloc.ts';
import { required } from '../../base/FormBloc.ts';
import type { StoreData } from '../Store.ts';
import { credentialsOf, type Credential } from './credentials.ts';
import {
  noDetail,
  PaymentRepo,
  providers,
  type GetPaymentDetail,
  type KnownPayment,
  type ProviderId,
} from './PaymentRepo.ts';

/** The check of what a way to pay needs while it is switched on, or in test mode. */
const ifOn =
  (missing: TextKey, isTest = false) =>
  (text: string, { isEnabled, isTestMode }: GetPaymentDetail) =>
    isEnabled && (isTestMode || !isTest) ? required(missing)(text) : undefined;

/** Changes how a store is paid in one way. All its credentials are kept and sent, whether they are in sight or not. */
export class AddPaymentBloc extends EditorBloc<GetPaymentDetail, GetPaymentDetail> {
  readonly mode: (typeof providers)[ProviderId]['mode'];
  readonly credentials: readonly Credential[];

  constructor(login: LoginModule, { store }: StoreData, { providerId, route }: KnownPayment) {
    const { getPaymentDetails, addPayment } = login.get(PaymentRepo);
    const payment = { storeId: store.id, providerId };
    const provider = providers[providerId];
    const { mode } = provider;
    const credentials = credentialsOf(provider);
    super(login, {
      load: () => getPaymentDetails(payment),
      values: (detail = noDetail) => detail,
      // Those of one account: the live one, or that for tests.
      together: [false, true].map((isTest) =>
        credentials.filter((one) => one.isTest === isTest).map(({ name }) => name),
      ),
      checks:
        mode === 'payLater'
          ? { displayName: required('payment_validation_display_name') }
          : {
              displayName: ifOn('please_provide_valid_name'),
              ...Object.fromEntries(credentials.map(({ name, missing, isTest }) => [name, ifOn(missing, isTest)])),
            },
      save: (values) => addPayment({ ...payment, ...values }),
      event: 'PAYMENT_GATEWAY_CONFIGURED',
      properties: ({ id, displayName, isEnabled, description, isTestMode }) => ({
        ...(mode === 'payLater'
          ? { 'Payment Mode Id': id && Number(id) }
          : {
              'Payment Mode Provider Id': providerId,
              'Payment Mode Provider': mode === 'polipay' ? 'poli' : route,
              'Payment Mode In Test': mode === 'polipay' ? '' : isTestMode,
            }),
        'Payment Mode Display Name': displayName,
        'Payment Mode Enabled': isEnabled,
        'Payment Mode Description': description,
      }),
    });
    this.mode = mode;
    this.credentials = credentials;
  }
}
