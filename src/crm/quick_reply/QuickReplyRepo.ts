import { uiStatesOf } from '../../base/BaseUiState.ts';
import { needed, pagedRecord, toInt } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { QuickReplyGraphQlEntity } from './QuickReply.ts';

/** The message with which a business shares its store is a quick reply of its own type. */
export type QuickReplyType = 'default' | 'share';
export type GetQuickReplyRequest = { page: number; type: QuickReplyType };
/** Without an id it makes a new quick reply. */
export type AddQuickReplyRequest = { id?: string; name?: string; message: string; type: QuickReplyType };

const GetQuickReplyGraphQlResponse = pagedRecord(QuickReplyGraphQlEntity);

const QuickReplyGraphQlRequests = {
  quickReplyQuery: `
    query quickReplies($campaignId: Int!, $page: Int, $perPage: Int, $archived: Boolean, $type: String) {
      quickReplies(campaignId: $campaignId, page: $page, perPage: $perPage,
                   filters: { archived: $archived, type: $type }) {
        ${GetQuickReplyGraphQlResponse.selection}
      }
    }`,
  upsertQuickReply: `
    mutation upsertQuickReply($campaignId: Int!, $id: Int, $name: String!, $message: String, $type: String) {
      upsertQuickReply(campaignId: $campaignId, id: $id, input: { name: $name, message: $message, type: $type }) {
        ${QuickReplyGraphQlEntity.selection}
      }
    }`,
};

/** The prepared messages of the business. */
export class QuickReplyRepo extends GraphQlSource {
  getQuickReply = (request: GetQuickReplyRequest) =>
    this.query(
      QuickReplyGraphQlRequests.quickReplyQuery,
      { perPage: 15, archived: false, ...request },
      GetQuickReplyGraphQlResponse,
    );
  addQuickReply = ({ id, name = 'Hello', ...request }: AddQuickReplyRequest) =>
    this.mutate(
      QuickReplyGraphQlRequests.upsertQuickReply,
      { ...request, id: toInt(id), name },
      needed(QuickReplyGraphQlEntity),
    );
}

export class QuickReplyUiStateManager extends uiStatesOf(QuickReplyRepo) {}
