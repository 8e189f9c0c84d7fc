/*
 * Reads and changes badges through the service's tag operations. Listing and saving fix the type
 * at 4, so callers never pass it and tags of other types stay out of the list.
 */
import { done, needed, pagedRecord, total } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { BadgeGraphQlEntity } from './StoreBadges.ts';

export class BadgesRepo extends GraphQlSource {
  getBadges = this.asks(
    'tags',
    { ...PAGE, search: 'String', filters: ['TagFilter', { status: 'String?' }], type: '= 4' },
    pagedRecord(BadgeGraphQlEntity),
  );
  addBadge = this.sends(
    'upsertTag',
    { input: { campaignId: 'Int!', id: 'Int', name: 'String!', color: 'String!', type: '= 4', status: 'String!' } },
    needed(BadgeGraphQlEntity),
  );
  /**
   * The action is fixed as well; the caller gives the store variables and the id.
   */
  deleteBadge = this.sends('deleteTag', { campaignId: 'Int!', storeId: 'Int', id: 'Int!', action: '= "delete"' }, done);
  reorderBadge = this.sends('reorderTag', { campaignId: 'Int!', ids: '[Int]', storeId: 'Int' }, total);
}
