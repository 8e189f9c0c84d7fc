/*
 * Lets a product be picked in a category tab or by a search, and closes with it either way. Each
 * tab passes the page's own `close` to its list, so a tap there ends the page at once. The search
 * is a page on top that returns its choice here first.
 */
import icSearch from '../../../assets/images/ic_search.svg';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { DravikAppBar } from '../../widget/DravikAppBar.tsx';
import { IconWidget } from '../../widget/IconWidget.tsx';
import { ListView } from '../../widget/ListView.tsx';
import { ToolbarButton } from '../../widget/ToolbarButton.tsx';
import type { ProductCategory } from '../category/ProductCategory.ts';
import type { StoreData } from '../Store.ts';
import { CategoryTabs } from './CategoryTabs.tsx';
import { noProductFilter, type Product } from './Product.ts';
import { SelectProductItemWidget } from './ProductItemWidget.tsx';
import { ProductsBloc } from './ProductsBloc.ts';
import { SelectProductSearch } from './ProductSearch.tsx';

type Props = { storeData: StoreData; close: Close<Product> };

/** Lets the user choose a product, from its category or by a search. */
export function SelectProductPage({ storeData, close }: Props) {
  const { translate, navigate } = useBaseState(ScreenConstants.PRODUCT_TAB_PAGE);
  // The search closes only itself, so its product has to be passed on to end this page, too.
  // Coming back without a choice leaves the tabs open as they were.
  const search = async () => {
    const product = await navigate(SelectProductSearch, { storeData });
    if (product) close(product);
  };
  return (
    <>
      <DravikAppBar
        title={translate('products')}
        line={false}
        actions={
          <ToolbarButton label={translate('search')} icon={<IconWidget src={icSearch} />} onTap={() => void search()} />
        }
      />
      <CategoryTabs storeData={storeData}>
        {(category) => <ProductsToSelect category={category} storeData={storeData} close={close} />}
      </CategoryTabs>
    </>
  );
}

/**
 * Since `close` is handed to the list as `open`, tapping a row is already the choice.
 */
function ProductsToSelect({ category, storeData, close }: Props & { category: ProductCategory }) {
  const { translate } = useBaseState(ScreenConstants.PRODUCT_PAGE);
  // Each tab has a ListMainBloc of its own, as no app bar here has a filter to share between them.
  // The category limits what is loaded.
  const bloc = useBloc((login) => new ProductsBloc(login, storeData, new ListMainBloc(noProductFilter), category));
  return (
    <ListView
      bloc={bloc}
      row={(product, { onTap }) => <SelectProductItemWidget product={product} onTap={onTap} />}
      open={close}
      empty={translate('common_text_no_products_data_in_category')}
    />
  );
}
