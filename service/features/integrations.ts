import { Collection, type Row, type Scope } from '../Collection.ts';
import type { Context } from '../feature.ts';

type Integration = Row & { name: string; isConfigured: boolean; status: string };

export const typeDefs = /* GraphQL */ `
  type Integration {
    id: String!
    name: String
    isConfigured: Boolean
    status: String
  }
  type Integrations {
    data: [Integration!]!
  }
  extend type Query {
    integrations(campaignId: Int!): Integrations!
  }
`;

/** The first business has its accounting elsewhere. */
export const createData = () => ({
  integrations: new Collection<Integration>([
    { id: 1, campaignId: 1, name: 'Zoho Invoice', isConfigured: true, status: 'active' },
  ]),
});

declare module '../feature.ts' {
  interface Data extends ReturnType<typeof createData> {}
}

export const operations = {
  integrations: (scope: Scope, { data }: Context) => ({ data: data.integrations.in(scope) }),
};
