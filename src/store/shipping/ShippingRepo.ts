/*
 * Declares the requests for a store's shipping locations: a page of them, a change, a removal and
 * a new order. Each is built once per repository from the service's name for it, the types of its
 * variables and a reader for the answer.
 */
import { done, needed, pagedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE } from '../Store.ts';
import { StoreShippingGraphQlEntityMapper } from './StoreShipping.ts';

export class ShippingRepo extends GraphQlSource {
  getShippingList = this.asks(
    'shippingLocations',
    { ...STORE, ...PAGE, search: 'String' },
    pagedRecord(StoreShippingGraphQlEntityMapper),
  );
  /**
   * The id may be null in the schema, unlike the values marked with "!". The input has the
   * service's names, while the answer comes back with feeType and minOrderAmount.
   */
  addShipping = this.sends(
    'upsertShippingLocation',
    {
      ...STORE,
      id: 'Int',
      input: {
        name: 'String',
        chargeType: 'String!',
        rate: 'Float!',
        maxOrderAmount: 'Float!',
        chargeNote: 'String',
        status: 'String!',
      },
    },
    needed(StoreShippingGraphQlEntityMapper),
  );
  deleteShipping = this.sends('deleteShippingLocation', { ...STORE, id: 'Int' }, done);
  reorderShipping = this.sends('reorderShippingLocation', { ...STORE, ids: '[Int]' }, done);
}
