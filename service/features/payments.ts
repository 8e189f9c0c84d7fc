/*
 * Describes the payment providers and keeps the settings that stores have for them. A text table
 * is parsed once into `providers`, and the GraphQL types, the upsert mutations and their rights
 * are generated from that list, so a new row reaches them together. Queries pair a provider with
 * the store's row, found by `modeOf`. An upsert merges its input over that row, has `check` refuse
 * what is incomplete, and saves the result.
 */
import { Collection, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { logo } from '../logos.ts';
import { storeOf } from './stores.ts';
import { pageAt } from '../webPages.ts';

/** Number, type, name in answers, title, colour, currencies (any where none stands), credentials, description. */
const table = `
  5|Stripe|stripe|Stripe|#6d5bd0|INR USD EUR GBP AUD NZD|PublishableKey SecretKey|Cards and wallets from all over the world.
  7|Razorpay|razorpay|Razorpay|#0c5fd8|INR|PublishableKey SecretKey|Cards, UPI and net banking in India.
  6|PayLater|payLater|Pay later|#c2410c|||Your customers order now, and pay when they get the order.
  10|PayPal|paypal|PayPal|#1d4f91|INR USD EUR GBP AUD|PublishableKey SecretKey|Payments without a card number.
  11|Paytm|paytm|Paytm|#0891b2|INR|MerchentId MerchentKey|A wallet that many customers in India have on their phone.
  9|Flutterwave|flutterwave|Flutterwave|#d97706|INR NGN KES|PublishableKey SecretKey EncryptionKey|Cards and mobile money.
  8|Paystack|paystack|Paystack|#0e7490|NGN GHS KES ZAR|PublishableKey SecretKey|Cards and bank transfers in Africa.
  13|Midtrans|midtrans|Midtrans|#1e3a8a|IDR|ClientKey ServerKey|Cards, bank transfers and wallets in Indonesia.
  14|PoliPay|polipay|POLi|#be123c|AUD NZD|merchantCode authenticationCode merchantCurrencyCode|Bank transfers in Australia.`;

/**
 * `SecretKey` becomes `liveSecretKey` and `testSecretKey`; `check` relies on these prefixes.
 */
const twice = (keys: string[]) => keys.flatMap((key) => [`live${key}`, `test${key}`]);

const providers = table
  .trim()
  .split('\n')
  .map((line, place) => {
    // Empty cells survive the split: in the PayLater row, currencies and credentials come out as
    // '' and the description still lands in `about`.
    const [id, type, mode, name, color, currencies, keys, about] = line.trim().split('|');
    // Tested first, because splitting '' would give one empty name instead of none.
    const credentials = keys ? keys.split(' ') : [];
    // A capital at the start marks a gateway with live and test keys. PoliPay's credentials start
    // small and PayLater has none, so these two get neither a test mode nor a webhook field in the
    // schema.
    const isGateway = /^[A-Z]/.test(keys!);
    return {
      providerId: Number(id),
      type: type!,
      mode: mode!,
      name: name!,
      about: about!,
      route: mode!.toLowerCase(),
      more: `payments/${mode}`,
      logoUrl: logo(place, color!, name),
      currencies: currencies ? currencies.split(' ') : [],
      isGateway,
      credentials: isGateway ? twice(credentials) : credentials,
    };
  });
type Provider = (typeof providers)[number];

/** The number of what brings no money online. */
export const PAY_LATER = providers.find(({ type }) => type === 'PayLater')!.providerId;

/** What they are called, by their numbers. */
export const providerNames = Object.fromEntries(providers.map(({ providerId, name }) => [providerId, name]));

/**
 * What one store has set for one provider. Credentials are read through the index signature, so
 * they come out as `unknown`.
 */
type Mode = Row & {
  campaignId: number;
  storeId: number;
  providerId: number;
  isEnabled: boolean;
  displayName: string;
  description?: string | null;
  isTestMode?: boolean | null;
  webhook?: string;
  /** The credentials by their names. */
  [credential: string]: unknown;
};

const store = 'campaignId: Int!, storeId: Int!';
/** These two take the store among the values. */
const isInside = ({ type }: Provider) => type === 'Stripe' || type === 'PayLater';

/**
 * Razorpay, for instance, gets `upsertRazorpay` with the store as arguments beside `input`, while
 * `upsertStripe` takes `input` alone. No comma is needed between the store and `input`, since
 * GraphQL reads commas as blank space.
 */
export const typeDefs = /* GraphQL */ `
  type StorePaymentMode {
    providerId: Int name: String about: String route: String logoUrl: String more: String isCurrencySupported: Boolean
    isConfigured: Boolean isEnabled: Boolean
  }
  type StorePaymentModes { data: [StorePaymentMode!]! }
  type PaymentModes { ${providers.map(({ mode, type }) => `${mode}: ${type}`).join(' ')} }
  input paymentModeFilter { isEnabled: Boolean }
  extend type Query {
    storePaymentModes(${store}, filters: paymentModeFilter): StorePaymentModes!
    paymentModes(${store}): PaymentModes!
  }
  ${providers
    .map((provider) => {
      const own = [
        ...(provider.isGateway ? ['isTestMode: Boolean'] : []),
        ...provider.credentials.map((key) => `${key}: String`),
      ].join(' ');
      return `
        type ${provider.type} {
          id: Int about: String isEnabled: Boolean displayName: String description: String ${own}
          ${provider.isGateway ? 'webhook: String' : ''}
        }
        input ${provider.type}Input {
          ${isInside(provider) ? store : ''} isEnabled: Boolean! displayName: String! description: String ${own}
        }
        extend type Mutation {
          upsert${provider.type}(${isInside(provider) ? '' : store} input: ${provider.type}Input!): ${provider.type}!
        }`;
    })
    .join('')}
`;

/** What the first store has set. PayPal has been tried out only, and POLi is left from the time of another currency. */
const demo: Record<string, Partial<Mode>> = {
  Stripe: { isEnabled: false, displayName: 'Card' },
  Razorpay: { isEnabled: true, displayName: 'Card, UPI or net banking' },
  PayLater: {
    isEnabled: true,
    displayName: 'Pay on delivery',
    description: 'In cash or by UPI, to whoever brings it.',
  },
  PayPal: { isEnabled: false, displayName: 'PayPal', isTestMode: true, livePublishableKey: null, liveSecretKey: null },
  PoliPay: { isEnabled: true, displayName: 'Bank transfer', merchantCurrencyCode: 'AUD' },
};

/**
 * Random on each call, so a saved address can't be worked out again and has to be carried over
 * from the old row.
 */
const webhookOf = ({ route }: Provider) => `https://api.castova.example/payments/${route}/${crypto.randomUUID()}`;

/**
 * Business 1 gets the five providers named in `demo`, businesses 2 and 3 get Razorpay and
 * PayLater, nine rows in all. `demo` is spread last, so its nulls replace PayPal's made-up live
 * keys, and its display names replace the empty ones.
 */
export const createData = () => ({
  /** What the service offers. */
  paymentProviders: providers.map((provider) => ({ ...provider, currencies: [...provider.currencies] })),
  paymentModes: new Collection<Mode>(
    [1, 2, 3]
      .flatMap((campaignId) =>
        providers
          .filter(({ type }) => (campaignId === 1 ? demo[type] : ['PayLater', 'Razorpay'].includes(type)))
          .map((provider) => ({ campaignId, provider })),
      )
      .map(({ campaignId, provider }, index) => ({
        id: index + 1,
        ...storeOf(campaignId),
        providerId: provider.providerId,
        isEnabled: true,
        displayName: '',
        webhook: webhookOf(provider),
        ...Object.fromEntries(provider.credentials.map((key) => [key, `demo-${provider.route}-${key}`])),
        ...demo[provider.type],
      })),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

/**
 * Gives undefined as long as the store has no settings for the provider.
 */
const modeOf = (scope: Scope, { providerId }: Provider, { paymentModes }: Data) =>
  paymentModes.in(scope).find((mode) => mode.providerId === providerId);

/** Refuses to switch on what can't work. */
function check({ credentials }: Provider, mode: Mode) {
  // What is switched off may be saved half filled in.
  if (!mode.isEnabled) return;
  // The prefix that doesn't matter now: in test mode, keys starting with 'live' may be missing.
  // PoliPay's names have neither prefix, so its three credentials are required in either case.
  const unused = mode.isTestMode ? 'live' : 'test';
  const missing = ['displayName', ...credentials.filter((key) => !key.startsWith(unused))].filter((key) => !mode[key]);
  if (missing.length) throw invalid(Object.fromEntries(missing.map((key) => [key, 'This is required.'])));
}

export const operations = {
  storePaymentModes: ({ filters, ...scope }: PageArguments, { data }: Context) => {
    const { currency } = data.stores.find({ ...scope, id: scope.storeId });
    // `isEnabled: false` works like no filter; it doesn't pick those that are switched off.
    const isWanted = (provider: Provider) => !filters?.isEnabled || modeOf(scope, provider, data)?.isEnabled;
    return {
      data: data.paymentProviders.filter(isWanted).map((provider) => {
        const mode = modeOf(scope, provider, data);
        const isCurrencySupported = !provider.currencies.length || provider.currencies.includes(currency);
        return { ...provider, isCurrencySupported, isConfigured: Boolean(mode), isEnabled: mode?.isEnabled };
      }),
    };
  },
  // Keyed by `mode`, to match the fields of `PaymentModes`. A provider without settings still
  // answers with its description.
  paymentModes: (scope: Scope, { data }: Context) =>
    Object.fromEntries(
      data.paymentProviders.map((provider) => [
        provider.mode,
        { about: provider.about, ...modeOf(scope, provider, data) },
      ]),
    ),
  ...Object.fromEntries(
    providers.map((provider) => [
      `upsert${provider.type}`,
      ({ input, ...scope }: Scope & { input: Mode }, { data }: Context) => {
        // The store may stand in the arguments or inside the input, and merging both lets `modeOf`
        // find it either way. `providerId` comes last, so the input can't change it.
        const changed = { ...scope, ...input, providerId: provider.providerId };
        const old = modeOf(changed, provider, data);
        // Checks the merged row, not the input alone: credentials left out of the input count with
        // their saved values.
        check(provider, { ...old, ...changed });
        // The order matters: the new webhook is a default that the old row overrides, so its
        // address outlives later saves.
        return data.paymentModes.save({ webhook: webhookOf(provider), ...old, ...changed });
      },
    ]),
  ),
};

export const fields = {
  StorePaymentMode: {
    more: ({ more }: Provider, _: unknown, context: Context) => more && pageAt('help', more, context),
  },
};

export const rights = Object.fromEntries(providers.map(({ type }) => [`upsert${type}`, 'PAYMENT_GATEWAY']));
