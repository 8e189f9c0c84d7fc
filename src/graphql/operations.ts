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
  '[String]': readonly string[] | null | undefined;
};
/** An input type of the service, as "[OrderItemInput]": its value goes out as it is given. */
type Other = `${string}Input` | `${string}Input!` | `[${string}Input]` | `[${string}Input!]`;
type Known = keyof Given | Other;

/**
 * The arguments of an operation: each has the type of its variable or, like "input", arguments of its own. With a
 * question mark, as in "Int?", one is left out while nothing is chosen for it, and after an equals sign stands a value
 * that never changes, as in "= 4".
 */
export type Arguments = { readonly [name: string]: Known | `${Known}?` | `= ${string}` | Arguments };

/** The arguments of every list that comes page by page. */
export const PAGE = { campaignId: 'Int!', page: 'Int', perPage: 'Int' } as const;

/** What needn't be given: the business and the user are those of the session, and a page has 15 items. */
type Usual = { readonly campaignId?: Numeric; readonly userId?: Numeric; readonly perPage?: number };

type ValueOf<Type> = Type extends `${infer Optional}?`
  ? ValueOf<Optional> | null | undefined
  : Type extends keyof Given
    ? Given[Type]
    : Type extends string
      ? object | null | undefined
      : ValuesOf<Type>;

export type ValuesOf<All> = Usual & {
  readonly [Name in Exclude<keyof All, keyof Usual> as All[Name] extends `= ${string}` ? never : Name]: ValueOf<
    All[Name]
  >;
};

/** The document of an operation, and what makes its variables, which are named like the arguments. */
export const operation = <All extends Arguments>(
  kind: 'query' | 'mutation',
  name: string,
  all: All,
  { selection = '' }: Reader<unknown>,
) => ({
  document: `${kind} ${name}(${declare(all)}) { ${name}(${pass(all)}) ${selection && `{ ${selection} }`} }`,
  variables: (values: ValuesOf<All>) => (session: Session | null) =>
    variablesOf(all, values, { campaignId: session?.business.id, userId: session?.user.id, perPage: 15 }),
});

const isFixed = (type: unknown) => typeof type === 'string' && type.startsWith('= ');

const declare = (all: Arguments): string =>
  Object.entries(all)
    .filter(([, type]) => !isFixed(type))
    .map(([name, type]) => (typeof type === 'string' ? `$${name}: ${type.replace('?', '')}` : declare(type)))
    .join(', ');

const pass = (all: Arguments): string =>
  Object.entries(all)
    .map(([name, type]) => {
      if (typeof type !== 'string') return `${name}: { ${pass(type)} }`;
      return `${name}: ${isFixed(type) ? type.slice(2) : `$${name}`}`;
    })
    .join(', ');

function variablesOf(all: Arguments, values: object, usual: Json): Json {
  const given: Json = { ...usual, ...values };
  const variables = Object.entries(all).map(([name, type]) => {
    if (typeof type !== 'string') return variablesOf(type, given[name] as object, usual);
    const isLeftOut = isFixed(type) || (type.endsWith('?') && isNothing(given[name]));
    return isLeftOut ? {} : { [name]: toSend(type, given[name]) };
  });
  return Object.assign({}, ...variables);
}

const isNothing = (value: unknown) =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length);

/** What isn't given is sent as null: the service keeps the old value of what isn't sent. */
function toSend(type: string, value: unknown): unknown {
  if (Array.isArray(value)) return value.map((item) => toSend(type, item));
  return typeof value === 'string' && /^\[?(Int|Float)/.test(type) ? toNumber(value) : (value ?? null);
}
