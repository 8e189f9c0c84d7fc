/*
 * Lists a product's variants, each with its stock to be corrected in the row.
 * ProductVariantStockBloc loads the variants page by page, and StockBlocs gives each row the bloc
 * that holds its correction.
 */
import type { LoginModule } from '../../../base/AppModule.ts';
import { ListBloc } from '../../../base/ListBloc.ts';
import { useBaseState } from '../../../base/useBaseState.ts';
import { useBloc } from '../../../base/useBloc.ts';
import { ListView } from '../../../widget/ListView.tsx';
import { StockBloc, StockBlocs } from '../../inventory/StockBloc.ts';
import { StockRow } from '../../inventory/StockRow.tsx';
import { storeVariables } from '../../Store.ts';
import type { Variants } from '../Product.ts';
import type { ProductTabProps } from './ProductTabProps.ts';
import { ProductRepo } from '../ProductRepo.ts';

class ProductVariantStockBloc extends ListBloc<Variants, object> {
  constructor(login: LoginModule, { product, storeData }: ProductTabProps) {
    const { getProductVariants } = login.get(ProductRepo);
    super(login, {
      kind: 'PRODUCT_VARIANT',
      // `productId` comes last, so nothing in the request can replace it.
      load: (request) => getProductVariants({ ...storeVariables(storeData), ...request, productId: product.id }),
    });
    // Registered after `super`, as `this` is not available earlier. Inventory news is handed to
    // the list's own `follow`.
    this.hears('INVENTORY', this.follow);
  }
}

/** The stock of each variant of a product, to be corrected in place. */
export function ProductVariantStockWidget(props: ProductTabProps) {
  const { translate } = useBaseState();
  const bloc = useBloc((login) => new ProductVariantStockBloc(login, props));
  // Rows take their bloc from this one collection instead of making their own, so a correction is
  // not tied to the life of a row on the screen.
  const stocks = useBloc((login) => new StockBlocs<Variants>(login, () => new StockBloc(login, props.storeData, true)));
  return (
    <ListView
      bloc={bloc}
      row={(variant) => (
        <StockRow product={variant} bloc={stocks.of(variant)} picture={variant.media} attributes={variant.attributes} />
      )}
      empty={translate('no_data_found')}
      rowHeight={180}
    />
  );
}
