import type { ListMainBloc } from '../../../base/ListMainBloc.ts';
import type { AppliedReviewFilter } from '../../reviews/Review.ts';
import type { StoreData } from '../../Store.ts';

type Props = { storeData: StoreData; main: ListMainBloc<AppliedReviewFilter> };

/** What customers think of a product. It isn't built yet. */
export const ProductReviewsWidget = (_props: Props) => null;
