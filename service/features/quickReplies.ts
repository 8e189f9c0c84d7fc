import { Collection, pageOf, type PageArguments, type Row, type Scope } from '../Collection.ts';
import { invalid, type Context } from '../feature.ts';

type QuickReply = Row & { campaignId: number; name: string; message?: string | null; type: string };

export const typeDefs = /* GraphQL */ `
  type QuickReply {
    id: ID!
    name: String
    message: String
  }
  ${pageOf('QuickReply')}
  input QuickReplyFilter {
    archived: Boolean
    type: String
  }
  input QuickReplyInput {
    name: String!
    message: String
    type: String
  }
  extend type Query {
    quickReplies(campaignId: Int!, page: Int, perPage: Int, search: String, filters: QuickReplyFilter): QuickReplyPage!
  }
  extend type Mutation {
    upsertQuickReply(campaignId: Int!, id: Int, input: QuickReplyInput!): QuickReply!
  }
`;

export const createData = () => ({
  quickReplies: new Collection<QuickReply>(
    [
      { name: 'Opening hours', message: 'We are open from 9 to 7, Monday to Saturday.' },
      { name: 'Plant care', message: 'Water it once a week, and keep it out of the midday sun.' },
      { name: 'On its way', message: 'Your order has left our shop. It will be with you today.' },
    ].map((reply, index) => ({ ...reply, id: index + 1, campaignId: 1, type: 'default' })),
    'name',
    'message',
  ),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = {
  quickReplies: (page: PageArguments, { data }: Context) =>
    data.quickReplies.page(page, ({ type }) => type === (page.filters?.type ?? type)),
  upsertQuickReply: ({ input, ...scope }: Scope & { input: Omit<QuickReply, 'id'> }, { data }: Context) => {
    if (!input.message?.trim()) throw invalid({ message: 'The message is empty.' });
    return data.quickReplies.save({ ...input, ...scope });
  },
};

export const rights = { upsertQuickReply: 'QUICK_REPLY' };
