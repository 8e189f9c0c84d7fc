/*
 * Declares the GraphQL operations on tags, each with its name, its variables and the reader for
 * its answer.
 */
import { done, needed, pagedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { TagGraphQlEntity } from './Tag.ts';

const TagGraphQlResponse = pagedRecord(TagGraphQlEntity);

export class TagRepo extends GraphQlSource {
  getTags = this.asks(
    'tags',
    { ...PAGE, search: 'String', type: 'Int', filters: { archived: 'Boolean' } },
    TagGraphQlResponse,
  );
  /**
   * The id may be left out, which is how AddTagBloc adds a tag; name and color are required.
   */
  addTag = this.sends(
    'upsertTag',
    { input: { campaignId: 'Int!', id: 'Int', name: 'String!', color: 'String!', type: 'Int' } },
    needed(TagGraphQlEntity),
  );
  /**
   * The action says which move is meant, so this operation isn't limited to deleting.
   */
  moveTag = this.sends('deleteTag', { campaignId: 'Int!', id: 'Int', action: 'String' }, done);
  reorderTag = this.sends('reorderTag', { campaignId: 'Int!', ids: '[Int]', type: 'Int' }, TagGraphQlResponse);
}
