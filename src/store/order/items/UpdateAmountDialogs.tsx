/*
 * Holds three dialogs that each change one amount of an order: the discount, the adjustment and
 * the shipping charge. Each creates an OrderFormBloc that turns the order into form values, checks
 * them and sends them through its own OrderRepo call, while SaveDialog shows the form. After a
 * save they close with an object, which is empty except for the shipping charge, where it carries
 * the note. The field for recalculating the shipping charge is also exported for other forms.
 */
import { Box, Stack } from '@mui/material';
import { passes, requiredNumber } from '../../../base/FormBloc.ts';
import { useBloc } from '../../../base/useBloc.ts';
import type { FieldProps } from '../../../base/useField.ts';
import { useTranslate } from '../../../base/useTranslate.ts';
import { decimalText } from '../../../toolkit/formats.ts';
import type { Close } from '../../../toolkit/Navigator.ts';
import { useStream } from '../../../toolkit/streams.ts';
import { CommonStatusWidget } from '../../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../../../widget/CustomFormTextField.tsx';
import { ErrorText } from '../../../widget/fields.tsx';
import { RadioField } from '../../../widget/RadioField.tsx';
import { SaveDialog } from '../../../widget/SaveDialog.tsx';
import { orderVariables, type ChangedOrder, type OrderDetailsData } from '../Order.ts';
import { OrderRepo } from '../OrderRepo.ts';
import { OrderFormBloc } from './OrderFormBloc.ts';

type Props = { order: OrderDetailsData; close: Close<ChangedOrder> };

export function UpdateDiscountDialog({ order, close }: Props) {
  const translate = useTranslate();
  const bloc = useBloc((login) => {
    const { updateOrderDiscountAmount } = login.get(OrderRepo);
    // The check of discountValue asks for a digit besides a number of zero or more, because
    // Number('') is 0 and an empty field would pass otherwise. Type and value are named together
    // since a 10 means something else as an amount than as a percentage.
    return new OrderFormBloc(login, {
      order,
      // A flat discount starts from the amount taken off, a percentage from its rate. With an
      // amount of 12 and a value of 10, the field starts at 12 for flat and at 10 for percentage.
      // Null starts as 0.
      values: ({ discountType, discountAmount, discountValue }, recalculates) => ({
        discountType: discountType || 'flat',
        recalculateShippingCharge: recalculates,
        discountValue: decimalText((discountType === 'flat' ? discountAmount : discountValue) ?? 0),
      }),
      together: [['discountType', 'discountValue']],
      checks: { discountValue: passes((text) => /\d/.test(text) && Number(text) >= 0, 'value_must_be_positive') },
      send: (input) => updateOrderDiscountAmount({ ...orderVariables(order), input }),
    });
  });
  // Follows the radio buttons while the user chooses, so the suffix switches between % and the
  // currency symbol at once. The number typed is not converted here.
  const isPart = useStream(bloc.values, ({ discountType }) => discountType === 'percentage');
  return (
    <SaveDialog title={translate('order_discount')} bloc={bloc} onSaved={() => close({})} onClose={close}>
      <Stack spacing={2}>
        <RadioField form={bloc} name="discountType" label="calculations" items={['flat', 'percentage'] as const}>
          {(type) => translate(type)}
        </RadioField>
        <RecalculateField form={bloc} name="recalculateShippingCharge" />
        <CustomFormTextField
          form={bloc}
          name="discountValue"
          label="discount_value"
          decimals={2}
          suffix={isPart ? '%' : order.storeData.store.currency.symbol}
        />
      </Stack>
    </SaveDialog>
  );
}

export function UpdateAdjustmentDialog({ order, close }: Props) {
  const translate = useTranslate();
  const bloc = useBloc((login) => {
    const { updateOrderAdjustment } = login.get(OrderRepo);
    return new OrderFormBloc(login, {
      order,
      // An order without an adjustment starts at 0. The field is signed because a negative value
      // lowers the total; the discount field has no sign, as its check refuses negative numbers.
      values: ({ adjustment }) => ({ adjustment: decimalText(adjustment ?? 0) }),
      checks: { adjustment: requiredNumber('order_validation_adjustment_value') },
      send: (input) => updateOrderAdjustment({ ...orderVariables(order), input }),
    });
  });
  return (
    <SaveDialog title={translate('amount_adjustment')} bloc={bloc} onSaved={() => close({})} onClose={close}>
      <Stack spacing={2}>
        <Box sx={{ fontSize: 14 }}>
          {translate('adjustment_value')}
          <ErrorText note={translate('order_text_to_reduce_amount')} />
        </Box>
        <CustomFormTextField
          form={bloc}
          name="adjustment"
          label="name"
          decimals={2}
          isSigned
          suffix={order.storeData.store.currency.symbol}
        />
      </Stack>
    </SaveDialog>
  );
}

export function UpdateShippingChargeDialog({ order, close }: Props) {
  const translate = useTranslate();
  const bloc = useBloc((login) => {
    const { updateOrderShippingCharge } = login.get(OrderRepo);
    return new OrderFormBloc(login, {
      order,
      // The form's note is the adminNote of the order under another name, so it has to be renamed
      // again when the dialog closes. It is listed as untrimmed because spaces and line breaks at
      // its ends belong to the text.
      values: ({ shippingCharge, adminNote }: OrderDetailsData) => ({
        rate: decimalText(shippingCharge),
        note: adminNote,
      }),
      checks: { rate: requiredNumber('order_validation_charge_amount') },
      untrimmed: ['note'],
      send: (input) => updateOrderShippingCharge({ ...orderVariables(order), input }),
    });
  });
  // Reads the note from the form at the moment of closing and returns it as adminNote, so the
  // opener can show it without loading it. The new charge itself is not passed back.
  const follow = () => close({ adminNote: bloc.values.value.note });
  return (
    <SaveDialog title={translate('update_shipping_charge')} bloc={bloc} onSaved={follow} onClose={close}>
      <Stack spacing={2}>
        <CustomFormTextField
          form={bloc}
          name="rate"
          label="charge_amount"
          decimals={2}
          suffix={order.storeData.store.currency.symbol}
        />
        <CustomFormTextField form={bloc} name="note" label="notes" isOptional lines={5} />
      </Stack>
    </SaveDialog>
  );
}

/** Whether the delivery is to cost what the changed order makes of it. */
export const RecalculateField = <Values extends object>(field: FieldProps<Values, boolean>) => (
  <CommonStatusWidget
    {...field}
    label="recalculate_shipping_charge"
    note="order_text_update_shipping_charge"
    hasWord={false}
  />
);
