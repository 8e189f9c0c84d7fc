import { tap } from 'rxjs';
import { list, mapper, needed, record } from '../base/records.ts';
import { GraphQlSource } from '../graphql/GraphQlSource.ts';
import { UserRepo } from '../user/UserRepo.ts';
import { StoreGraphQlEntity, type Store } from './Store.ts';

/** The store as its form has it; a new one has no id. */
type AddStoreRequest = Pick<Store, 'name' | 'status' | 'invoiceNotes'> & {
  campaignId: string;
  id: string | undefined;
  /** The abbreviation of its currency. */
  currency: string;
  invoiceDueAfter: string | number | null;
};

export class StoreRepo extends GraphQlSource {
  override readonly changes = this.login.get(UserRepo).changes;
  readonly #upsert = this.sends(
    'upsertStore',
    {
      input: {
        id: 'Int',
        campaignId: 'Int!',
        currency: 'String!',
        name: 'String',
        status: 'String!',
        invoiceDueAfter: 'Int',
        invoiceNotes: 'String',
      },
    },
    needed(StoreGraphQlEntity),
  );

  /** The stores of the business as they are now; pages work on the first one. */
  getStores = this.asks(
    'stores',
    { campaignId: 'Int!' },
    mapper(record({ data: list(StoreGraphQlEntity) }), ({ data }) => data),
  );

  /** Invoices that are due after no days have no date. Whoever asks for the user's data next gets the store as it is now. */
  addStore = ({ invoiceDueAfter, ...store }: AddStoreRequest) =>
    this.#upsert({ input: { ...store, invoiceDueAfter: Number(invoiceDueAfter) <= 0 ? null : invoiceDueAfter } }).pipe(
      tap(() => this.login.get(UserRepo).forgetFullData()),
    );
}
