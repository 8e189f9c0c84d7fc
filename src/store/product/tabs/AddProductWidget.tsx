/*
 * Connects the editor of a product with its fields. `EditorTab` and `ProductFields` get the same
 * `AddProductBloc`, so the tab's actions and the inputs work on one state; with two blocs, what is
 * typed would not reach the tab.
 */
import { useBloc } from '../../../base/useBloc.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { EditorTab } from '../../../widget/EditorView.tsx';
import { AddProductBloc } from '../AddProductBloc.ts';
import type { Product } from '../Product.ts';
import type { ProductTabProps } from './ProductTabProps.ts';
import { ProductFields } from '../ProductFields.tsx';

/** The product itself. Closes its page with what was done. */
export function AddProductWidget({ product, storeData, close }: ProductTabProps & { close: Close<Product> }) {
  // The type is read from the product itself, so the two can't disagree.
  const bloc = useBloc((login) => new AddProductBloc(login, { storeData, product, type: product.type }));
  return (
    <EditorTab
      bloc={bloc}
      actions={{
        archive: ['archive_product', 'product_text_confirm_archive', 'archive'],
        unarchive: ['unarchive_product', 'product_text_confirm_unarchive', 'unarchive'],
        delete: ['remove_product', 'product_text_confirm_delete', 'remove'],
      }}
      failure="common_text_generic_error"
      close={close}
    >
      <ProductFields bloc={bloc} storeData={storeData} />
    </EditorTab>
  );
}
