/*
 * Lists the notifications of a team member and marks them as read. The news is put together once,
 * when the module loads, from demo orders and a few fixed events, and createData then makes a row
 * of each for both users. Every operation goes through ownIn first, which throws unless the userId
 * in the request is that of the asker. Whether something was read is told by readDateTime alone: a
 * row without it is unread.
 */
import { GraphQLError } from 'graphql';
import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import type { Context, Data } from '../feature.ts';
import { goods } from '../goods.ts';
import { demoOrders } from '../sales.ts';

type Notification = Row & {
  campaignId: number;
  userId: number;
  title: string;
  description: string;
  redirectionUrl?: string;
  createdAt: string;
  readDateTime?: string;
  modelType?: { name: string };
};

export const typeDefs = /* GraphQL */ `
  type ModelType {
    name: String
  }
  type Notification {
    id: ID!
    title: String
    description: String
    redirectionUrl: String
    createdAt: String
    readDateTime: String
    modelType: ModelType
  }
  ${pageOf('Notification')}
  input NotificationFilter {
    readAt: Boolean
  }
  extend type Query {
    notifications(
      campaignId: Int!
      userId: Int!
      filters: NotificationFilter!
      perPage: Int
      page: Int
    ): NotificationPage!
  }
  extend type Mutation {
    updateNotification(campaignId: Int!, userId: Int!, id: String!): Int
    updateNotifications(campaignId: Int!, userId: Int!): Boolean
  }
`;

/**
 * The path is left out where there is nothing to open, as with the report, and the row then has no
 * redirectionUrl.
 */
type News = [at: number, kind: string, title: string, description: string, path?: string];

const orders = demoOrders
  .slice(0, 14)
  .map(({ id, placedAt, lines, checkoutForm }): News => [
    placedAt,
    'Order created',
    `New order from ${checkoutForm.address.name}`,
    lines.map(({ qty, name }) => `${qty} × ${name}`).join(', '),
    `/orders/${id}`,
  ]);

/**
 * Counted back from the moment the module loads, so 0.2 hours is 12 minutes before the start.
 */
const hoursAgo = (hours: number) => Date.now() - hours * 3_600_000;
/**
 * The name must match one in goods exactly. Otherwise reading the id throws while the module
 * loads.
 */
const toProduct = (wanted: string) => `/product/${goods.find(({ name }) => name === wanted)!.id}`;

const others: News[] = [
  [hoursAgo(0.2), 'Stock updated', 'Rosemary is running low', 'Only a few pots are left.', toProduct('Rosemary')],
  [hoursAgo(0.5), 'Ticket', 'Olive tree arrived broken', 'A photo is in the chat.', '/tickets/open/32'],
  [hoursAgo(5), 'Reminder', 'Send the repotting guide', 'The monstera has outgrown its pot.', '/reminders/2'],
  [hoursAgo(7), 'Stock updated', 'Lemongrass is sold out', 'Nobody can order it now.', toProduct('Lemongrass')],
  [hoursAgo(15), 'Reminder', 'Call about the terrace order', 'Do they want the planters with soil?', '/reminders/1'],
  [hoursAgo(30), 'Report', 'Your report is ready', 'Last week your store had more visitors than ever before.'],
];

/**
 * With 14 orders and 6 others there are 20 entries. The row ids, userId * 20 + index, then run
 * from 20 to 39 for the first user and from 40 to 59 for the second, so they don't overlap.
 */
const news = [...orders, ...others].sort(([one], [other]) => other - one);
const secondsAt = (time: number) => String(Math.floor(time / 1000));

/** The same for two team members, the newest first. All but three were read as soon as they came. */
export const createData = () => ({
  notifications: new Collection<Notification>(
    [1, 2].flatMap((userId) =>
      news.map(([at, name, title, description, path], index) => ({
        id: userId * news.length + index,
        campaignId: 1,
        userId,
        title,
        description,
        redirectionUrl: path && `https://app.castova.example/corner-garden${path}`,
        createdAt: secondsAt(at),
        readDateTime: index < 3 ? undefined : secondsAt(at),
        modelType: { name },
      })),
    ),
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

type Owner = { campaignId: number; userId: number };

/** The notifications of whoever asks. */
function ownIn({ notifications }: Data, owner: Owner, userId: number) {
  if (owner.userId !== userId) throw new GraphQLError('You may only see your own notifications');
  return notifications.in(owner).filter((notification) => notification.userId === userId);
}

/**
 * Changes the stored rows in place and returns how many were unread. Those read earlier keep their
 * time, so marking the same ones again returns 0.
 */
function markRead(notifications: Notification[]) {
  const unread = notifications.filter(({ readDateTime }) => !readDateTime);
  for (const notification of unread) notification.readDateTime = secondsAt(Date.now());
  return unread.length;
}

export const operations = {
  notifications: (request: PageArguments & Owner, { data, userId }: Context) => {
    // The set compares by identity, so this relies on in and page handing out the same row
    // objects.
    const own = new Set(ownIn(data, request, userId));
    // There are three cases: true lists what was read, false what wasn't, and a missing or null
    // readAt lists both.
    const isRead = request.filters?.readAt ?? null;
    return data.notifications.page(
      request,
      (notification) => own.has(notification) && (isRead === null || isRead === !!notification.readDateTime),
    );
  },
  // The id arrives as text and is turned into a number for the comparison. An id that isn't among
  // the user's own marks nothing and gives 0 instead of an error.
  updateNotification: ({ id, ...owner }: Scope & Owner, { data, userId }: Context) =>
    markRead(ownIn(data, owner, userId).filter((notification) => notification.id === Number(id))),
  updateNotifications: (owner: Owner, { data, userId }: Context) => {
    markRead(ownIn(data, owner, userId));
    return true;
  },
};

export const rights = { updateNotification: 'none', updateNotifications: 'none' };
