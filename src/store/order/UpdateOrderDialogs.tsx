/*
 * Three dialogs that give an order another status, payment status or payment mode, all drawn by
 * one generic dialog. Each wrapper tells that dialog what can be picked, how to read the present
 * item out of an order, and how a pick becomes a request, the fields that differ afterwards and an
 * analytics event. The pick stays in the dialog's state until it is saved; then the request runs,
 * and its outcome goes to analytics and, as changed fields, to `close`. Statuses come from
 * imported lists, while payment modes have to be queried for the store first.
 */
import { Stack } from '@mui/material';
import { useState, type ReactNode } from 'react';
import { EMPTY, map, of, switchMap, type Observable } from 'rxjs';
import type { AnalyticsEvent } from '../../base/AnalyticsEventHelper.ts';
import { AnalyticsHelper } from '../../base/AnalyticsHelper.ts';
import type { TextKey } from '../../base/AppLocalizations.ts';
import { News } from '../../base/News.ts';
import { useAction, useQuery } from '../../base/useBloc.ts';
import { useKnown } from '../../base/useKnown.ts';
import { useLogin, useShared } from '../../base/useLogin.ts';
import { useTranslate } from '../../base/useTranslate.ts';
import type { EventProperties } from '../../phone/Phone.ts';
import type { Close } from '../../toolkit/Navigator.ts';
import { useStream } from '../../toolkit/streams.ts';
import { CustomDropDown } from '../../widget/CustomDropDown.tsx';
import { FieldLabel } from '../../widget/CustomFormTextField.tsx';
import { SaveDialog } from '../../widget/SaveDialog.tsx';
import { ErrorPage } from '../../widget/states.tsx';
import { storeVariables } from '../Store.ts';
import { NotificationHint } from './NotificationHint.tsx';
import { orderVariables, type ChangedOrder, type OrderDetailsData } from './Order.ts';
import { OrderRepo } from './OrderRepo.ts';
import { orderStatuses, paymentStatuses } from './OrderStatus.ts';

type Props = { order: OrderDetailsData; close: Close<ChangedOrder> };

type Item = { readonly id: string; readonly name: string; readonly emoji?: string };

/** What is chosen anew for an order. */
type OrderChoice = {
  /**
   * The request itself. What it emits is dropped, as the dialog maps it to the whole choice, so
   * `changes` has to hold all that the opener is to learn.
   */
  saving: Observable<unknown>;
  /** What is different in the order then. */
  changes: ChangedOrder;
  event: AnalyticsEvent;
  properties: EventProperties;
};

type ChoiceProps<Choice extends Item> = Props & {
  title: TextKey;
  label?: TextKey;
  items: readonly Choice[];
  /** What an order has. */
  itemIn: (order: ChangedOrder) => Item | undefined;
  /**
   * Called while saving and not while drawing, so that no request is made for an item that is
   * merely picked.
   */
  toChoice: (item: Choice) => OrderChoice;
  isLoading?: boolean;
  /** Takes the place of the items where none can be chosen. */
  instead?: ReactNode;
  children?: ReactNode;
};

/** Gives the order another of some items. The one that it has can be saved again. */
function ChoiceDialog<Choice extends Item>(props: ChoiceProps<Choice>) {
  const { order, title, label, items, itemIn, toChoice, isLoading, instead, children, close } = props;
  const translate = useTranslate();
  const [chosen, setChosen] = useState<Choice>();
  const current = useKnown('ORDER', order);
  // Compares ids and gives the object from `items`, as the order's own may be another instance.
  // The result is undefined while `items` is empty or lacks what the order has.
  const itemOf = (known: OrderDetailsData) => items.find(({ id }) => id === itemIn(known)?.id);
  // A pick of the user wins over what becomes known of the order. Without either, `isIncomplete`
  // is set below.
  const item = chosen ?? itemOf(current);
  const analytics = useLogin().app.get(AnalyticsHelper);
  const news = useShared(News);
  const saving = useAction(
    () => {
      // What the user has left as it is stays so, also when somebody else has changed it.
      const wanted = chosen ? of(chosen) : news.upToDate(current).pipe(map(itemOf));
      // An order whose present item isn't among `items` ends here in EMPTY: `toChoice` isn't
      // called and no request is made.
      const choices = wanted.pipe(switchMap((choice) => (choice ? of(toChoice(choice)) : EMPTY)));
      // Passes the choice on once its request has emitted. A failed request skips the `map`, so no
      // choice comes out for the event or the changes.
      return choices.pipe(switchMap((choice) => choice.saving.pipe(map(() => choice))));
    },
    ({ event, properties }) => analytics.track(event, properties),
  );
  // `instead` is tested with `||`, so that a caller may pass `false` to get the drop-down. Without
  // a `label` there is no field label, and the drop-down is named by the title.
  return (
    <SaveDialog
      title={translate(title)}
      bloc={{ saving }}
      isIncomplete={!item}
      isLoading={isLoading}
      onSaved={({ changes }) => close(changes)}
      onClose={close}
    >
      <Stack spacing={2}>
        {children}
        <div>
          {label && <FieldLabel>{translate(label)}</FieldLabel>}
          {instead || (
            <CustomDropDown
              items={items}
              idOf={({ id }) => id}
              label={translate(label ?? title)}
              value={item}
              onChanged={setChosen}
            >
              {({ emoji, name }) => (emoji ? `${emoji} ${name}` : name)}
            </CustomDropDown>
          )}
        </div>
      </Stack>
    </SaveDialog>
  );
}

/**
 * Offers the imported order statuses. The hint is given the same `close` as the dialog, so it can
 * close it without anything being saved.
 */
export function UpdateOrderStatusDialog(props: Props) {
  const { order } = props;
  const { updateOrderStatusMode } = useShared(OrderRepo);
  return (
    <ChoiceDialog
      {...props}
      title="update_order_status"
      items={orderStatuses}
      itemIn={({ orderStatus }) => orderStatus}
      toChoice={(orderStatus) => ({
        saving: updateOrderStatusMode({ ...orderVariables(order), input: { orderStatusId: orderStatus.id } }),
        changes: { orderStatus },
        event: 'ORDER_STATUS_UPDATED',
        properties: { 'Order Id': order.id, 'Order Status Id': orderStatus.id },
      })}
    >
      <NotificationHint storeData={order.storeData} close={props.close} />
    </ChoiceDialog>
  );
}

/**
 * Differs from the order status dialog in the list, the request and the field that it reports,
 * `paymentStatus`; there is no hint.
 */
export function UpdatePaymentStatusDialog(props: Props) {
  const { order } = props;
  const { updateOrderPaymentStatus } = useShared(OrderRepo);
  return (
    <ChoiceDialog
      {...props}
      title="update_payment_status"
      items={paymentStatuses}
      itemIn={({ paymentStatus }) => paymentStatus}
      toChoice={(paymentStatus) => ({
        saving: updateOrderPaymentStatus({ ...orderVariables(order), input: { paymentStatusId: paymentStatus.id } }),
        changes: { paymentStatus },
        event: 'ORDER_PAYMENT_STATUS_UPDATED',
        properties: { 'Order Id': order.id, 'Order Payment Status Id': paymentStatus.id },
      })}
    />
  );
}

/** The gateways that take the payment themselves: an order that went through one keeps it. */
const GATEWAYS = ['5', '7'];

/**
 * Offers the payment modes of the order's store, which are loaded when the dialog opens. If that
 * fails, an error with a retry stands where the drop-down would be.
 */
export function UpdatePaymentModeDialog(props: Props) {
  const { order } = props;
  const { updateOrderPaymentMode, getOrderPaymentModes } = useShared(OrderRepo);
  const modes = useQuery(() => getOrderPaymentModes(storeVariables(order.storeData)));
  const state = useStream(modes.state);
  // The list is empty until the modes are there, so no item is found and the dialog counts as
  // incomplete meanwhile.
  const items = state.state === 'completed' ? state.data : [];
  const { id, name } = order.orderPaymentMode;
  // The mode is fixed only if the store still offers it. With mode '5' and '5' among the loaded
  // modes, its name is shown as plain text; if '5' isn't among them, the drop-down appears and
  // another mode can be picked.
  const isFixed = GATEWAYS.includes(id) && items.some((mode) => mode.id === id);
  return (
    <ChoiceDialog
      {...props}
      title="update_payment_mode"
      label="payment_mode"
      items={items}
      itemIn={({ orderPaymentMode }) => orderPaymentMode}
      isLoading={state.state === 'loading'}
      instead={
        state.state === 'error' ? (
          <ErrorPage error={state.error} onRetry={modes.reload} />
        ) : (
          isFixed && <div>{name}</div>
        )
      }
      toChoice={(orderPaymentMode) => ({
        saving: updateOrderPaymentMode({ ...orderVariables(order), input: { paymentModeId: orderPaymentMode.id } }),
        changes: { orderPaymentMode },
        event: 'ORDER_PAYMENT_MODE_UPDATED',
        properties: { 'Order Id': order.id, 'Order Payment Mode Id': Number(orderPaymentMode.id) },
      })}
    />
  );
}
