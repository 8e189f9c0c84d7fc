/*
 * Puts one app bar above a set of category tabs and joins them by a single ListMainBloc, which
 * both are given. The search opens a page that has a `main` of its own, so it leaves this one as
 * it is. When the tabs report that they are empty, `hasData` is set to false from here.
 */
import { useState } from 'react';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useNext } from '../../toolkit/NavigatorView.tsx';
import { ListAppBar } from '../../widget/ListAppBar.tsx';
import type { StoreData } from '../Store.ts';
import { CategoryTabs } from './CategoryTabs.tsx';
import { noProductFilter } from './Product.ts';
import { ProductBulkActionPage } from './ProductBulkActionPage.tsx';
import { ProductFilterPage } from './ProductFilterPage.tsx';
import { ProductSearch } from './ProductSearch.tsx';
import { ProductsWidget } from './ProductsWidget.tsx';

/** What the store sells, category by category. */
export function ProductsPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigate, showBottomSheet } = useBaseState(ScreenConstants.PRODUCT_TAB_PAGE);
  // The initializer runs once, so each render gets the same object. A new one would lose the
  // filter that is applied.
  const [main] = useState(() => new ListMainBloc(noProductFilter));
  useNext('/productDetails', '/addProduct');
  return (
    <>
      <ListAppBar
        main={main}
        title={translate('products')}
        line={false}
        onSearch={() => void navigate(ProductSearch, { storeData })}
        filterPage={ProductFilterPage}
        menu={[]}
        selection={{
          label: 'select_products',
          hasBrackets: true,
          // The ids aren't read here: the sheet gets the function and asks for them itself.
          changeAll: (getIds) => showBottomSheet(ProductBulkActionPage, { storeData, getIds }),
        }}
      />
      <CategoryTabs storeData={storeData} onEmpty={() => main.hasData.next(false)}>
        {(category) => <ProductsWidget category={category} storeData={storeData} main={main} />}
      </CategoryTabs>
    </>
  );
}
