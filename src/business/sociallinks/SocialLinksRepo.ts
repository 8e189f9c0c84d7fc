/*
 * Declares the queries and mutations for social links as fields, each built from an operation
 * name, its variables with their GraphQL types, and a reader for the answer.
 */
import { done, needed, pagedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { SocialLinkGraphQlEntity } from './SocialLink.ts';

export class SocialLinksRepo extends GraphQlSource {
  getSocialLinks = this.asks('socialLinks', { ...PAGE, search: '= null' }, pagedRecord(SocialLinkGraphQlEntity));
  /**
   * `id` is nullable here, which lets the same operation take a link that has none yet.
   */
  addSocialLink = this.sends(
    'upsertSocialLink',
    { input: { campaignId: 'Int!', id: 'Int', platform: 'String!', url: 'String' } },
    needed(SocialLinkGraphQlEntity),
  );
  deleteSocialLink = this.sends('deleteSocialLink', { campaignId: 'Int!', id: 'Int' }, done);
  /**
   * `selection` must come after the spread, or the one in `done` would win.
   */
  reorderSocialLinks = this.sends(
    'reorderSocialLink',
    { campaignId: 'Int!', ids: '[Int]' },
    { ...done, selection: 'feature { title }' },
  );
}
