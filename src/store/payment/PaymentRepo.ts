import { flag, list, mapper, needed, number, numberText, orElse, part, record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { STORE } from '../Store.ts';

const PaymentListGraphQlEntity = record({
  providerId: number,
  name: text,
  about: text,
  route: text,
  logoUrl: text,
  /** The address of its help page. */
  more: text,
  isCurrencySupported: flag,
  isConfigured: flag,
  isEnabled: flag,
});

/** A way to pay that the service offers to the store. */
export type Payment = ReturnType<typeof PaymentListGraphQlEntity.fromJson>;

const KEYS = [
  'PublishableKey',
  'SecretKey',
  'EncryptionKey',
  'ClientKey',
  'ServerKey',
  'MerchentId',
  'MerchentKey',
] as const;
type Key = (typeof KEYS)[number];

/** The fields of such credentials: a gateway has each of them for real payments and once more for tests. */
const liveAndTest = <const T>(keys: readonly Key[], value: T) =>
  Object.fromEntries(keys.flatMap((key) => [`live${key}`, `test${key}`]).map((name) => [name, value])) as Record<
    `live${Key}` | `test${Key}`,
    T
  >;

const POLI = { merchantCode: 'String', authenticationCode: 'String', merchantCurrencyCode: 'String' } as const;
/** The currencies that POLi pays out in. */
export const merchantCurrencies = { AUD: 'Australian dollar', NZD: 'New Zealand dollar' };

const isOn = orElse(flag, false);
const GetPaymentGraphQlEntity = record({
  id: numberText,
  displayName: text,
  description: text,
  about: text,
  isEnabled: isOn,
  isTestMode: isOn,
  /** Where the gateway reports payments: an address that the service makes. */
  webhook: text,
  merchantCode: text,
  authenticationCode: text,
  merchantCurrencyCode: text,
  ...liveAndTest(KEYS, text),
});

/** What a store has set for one way to pay. What that way doesn't have is empty. */
export type GetPaymentDetail = ReturnType<typeof GetPaymentGraphQlEntity.fromJson>;
export const noDetail = GetPaymentGraphQlEntity.fromJson(null);

/** A gateway, by the names of its settings and of what saves them. */
const gateway = (mode: string, save: string, ...keys: Key[]) => ({
  mode,
  save,
  keys,
  input: { isTestMode: 'Boolean', ...liveAndTest(keys, 'String') } as const,
  loaded: ['webhook'] as const,
  saved: ['isTestMode'] as const,
});

/** The ways to pay that the application knows, by the number of their provider. */
export const providers = {
  5: gateway('stripe', 'upsertStripe', 'PublishableKey', 'SecretKey'),
  6: { mode: 'payLater', save: 'upsertPayLater', input: {}, loaded: ['about'], saved: ['id'] },
  7: gateway('razorpay', 'upsertRazorpay', 'PublishableKey', 'SecretKey'),
  8: gateway('paystack', 'upsertPaystack', 'PublishableKey', 'SecretKey'),
  9: gateway('flutterwave', 'upsertFlutterwave', 'PublishableKey', 'SecretKey', 'EncryptionKey'),
  10: gateway('paypal', 'upsertPayPal', 'PublishableKey', 'SecretKey'),
  11: gateway('paytm', 'upsertPaytm', 'MerchentId', 'MerchentKey'),
  13: gateway('midtrans', 'upsertMidtrans', 'ClientKey', 'ServerKey'),
  14: { mode: 'polipay', save: 'upsertPoliPay', input: POLI, loaded: [], saved: [] },
} as const;
export type ProviderId = keyof typeof providers;

export type KnownPayment = Payment & { readonly providerId: ProviderId };
export const isKnown = (payment: Payment): payment is KnownPayment => String(payment.providerId) in providers;

const detail = (...names: (keyof GetPaymentDetail)[]) => ({
  fromJson: GetPaymentGraphQlEntity.fromJson,
  selection: part(GetPaymentGraphQlEntity, 'displayName', 'description', 'isEnabled', ...names).selection,
});

type OfStore = { storeId: string; providerId: ProviderId };

export class PaymentRepo extends GraphQlSource {
  getPaymentList = this.asks(
    'storePaymentModes',
    STORE,
    mapper(record({ data: list(PaymentListGraphQlEntity) }), ({ data }) => data),
  );

  getPaymentDetails = ({ providerId, storeId }: OfStore) => {
    const { mode, input, loaded } = providers[providerId];
    const names = Object.keys(input) as (keyof typeof input)[];
    const answer = record({ [mode]: detail(...names, ...loaded) });
    return this.asks(
      'paymentModes',
      STORE,
      mapper(answer, (modes) => modes[mode]!),
    )({ storeId });
  };

  addPayment = ({ providerId, storeId, ...changed }: OfStore & GetPaymentDetail) => {
    const { mode, save, input, saved } = providers[providerId];
    const all = { isEnabled: 'Boolean!', displayName: 'String!', description: 'String', ...input } as const;
    // These two take the store among the values, all others beside them.
    const isInside = save === 'upsertStripe' || save === 'upsertPayLater';
    const request = isInside ? { input: { ...STORE, ...all } } : { ...STORE, input: all };
    // What isn't there is sent as missing, as it is stored; only paying later takes an empty description.
    const optional = mode === 'payLater' ? input : { ...input, description: '' };
    const missing = Object.entries(changed).filter(([name, value]) => value === '' && name in optional);
    const nothing = Object.fromEntries(missing.map(([name]) => [name, null]));
    const values = { storeId, input: { storeId, ...changed, ...nothing } };
    return this.sends(save, request, needed(detail(...saved)))(values);
  };
}
