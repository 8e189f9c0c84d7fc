import type { ReactNode } from 'react';
import type { LoginModule } from '../../base/AppModule.ts';
import { BaseBloc } from '../../base/BaseBloc.ts';
import { useBaseState } from '../../base/BaseState.ts';
import { PageTabs } from '../../toolkit/PageTabs.tsx';
import { CardShimmerWidget, NoDataWidget, TabBarShimmer } from '../../widget/states.tsx';
import { UiStateWidget } from '../../widget/UiStateWidget.tsx';
import { ProductCategoriesRepo } from '../category/ProductCategoriesRepo.ts';
import type { ProductCategory } from '../category/ProductCategory.ts';
import { storeVariables, type StoreData } from '../Store.ts';
import { CARD_HEIGHT } from './ProductItemWidget.tsx';

/** The first hundred categories of a store. */
export class CategoryTabsBloc extends BaseBloc {
  readonly categories;

  constructor(login: LoginModule, storeData: StoreData) {
    super();
    const { getProductCategories } = login.get(ProductCategoriesRepo);
    const all = { ...storeVariables(storeData), page: 1, perPage: 100, search: '', filters: { archived: null } };
    const { changes } = login.get(ProductCategoriesRepo);
    this.categories = this.keeps(() => getProductCategories(all), undefined, changes.areThose);
  }
}

type Props = { bloc: CategoryTabsBloc; storeData: StoreData; children: (category: ProductCategory) => ReactNode };

/** A tab for each category. */
export function CategoryTabs({ bloc, storeData, children }: Props) {
  const { translate, navigateNamed } = useBaseState();
  const missing = translate('categories').toLowerCase();
  return (
    <UiStateWidget loaded={bloc.categories} placeholder={<StoreShimmerWidget />}>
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
