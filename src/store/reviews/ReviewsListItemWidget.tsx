/*
 * Renders one review as a list row: stars and date on the first line, then the text, the customer
 * and the product. The creation time arrives as the service's number in text form, so it is
 * converted before it is formatted.
 */
import { time } from '../../base/records.ts';
import { formatDate } from '../../toolkit/formats.ts';
import { ListRow } from '../../widget/ListRow.tsx';
import type { Review } from './Review.ts';
import { StarRating } from './StarRating.tsx';

/**
 * The tap handler is optional and handed on to the row as it is.
 */
type Props = { review: Review; onTap?: () => void };

/** What somebody thinks of a product. */
export const ReviewsListItemWidget = ({ review, onTap }: Props) => (
  <ListRow
    title={
      <div style={firstLine}>
        <StarRating rating={review.rating} />
        <time style={dateStyle}>{formatDate(time.fromJson(review.createdAt), 'dd/MM/yyyy, hh:mm a')}</time>
      </div>
    }
    subtitle={
      <>
        <div style={textStyle}>{review.review}</div>
        <div>by {review.customer.name || 'Anonymous'}</div>
        <div>on {review.product.name}</div>
      </>
    }
    onTap={onTap}
  />
);

/**
 * The styles stand outside the component, so every row and render reuses the same objects.
 */
const firstLine = { display: 'flex', justifyContent: 'space-between', alignItems: 'center' };
const dateStyle = { fontSize: 12, fontWeight: 400, color: 'var(--text-secondary)' };
const textStyle = { margin: '6px 0', fontSize: 14, color: 'var(--text)' };
