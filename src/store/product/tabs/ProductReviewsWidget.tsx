/*
 * Shows the reviews tab for a product by passing its props on to the shared ReviewsTab with
 * `about` set to "product".
 */
import type { ListMainBloc } from '../../../base/ListMainBloc.ts';
import type { AppliedReviewFilter } from '../../reviews/Review.ts';
import { ReviewsTab } from '../../reviews/ReviewListView.tsx';
import type { StoreData } from '../../Store.ts';

type Props = { storeData: StoreData; main: ListMainBloc<AppliedReviewFilter> };

/** What customers think of a product. */
export const ProductReviewsWidget = (props: Props) => <ReviewsTab {...props} about="product" />;
