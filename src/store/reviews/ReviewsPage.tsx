/*
 * Shows all reviews of a store under an app bar with a filter. The bar and the list work on the
 * same bloc, so a filter applied through the bar's sheet reaches the list without passing through
 * this page.
 */
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { ListAppBar } from '../../widget/ListAppBar.tsx';
import type { StoreData } from '../Store.ts';
import type { AppliedReviewFilter } from './Review.ts';
import { ReviewBloc } from './ReviewBloc.ts';
import { ReviewFilterPage } from './ReviewFilterPage.tsx';
import { ReviewListView } from './ReviewListView.tsx';

/** What customers think of the store's products. */
export function ReviewsPage({ storeData }: { storeData: StoreData }) {
  const { translate } = useBaseState({ name: 'reviews-page', className: 'ReviewsPage' });
  // The empty filter ties the list to no product or customer, unlike the lists shown as tabs.
  const bloc = useBloc((login) => new ReviewBloc(login, storeData, new ListMainBloc<AppliedReviewFilter>({})));
  return (
    <>
      <ListAppBar
        main={bloc.main}
        list={bloc}
        title={translate('reviews')}
        filterPage={(sheet) => <ReviewFilterPage {...sheet} storeData={storeData} />}
      />
      <ReviewListView bloc={bloc} storeData={storeData} />
    </>
  );
}
