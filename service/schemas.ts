/*
 * Merges the type definitions, operations and access rights of the features into one GraphQL
 * schema and serves it at three paths. The schema is built once, when the module loads; resolvers
 * are then written onto its fields in place, and the endpoints come last because they reuse the
 * finished types. Root fields go through a wrapper that checks access, unless their type starts
 * with Open, and then calls the operation of the same name. Data is separate from this: it reaches
 * the operations through the context.
 */
import { buildSchema, GraphQLSchema, type GraphQLObjectType } from 'graphql';
import { createYoga } from 'graphql-yoga';
import { checkAccess } from './access.ts';
import { fillBakery } from './bakery.ts';
import type { Context, Data, Feature } from './feature.ts';
import { modules } from './features/team.ts';

/** Everything that the service can do: each file in the folder is a part of it. */
const features = Object.values(import.meta.glob<Feature>('./features/*.ts', { eager: true }));

/** Fresh data for one service. */
export function createData() {
  const data = {} as Data;
  // A feature's createData sees what the features before it have added, so their order counts. One
  // without createData adds nothing, as Object.assign skips undefined.
  for (const feature of features) Object.assign(data, feature.createData?.(data));
  fillBakery(data);
  return data;
}

/**
 * The root types stand here without fields so that features can add theirs with `extend type`.
 * OpenSurveyQuery and OpenSurveyMutation have to come from a feature's typeDefs, or the loop over
 * the root types below fails.
 */
const common = /* GraphQL */ `
  "For those who are logged in, at /graphql."
  type Query
  type Mutation
  "For everybody, at /graphql/open."
  type OpenQuery
  type OpenMutation
  type Pagination {
    total: Int!
    currentPage: Int!
    hasMorePages: Boolean!
  }
  type MorePages {
    hasMorePages: Boolean!
  }
`;

export const schema = buildSchema([common, ...features.map(({ typeDefs }) => typeDefs)].join('\n'));
const typeOf = (name: string) => schema.getType(name) as GraphQLObjectType;

// A resolver for a type or field that the schema lacks throws here, at load, not at the first
// request.
for (const [type, fields] of features.flatMap((feature) => Object.entries(feature.fields ?? {})))
  for (const [name, resolve] of Object.entries(fields)) typeOf(type).getFields()[name]!.resolve = resolve as never;

/** What all features together have under a name. */
const all = <Name extends 'operations' | 'rights' | 'businessOf' | 'downloads'>(
  name: Name,
): NonNullable<Feature[Name]> => Object.assign({}, ...features.map((feature) => feature[name]));

export const downloads = all('downloads');
const [operations, rights, businessOf] = [all('operations'), all('rights'), all('businessOf')];
for (const type of ['Query', 'Mutation', 'OpenQuery', 'OpenMutation', 'OpenSurveyQuery', 'OpenSurveyMutation'])
  for (const field of Object.values(typeOf(type).getFields())) {
    const right = rights[field.name];
    // A mutation without an entry in `rights` stops the load; queries and open fields may go
    // without one.
    if (type === 'Mutation' && !right) throw new Error(`Who may use ${field.name}?`);
    if (typeof right === 'string' && ![...modules, 'none'].includes(right))
      throw new Error(`No role knows the module ${right} of ${field.name}`);
    // Operations take the arguments first, not GraphQL's parent value. They are found by field
    // name alone, so fields of the same name under two root types share one operation.
    field.resolve = (_, args, context) => {
      if (!type.startsWith('Open')) checkAccess(field.name, { rights, businessOf }, args, context);
      return operations[field.name]!(args as never, context);
    };
  }

/**
 * The prefix picks the root types: 'Open' gives OpenQuery and OpenMutation, so a field of Query
 * can't be asked for at /graphql/open.
 */
const endpoint = (graphqlEndpoint: string, prefix: string) =>
  createYoga<Context>({
    graphqlEndpoint,
    graphiql: false,
    landingPage: false,
    logging: false,
    maskedErrors: false, // whoever writes a feature needs to see them
    maxRequestBodySize: false, // videos are uploaded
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
