import { list, number, numberText, part, record, text, time } from '../../base/records.ts';
import { MediaGraphQlEntityMapper } from '../../common/Media.ts';
import { ContactGraphQlEntity } from '../../contacts/CSContact.ts';

export const ReviewGraphQlEntity = record({
  id: numberText,
  rating: number,
  review: text,
  adminReply: text,
  adminReplyDate: text,
  /** "published" or "unpublished" */
  status: text,
  createdAt: time,
  product: record({ id: numberText, name: text, media: list(MediaGraphQlEntityMapper) }),
  customer: part(ContactGraphQlEntity, 'id', 'name', 'mobileNumber'),
});

/** What a customer thinks of a product, and what the store answers. */
export type Review = ReturnType<typeof ReviewGraphQlEntity.fromJson>;

/** What a review list is narrowed to. The names only say what was chosen. */
export type AppliedReviewFilter = {
  readonly rating?: number;
  readonly productId?: string;
  readonly productName?: string;
  readonly contactId?: string;
  readonly contactName?: string;
};
