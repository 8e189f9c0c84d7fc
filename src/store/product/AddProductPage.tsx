/*
 * Wires a fresh AddProductBloc to the shared editor view and the product fields.
 */
import { ScreenConstants } from '../../base/ScreenConstants.ts';
import { useBaseState } from '../../base/useBaseState.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { EditorView } from '../../widget/EditorView.tsx';
import type { ProductCategory } from '../category/ProductCategory.ts';
import type { StoreData } from '../Store.ts';
import { AddProductBloc } from './AddProductBloc.ts';
import type { Product, ProductType } from './Product.ts';
import { ProductFields } from './ProductFields.tsx';

type Given = { storeData: StoreData; type: ProductType; category?: ProductCategory };

/** Makes a new product. Closes with it. */
export function AddProductPage({ close, ...given }: Given & { close: Close<Product> }) {
  useBaseState(ScreenConstants.ADD_PRODUCT_PAGE);
  useBaseState(ScreenConstants.ADD_PRODUCT_WIDGET);
  // What is given has no product, so the bloc loads nothing, starts from the defaults and saves
  // without an id. The category, if there is one, is already chosen when the form opens.
  const bloc = useBloc((login) => new AddProductBloc(login, given));
  return (
    <EditorView bloc={bloc} title="add_product" close={close}>
      <ProductFields bloc={bloc} storeData={given.storeData} />
    </EditorView>
  );
}
