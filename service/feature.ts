import { GraphQLError } from 'graphql';

/** Everything that the service keeps. Each feature adds its own to this type. */
export interface Data {}

/** What an operation gets besides its arguments. */
export type Context = {
  data: Data;
  /** Who asks; 0 is nobody. */
  userId: number;
  /** Where the service is reached, when that is over the network. */
  origin?: string;
};

/**
 * The module whose right a change needs, where that depends on its arguments, or "none". Whether it is the right to add
 * and edit, to delete or to put into order follows from the operation's name.
 */
type Right = string | ((args: never, context: Context) => string);

/** One part of the service: its share of the schema and of the data, and what its operations do. */
export type Feature = {
  typeDefs: string;
  /** What it keeps at first. It sees the data of the features whose names come before its own. */
  createData?: (data: Data) => object;
  operations?: Record<string, (args: never, context: Context) => unknown>;
  /** Every change of those who are logged in has one. */
  rights?: Record<string, Right>;
  /** The business of each operation that doesn't name it as its `campaignId`. */
  businessOf?: Record<string, (args: never, context: Context) => number | undefined>;
  /** Fields that their object doesn't hold as they are answered, by type and name. */
  fields?: Record<string, Record<string, (object: never, args: never, context: Context) => unknown>>;
  /** What answers an address such as "/media/1", by its first part. It gets the rest. */
  downloads?: Record<string, (path: string, data: Data, query: URLSearchParams) => Response | Promise<Response>>;
};

/** The refusal of a form, with a message for each wrong field. */
export const invalid = (messages: Record<string, string>) =>
  new GraphQLError(Object.values(messages)[0]!, {
    extensions: Object.fromEntries(Object.entries(messages).map(([field, message]) => [field, [message]])),
  });

/** Refuses null for ids that are 0 when there is none. */
export function checkIds<Input>(input: Input, ...names: (keyof Input & string)[]) {
  for (const name of names) if (input[name] == null) throw invalid({ [name]: 'Send 0 for none.' });
}
