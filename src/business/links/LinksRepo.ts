/*
 * Declares the requests for the business's further links, pairing the name of each operation with
 * its variable types and the reader of its answer. One upsert serves both new and edited links.
 */
import { done, needed, pagedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { LinkGraphQlEntity } from './Link.ts';

export class LinksRepo extends GraphQlSource {
  getLinks = this.asks('otherLinks', { ...PAGE, search: '= null' }, pagedRecord(LinkGraphQlEntity));
  addLink = this.sends(
    'upsertOtherLink',
    { input: { campaignId: 'Int!', id: 'Int', title: 'String!', url: 'String', description: 'String' } },
    needed(LinkGraphQlEntity),
  );
  deleteLink = this.sends('deleteOtherLink', { campaignId: 'Int!', id: 'Int' }, done);
  /**
   * Reads the answer as done does, but with a selection of its own, because this operation is
   * asked for the title of a feature.
   */
  reorderLinks = this.sends(
    'reorderOtherLink',
    { campaignId: 'Int!', ids: '[Int]' },
    { ...done, selection: 'feature { title }' },
  );
}
