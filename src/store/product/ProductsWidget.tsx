/*
 * Shows the products of one category tab and leads to the pages that add or edit one. The bloc is
 * made for the category, but `main` comes from the page and is shared with the other tabs, so a
 * filter or the reorder mode set there concerns them all. Adding goes through the type popup, then
 * the form, then the details of the new product.
 */
import { useState } from 'react';
import { filter, skip } from 'rxjs';
import type { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { usePlace } from '../../toolkit/place.ts';
import { useListen, useStream } from '../../toolkit/streams.ts';
import { ListView } from '../../widget/ListView.tsx';
import type { ProductCategory } from '../category/ProductCategory.ts';
import type { StoreData } from '../Store.ts';
import type { AppliedProductFilter, Product } from './Product.ts';
import { CARD_HEIGHT, ProductItemWidget } from './ProductItemWidget.tsx';
import { ProductsBloc } from './ProductsBloc.ts';
import { ShowProductTypePopup } from './ShowProductTypePopup.tsx';
import { useShareProduct } from './useShareProduct.ts';

type Props = {
  category: ProductCategory;
  storeData: StoreData;
  main: ListMainBloc<AppliedProductFilter>;
};

/** The products of one category. */
export function ProductsWidget({ category, storeData, main }: Props) {
  const { translate, navigateNamed, showDialog } = useBaseState(ScreenConstants.PRODUCT_PAGE);
  const bloc = useBloc((login) => new ProductsBloc(login, storeData, main, category));
  const share = useShareProduct();
  // While the products are being reordered, the rows get no share action.
  const isSorting = useStream(main.reorderMode);

  // The filter is that of one tab: it ends when another one is opened.
  const { shown } = usePlace();
  // The first value only tells how the tab starts, so it is skipped: of false, true, false only
  // the last one gets through. Without that, a tab that starts hidden would clear the shared
  // filter. The state keeps one stream for all renders.
  const [left] = useState(() =>
    shown.pipe(
      skip(1),
      filter((isShown) => !isShown),
    ),
  );
  useListen(left, () => main.applyFilter(main.noFilter));

  // If the popup is closed without a type, its empty result is returned and no form is opened.
  const add = async () => {
    const type = await showDialog(ShowProductTypePopup);
    return type && navigateNamed('/addProduct', { storeData, type, category });
  };
  /** A new product is opened, so that its other tabs can be filled, too. */
  const openEditor = async (edited?: Product) => {
    // A row passes its product, and the add button none. When adding is given up, `product` is
    // empty and nothing more is opened.
    const product = edited ?? (await add());
    if (product) void navigateNamed('/productDetails', { storeData, product });
  };
  return (
    <ListView
      bloc={bloc}
      row={(product, { onEdit }) => (
        <ProductItemWidget
          product={product}
          store={storeData.store}
          onTap={onEdit}
          onShare={isSorting ? undefined : share}
        />
      )}
      openEditor={openEditor}
      missing={{
        title: translate('common_text_no_products_data_in_category'),
        description: translate('common_text_add_products'),
      }}
      addLabel={translate('add_product')}
      isNotFoundPictured
      rowHeight={CARD_HEIGHT}
    />
  );
}
