import type { ListMainBloc } from '../../base/ListMainBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { joined } from '../../toolkit/formats.ts';
import { ListView } from '../../widget/ListView.tsx';
import type { StoreData } from '../Store.ts';
import type { AppliedReviewFilter } from './Review.ts';
import { ReviewBloc } from './ReviewBloc.ts';
import { ReviewDetailPage } from './ReviewDetailPage.tsx';
import { ReviewsListItemWidget } from './ReviewsListItemWidget.tsx';

type Props = {
  bloc: ReviewBloc;
  storeData: StoreData;
  /** What all of them are about, if they are about one thing. */
  about?: 'product' | 'contact';
};

/** A list of reviews; a tap on one lets the user answer it. */
export function ReviewListView({ bloc, storeData, about }: Props) {
  const { translate, navigate } = useBaseState();
  return (
    <ListView
      bloc={bloc}
      row={(review, { onTap }) => <ReviewsListItemWidget review={review} onTap={onTap} />}
      open={(review) => void navigate(ReviewDetailPage, { storeData, review })}
      empty={translate('order_text_no_reviews_error')}
      notFound={about && { text: joined(translate('no_reviews_found_for_this'), translate(about)) }}
      rowHeight={130}
    />
  );
}

/** The reviews of one product or customer, as a tab of its page. The filter of `main` names that one. */
export function ReviewsTab({ main, ...props }: Omit<Props, 'bloc'> & { main: ListMainBloc<AppliedReviewFilter> }) {
  const bloc = useBloc((login) => new ReviewBloc(login, props.storeData, main));
  return <ReviewListView bloc={bloc} {...props} />;
}
