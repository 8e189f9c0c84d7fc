import { convertToDateTime, toNumber } from '../toolkit/formats.ts';
import { RefusalException } from './AppException.ts';

/** A map of which nothing is known until a reader has looked at it. */
export type Json = Readonly<Record<string, unknown>>;

/** Reads one value of an answer. A value of a wrong type is an error. */
export type Reader<T> = {
  readonly fromJson: (json: unknown) => T;
  /** What a query asks for inside the value; nothing when the value has no fields. */
  readonly selection?: string;
};

/** A text; a missing one is empty. */
export const text: Reader<string> = {
  fromJson: (json) => (typeof json === 'string' ? json : missing('a text', json, '')),
};

/** An id or a count: a number of the service, kept as text. */
export const numberText: Reader<string> = {
  fromJson: (json) => (typeof json === 'number' ? String(json) : text.fromJson(json)),
};

/**
 * A number, which the service may write as a text such as "1,250.00" or "1,23,456"; null when it is missing or the text
 * is none.
 */
export const number: Reader<number | null> = {
  fromJson: (json) => {
    const value = typeof json === 'string' ? toNumber(json.replace(/,(?=(\d\d,)*\d{3}\b)/g, '')) : json;
    if (typeof value !== 'number') return missing('a number', value, null);
    return Number.isFinite(value) ? value : null;
  },
};

export const flag: Reader<boolean | null> = {
  fromJson: (json) => (typeof json === 'boolean' ? json : missing('true or false', json, null)),
};

/** A value of the given kind; a missing one counts as `value`. */
export const orElse = <T>({ fromJson }: Reader<T | null>, value: T): Reader<T> => ({
  fromJson: (json) => fromJson(json ?? value) ?? value,
});

/** The answer to a change that gives nothing back. */
export const done: Reader<true> = {
  fromJson: (json) => {
    if (json === false) throw new RefusalException('Failed to update data, try again');
    return true;
  },
};

/** The same where the service gives an object back of which nothing is known: every object has this field. */
export const doneWithObject: Reader<true> = { ...done, selection: '__typename' };

/** A list of records; a missing one is empty. */
export const list = <T>({ fromJson, selection }: Reader<T>): Reader<readonly T[]> => ({
  fromJson: (json) => (Array.isArray(json) ? json.map(fromJson) : missing('a list', json, [])),
  selection,
});

/** A list without the entries that can't be read. */
export const readableList = <T>({ fromJson, selection }: Reader<T>): Reader<readonly T[]> => ({
  fromJson: (json) =>
    list<unknown>({ fromJson: (item) => item })
      .fromJson(json)
      .flatMap((item) => {
        try {
          return [fromJson(item)];
        } catch {
          return [];
        }
      }),
  selection,
});

type Fields = Readonly<Record<string, Reader<unknown>>>;

/**
 * A record of the service. Each field is named once, with its reader; the type and the selection of a query follow from
 * that. All fields of a missing record are missing.
 */
export const record = <All extends Fields>(fields: All) => ({
  fields,
  fromJson: (json: unknown) => {
    const isMap = typeof json === 'object' && json !== null && !Array.isArray(json);
    const values = isMap ? (json as Json) : missing('a record', json, {} as Json);
    const entries = Object.entries(fields).map(([name, { fromJson }]) => [name, fromJson(values[name])]);
    return Object.fromEntries(entries) as {
      readonly [Name in keyof All]: ReturnType<All[Name]['fromJson']>;
    };
  },
  selection: Object.entries(fields)
    .map(([name, { selection }]) => (selection ? `${name} { ${selection} }` : name))
    .join(' '),
});

/** The same record with some of its fields only, where the others aren't needed. */
export const part = <All extends Fields, Name extends keyof All & string>(whole: { fields: All }, ...names: Name[]) =>
  record(Object.fromEntries(names.map((name) => [name, whole.fields[name]])) as Pick<All, Name>);

/** The same record, but an answer without it is an error. */
export const needed = <T>({ fromJson, selection }: Reader<T>): Reader<T> => ({
  fromJson: (json) => {
    if (json === null || json === undefined) throw new TypeError('Expected a record, got none');
    return fromJson(json);
  },
  selection,
});

/** One page of a list. */
export type Paged<Item> = {
  readonly items: readonly Item[];
  readonly isEndReached: boolean;
  /** How many there are on all pages, where the service tells that. */
  readonly total?: number | null;
};

type Pagination = { readonly hasMorePages: boolean | null; readonly total?: number | null };

/** The answer to a paged query. */
export const pagedRecord = <Entity>(
  item: Reader<Entity>,
  listOf = list<Entity>,
  paginationOf: Reader<Pagination> = record({ hasMorePages: flag, total: number }),
): Reader<Paged<Entity>> => {
  const { fromJson, selection } = record({ data: listOf(item), pagination: paginationOf });
  return {
    fromJson: (json) => {
      const { data, pagination } = fromJson(json);
      return { items: data, isEndReached: pagination.hasMorePages === false, total: pagination.total };
    },
    selection,
  };
};

/** The same where the service doesn't tell how many there are. */
export const uncountedRecord = <Entity>(item: Reader<Entity>) =>
  pagedRecord(item, list<Entity>, record({ hasMorePages: flag }));

/** Turns a record of the service into a model. It can stand wherever the record is read, and the model is got there. */
export const mapper = <Entity, Model>({ fromJson, selection }: Reader<Entity>, map: (entity: Entity) => Model) => ({
  map,
  fromJson: (json: unknown) => map(fromJson(json)),
  selection,
});

/** A time; null when it is missing. */
export const time = mapper(number, convertToDateTime);

/** How many items a paged query finds. */
export const total = mapper(
  record({ pagination: record({ total: number }) }),
  ({ pagination }) => pagination.total ?? 0,
);

/** An id as the service takes it. */
export const toInt = (id?: string) => (id ? Number(id) : null);

function missing<T>(expected: string, json: unknown, value: T): T {
  if (json === null || json === undefined) return value;
  // The value itself may be a secret, and errors are logged.
  throw new TypeError(`Expected ${expected}, got ${Array.isArray(json) ? 'a list' : typeof json}`);
}
