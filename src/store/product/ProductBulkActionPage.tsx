/*
 * Applies one change to all products ticked in a list. The bloc holds the status form and a single
 * action that either updates or deletes; the sheet's two buttons start that same action with a
 * different word. The ids are never stored here but asked for through `getIds`.
 */
import type { LoginModule } from '../../base/AppModule.ts';
import type { Action } from '../../base/BaseBloc.ts';
import { FormBloc } from '../../base/FormBloc.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { BulkSheet, type GetIds } from '../../widget/BulkSheet.tsx';
import { StatusField } from '../../widget/CommonStatusWidget.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { ProductRepo } from './ProductRepo.ts';

class ProductBulkActionBloc extends FormBloc<{ status: string }> {
  readonly changing: Action<'update' | 'delete', unknown>;

  constructor(login: LoginModule, storeData: StoreData, getIds: GetIds) {
    // The status starts as 'active', so an update without touching the field switches the products
    // on.
    super(login, { status: 'active' });
    const products = login.get(ProductRepo);
    // The ids and the form are read when the action starts, not when the bloc is made. The update
    // sends the whole form value as its input, so a field added to the form would be sent too.
    this.changing = this.does((action) => {
      const chosen = { ...storeVariables(storeData), id: getIds() };
      return action === 'delete'
        ? products.deleteProductBatch(chosen)
        : products.updateProductStatusBatch({ ...chosen, input: this.values.value });
    });
  }
}

type Props = { storeData: StoreData; getIds: GetIds; close: Close<boolean> };

/** Switches the ticked products on or off, or deletes them. */
export function ProductBulkActionPage({ storeData, getIds, close }: Props) {
  const bloc = useBloc((login) => new ProductBulkActionBloc(login, storeData, getIds));
  return (
    <BulkSheet
      kind="PRODUCT"
      getIds={getIds}
      changing={bloc.changing}
      deletion={{
        label: 'delete_products',
        title: 'remove_product',
        message: 'product_text_confirm_delete',
        positive: 'remove',
        onDelete: () => bloc.changing.start('delete'),
      }}
      onUpdate={() => bloc.changing.start('update')}
      updated={() => bloc.values.value}
      close={close}
    >
      <StatusField form={bloc} name="status" note="product_hint_inactive_status" />
    </BulkSheet>
  );
}
