import { uiStatesOf } from '../../base/BaseUiState.ts';
import type { ItemAction } from '../../base/EditorBloc.ts';
import type { ListRequest, ReorderRequest } from '../../base/ListBloc.ts';
import type { ArchiveFilter } from '../../base/ListMainBloc.ts';
import { done, needed, pagedRecord, toInt } from '../../base/records.ts';
import { GraphQlSource, pageVariables } from '../../graphql/GraphQlSource.ts';
import { TagGraphQlEntity } from './Tag.ts';

type OfKind = { type: number };
export type GetTagRequest = ListRequest<ArchiveFilter> & OfKind;
/** A tag without an id is a new one. */
export type AddTagRequest = { id?: string; name: string; color: string } & OfKind;
export type MoveTagRequest = { id: string; action: ItemAction };
export type ReorderTagRequest = ReorderRequest & OfKind;

const TagGraphQlResponse = pagedRecord(TagGraphQlEntity);

const TagGraphQlRequest = {
  tagsQuery: `
    query GetTags($campaignId: Int, $page: Int, $perPage: Int, $type: Int, $search: String, $archived: Boolean) {
      tags(campaignId: $campaignId, page: $page, search: $search, perPage: $perPage, type: $type,
           filters: { archived: $archived }) { ${TagGraphQlResponse.selection} }
    }`,
  tagUpsert: `
    mutation UpsertTag($campaignId: Int!, $id: Int, $name: String!, $color: String!, $type: Int) {
      upsertTag(input: { campaignId: $campaignId, id: $id, name: $name, color: $color, type: $type }) {
        ${TagGraphQlEntity.selection}
      }
    }`,
  tagAction: `
    mutation TagAction($campaignId: Int!, $id: Int, $action: String) {
      deleteTag(campaignId: $campaignId, id: $id, action: $action)
    }`,
  tagReorder: `
    mutation reorderTag($campaignId: Int!, $ids: [Int], $type: Int) {
      reorderTag(campaignId: $campaignId, ids: $ids, type: $type) { ${TagGraphQlResponse.selection} }
    }`,
};

export class TagRepo extends GraphQlSource {
  getTags = (request: GetTagRequest) =>
    this.query(TagGraphQlRequest.tagsQuery, pageVariables(request), TagGraphQlResponse);
  addTag = ({ id, ...tag }: AddTagRequest) =>
    this.mutate(TagGraphQlRequest.tagUpsert, { ...tag, id: toInt(id) }, needed(TagGraphQlEntity));
  moveTag = ({ id, action }: MoveTagRequest) =>
    this.mutate(TagGraphQlRequest.tagAction, { id: toInt(id), action }, done);
  reorderTag = (request: ReorderTagRequest) => this.mutate(TagGraphQlRequest.tagReorder, request, done);
}

export class TagUiStateManager extends uiStatesOf(TagRepo) {}
