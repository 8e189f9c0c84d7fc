import type { Json, Reader } from '../base/records.ts';
import type { Session } from '../session/SessionRepo.ts';
import { toNumber } from '../toolkit/formats.ts';

type Numeric = string | number | null | undefined;

/** What is given for a variable of each type. A number may be given as a text: as an id, or as it was typed. */
type Given = Record<'Int' | 'Int!' | 'Float' | 'Float!' | 'ID', Numeric> & {
  String: string | null | undefined;
  'String!': string;
  Boolean: boolean | null | undefined;
  '[Int]': readonly number[];
};

/** The arguments of an operation: each has the type of its variable or, like "input", arguments of its own. */
export type Arguments = { readonly [name: string]: keyof Given | Arguments };

/** The arguments of every list that comes page by page. */
export const PAGE = { campaignId: 'Int!', page: 'Int', perPage: 'Int' } as const;

/** What needn't be given: the business and the user are those of the session, and a page has 15 items. */
type Usual = { readonly campaignId?: Numeric; readonly userId?: Numeric; readonly perPage?: number };

export type ValuesOf<All> = Usual & {
  readonly [Name in Exclude<keyof All, keyof Usual>]: All[Name] extends keyof Given
    ? Given[All[Name]]
    : ValuesOf<All[Name]>;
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

const declare = (all: Arguments): string =>
  Object.entries(all)
    .map(([name, type]) => (typeof type === 'string' ? `$${name}: ${type}` : declare(type)))
    .join(', ');

const pass = (all: Arguments): string =>
  Object.entries(all)
    .map(([name, type]) => `${name}: ${typeof type === 'string' ? `$${name}` : `{ ${pass(type)} }`}`)
    .join(', ');

function variablesOf(all: Arguments, values: object, usual: Json): Json {
  const given: Json = { ...usual, ...values };
  const variables = Object.entries(all).map(([name, type]) =>
    typeof type === 'string' ? { [name]: toSend(type, given[name]) } : variablesOf(type, given[name] as object, usual),
  );
  return Object.assign({}, ...variables);
}

/** What isn't given is sent as null: the service keeps the old value of what isn't sent. */
const toSend = (type: string, value: unknown) =>
  typeof value === 'string' && !type.startsWith('String') ? toNumber(value) : (value ?? null);
