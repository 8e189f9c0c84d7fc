import type { Json, Reader } from '../base/records.ts';
import type { Session } from '../session/SessionRepo.ts';
import { toNumber } from '../toolkit/formats.ts';

type Numeric = string | number | null | undefined;

/** What is given for a variable of each type. A number may be given as a text: as an id, or as it was typed. */
type Given = Record<'Int' | 'Int!' | 'Float' | 'Float!' | 'ID' | 'ID!', Numeric> & {
  String: string | null | undefined;
  'String!': string;
  Boolean: boolean | null | undefined;
  'Boolean!': boolean;
  '[Int]': readonly Numeric[] | null | undefined;
  '[Int]!': readonly Numeric[];
  '[String]': readonly string[] | null | undefined;
  /** A file, as the one entry of a form. */
  Upload: FormData;
};
/** An input type of the service, as "[OrderItemInput]": its value goes out as it is given. */
type Other = `${string}Input` | `${string}Input!` | `[${string}Input]` | `[${string}Input!]`;
type Known = keyof Given | Other;

/** Arguments that go out together, as one variable of an input type of the service. */
type Whole = readonly [type: string, fields: Arguments];

/**
 * The arguments of an operation: each has the type of its variable or, like "input", arguments of its own; like
 * ['OrderFilter', { … }], these can be one variable. With a question mark, as in "Int?", an argument is left out while
 * nothing is chosen for it, and with it the filter of which nothing is left. After an equals sign stands a value that
 * never changes, as in "= 4".
 */
export type Arguments = { readonly [name: string]: Known | `${Known}?` | `= ${string}` | Arguments | Whole };

/** The arguments of every list that comes page by page. */
export const PAGE = { campaignId: 'Int!', page: 'Int!', perPage: 'Int!' } as const;

/** What needn't be given: the business and the user are those of the session, and a page has 15 items. */
type Usual = { readonly campaignId?: Numeric; readonly userId?: Numeric; readonly perPage?: number };

type ValueOf<Type> = Type extends `${infer Optional}?`
  ? ValueOf<Optional> | null | undefined
  : Type extends keyof Given
    ? Given[Type]
    : Type extends string
      ? object | null | undefined
      : Type extends readonly [string, infer Fields]
        ? ValuesOf<Fields>
        : ValuesOf<Type>;

export type ValuesOf<All> = Usual & {
  readonly [
    Name in Exclude<keyof All, keyof Usual> as All[Name] extends `= ${string}` | `${string}?` ? never : Name
  ]: ValueOf<All[Name]>;
} & { readonly [Name in keyof All as All[Name] extends `${string}?` ? Name : never]?: ValueOf<All[Name]> };

/**
 * Makes the document of an operation, and what makes its variables, which are named like the arguments. What is searched
 * for must be among them: else everything would be found.
 */
export const operation =
  <All extends Arguments>(kind: 'query' | 'mutation', name: string, all: All, { selection = '' }: Reader<unknown>) =>
  (values: ValuesOf<All>) => {
    const { passed, variables } = pass(all, values as Json);
    const declared = variables.map(([variable, type]) => `$${variable}: ${type}`).join(', ');
    return [
      `${kind} ${name}${inBrackets(declared)} { ${name}${inBrackets(passed)} ${selection && `{ ${selection} }`} }`,
      (session: Session | null) => {
        if ((values as Json).search && all.search !== 'String') throw new TypeError(`${name} can't be searched`);
        const usual = { campaignId: session?.business.id, userId: session?.user.id, perPage: 15 };
        return valuesOf(pass(all, values as Json, usual).variables);
      },
    ] as const;
  };

/** GraphQL has no empty brackets. */
const inBrackets = (items: string) => items && `(${items})`;

type Variable = readonly [name: string, type: string, value: unknown];
const valuesOf = (variables: Variable[]): Json => Object.fromEntries(variables.map(([name, , value]) => [name, value]));

/** The arguments as they are written in the document, and their variables. */
function pass(all: Arguments, values: Json = {}, usual: Json = {}): { passed: string; variables: Variable[] } {
  const given: Json = { ...usual, ...values };
  const variables: Variable[] = [];
  const passed = Object.entries(all).flatMap(([name, type]) => {
    if (typeof type === 'string') {
      if (type.startsWith('= ')) return `${name}: ${type.slice(2)}`;
      if (type.endsWith('?') && isNothing(given[name])) return [];
      // What is chosen isn't null, which also suits a service that demands it.
      variables.push([name, type.replace(/!?\?$/, '!'), toSend(type, given[name])]);
      return `${name}: $${name}`;
    }
    const [whole, fields] = Array.isArray(type) ? (type as Whole) : [null, type as Arguments];
    const inner = pass(fields, given[name] as Json, whole ? {} : usual);
    if (!inner.passed) return [];
    variables.push(...(whole ? [[name, whole, valuesOf(inner.variables)] as const] : inner.variables));
    return `${name}: ${whole ? `$${name}` : `{ ${inner.passed} }`}`;
  });
  return { passed: passed.join(', '), variables };
}

const isNothing = (value: unknown) =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length);

/** What isn't given is sent as null: the service keeps the old value of what isn't sent. */
function toSend(type: string, value: unknown): unknown {
  if (Array.isArray(value)) return value.map((item) => toSend(type, item));
  if (type === 'ID') return value || null;
  return typeof value === 'string' && /^\[?(Int|Float)/.test(type) ? toNumber(value) : (value ?? null);
}
