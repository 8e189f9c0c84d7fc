import { list, number, numberText, part, record, text } from '../../base/records.ts';
import { ContactGraphQlEntity } from '../../common/CSContact.ts';
import { pictureOf } from '../../common/Media.ts';

export const ReviewGraphQlEntity = record({
  id: numberText,
  rating: number,
  review: text,
  adminReply: text,
  /** "published" or "unpublished" */
  status: text,
  /** Times as the service counts them, which the product analytics get like that. */
  adminReplyDate: numberText,
  createdAt: numberText,
  product: record({
    id: numberText,
    name: text,
    media: list(pictureOf('id size { _100x100 _200x200 _500x500 }')),
  }),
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
