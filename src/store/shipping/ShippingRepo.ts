import { uiStatesOf } from '../../base/BaseUiState.ts';
import { storeItemRepo } from '../storeItems.ts';
import { StoreShippingGraphQlEntity, StoreShippingGraphQlEntityMapper } from './StoreShipping.ts';

export class ShippingRepo extends storeItemRepo({
  list: 'shippingLocations',
  item: 'ShippingLocation',
  entity: StoreShippingGraphQlEntity,
  map: StoreShippingGraphQlEntityMapper.map,
  input: {
    name: 'String',
    chargeType: 'String!',
    rate: 'Float!',
    maxOrderAmount: 'Float!',
    chargeNote: 'String',
    status: 'String!',
  },
}) {}

export class ShippingUiStateManager extends uiStatesOf(ShippingRepo) {}
