import { GraphQLError } from 'graphql';

/** What an operation gets besides its arguments. */
export type Context<Data> = {
  data: Data;
  /** Who asks; 0 is nobody. */
  userId: number;
  /** Where the service is reached, when that is over the network. */
  origin?: string;
};

/** One part of the service: its share of the schema and of the data, and what its operations do. */
export type Feature<Data> = {
  typeDefs: string;
  createData?: () => object;
  operations?: Record<string, (args: never, context: Context<Data>) => unknown>;
  /** Fields that their object doesn't hold as they are answered, by type and name. */
  fields?: Record<string, Record<string, (object: never, args: never, context: Context<Data>) => unknown>>;
};

/** The refusal of a form, with a message for each wrong field. */
export const invalid = (messages: Record<string, string>) =>
  new GraphQLError(Object.values(messages)[0]!, {
    extensions: Object.fromEntries(Object.entries(messages).map(([field, message]) => [field, [message]])),
  });
