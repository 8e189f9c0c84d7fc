import { FilterSheet, type FilterProps } from '../../widget/FilterBottomSheet.tsx';
import type { StoreData } from '../Store.ts';
import type { AppliedReviewFilter } from './Review.ts';

/** Narrows a list of reviews. Its fields aren't built yet. */
export const ReviewFilterPage = ({
  storeData: _storeData,
  ...sheet
}: FilterProps<AppliedReviewFilter> & { storeData: StoreData }) => <FilterSheet {...sheet}>{() => null}</FilterSheet>;
