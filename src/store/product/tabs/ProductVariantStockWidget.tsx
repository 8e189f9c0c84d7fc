import type { LoginModule } from '../../../base/AppModule.ts';
import { useBloc } from '../../../base/BaseBloc.ts';
import { useBaseState } from '../../../base/BaseState.ts';
import { ListBloc } from '../../../base/ListBloc.ts';
import { ListMainBloc } from '../../../base/ListMainBloc.ts';
import { ListView } from '../../../widget/ListView.tsx';
import { StockBloc, StockBlocs } from '../../inventory/StockBloc.ts';
import { StockRow } from '../../inventory/StockRow.tsx';
import { storeVariables } from '../../Store.ts';
import type { Variants } from '../Product.ts';
import { useOtherChanges, type ProductTabProps } from '../ProductDetailMainBloc.ts';
import { ProductUiStateManager } from '../ProductRepo.ts';

class ProductVariantStockBloc extends ListBloc<Variants, object> {
  readonly stocks: StockBlocs<Variants>;

  constructor(login: LoginModule, { product, storeData, main }: ProductTabProps) {
    const { getProductVariants } = login.get(ProductUiStateManager);
    super(new ListMainBloc({}), {
      load: (request) => getProductVariants({ ...storeVariables(storeData), ...request, productId: product.id }),
    });
    const show = ({ id }: Variants, stock: number | null) => this.change([id], { stock });
    const onSaved = (variant: Variants, stock: number) => {
      show(variant, stock);
      main.onProductChanged();
    };
    this.stocks = new StockBlocs(() => new StockBloc(login, storeData, true, { onSaved, show }));
  }

  override dispose() {
    this.stocks.dispose();
    super.dispose();
  }
}

/** The stock of each variant of a product, to be corrected in place. */
export function ProductVariantStockWidget(props: ProductTabProps) {
  const { translate } = useBaseState();
  const bloc = useBloc((login) => new ProductVariantStockBloc(login, props));
  useOtherChanges(props.main, bloc.reload);
  return (
    <ListView
      bloc={bloc}
      row={(variant) => (
        <StockRow
          product={variant}
          bloc={bloc.stocks.of(variant)}
          picture={variant.media}
          attributes={variant.attributes}
        />
      )}
      empty={translate('no_data_found')}
      rowHeight={180}
    />
  );
}
