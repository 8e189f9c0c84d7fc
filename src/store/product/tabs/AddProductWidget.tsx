import { useBloc } from '../../../base/BaseBloc.ts';
import type { Changed } from '../../../base/EditorBloc.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useListen } from '../../../toolkit/streams.ts';
import { EditorTab } from '../../../widget/EditorView.tsx';
import { AddProductBloc } from '../AddProductBloc.ts';
import type { Product } from '../Product.ts';
import type { ProductTabProps } from '../ProductDetailMainBloc.ts';
import { ProductFields } from '../ProductFields.tsx';

/** The product itself. Closes its page with what was done. */
export function AddProductWidget({
  product,
  storeData,
  main,
  close,
}: ProductTabProps & { close: Close<Changed<Product>> }) {
  const bloc = useBloc((login) => new AddProductBloc(login, { storeData, product, type: product.type }));
  useListen(bloc.changed, ({ item }) => main.onProductChanged(item));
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
