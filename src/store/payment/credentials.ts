/*
 * Turns the input names of a provider into descriptions from which the form builds its credential
 * fields. The names come from the providers table and the words from the table here, and a name
 * without words, such as isTestMode, is left out. The order follows the provider's input, so
 * Stripe gives livePublishableKey, testPublishableKey, liveSecretKey, testSecretKey, and paying
 * later gives an empty list.
 */
import type { TextKey } from '../../base/AppLocalizations.ts';
import { providers, type GetPaymentDetail, type ProviderId } from './PaymentRepo.ts';

/** What each credential is called, and what is said when it is missing. */
const texts = {
  livePublishableKey: ['publishable_key', 'payment_validation_live_publishable_key'],
  testPublishableKey: ['test_publishable_key', 'payment_validation_test_publishable_key'],
  liveSecretKey: ['secret_key', 'payment_validation_live_secret_key'],
  testSecretKey: ['test_secret_key', 'payment_validation_test_secret_key'],
  liveEncryptionKey: ['live_encryption_key', 'payment_validation_live_encryption_key'],
  testEncryptionKey: ['test_encryption_key', 'payment_validation_test_encryption_key'],
  liveClientKey: ['client_key', 'payment_validation_client_key'],
  testClientKey: ['test_client_key', 'payment_validation_test_client_key'],
  liveServerKey: ['server_key', 'payment_validation_server_key'],
  testServerKey: ['test_server_key', 'payment_validation_test_client_key'],
  liveMerchentId: ['live_merchant_id', 'payment_validation_live_merchant'],
  testMerchentId: ['test_merchant_id', 'payment_validation_test_merchant_id'],
  liveMerchentKey: ['live_merchant_key', 'payment_validation_live_merchant_key'],
  testMerchentKey: ['test_merchant_key', 'payment_validation_test_merchant_key'],
  merchantCode: ['merchant_code', 'payment_validation_merchant_code'],
  authenticationCode: ['authentication_code', 'payment_validation_merchant_code'],
  merchantCurrencyCode: ['merchant_currency_code', 'payment_validation_merchant_currency_code'],
} as const satisfies Partial<Record<keyof GetPaymentDetail, readonly [label: TextKey, missing: TextKey]>>;

type Name = keyof typeof texts;
export type Credential = ReturnType<typeof credentialsOf>[number];

/** What a store has to give for a way to pay, in the order of the form. */
export const credentialsOf = ({ mode, input }: (typeof providers)[ProviderId]) =>
  Object.keys(input)
    .filter((name): name is Name => name in texts)
    .map((name) => {
      // PayPal's publishable keys are called client keys.
      const [label, missing] = texts[mode === 'paypal' ? (name.replace('Publishable', 'Client') as Name) : name];
      // The name stays the provider's own even where the words are swapped: PayPal's
      // livePublishableKey is labelled client_key but is still stored under livePublishableKey.
      // The pattern is case-sensitive and tests that original name, so MerchentKey is masked while
      // MerchentId and merchantCode are shown. POLi's names have no test prefix, so they all count
      // as live.
      return {
        name,
        label,
        missing,
        isSecret: /Secret|Server|Encryption|MerchentKey|authentication/.test(name),
        /** Whether it counts only in test mode. */
        isTest: name.startsWith('test'),
      };
    });
