/*
 * Lists the products of one store, with search, filter and sorting, and lets the stock be
 * corrected within each row. Two blocs work side by side: one loads pages of ten and saves a new
 * order, the other hands each row its own StockBloc, found by product id. A booked change is
 * announced as news, to which the list bloc listens, and is also tracked for analytics.
 */
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import { ListBloc } from '../../base/ListBloc.ts';
import { ListMainBloc } from '../../base/ListMainBloc.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import { useStream } from '../../toolkit/streams.ts';
import { ListPage } from '../../widget/ListPage.tsx';
import { AddProductPage } from '../product/AddProductPage.tsx';
import { noProductFilter, type AppliedProductFilter } from '../product/Product.ts';
import { ProductFilterPage } from '../product/ProductFilterPage.tsx';
import { ProductRepo } from '../product/ProductRepo.ts';
import { ShowProductTypePopup } from '../product/ShowProductTypePopup.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { InventoryRepo, type InventoryProduct } from './InventoryRepo.ts';
import { StockBloc, StockBlocs } from './StockBloc.ts';
import { StockRow } from './StockRow.tsx';

class InventoryBloc extends ListBloc<InventoryProduct, AppliedProductFilter> {
  constructor(login: LoginModule, storeData: StoreData) {
    const store = storeVariables(storeData);
    const { getInventory } = login.get(InventoryRepo);
    const { reorderProduct } = login.get(ProductRepo);
    // The store's variables are spread first in both calls, so a field of the same name in the
    // request or the order would win over them.
    super(login, {
      main: new ListMainBloc(noProductFilter),
      kind: 'PRODUCT',
      load: (request) => getInventory({ ...store, ...request }),
      reorder: (order) => reorderProduct({ ...store, ...order }),
      perPage: 10,
    });
    // StockBloc announces a booked stock under INVENTORY, not under this list's own kind PRODUCT,
    // so the list has to ask for that news separately. Without this line a row could go on showing
    // the stock from before the booking.
    this.hears('INVENTORY', this.follow);
  }
}

function makeStocks(login: LoginModule, storeData: StoreData) {
  // The product given here carries the stock read just before the booking, not the one in the row.
  // With 12 in stock and -5 typed, 12 and 7 are tracked; a stock of null is tracked as an empty
  // text and counted from 0.
  const onSaved = (product: InventoryProduct, stock: number) =>
    login.app.get(AnalyticsHelper).track('INVENTORY_UPDATED', {
      'Inventory Product Id': product.id,
      'Inventory Product Name': product.name,
      'Inventory Stock': product.stock ?? '',
      'Inventory Updated Stock': stock,
    });
  // The type decides how StockBloc reads the current stock: by the variant query for 'variant', by
  // the simple product query for anything else. It is looked at once per id, when the row's bloc
  // is first made.
  return new StockBlocs<InventoryProduct>(
    login,
    ({ type }) => new StockBloc(login, storeData, type === 'variant', { onSaved }),
  );
}

/** How much there is of each product and variant, to be corrected in place. */
export function InventoryPage({ storeData }: { storeData: StoreData }) {
  const { translate, navigate, showDialog } = useBaseState({
    name: 'inventory-page',
    className: 'InventoryPage',
    module: 'PRODUCT',
  });
  const bloc = useBloc((login) => new InventoryBloc(login, storeData));
  const stocks = useBloc((login) => makeStocks(login, storeData));
  const isSorting = useStream(bloc.main.reorderMode);
  const products = translate('products');
  // If the popup gives no type, nothing is opened.
  const addProduct = async () => {
    const type = await showDialog(ShowProductTypePopup);
    return type && navigate(AddProductPage, { storeData, type });
  };
  return (
    <ListPage
      title={translate('inventory')}
      isSearchClearable
      filterPage={ProductFilterPage}
      bloc={bloc}
      row={(product) => (
        <StockRow
          product={product}
          bloc={stocks.of(product)}
          name={product.name}
          picture={product.media[0]}
          attributes={product.attributes}
          isSorting={isSorting}
        />
      )}
      openEditor={addProduct}
      missing={{
        title: `${translate('common_text_have_not_added_data')} ${products.toLowerCase()}.`,
        description: `${translate('inventory_text_manage_product')}\n${translate('common_text_to_add_data')} ${products.toLowerCase()}.`,
      }}
      addsOnlyFirst
      addLabel={translate('add_product')}
      rowHeight={180}
    />
  );
}
