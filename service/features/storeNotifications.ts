/*
 * Decides which events in a store send a message, and through which channel. The events are a
 * fixed table, while the collection holds a row just for events whose switches were saved. Reading
 * lays such a row over the defaults; updating merges the change into that result, saves it and
 * reads the setting again for the answer. The query and the mutation thus share one way of working
 * out a setting.
 */
import { GraphQLError } from 'graphql';
import { Collection, type Row, type Scope } from '../Collection.ts';
import type { Context, Data } from '../feature.ts';
import { storeOf } from './stores.ts';

/** What can happen in a store: the key, what it is called, and what the customer or the team is told. */
const events = {
  order_created_to_admin: ['New order', 'Your team is told that an order has come in.'],
  order_created: ['Order received', 'The customer gets a confirmation of the order.'],
  order_confirmed: ['Order confirmed', 'The customer is told that you accept the order.'],
  order_packed: ['Order packed', 'The customer is told that the order is ready to leave.'],
  order_shipped: ['Order on its way', 'The customer is told that the order has left the shop.'],
  order_delivered: ['Order delivered', 'The customer is thanked and asked for a review.'],
  order_cancelled: ['Order cancelled', 'The customer is told that the order was cancelled.'],
  payment_received: ['Payment received', 'The customer gets a receipt.'],
  payment_reminder: ['Payment due', 'The customer is reminded of an open payment.'],
  cart_abandoned: ['Unfinished order', 'The customer is reminded of what is still in the basket.'],
  review_created_to_admin: ['New review', 'Your team is told what a customer thinks.'],
  stock_low_to_admin: ['Low stock', 'Your team is told that something is running out.'],
};

/**
 * One store's choice for one event. An event without a row follows the defaults.
 */
type Switches = Row & {
  campaignId: number;
  storeId: number;
  key: string;
  email?: boolean | null;
  whatsapp?: boolean | null;
};

export const typeDefs = /* GraphQL */ `
  type NotificationChannel {
    isEnabled: Boolean
  }
  type NotificationSetting {
    title: String
    description: String
    key: String
    email: NotificationChannel
    whatsapp: NotificationChannel
  }
  type NotificationSettings {
    data: [NotificationSetting!]!
  }
  input NotificationChannelInput {
    isEnabled: Boolean
  }
  input NotificationSettingInput {
    key: String!
    email: NotificationChannelInput
    whatsapp: NotificationChannelInput
  }
  extend type Query {
    notificationSettings(
      campaignId: Int!
      storeId: Int!
      category: String!
      page: Int
      perPage: Int
    ): NotificationSettings!
  }
  extend type Mutation {
    updateNotificationSetting(
      campaignId: Int!
      storeId: Int!
      category: String!
      input: NotificationSettingInput!
    ): NotificationSetting!
  }
`;

/** The first store's own choices; everything else is as the service proposes. */
export const createData = () => ({
  storeNotifications: new Collection<Switches>(
    ['order_created_to_admin', 'order_shipped', 'payment_reminder'].map((key, index) => ({
      id: index + 1,
      ...storeOf(1),
      key,
      email: index === 1,
      whatsapp: index < 2,
    })),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

/** The switches of an event. By default, customers get an e-mail about everything that they wait for. */
function switchesOf(scope: Scope, key: string, { storeNotifications }: Data) {
  // Undefined if the store has saved nothing for this event; spreading that below adds nothing.
  const chosen = storeNotifications.in(scope).find((row) => row.key === key);
  // The stored row comes last, so a saved false beats a default true: the first store's
  // payment_reminder has its e-mail off, while order_packed, without a row, has it on. The row's
  // id comes along too, which the update depends on.
  return { email: !key.endsWith('_to_admin'), whatsapp: false, ...chosen };
}

function settingOf(scope: Scope, key: string, data: Data) {
  // The cast silences the compiler, so callers must pass a key of the table; for an unknown one
  // there would be nothing to take apart.
  const [title, description] = events[key as keyof typeof events];
  const { email, whatsapp } = switchesOf(scope, key, data);
  // Wraps the plain switches in objects, the shape that the schema gives to a channel.
  return { title, description, key, email: { isEnabled: email }, whatsapp: { isEnabled: whatsapp } };
}

/**
 * A channel that is missing or null, or whose isEnabled is, means no change.
 */
type Channel = { isEnabled?: boolean | null } | null;
type Change = Scope & { category: string; input: { key: string; email?: Channel; whatsapp?: Channel } };

export const operations = {
  // The events are known for the category 'store'; another category gets an empty list, not an
  // error.
  notificationSettings: ({ category, ...scope }: Scope & { category: string }, { data }: Context) => ({
    data: category === 'store' ? Object.keys(events).map((key) => settingOf(scope, key, data)) : [],
  }),
  updateNotificationSetting: ({ campaignId, storeId, input }: Change, { data }: Context) => {
    const { key, email, whatsapp } = input;
    // Comes before any reading or saving, so an unknown key leaves no row behind.
    if (!(key in events)) throw new GraphQLError('There is no such notification');
    const old = switchesOf({ campaignId, storeId }, key, data);
    // Spreading the old switches passes on the id of an existing row, so that one is changed;
    // without an id a row is added. Since ?? replaces null and undefined but not false, a switch
    // can be turned off. A first change also stores the other channel's default: turning on
    // whatsapp for order_packed saves email as true.
    data.storeNotifications.save({
      ...old,
      campaignId,
      storeId,
      key,
      email: email?.isEnabled ?? old.email,
      whatsapp: whatsapp?.isEnabled ?? old.whatsapp,
    });
    return settingOf({ campaignId, storeId }, key, data);
  },
};

/**
 * Reading the settings has no entry here; changing them does.
 */
export const rights = { updateNotificationSetting: 'NOTIFICATION_SETTINGS' };
