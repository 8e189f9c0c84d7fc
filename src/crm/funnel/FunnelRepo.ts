/*
 * Reads the funnels page by page and sends the changes made to them, each as one operation of the
 * service.
 */
import { done, doneWithObject, needed, pagedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { FunnelGraphQlEntity } from './Funnel.ts';

export class FunnelRepo extends GraphQlSource {
  getFunnels = this.asks(
    'funnels',
    { ...PAGE, search: 'String', filters: { archived: 'Boolean' } },
    pagedRecord(FunnelGraphQlEntity),
  );
  /**
   * The id may be absent, but name and colour may not: one operation both adds and edits.
   */
  addFunnel = this.sends(
    'upsertFunnel',
    { campaignId: 'Int!', id: 'Int', input: { name: 'String!', color: 'String!' } },
    needed(FunnelGraphQlEntity),
  );
  moveFunnel = this.sends('moveFunnel', { campaignId: 'Int!', id: 'Int', action: 'String' }, done);
  /**
   * Takes a list of ids, where moveFunnel takes a single one with an action.
   */
  reorderFunnel = this.sends('reorderFunnel', { campaignId: 'Int!', ids: '[Int]' }, doneWithObject);
}
