/*
 * Fetches the customers of a store page by page, with an optional search text, and maps them to
 * the same contacts that the rest of the program uses.
 */
import { pagedRecord } from '../../base/records.ts';
import { ContactGraphQlEntityMapper } from '../../common/CSContact.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE } from '../Store.ts';

export class CustomerRepo extends GraphQlSource {
  getStoreCustomers = this.asks(
    'storeCustomers',
    { ...STORE, ...PAGE, search: 'String' },
    pagedRecord(ContactGraphQlEntityMapper),
  );
}
