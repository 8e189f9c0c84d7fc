import { mapper, needed, record, text } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { UserRepo } from '../../user/UserRepo.ts';

const DomainGraphQlEntity = record({ owner: text, subdomain: text, name: text, url: text });

/** The address of the store: a name on the service's host (owner "dravik"), or the business's own domain ("user"). */
export type BusinessDomain = ReturnType<typeof DomainGraphQlEntity.fromJson>;

/** The same with the address to which an own domain has to lead. */
export type DomainData = BusinessDomain & { readonly aRecord?: string };

const DomainsDataGraphQlResponse = mapper(
  record({ domain: DomainGraphQlEntity, customDomainConfig: record({ aRecord: text }) }),
  ({ domain, customDomainConfig }): DomainData => ({ ...domain, ...customDomainConfig }),
);

const domainQuery = `
  query GetDomainDetails($campaignId: Int!) {
    domain(campaignId: $campaignId) { ${DomainGraphQlEntity.selection} }
    customDomainConfig(campaignId: $campaignId) { aRecord }
  }`;

export class DomainRepo extends GraphQlSource {
  override readonly changes = this.login.get(UserRepo).changes;
  getDomainsData = () => this.queryAll(domainQuery, {}, DomainsDataGraphQlResponse);
  updateDomainData = this.sends(
    'upsertDomain',
    { campaignId: 'Int!', input: { owner: 'String!', name: 'String', subdomain: 'String' } },
    needed(DomainGraphQlEntity),
  );
}
