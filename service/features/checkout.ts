/*
 * Stores the checkout settings of each store, one collection per kind of setting. The table kinds
 * drives it all: schema, operations and rights are generated from its keys, and the operations
 * reach the collection by the name made of 'checkout' and the kind. A new kind therefore also
 * needs a collection of that name in createData, and an entry in checks if some values must be
 * refused.
 */
import { Collection, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context, type Data } from '../feature.ts';
import { storeOf } from './stores.ts';

/**
 * The text runs over two lines, so it is split at any run of white space, line break included.
 */
const buyerFields =
  `isName isEmail isAddress isAddressLine1 isAddressLine2 isLandmark isLocality isCity isState isCountry
  isPincode isNote`.split(/\s+/);

/** What a store sets for its checkout, each kind in a record of its own, with the fields of that. */
const kinds = {
  MinimumOrder: 'amount: Float note: String',
  Form: buyerFields.map((field) => `${field}: Boolean`).join(' '),
  Settings: 'note: String',
  Channel: 'status: Boolean channel: String! whatsappCustomerNumber: String',
  Mobile: 'status: Boolean! isOtpEnabled: Boolean!',
};
type Kind = keyof typeof kinds;

/**
 * One type for the records of all kinds, which is why all but the ids of business and store is
 * optional.
 */
type Setting = Row & {
  campaignId: number;
  storeId: number;
  amount?: number | null;
  note?: string | null;
  isName?: boolean | null;
  isAddress?: boolean | null;
  status?: boolean | null;
  isOtpEnabled?: boolean | null;
  channel?: string | null;
  whatsappCustomerNumber?: string | null;
};

const store = 'campaignId: Int!, storeId: Int!';

/**
 * Mobile takes business and store as arguments of the mutation, the other kinds inside their
 * input. The operation merges both forms into one record.
 */
export const typeDefs = Object.entries(kinds)
  .map(
    ([kind, fields]) => /* GraphQL */ `
      type Checkout${kind} { id: ID! ${fields} }
      input Checkout${kind}Input { ${kind === 'Mobile' ? '' : `${store} id: ID`} ${fields} }
      extend type Query { checkout${kind}(${store}): Checkout${kind} }
      extend type Mutation {
        upsertCheckout${kind}(${kind === 'Mobile' ? store : ''} input: Checkout${kind}Input!): Checkout${kind}!
      }
    `,
  )
  .join('');

const first = (setting: Partial<Setting>) => new Collection<Setting>([{ id: 1, ...storeOf(1), ...setting }]);

/** Only the first store has set anything yet. */
export const createData = () => ({
  checkoutMinimumOrder: first({ amount: 250, note: 'Small orders can be picked up in the shop at any time.' }),
  checkoutForm: first(Object.fromEntries(buyerFields.map((field) => [field, !/Email|Line|State|Country/.test(field)]))),
  checkoutSettings: first({ note: 'Please tell us when somebody is at home: plants do not like to wait at the door.' }),
  checkoutChannel: first({ status: true, channel: 'customer', whatsappCustomerNumber: '919876500000' }),
  checkoutMobile: first({ status: true, isOtpEnabled: false }),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

/** Refuses what no checkout can work with. */
const checks: Partial<Record<Kind, (input: Setting, data: Data) => void>> = {
  // A missing amount counts as 0 and passes, as 0 itself does.
  MinimumOrder: ({ amount }) => {
    if ((amount ?? 0) < 0) throw invalid({ amount: 'The amount cannot be negative.' });
  },
  Channel: ({ channel, whatsappCustomerNumber: number, ...scope }, { checkoutChannel, numbers }) => {
    if (!['dravik', 'customer'].includes(channel!)) throw invalid({ channel: 'Choose who receives the orders.' });
    // The number already stored remains acceptable, even if it is not among the numbers of the
    // business.
    const isKept = checkoutChannel.in(scope)[0]?.whatsappCustomerNumber === number;
    // A given number must be the stored one or one of the business's own, whatever the channel.
    // Leaving it out is refused only for the channel 'customer'.
    if (number ? !isKept && !numbers.in(scope).some(({ mobile }) => mobile === number) : channel === 'customer')
      throw invalid({ whatsappCustomerNumber: 'Choose one of your numbers.' });
  },
};

type Change = Scope & { input: Setting };

/**
 * Yields a query and a mutation per kind. The query takes the first record in scope, or nothing if
 * the store has not set any.
 */
export const operations = Object.fromEntries(
  (Object.keys(kinds) as Kind[]).flatMap((kind) => [
    [`checkout${kind}`, (scope: Scope, { data }: Context) => data[`checkout${kind}`].in(scope)[0]],
    [
      `upsertCheckout${kind}`,
      ({ input, ...scope }: Change, { data }: Context) => {
        // Merged before the check, because the check for Channel looks up records by the ids of
        // business and store, which may come from either side.
        const changed = { ...scope, ...input };
        checks[kind]?.(changed, data);
        return data[`checkout${kind}`].saveOnly(changed);
      },
    ],
  ]),
);

export const rights = Object.fromEntries(
  Object.keys(kinds).map((kind) => [`upsertCheckout${kind}`, 'CHECKOUT_SETTINGS']),
);
