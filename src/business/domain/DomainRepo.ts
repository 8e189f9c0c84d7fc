import { uiStatesOf } from '../../base/BaseUiState.ts';
import { needed, record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';

const DomainGraphQlEntity = record({ owner: text, subdomain: text, name: text, url: text });

/** The address of the store: a name on the service's host (owner "dravik"), or the business's own domain ("user"). */
export type BusinessDomain = ReturnType<typeof DomainGraphQlEntity.fromJson>;

const DomainsDataGraphQlResponse = record({
  domain: DomainGraphQlEntity,
  /** The address to which an own domain has to lead. */
  customDomainConfig: record({ aRecord: text }),
});
export type DomainData = ReturnType<typeof DomainsDataGraphQlResponse.fromJson>;

const domainQuery = `
  query GetDomainDetails($campaignId: Int!) {
    domain(campaignId: $campaignId) { ${DomainGraphQlEntity.selection} }
    customDomainConfig(campaignId: $campaignId) { aRecord }
  }`;

export class DomainRepo extends GraphQlSource {
  getDomainsData = () => this.queryAll(domainQuery, {}, DomainsDataGraphQlResponse);
  updateDomainData = this.sends(
    'upsertDomain',
    { campaignId: 'Int!', input: { owner: 'String!', name: 'String', subdomain: 'String' } },
    needed(DomainGraphQlEntity),
  );
}

export class DomainUiStateManager extends uiStatesOf(DomainRepo) {}
