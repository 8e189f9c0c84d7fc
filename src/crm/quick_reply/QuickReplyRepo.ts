import { uiStatesOf } from '../../base/BaseUiState.ts';
import { needed, pagedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { QuickReplyGraphQlEntity } from './QuickReply.ts';

/** The prepared messages of the business. That with which it shares its store has the type "share", others "default". */
export class QuickReplyRepo extends GraphQlSource {
  getQuickReply = this.asks(
    'quickReplies',
    { ...PAGE, filters: { archived: 'Boolean', type: 'String' } },
    pagedRecord(QuickReplyGraphQlEntity),
  );
  addQuickReply = this.sends(
    'upsertQuickReply',
    { campaignId: 'Int!', id: 'Int', input: { name: 'String!', message: 'String', type: 'String' } },
    needed(QuickReplyGraphQlEntity),
  );
}

export class QuickReplyUiStateManager extends uiStatesOf(QuickReplyRepo) {}
