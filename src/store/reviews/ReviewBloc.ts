import type { LoginModule } from '../../base/AppModule.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import type { ListMainBloc } from '../../base/ListMainBloc.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import type { AppliedReviewFilter, Review } from './Review.ts';
import { ReviewRepo } from './ReviewRepo.ts';

/** The reviews of a store; those of one product or customer when `main` was made with a filter for that one. */
export class ReviewBloc extends ListBloc<Review, AppliedReviewFilter> {
  constructor(login: LoginModule, storeData: StoreData, main: ListMainBloc<AppliedReviewFilter>) {
    const { getReviews } = login.get(ReviewRepo);
    super(login, {
      main,
      kind: 'PRODUCT_REVIEW',
      load: (request) => getReviews({ ...storeVariables(storeData), ...request }),
    });
  }
}
