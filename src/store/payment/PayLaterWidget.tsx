/*
 * Lays out the settings of paying later and lends its name and description inputs to the gateway
 * form. Both components write to the AddPaymentBloc they are given and keep no state of their own.
 */
import { Box, FormHelperText } from '@mui/material';
import { useBaseState } from '../../base/useBaseState.ts';
import { CommonStatusWidget } from '../../widget/CommonStatusWidget.tsx';
import { CustomFormTextField } from '../../widget/CustomFormTextField.tsx';
import type { AddPaymentBloc } from './AddPaymentBloc.ts';

/** The way to pay that needs no provider. */
export function PayLaterWidget({ form }: { form: AddPaymentBloc }) {
  // The item must be loaded before this renders, because its about text is read without a check.
  // Unlike in GatewayWidget, the names stay visible while the method is switched off.
  const { translate } = useBaseState({ name: 'pay-later-widget', className: 'PayLaterWidget' });
  return (
    <>
      <div>
        <Box sx={{ fontWeight: 600 }}>{translate('pay_later')}</Box>
        <Box sx={{ fontSize: 14, color: 'text.secondary' }}>{form.item!.about}</Box>
      </div>
      <CommonStatusWidget form={form} name="isEnabled" label={{ text: 'Enabled' }} hasWord={false} />
      <NameFields form={form} />
      <FormHelperText>{translate('payment_text_pay_later')}</FormHelperText>
    </>
  );
}

/** Under what name customers find a way to pay. */
export const NameFields = ({ form }: { form: AddPaymentBloc }) => (
  <>
    <CustomFormTextField form={form} name="displayName" label="display_name" />
    <CustomFormTextField form={form} name="description" label="description" isOptional />
  </>
);
