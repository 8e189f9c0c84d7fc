/*
 * Decides under which web address a business's store is found and lets the business change it. The
 * address lives on the business itself, either as a domain of its own or as a subdomain of the
 * service. The mutation checks the input, writes it to the business and then answers through
 * domainOf, the same function the query uses. When both kinds are present, the own domain comes
 * first.
 */
import type { Scope } from '../Collection.ts';
import { invalid, type Context } from '../feature.ts';
import { urlOf, type Business } from './businesses.ts';

export const typeDefs = /* GraphQL */ `
  type Domain {
    owner: String
    name: String
    subdomain: String
    url: String
  }
  type CustomDomainConfig {
    aRecord: String
  }
  input DomainInput {
    owner: String!
    name: String
    subdomain: String
  }
  extend type Query {
    domain(campaignId: Int!): Domain
    customDomainConfig(campaignId: Int!): CustomDomainConfig
  }
  extend type Mutation {
    upsertDomain(campaignId: Int!, input: DomainInput!): Domain!
  }
`;

/** The address of a business's store: its own domain, or a name on the service's host; nothing while it has neither. */
function domainOf(business: Business, context: Context) {
  const { ownDomain, subdomain } = business;
  // The spread supplies the name and the subdomain that were saved with the own domain.
  if (ownDomain) return { owner: 'user', ...ownDomain, url: urlOf(business, context) };
  return subdomain ? { owner: 'dravik', subdomain, url: urlOf(business, context) } : null;
}

type Input = { owner: string; name?: string | null; subdomain?: string | null };

export const operations = {
  domain: ({ campaignId }: Scope, context: Context) =>
    domainOf(context.data.businesses.find({ id: campaignId }), context),
  customDomainConfig: () => ({ aRecord: '203.0.113.20' }),
  upsertDomain: ({ campaignId, input }: Scope & { input: Input }, context: Context) => {
    const { data } = context;
    const { owner, name, subdomain } = input;
    const business = data.businesses.find({ id: campaignId });
    // The business itself is left out, so saving its present subdomain again is no clash.
    const others = data.businesses.rows.filter((other) => other !== business);
    // A hyphen may stand only inside: 'my-shop' and 'a' pass, '-shop' and 'shop-' don't. The check
    // covers both kinds of address whenever a subdomain is given.
    if (subdomain && !/^[a-z\d]([a-z\d-]*[a-z\d])?$/i.test(subdomain))
      throw invalid({ subdomain: 'Use letters, digits and hyphens only.' });
    if (owner === 'dravik') {
      if (!subdomain) throw invalid({ subdomain: 'The name is required.' });
      if (others.some((other) => other.subdomain === subdomain))
        throw invalid({ subdomain: 'This address is already taken.' });
      // The own domain has to be cleared, because domainOf would otherwise go on preferring it
      // over the new subdomain.
      Object.assign(business, { subdomain, ownDomain: null });
    } else if (owner === 'user') {
      // At least one dot is needed: 'shop.example' passes and 'shop' doesn't. A missing name is
      // tested as an empty text and refused.
      if (!/^[\w-]+(\.[\w-]+)+$/.test(name ?? '')) throw invalid({ name: 'This is not a domain.' });
      // The subdomain is kept inside ownDomain here, and the one on the business stays as it was.
      business.ownDomain = { name: name!, subdomain };
    } else throw invalid({ owner: 'Choose the kind of the address.' });
    return domainOf(business, context);
  },
};

export const rights = { upsertDomain: 'DOMAIN' };
