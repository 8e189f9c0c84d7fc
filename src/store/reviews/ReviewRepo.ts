/*
 * Declares the three review operations of the service: reading a page, updating the reply with the
 * status, and deleting. Each declaration pairs the variables and their types with the reader for
 * the answer.
 */
import { done, needed, pagedRecord } from '../../base/records.ts';
import { GraphQlSource } from '../../graphql/GraphQlSource.ts';
import { PAGE } from '../../graphql/operations.ts';
import { STORE } from '../Store.ts';
import { ReviewGraphQlEntity } from './Review.ts';

export class ReviewRepo extends GraphQlSource {
  getReviews = this.asks(
    'productReviews',
    {
      ...STORE,
      ...PAGE,
      search: 'String',
      filters: ['ProductReviewFilter', { rating: 'Float?', productId: 'Int?', contactId: 'Int?' }],
    },
    pagedRecord(ReviewGraphQlEntity),
  );
  /** Saves the reply, and whether the review is published. */
  addReview = this.sends(
    'updateReviewReply',
    { ...STORE, id: 'Int', input: { adminReply: 'String', status: 'String' } },
    needed(ReviewGraphQlEntity),
  );
  /**
   * The answer carries no review, so it is read with `done` and not with the entity.
   */
  deleteStoreReview = this.sends('deleteReview', { ...STORE, id: 'Int!' }, done);
}
