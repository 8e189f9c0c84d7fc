import { uiStatesOf } from '../../base/BaseUiState.ts';
import type { ItemAction } from '../../base/EditorBloc.ts';
import type { ListRequest, ReorderRequest } from '../../base/ListBloc.ts';
import type { ArchiveFilter } from '../../base/ListMainBloc.ts';
import { done, needed, pagedRecord, toInt } from '../../base/records.ts';
import { GraphQlSource, pageVariables } from '../../graphql/GraphQlSource.ts';
import { FunnelGraphQlEntity } from './Funnel.ts';

/** A funnel without an id is a new one. */
export type AddFunnelRequest = { id?: string; name: string; color: string };
export type MoveFunnelRequest = { id: string; action: ItemAction };

const FunnelGraphQlResponse = pagedRecord(FunnelGraphQlEntity);

const FunnelGraphQlRequest = {
  funnelsQuery: `
    query GetFunnels($campaignId: Int, $page: Int, $perPage: Int, $archived: Boolean, $search: String) {
      funnels(campaignId: $campaignId, search: $search, page: $page, perPage: $perPage,
              filters: { archived: $archived }) { ${FunnelGraphQlResponse.selection} }
    }`,
  funnelUpsert: `
    mutation UpsertFunnel($campaignId: Int!, $id: Int, $name: String!, $color: String!) {
      upsertFunnel(campaignId: $campaignId, id: $id, input: { name: $name, color: $color }) {
        ${FunnelGraphQlEntity.selection}
      }
    }`,
  funnelAction: `
    mutation FunnelAction($campaignId: Int!, $id: Int, $action: String) {
      moveFunnel(campaignId: $campaignId, id: $id, action: $action)
    }`,
  funnelReorder: `
    mutation reorderFunnel($campaignId: Int!, $ids: [Int]) {
      reorderFunnel(campaignId: $campaignId, ids: $ids) { __typename }
    }`,
};

export class FunnelRepo extends GraphQlSource {
  getFunnels = (request: ListRequest<ArchiveFilter>) =>
    this.query(FunnelGraphQlRequest.funnelsQuery, pageVariables(request), FunnelGraphQlResponse);
  addFunnel = ({ id, ...funnel }: AddFunnelRequest) =>
    this.mutate(FunnelGraphQlRequest.funnelUpsert, { ...funnel, id: toInt(id) }, needed(FunnelGraphQlEntity));
  moveFunnel = ({ id, action }: MoveFunnelRequest) =>
    this.mutate(FunnelGraphQlRequest.funnelAction, { id: toInt(id), action }, done);
  reorderFunnel = (request: ReorderRequest) => this.mutate(FunnelGraphQlRequest.funnelReorder, request, done);
}

export class FunnelUiStateManager extends uiStatesOf(FunnelRepo) {}
