/*
 * Lists all products of a store under a search field, either to open the details of one or to hand
 * one back to the caller. Both exported components make their own ProductsBloc and give it to
 * `SearchPage`, where the search field feeds `bloc.main.search` and the list draws from the same
 * bloc. What differs is the row and what `open` does with the tapped product.
 */
import { type ReactNode } from 'react';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { AppBarSearchWidget } from '../../widget/AppBarSearchWidget.tsx';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { ListView, type RowActions } from '../../widget/ListView.tsx';
import type { StoreData } from '../Store.ts';
import { noProductFilter, type Product } from './Product.ts';
import { CARD_HEIGHT, ProductItemWidget, SelectProductItemWidget } from './ProductItemWidget.tsx';
import { ProductsBloc } from './ProductsBloc.ts';
import { useShareProduct } from './useShareProduct.ts';

/** Finds any product of the store. */
export function ProductSearch({ storeData }: { storeData: StoreData }) {
  const { navigateNamed } = useBaseState();
  const bloc = useAllProducts(storeData);
  const share = useShareProduct();
  return (
    <SearchPage
      bloc={bloc}
      open={(product) => void navigateNamed('/productDetails', { storeData, product })}
      row={(product, { onTap }) => (
        <ProductItemWidget product={product} store={storeData.store} onTap={onTap} onShare={share} />
      )}
      rowHeight={CARD_HEIGHT}
    />
  );
}

/** Lets the user find a product to choose it. */
export const SelectProductSearch = ({ storeData, close }: { storeData: StoreData; close: Close<Product> }) => (
  <SearchPage
    bloc={useAllProducts(storeData)}
    open={close}
    row={(product, { onTap }) => <SelectProductItemWidget product={product} onTap={onTap} />}
  />
);

/**
 * No category is passed, so the repo asks with `categoryId` 0 and the bloc gets no `reorder`. The
 * new ListMainBloc keeps a search made here apart from the filter of the page it was opened from.
 */
const useAllProducts = (storeData: StoreData) =>
  useBloc((login) => new ProductsBloc(login, storeData, new ListMainBloc(noProductFilter)));

type Props = {
  bloc: ProductsBloc;
  row: (product: Product, actions: RowActions) => ReactNode;
  open: (product: Product) => void;
  rowHeight?: number;
};

/**
 * The props go on to ListView as a whole, so a prop added to `Props` reaches it, too.
 */
function SearchPage(props: Props) {
  const { translate } = useBaseState({ name: 'product-search-page', className: 'ProductSearchPage' });
  return (
    <>
      <DravikAppBar title={<AppBarSearchWidget isClearable onSearch={props.bloc.main.search} />} />
      <ListView {...props} empty={translate('common_text_no_products_data')} />
    </>
  );
}
