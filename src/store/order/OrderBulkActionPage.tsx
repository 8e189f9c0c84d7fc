/*
 * Gives ticked orders one new status, of the order or of its payment, or deletes them. Both groups
 * of chips write to the single form field `status`, so a pick in one group replaces a pick in the
 * other. Update and deletion share one action, `changing`, whose argument says which of the two is
 * meant. `BulkSheet` gets that action with the callbacks that start it, and `updated` puts the
 * chosen status into the shape of an order's own fields.
 */
import type { ReactNode } from 'react';
import { EMPTY } from 'rxjs';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { LoginModule } from '../../base/AppModule.ts';
import type { Action } from '../../base/BaseBloc.ts';
import { FormBloc } from '../../base/FormBloc.ts';
import { useBloc } from '../../base/useBloc.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useUnsaved } from '../../toolkit/place.ts';
import { useStream } from '../../toolkit/streams.ts';
import { BulkSheet, type GetIds } from '../../widget/BulkSheet.tsx';
import { ChipsField } from '../../widget/ChipsField.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import { CustomToggleButton } from '../../widget/toggles.tsx';
import { storeVariables, type StoreData } from '../Store.ts';
import { NotificationHint } from './NotificationHint.tsx';
import { OrderRepo } from './OrderRepo.ts';
import { orderStatuses, paymentStatuses, type OrderStatus } from './OrderStatus.ts';

type Kind = 'order' | 'payment';
/** A status of either kind: only one of all can be chosen. */
type Choice = OrderStatus & { readonly kind: Kind; readonly statusId: string };

/**
 * An id only has to be unique within its own list, so the kind goes in front: a payment status
 * with the id 3 becomes `payment 3` and keeps 3 as its `statusId`. Without that, an order status 3
 * couldn't be told from it by id in the shared field.
 */
const choices = (kind: Kind, statuses: readonly OrderStatus[]): readonly Choice[] =>
  statuses.map((status) => ({ ...status, kind, id: `${kind} ${status.id}`, statusId: status.id }));

const groups = {
  payment: choices('payment', paymentStatuses),
  order: choices('order', orderStatuses),
};

class OrderBulkActionBloc extends FormBloc<{ status: Choice | null; note: string }> {
  readonly changing: Action<'update' | 'delete', true>;

  constructor(login: LoginModule, storeData: StoreData, getIds: GetIds) {
    super(login, { status: null, note: '' });
    const orders = login.get(OrderRepo);
    const store = storeVariables(storeData);
    const update = () => {
      const { status, note } = this.values.value;
      // With nothing chosen, the stream ends without a value and no request is made.
      if (!status) return EMPTY;
      const { kind, statusId } = status;
      // The note goes out only with an order status, and one of nothing but spaces is sent as
      // null. If a note is typed and a payment status is picked afterwards, the note is left out.
      return kind === 'order'
        ? orders.updateOrderStatusBatch({
            ...store,
            orderId: getIds(),
            input: { orderStatusId: statusId, note: note.trim() || null },
          })
        : orders.updateOrderStatusPaymentBatch({ ...store, orderId: getIds(), input: { paymentStatusId: statusId } });
    };
    this.changing = this.does(
      (change: 'update' | 'delete') =>
        change === 'delete' ? orders.deleteOrderBatch({ ...store, id: getIds() }) : update(),
      (_done, change) => {
        if (change === 'delete')
          login.app
            .get(AnalyticsHelper)
            .track('BULK_ACTION_ORDER_DELETED', { 'Number of Order Deleted': getIds().length });
      },
    );
  }
}

type Props = { storeData: StoreData; getIds: GetIds; close: Close<boolean> };

/** Gives ticked orders another status, or deletes them. */
export function OrderBulkActionPage({ storeData, getIds, close }: Props) {
  const bloc = useBloc((login) => new OrderBulkActionBloc(login, storeData, getIds));
  useUnsaved(bloc.isEdited);
  const kind = useStream(bloc.values, ({ status }) => status?.kind);
  const updated = () => {
    const { status } = bloc.values.value;
    // The key becomes `orderStatus` or `paymentStatus`, as in `ChangedOrder`, so the names of the
    // kinds matter here. The id loses its prefix again: `payment 3` goes back to 3.
    return status ? { [`${status.kind}Status`]: { ...status, id: status.statusId } } : {};
  };
  const chipsOf = (group: Kind, label: 'change_payment_status' | 'change_order_status', hint?: ReactNode) => (
    <ChipsField form={bloc} name="status" label={label} hint={hint} items={groups[group]} columns={3}>
      {({ emoji, name, color }, chip) => (
        <CustomToggleButton {...chip} title={`${emoji} ${name}`} selectedColor={color} />
      )}
    </ChipsField>
  );
  return (
    <BulkSheet
      kind="ORDER"
      getIds={getIds}
      changing={bloc.changing}
      deletion={{
        label: 'delete_orders',
        message: 'order_text_confirm_delete_selected',
        onDelete: () => bloc.changing.start('delete'),
      }}
      onUpdate={() => bloc.changing.start('update')}
      updated={updated}
      close={close}
    >
      {chipsOf('payment', 'change_payment_status')}
      {chipsOf('order', 'change_order_status', <NotificationHint storeData={storeData} close={close} />)}
      {kind === 'order' && <CustomFormTextField form={bloc} name="note" label="notes" isOptional lines={4} />}
    </BulkSheet>
  );
}
