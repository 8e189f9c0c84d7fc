import { buildSchema, GraphQLSchema, type GraphQLObjectType } from 'graphql';
import { createYoga } from 'graphql-yoga';
import { checkAccess } from './access.ts';
import type { Context, Feature } from './feature.ts';
import * as all from './features.ts';

type Created<F> = F extends { createData: () => infer Data } ? Data : object;
type Combined<Union> = (Union extends unknown ? (one: Union) => void : never) extends (all: infer All) => void
  ? All
  : never;
export type Data = Combined<Created<(typeof all)[keyof typeof all]>>;

const features: Feature<Data>[] = Object.values(all);

/** Fresh data for one service. */
export const createData = (): Data => Object.assign({}, ...features.map((feature) => feature.createData?.()));

const common = /* GraphQL */ `
  type Query
  type Mutation
  type OpenQuery
  type OpenMutation
  type Pagination {
    total: Int!
    currentPage: Int!
    hasMorePages: Boolean!
  }
`;

const schema = buildSchema([common, ...features.map(({ typeDefs }) => typeDefs)].join('\n'));
const typeOf = (name: string) => schema.getType(name) as GraphQLObjectType;

for (const [type, fields] of features.flatMap((feature) => Object.entries(feature.fields ?? {})))
  for (const [name, resolve] of Object.entries(fields)) typeOf(type).getFields()[name]!.resolve = resolve as never;

const operations = Object.assign({}, ...features.map((feature) => feature.operations));
for (const type of ['Query', 'Mutation', 'OpenQuery', 'OpenMutation', 'OpenSurveyQuery', 'OpenSurveyMutation'])
  for (const field of Object.values(typeOf(type).getFields()))
    field.resolve = (_, args, context) => {
      if (!type.startsWith('Open')) checkAccess(field.name, type === 'Mutation', args, context);
      return operations[field.name](args, context);
    };

const endpoint = (graphqlEndpoint: string, prefix: string) =>
  createYoga<Context<Data>>({
    graphqlEndpoint,
    graphiql: false,
    landingPage: false,
    logging: false,
    maskedErrors: false, // whoever writes a feature needs to see them
    schema: new GraphQLSchema({
      ...schema.toConfig(),
      query: typeOf(`${prefix}Query`),
      mutation: typeOf(`${prefix}Mutation`),
    }),
  });

/** By path; the open ones are for everybody. */
export const endpoints = new Map([
  ['/graphql', endpoint('/graphql', '')],
  ['/graphql/open', endpoint('/graphql/open', 'Open')],
  ['/survey/graphql/open', endpoint('/survey/graphql/open', 'OpenSurvey')],
]);
