import { GraphQLError } from 'graphql';
import type { Order } from '../amounts.ts';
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
  modelType?: { id: number; name: string };
};

export const typeDefs = /* GraphQL */ `
  type ModelType {
    id: ID!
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

const [newest] = demoOrders as [Order];

const kinds = [
  [
    'Order created',
    'New order from Asha',
    newest.lines.map(({ qty, name }) => `${qty} × ${name}`).join(', '),
    `/orders/${newest.id}`,
  ],
  [
    'Stock updated',
    'Basil is running low',
    'There are 2 pots left. Customers can order no more than that.',
    `/product/${goods.find(({ name }) => name === 'Sweet basil')!.id}`,
  ],
  ['Ticket', 'Ben has a question', 'He asks whether the lemon tree can stay outside in winter.', '/tickets/open/1'],
  [
    'Reminder',
    'Call about the terrace order',
    'You wanted to ask whether the planters come with soil.',
    '/reminders/1',
  ],
  [undefined, 'Your report is ready', 'Last week your store had more visitors than ever before.', undefined],
] as const;

const secondsAgo = (hours: number) => String(Math.floor(Date.now() / 1000) - hours * 3600);

/** For each of two team members one notification every few hours, the newest first, of which three are unread. */
export const createData = () => ({
  notifications: new Collection<Notification>(
    Array.from({ length: 40 }, (_, index) => {
      const place = index % 20;
      const [name, title, description, path] = kinds[place % kinds.length]!;
      return {
        id: index + 1,
        campaignId: 1,
        userId: index < 20 ? 1 : 2,
        title,
        description,
        redirectionUrl: path && `https://app.castova.example/corner-garden${path}`,
        createdAt: secondsAgo(1 + place * 7),
        readDateTime: place < 3 ? undefined : secondsAgo(place * 7),
        modelType: name && { id: 1 + (place % kinds.length), name },
      };
    }),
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

function markRead(notifications: Notification[]) {
  const unread = notifications.filter(({ readDateTime }) => !readDateTime);
  for (const notification of unread) notification.readDateTime = secondsAgo(0);
  return unread.length;
}

export const operations = {
  notifications: (request: PageArguments & Owner, { data, userId }: Context) => {
    const own = new Set(ownIn(data, request, userId));
    const isRead = request.filters?.readAt ?? null;
    return data.notifications.page(
      request,
      (notification) => own.has(notification) && (isRead === null || isRead === !!notification.readDateTime),
    );
  },
  updateNotification: ({ id, ...owner }: Scope & Owner, { data, userId }: Context) =>
    markRead(ownIn(data, owner, userId).filter((notification) => notification.id === Number(id))),
  updateNotifications: (owner: Owner, { data, userId }: Context) => {
    markRead(ownIn(data, owner, userId));
    return true;
  },
};

export const rights = { updateNotification: 'none', updateNotifications: 'none' };
