/*
 * Loads the store's categories in one query and turns each into a tab, whose page the caller draws
 * through `children`. With no category at all, it shows a hint with a button that leads to the
 * page for adding one, and tells the caller through `onEmpty`. Placeholders for the tab bar and a
 * card fill the space until the answer comes.
 */
import type { ReactNode } from 'react';
import { useBaseState } from '../../base/useBaseState.ts';
import { useQuery } from '../../base/useBloc.ts';
import { useShared } from '../../base/useLogin.ts';
import { PageTabs } from '../../toolkit/PageTabs.tsx';
import { useListen } from '../../toolkit/streams.ts';
import { CardShimmerWidget, NoDataWidget, TabBarShimmer } from '../../widget/states.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { ProductCategoriesRepo } from '../category/ProductCategoriesRepo.ts';
import type { ProductCategory } from '../category/ProductCategory.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { CARD_HEIGHT } from './ProductItemWidget.tsx';

type Props = {
  storeData: StoreData;
  /** Called when there is no category, and so no tab. */
  onEmpty?: () => void;
  /**
   * Called during rendering for each loaded category, so it should only build elements. Hooks
   * belong in the component it returns, since the number of calls changes with the number of
   * categories.
   */
  children: (category: ProductCategory) => ReactNode;
};

/** A tab for each category, of the first hundred. */
export function CategoryTabs({ storeData, onEmpty, children }: Props) {
  const { translate, navigateNamed } = useBaseState();
  // Both are taken out of the repo and used without it, so neither may depend on `this`.
  const { getProductCategories, changes } = useShared(ProductCategoriesRepo);
  const all = { ...storeVariables(storeData), page: 1, perPage: 100, search: '', filters: { archived: null } };
  const loaded = useQuery(() => getProductCategories(all), { invalidatedBy: changes.includes });
  // Waits for a completed answer: loading or a failure doesn't count as empty. Nothing limits it
  // to one call, so `onEmpty` must bear being repeated.
  useListen(loaded.state, (now) => now.state === 'completed' && !now.data.items.length && onEmpty?.());
  const missing = translate('categories').toLowerCase();
  return (
    <UiStateWidget loaded={loaded} placeholder={<StoreShimmerWidget />}>
      {({ items }) =>
        items.length ? (
          <PageTabs
            isScrollable
            tabs={items.map((item) => ({ id: item.id, label: item.name, page: children(item) }))}
          />
        ) : (
          <NoDataWidget
            title={`${translate('common_text_have_not_added_data')} ${missing}.`}
            description={`${translate('common_text_to_add_data')} ${missing}.`}
            button={`+ ${translate('add_category')}`}
            onTap={() => void navigateNamed('/addCategory', { storeData })}
          />
        )
      }
    </UiStateWidget>
  );
}

const StoreShimmerWidget = () => (
  <>
    <TabBarShimmer />
    <CardShimmerWidget height={CARD_HEIGHT} />
  </>
);
