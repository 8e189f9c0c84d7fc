import { GraphQLError } from 'graphql';

export type Row = {
  id: number;
  /** Rows of a business or store are seen only by operations on it. */
  campaignId?: number;
  storeId?: number;
  archivedAt?: string | null;
};

/** The arguments by which an operation names a business, its store and a row. */
export type Scope = { campaignId?: number | null; storeId?: number | null; id?: number | string | null };

export type PageArguments = Scope & {
  page?: number | null;
  perPage?: number | null;
  search?: string | null;
  filters?: Record<string, unknown> | null;
};

/** The GraphQL type of one page of such rows. */
export const pageOf = (type: string) => `type ${type}Page { data: [${type}!]! pagination: Pagination! }`;
/** The same where nobody counts them. */
export const uncountedPageOf = (type: string) => pageOf(type).replace('Pagination', 'MorePages');

/** The list with some of its entries in another order, in the places that they have now. */
export function reordered<T>(list: readonly T[], order: readonly T[]) {
  const moved = order.filter((entry) => list.includes(entry));
  let next = 0;
  return list.map((entry) => (moved.includes(entry) ? moved[next++]! : entry));
}

/** Rows that can be paged, searched, saved, archived, deleted and put into order. */
export class Collection<T extends Row> {
  rows: T[];
  private searched: (keyof T)[];
  private lastId: number;

  constructor(rows: T[], ...searched: (keyof T)[]) {
    this.rows = rows;
    this.searched = searched;
    this.lastId = Math.max(0, ...rows.map(({ id }) => id));
  }

  /** The rows of a business and store, in their order. */
  in({ campaignId, storeId }: Scope) {
    return this.rows.filter(
      (row) =>
        (row.campaignId === undefined || row.campaignId === campaignId) &&
        (row.storeId === undefined || row.storeId === storeId),
    );
  }

  page(args: PageArguments, belongs: (row: T) => boolean = () => true) {
    const search = (args.search ?? '').trim().toLowerCase();
    const found = this.in(args).filter(
      (row) =>
        Boolean(row.archivedAt) === Boolean(args.filters?.archived) &&
        (!search ||
          this.searched.some((field) =>
            String(row[field] ?? '')
              .toLowerCase()
              .includes(search),
          )) &&
        belongs(row),
    );
    const currentPage = Math.max(1, args.page ?? 1);
    const perPage = args.perPage === -1 ? found.length : Math.max(1, args.perPage ?? 15);
    const end = currentPage * perPage;
    return {
      data: found.slice(end - perPage, end),
      pagination: { total: found.length, currentPage, hasMorePages: end < found.length },
    };
  }

  find(scope: Scope) {
    const row = this.in(scope).find(({ id }) => id === Number(scope.id));
    if (!row) throw new GraphQLError('This item no longer exists');
    return row;
  }

  /** Changes the row that these values name, or adds one to the end. */
  save(values: Scope & Partial<Omit<T, keyof Scope>>) {
    if (values.id) return Object.assign(this.find(values), values, { id: Number(values.id) });
    const row = { ...values, id: ++this.lastId } as unknown as T;
    this.rows.push(row);
    return row;
  }

  /** Changes the row of a store that has only one, or adds it. */
  saveOnly(values: Scope & Partial<Omit<T, keyof Scope>>) {
    return this.save({ ...values, id: values.id || this.in(values)[0]?.id });
  }

  delete(scope: Scope) {
    const row = this.find(scope);
    this.rows = this.rows.filter((other) => other !== row);
    return true;
  }

  /** Deletes every row of a business. */
  wipe(campaignId: number) {
    this.rows = this.rows.filter((row) => row.campaignId !== campaignId);
  }

  /** Deletes, archives or restores a row. */
  act({ action, ...scope }: Scope & { action?: string | null }) {
    if (action === 'delete') return this.delete(scope);
    this.find(scope).archivedAt = action === 'archive' ? new Date().toISOString() : null;
    return true;
  }

  /** Puts the rows with these ids into this order. */
  reorder({ ids, ...scope }: Scope & { ids: number[] }) {
    this.rows = reordered(
      this.rows,
      ids.map((id) => this.find({ ...scope, id })),
    );
    return true;
  }
}
